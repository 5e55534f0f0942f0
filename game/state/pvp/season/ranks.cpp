/*
 * Turns a rank's index into its translated name or its badge. Both start from the same English
 * table, whose words are also text keys and picture names; an index outside it throws.
 */
#include "game/state/pvp/season/ranks.h"

#include "engine/text/texts.h"

namespace game::pvp {
namespace {

constexpr std::array<const char*, kRanks> ArenaRankName{
    "Iron",       "Bronze III", "Bronze II", "Bronze I",     "Silver III",   "Silver II",  "Silver I",
    "Gold III",   "Gold II",    "Gold I",    "Platinum III", "Platinum II",  "Platinum I", "Diamond III",
    "Diamond II", "Diamond I",  "Master",    "Grandmaster",  "Super Hunter", "Champion"};

}  // namespace

std::string GetRankName(int rankIndex, bool newLine) {
  const std::string rank = ArenaRankName.at(rankIndex);
  if (newLine && rank == "Grandmaster") return engine::Texts::Of("rank-Grandmaster-lines");
  // "Bronze III" gives the key "rank-Bronze" and gets " III" back untranslated. "Super Hunter"
  // doesn't end in I, so it stays whole.
  const size_t step = rank.ends_with('I') ? rank.find(' ') : rank.npos;  // "Bronze III": its tier and step
  std::string name = engine::Texts::Of("rank-" + rank.substr(0, step));
  if (step != rank.npos) name += rank.substr(step);
  if (newLine) std::ranges::replace(name, ' ', '\n');
  return name;
}

std::string GetRankBadge(int rankIndex) { return std::string("ranks/") + ArenaRankName.at(rankIndex); }

}  // namespace game::pvp
