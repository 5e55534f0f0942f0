// The arena's twenty ranks, from Iron (0) to Champion: names, badges and thresholds. Their colors are
// ColorStatic's RankingColors, by the same index.
#pragma once

#include <string>

#include "protocol/arena_ranks.h"

namespace game::pvp {

inline constexpr const auto& ArenaRankPointRequired = protocol::kArenaRankPoints;
inline constexpr int kRanks = static_cast<int>(ArenaRankPointRequired.size());

// "Bronze III"; with `newLine` on two lines, for narrow labels.
std::string GetRankName(int rankIndex, bool newLine = false);
std::string GetRankBadge(int rankIndex);  // a picture's name

}  // namespace game::pvp
