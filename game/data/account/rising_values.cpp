#include "game/data/account/rising_values.h"

#include <algorithm>

#include "engine/value/text.h"

namespace game {
namespace {

constexpr const char *kLevel = "Level", *kExp = "Exp";
// Each is followed by a number: stars of stages and bosses, levels of ships and drones.
constexpr std::string_view kRisingRows[] = {"pL", "BMPL", "SL", "DRL"};
constexpr std::string_view kRisingSingles[] = {kLevel, "dD"};  // dD is the next heroic stage

}  // namespace

bool OnlyRises(const std::string& key) {
  return std::ranges::count(kRisingSingles, key) > 0 ||
         std::ranges::any_of(kRisingRows, [&](std::string_view row) {
           return key.starts_with(row) && engine::ParseInt(key.substr(row.size()));
         });
}

engine::Json Higher(const engine::Json& mine, const engine::Json& theirs) {
  engine::Json higher = mine;
  for (auto& [key, value] : higher.Members()) {
    const engine::Json* other = theirs.Find(key);
    if (other && OnlyRises(key)) value = std::max(value.Number(), other->Number());
  }
  const engine::Json *myLevel = mine.Find(kLevel), *level = theirs.Find(kLevel), *exp = theirs.Find(kExp);
  if (!myLevel || !level || !exp || !mine.Find(kExp)) return higher;
  if (level->Number() > myLevel->Number()) higher[kExp] = *exp;
  if (level->Number() == myLevel->Number()) higher[kExp] = std::max(exp->Number(), mine.At(kExp).Number());
  return higher;
}

}  // namespace game
