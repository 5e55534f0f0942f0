// Draws of stones and recipes, which take the place of StoneRandom and RecipeRandom in a reward.
#pragma once

#include "game/state/rewards/reward_bonus.h"

namespace game::rewards {

// Bundles whose amounts add up to exactly `maxVal`. Low stones are likelier than high ones; wing recipes are
// rare.
Rewards RandomStoneGreater(int maxVal);
Rewards RandomRecipeGreater(int maxVal);

// Single ones, all equally likely.
RewardItem RandomStone();                                     // of the eight ships
RewardItem RandomStoneInRange(int stoneStart, int stoneEnd);  // both in, 1 to 10
RewardItem RandomRecipe();                                    // never a wing's
RewardItem GetRewardItem(RewardItem item);                    // draws for a placeholder; others stay

}  // namespace game::rewards
