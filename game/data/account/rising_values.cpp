#include "game/data/account/rising_values.h"

#include <algorithm>

#include "engine/value/text.h"
#include "game/data/account/data_manager.h"

namespace game {
namespace {

using engine::Json;

constexpr const char *kLevel = "Level", *kExp = "Exp";

Json Highest(const Json& mine, const Json& theirs) { return std::max(mine.Number(), theirs.Number()); }

// Of a drone's parts, each of which is a bit.
Json AllBits(const Json& mine, const Json& theirs) {
  const auto bits = [](const Json& value) {
    return static_cast<int64_t>(std::clamp(value.Number(), 0.0, 1e9));
  };
  return bits(mine) | bits(theirs);
}

Json AllWords(const Json& mine, const Json& theirs) {
  std::vector<std::string> all = engine::Words(mine.Text());
  for (const std::string& word : engine::Words(theirs.Text())) {
    if (std::ranges::count(all, word) == 0) all.push_back(word);
  }
  return engine::Join(all, " ");
}

// Of a text that holds the best result of each stage.
Json BestOfEach(const Json& mine, const Json& theirs) {
  constexpr char kResults[] = "DataDict";
  try {
    Json best = Json::Parse(mine.Text());
    Json& results = best[kResults];
    const Json other = Json::Parse(theirs.Text());
    for (const auto& [stage, result] : other.At(kResults).Members()) {
      const Json* known = results.Find(stage);
      results[stage] = known ? Highest(*known, result) : result;
    }
    return best.Write();
  } catch (const engine::JsonError&) {
    return mine;
  }
}

struct Growing {
  std::string_view name;
  bool isRow;  // a number follows
  Json (*join)(const Json& mine, const Json& theirs);
};
constexpr Growing kGrowing[] = {
    {kLevel, false, &Highest},   // of the player
    {"pL", true, &Highest},      // stars of a stage
    {"BMPL", true, &Highest},    // stars of a boss
    {"dD", false, &Highest},     // the next heroic stage
    {"CED", true, &BestOfEach},  // how far stages were cleared
    {"SL", true, &Highest},      // level of a ship
    {"WL", true, &Highest},      // level of a wing
    {"DWO", false, &AllWords},   // wings that are owned
    {"DRL", true, &Highest},     // level of a drone
    {"DRP", true, &AllBits},     // parts of a drone
    {"PigI", false, &Highest},   // tier of the piggy bank
    {"PigG", false, &Highest},   // its first gems
    // Set only for a new player, who may turn out to have played on another phone.
    {"energy", false, &Highest},
    // Equipment that one of the phones has got.
    {"announcedItems", false, &AllWords},
};

}  // namespace

Json Higher(const std::string& key, const Json& mine, const Json& theirs) {
  if (mine.IsNumber() ? !theirs.IsNumber() : !theirs.IsText()) return mine;
  for (const Growing& one : kGrowing) {
    const bool fits = one.isRow ? key.starts_with(one.name) && engine::ParseInt(key.substr(one.name.size()))
                                : key == one.name;
    if (fits) return one.join(mine, theirs);
  }
  return mine;
}

Json Higher(const Json& mine, const Json& theirs) {
  Json higher = mine;
  for (auto& [key, value] : higher.Members()) {
    if (const Json* other = theirs.Find(key)) value = Higher(key, value, *other);
  }
  const auto numbers = [&](const char* key) -> std::optional<std::pair<double, double>> {
    const Json *my = mine.Find(key), *their = theirs.Find(key);
    if (!my || !their || !my->IsNumber() || !their->IsNumber()) return {};
    return std::pair(my->Number(), their->Number());
  };
  const auto level = numbers(kLevel), exp = numbers(kExp);
  if (level && exp && level->second >= level->first)
    higher[kExp] = level->second > level->first ? exp->second : std::max(exp->first, exp->second);
  return higher;
}

void SendGainAsync(const std::string& key, double gain, double first) {
  if (DataManager::GetDataNumber(key) < first) DataManager::SendSetDataAsync(key, first);
  DataManager::SendChangeDataAsync(key, gain);
}

}  // namespace game
