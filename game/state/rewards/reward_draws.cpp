/*
 * Picks stones and recipes with the app's random source. Bundles roll against weighted tables,
 * overshoot the wanted total and are then trimmed to it. Single picks are even and ignore the
 * weights; they also resolve the placeholders.
 */
#include "game/state/rewards/reward_draws.h"

#include <algorithm>
#include <span>

#include "engine/object/game.h"
#include "game/state/rewards/reward_kinds.h"

namespace game::rewards {

namespace {

struct Odds {
  RewardItem item;
  int percent;
};
// The percents add up to 100, the range of the roll in DrawByOdds, so raising one means lowering
// another.
constexpr Odds kStoneOdds[] = {{RewardItem::Stone1, 18}, {RewardItem::Stone2, 16}, {RewardItem::Stone3, 14},
                               {RewardItem::Stone4, 13}, {RewardItem::Stone5, 12}, {RewardItem::Stone6, 11},
                               {RewardItem::Stone7, 9},  {RewardItem::Stone8, 7}};
// The wing must stay last: RandomRecipe picks among the first kPlainRecipes rows only.
constexpr Odds kRecipeOdds[] = {{RewardItem::RecipeArmor, 25},
                                {RewardItem::RecipeChip, 24},
                                {RewardItem::RecipeEnergy, 24},
                                {RewardItem::RecipeWeapon, 24},
                                {RewardItem::RecipeWing, 3}};
constexpr int kMostInOneDraw = 5, kPlainRecipes = 4;

RewardItem DrawByOdds(std::span<const Odds> table) {
  int roll = engine::App().random.Below(100);
  // A roll of 20 leaves 2 after Stone1's 18 and falls below zero at Stone2's 16, so Stone2 is
  // drawn.
  for (const Odds& odds : table) {
    if ((roll -= odds.percent) < 0) return odds.item;
  }
  return table.back().item;
}

// Draws 1 to 5 of a kind until there are enough. The surplus is taken from the largest entry, the last of
// equal ones; it is smaller than the last draw, so no entry vanishes.
Rewards DrawBundle(std::span<const Odds> table, int total) {
  Rewards bundle;
  int sum = 0;
  // A total of zero or less draws nothing and gives an empty bundle, hence the check before
  // trimming.
  while (sum < total) {
    const RewardItem item = DrawByOdds(table);
    const int amount = engine::App().random.Within(1, kMostInOneDraw);
    AddUp(bundle, {item, amount});
    sum += amount;
  }
  // For a total of 7, draws of 5 Stone1 and 4 Stone2 make 9; the surplus of 2 leaves Stone1 with
  // 3.
  if (!bundle.empty())
    std::ranges::max_element(bundle.rbegin(), bundle.rend(), {}, &RewardBonus::amount)->amount -= sum - total;
  return bundle;
}

}  // namespace

Rewards RandomStoneGreater(int maxVal) { return DrawBundle(kStoneOdds, maxVal); }
Rewards RandomRecipeGreater(int maxVal) { return DrawBundle(kRecipeOdds, maxVal); }

RewardItem RandomStone() { return RandomStoneInRange(1, std::size(kStoneOdds)); }

RewardItem RandomStoneInRange(int stoneStart, int stoneEnd) {
  // A number outside 1 to 10 comes back as Gold, which the next check turns into the exception.
  const RewardItem stone = ConvertIndexToStone(engine::App().random.Within(stoneStart, stoneEnd) - 1);
  if (!CheckIsStone(stone)) throw std::out_of_range("stones are numbered from 1 to 10");
  return stone;
}

RewardItem RandomRecipe() { return kRecipeOdds[engine::App().random.Below(kPlainRecipes)].item; }

RewardItem GetRewardItem(RewardItem item) {
  if (item == RewardItem::StoneRandom) return RandomStone();
  return item == RewardItem::RecipeRandom ? RandomRecipe() : item;
}

}  // namespace game::rewards
