/*
 * Raises wings by level and puts free wings on ships. EvolveWing makes all its checks before it
 * takes recipes and gems and raises the level. CostToLeave prices both this step and the surplus
 * levels paid back after a login.
 */
#include "game/state/ships/wing_evolution.h"

#include "game/data/currency/currency_data.h"
#include "game/net/session/replies.h"
#include "game/state/rewards/levels_beyond.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::ships {
namespace {

WingEvolveCost CostToLeave(WingType wing, int level) {
  const WingSO& so = *WingManager::GetWingSO(wing);
  // Level 1 uses entry 0 and level 3 entry 2; level 4 and beyond stay on entry 2, so a surplus
  // level is priced like the last step.
  const int step = std::clamp(level - 1, 0, WingSO::kLevels - 2);
  return {so.timeUseToNextLevel[step], so.costGemEvolve[step], so.costRecipeEvolve[step]};
}

const AfterLogin levelsRead(LoginRead::Others, [] {
  for (const WingType wing : WingManager::GetListWingOwned()) {
    rewards::PayBackLevelsBeyond(WingSO::kLevels, WingManager::WingLevelKey(wing), [wing](int level) {
      const WingEvolveCost cost = CostToLeave(wing, level);
      return rewards::Rewards{{RewardItem::RecipeWing, cost.recipes}, {RewardItem::Gem, cost.gems}};
    });
  }
});

}  // namespace

WingEvolveCost CostToEvolve(WingType wing) { return CostToLeave(wing, WingManager::GetWingLevel(wing)); }

WingEvolveResult EvolveWing(WingType wing) {
  using enum WingEvolveResult;
  const WingEvolveCost cost = CostToEvolve(wing);
  if (WingManager::GetWingLevel(wing) >= WingSO::kLevels) return AtLastLevel;
  // Uses are a threshold and are not deducted below, so the default 100, 300 and 600 are totals,
  // not uses since the last step.
  if (WingManager::GetTimeUseWing(wing) < cost.uses) return LacksExp;
  if (CurrencyDataSystem::Gem() < cost.gems) return LacksGems;
  if (CurrencyDataSystem::GetRecipe(ItemType::Wing) < cost.recipes) return LacksRecipes;
  CurrencyDataSystem::ChangeCurrency(RewardItem::RecipeWing, -cost.recipes);
  CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, -cost.gems);
  WingManager::IncreaseWingLevel(wing);
  return Evolved;
}

bool EquipFreeWing(WingType wing, ShipIndex ship) {
  // The list holds owned wings that no ship carries, so one lookup covers both conditions.
  const bool isFree = std::ranges::count(WingManager::GetListWingNotUsing(), wing) > 0;
  if (!isFree || !ShipDataManager::GetShipUnlock(ship)) return false;
  WingManager::EquipWing(wing, ship);
  return true;
}

}  // namespace game::ships
