// What a chest holds beside its item: one draw from each slot of assets/config/Chest/Chest{Rare,Myth}.json.
#pragma once

#include "game/state/rewards/reward_tables.h"

namespace game::ships {

const rewards::SO_Chest& ChestContents(bool isNormalChest);

// The chaos cores first, then the slots in their order; no kind comes twice.
rewards::Rewards DrawSecondaryRewards(bool isNormalChest, int chaosCores);

// The chaos cores of an opening, as shares of its one or ten chests. A share may be negative.
std::vector<int> SplitChaosCores(int total, int chests);

}  // namespace game::ships
