// Three upgrade stones of a kind become one higher stone. The odds are assets/config/ships/stone_merge.json.
#pragma once

#include <optional>
#include <vector>

#include "game/data/currency/reward_item.h"

namespace game::ships {

constexpr int kStonesToMerge = 3;

struct MergeStoneRatio {
  RewardItem Stone = RewardItem::Stone1;
  std::vector<int> Ratio;  // percent, of the stones one, two and three higher

  static const MergeStoneRatio* Of(RewardItem stone);  // nullptr for the top stone
};

// What a roll of 0 to 99 makes of this stone. A roll on a bound counts for the lower result.
RewardItem MergeResult(RewardItem stone, int roll);
// Takes the three and gives the new one; nothing happens if the player has fewer.
std::optional<RewardItem> MergeStones(RewardItem stone);

}  // namespace game::ships
