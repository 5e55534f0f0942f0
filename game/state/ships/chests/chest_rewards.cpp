/*
 * Draws what a chest holds beside its item. Each slot gives one entry by a roll and an amount from
 * that entry's range, and the result is merged into the list. The mythical chest also trades
 * doubles for high stones, so its draws depend on those before them.
 */
#include "game/state/ships/chests/chest_rewards.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/state/rewards/reward_draws.h"

namespace game::ships {

namespace {

using rewards::RewardBonus;
using rewards::Rewards;

// How many of these bounds a roll of 0 to 99 reaches.
int RollAgainst(std::initializer_list<int> bounds) {
  const int roll = engine::App().random.Below(100);
  return static_cast<int>(std::ranges::count_if(bounds, [roll](int bound) { return roll >= bound; }));
}

RewardItem HighStone() {
  // Stone4 to Stone8, with chances of 30, 25, 20, 15 and 10 percent. The sum relies on these kinds
  // following each other in RewardItem.
  return static_cast<RewardItem>(static_cast<int>(RewardItem::Stone4) + RollAgainst({30, 55, 75, 90}));
}
RewardItem AnyRecipe() { return rewards::RandomRecipeGreater(1).front().rewardItem; }
bool IsStoneKind(RewardItem item) { return item >= RewardItem::Stone1 && item <= RewardItem::Stone10; }
bool IsRecipeKind(RewardItem item) {
  return (item >= RewardItem::RecipeArmor && item <= RewardItem::RecipeWeapon) ||
         item == RewardItem::RecipeWing;
}

// A kind that the chest holds already is exchanged for one high stone. One that has no exchange is added to
// the first.
RewardBonus ResolveMythical(RewardBonus drawn, const Rewards& held) {
  RewardItem& item = drawn.rewardItem;
  if (item == RewardItem::RecipeRandom) item = AnyRecipe();
  if (item == RewardItem::StoneRandom) item = HighStone();
  const bool hasExchange = item == RewardItem::D_Gear || IsStoneKind(item) || IsRecipeKind(item);
  // `item` refers into `drawn`, so each pass tests the new stone. The loop ends once a stone comes
  // up that the chest lacks, so one of the five must still be free.
  while (hasExchange && std::ranges::count(held, item, &RewardBonus::rewardItem) > 0)
    drawn = {HighStone(), 1};
  return drawn;
}

}  // namespace

const rewards::SO_Chest& ChestContents(bool isNormalChest) {
  return engine::Config<rewards::SO_Chest>(isNormalChest ? "Chest/ChestRare" : "Chest/ChestMyth");
}

Rewards DrawSecondaryRewards(bool isNormalChest, int chaosCores) {
  Rewards held{{RewardItem::ChaosCore, chaosCores}};
  const auto& slots = ChestContents(isNormalChest).secondarySlots;
  for (size_t slot = 0; slot < slots.size(); ++slot) {
    // Entries 0 to 4 have chances of 21, 20, 20, 20 and 19 percent; a roll of 50 gives 2. A bag
    // too short for the index throws.
    const int index = RollAgainst({21, 41, 61, 81});
    const rewards::RewardChest& entry = slots[slot].bag.at(index);
    RewardBonus drawn{entry.reward, engine::App().random.Range(entry.range[0], entry.range[1])};
    if (!isNormalChest) {
      drawn = ResolveMythical(drawn, held);
    } else if (slot == 1 && index == 4) {
      drawn.rewardItem = rewards::RandomStoneInRange(1, 4);
    }
    rewards::AddUp(held, {rewards::GetRewardItem(drawn.rewardItem), drawn.amount});
  }
  return held;
}

std::vector<int> SplitChaosCores(int total, int chests) {
  if (chests <= 1) return {total};
  // For 1005, b is 100: the offsets cancel out, so the first nine shares make 900 and the last
  // takes the other 105. Any count above 1 gives ten shares.
  const int b = total / 10;
  return {b - 10, b - 9, b - 8, b - 7, b, b + 7, b + 8, b + 9, b + 10, total - 9 * b};
}

}  // namespace game::ships
