// The rules of chests and of the stone merge that need no server.
#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "game/state/ships/chests/chest_rewards.h"
#include "game/state/ships/stone_merge.h"
#include "tests/game/online.h"

namespace game::ships {
namespace {

using ChestRules = OnlineTest;

// Nine of the ten shares are whole numbers spread around the rounded-down average of 5 and add up
// to 45. The last share takes the 12 that are left, which makes 57 again. A single share is the
// whole amount.
TEST_F(ChestRules, ChaosCoresAreSplitWithoutLoss) {
  EXPECT_EQ(SplitChaosCores(37, 1), std::vector{37});
  EXPECT_EQ(SplitChaosCores(57, 10), (std::vector{-5, -4, -3, -2, 5, 12, 13, 14, 15, 12}));
}

TEST_F(ChestRules, AChestFillsEveryPlaceWithARealKindOfItsOwn) {
  // The draw is random, so it is repeated often. Odd draws open a rare chest with three places,
  // even draws another one with five.
  for (int draw = 0; draw < 400; ++draw) {
    const bool isRare = draw % 2;
    const rewards::Rewards held = DrawSecondaryRewards(isRare, 12);
    ASSERT_EQ(held.size(), isRare ? 3u : 5u);
    for (const auto& [kind, amount] : held)
      ASSERT_TRUE(amount > 0 && kind != RewardItem::StoneRandom && kind != RewardItem::RecipeRandom);
    if (isRare) continue;
    const auto& [kind, amount] = held[3];  // draws no stones: one there stands for a repeated recipe
    if (kind >= RewardItem::Stone1 && kind <= RewardItem::Stone10)
      ASSERT_TRUE(kind >= RewardItem::Stone4 && amount == 1);
  }
}

TEST_F(ChestRules, AMergeRollOnABoundGivesTheLowerStoneAndNoneGoesBeyondTheTop) {
  using enum RewardItem;
  // Up to 70 the stone rises one step, from 71 to 90 two steps and from 91 three. Stone6 at 99
  // would reach Stone9 but is held at Stone8.
  for (const auto& [stone, roll, result] : {std::tuple{Stone3, 70, Stone4},
                                            {Stone3, 71, Stone5},
                                            {Stone3, 90, Stone5},
                                            {Stone3, 91, Stone6},
                                            {Stone6, 99, Stone8},
                                            {Stone7, 99, Stone8}})
    EXPECT_EQ(MergeResult(stone, roll), result) << roll;
}

}  // namespace
}  // namespace game::ships
