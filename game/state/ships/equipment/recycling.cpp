/*
 * Adds up what a list of items would pay if they were recycled. It looks each id up in the
 * inventory and takes nothing away, so it must run while the items are still there.
 */
#include "game/state/ships/equipment/recycling.h"

#include "game/state/rewards/reward_kinds.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::ships {

rewards::Rewards RecycleYield(const std::vector<std::string>& itemIds) {
  using enum RewardItem;
  // Listing every kind first fixes the order of the result; the kinds that stay at zero are
  // dropped at the end.
  rewards::Rewards paid{{ChaosCore, 0},   {RecipeWeapon, 0}, {RecipeEnergy, 0},
                        {RecipeArmor, 0}, {RecipeChip, 0},   {Gold, 0}};
  for (const std::string& id : itemIds) {
    const Item* item = InventoryRuntimeManager::GetItemByID(id);
    // An id that is listed twice is paid twice.
    if (!item) continue;
    const RecycleReward yield = EquipmentDataSOProvider::GetRecycleReward(item->data);
    rewards::AddUp(paid, {ChaosCore, yield.chaosCores});
    rewards::AddUp(paid, {rewards::ConvertRecipeTypeToRewardItem(static_cast<RecipeType>(item->data.type)),
                          yield.recipes});
    rewards::AddUp(paid, {Gold, yield.gold});
  }
  std::erase_if(paid, [](const rewards::RewardBonus& entry) { return entry.amount == 0; });
  return paid;
}

}  // namespace game::ships
