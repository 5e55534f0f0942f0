#include "game/state/pvp/season/ranks.h"

namespace game::pvp {
namespace {

constexpr std::array<const char*, kRanks> ArenaRankName{
    "Iron",       "Bronze III", "Bronze II", "Bronze I",     "Silver III",   "Silver II",  "Silver I",
    "Gold III",   "Gold II",    "Gold I",    "Platinum III", "Platinum II",  "Platinum I", "Diamond III",
    "Diamond II", "Diamond I",  "Master",    "Grandmaster",  "Super Hunter", "Champion"};

}  // namespace

std::string GetRankName(int rankIndex, bool newLine) {
  std::string name = ArenaRankName.at(rankIndex);
  if (!newLine) return name;
  if (name == "Grandmaster") return "Grand\nMaster";
  std::ranges::replace(name, ' ', '\n');
  return name;
}

std::string GetRankBadge(int rankIndex) { return "ranks/" + GetRankName(rankIndex); }

}  // namespace game::pvp
