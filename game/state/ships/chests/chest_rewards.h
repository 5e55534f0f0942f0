// What a chest holds beside its item: one draw from each slot of assets/config/chests/Chest{Rare,Myth}.json.
#pragma once

#include <array>

#include "game/state/rewards/reward_bonus.h"

namespace game::ships {

struct RewardChest {
  RewardItem Reward = RewardItem::Gold;
  std::array<int, 2> Range{1, 1};  // the high end is never drawn, unless both are equal
};

struct SlotChest {
  std::array<RewardChest, 5> Bag;
};

struct SO_Chest {
  std::vector<SlotChest> SecondarySlots;

  static const SO_Chest& Of(bool isNormalChest);
};

// The chaos cores first, then the slots in their order; no kind comes twice.
rewards::Rewards DrawSecondaryRewards(bool isNormalChest, int chaosCores);

// The chaos cores of an opening, as shares of its one or ten chests. A share may be negative.
std::vector<int> SplitChaosCores(int total, int chests);

}  // namespace game::ships
