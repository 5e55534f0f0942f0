// The rich account's chapter gear: every piece, in all kinds of rarities, with recipes and keys.
#include "engine/file/files.h"
#include "game/devtools/rich/rich_account.h"
#include "game/state/chapter/gear/equipment_manager.h"

namespace game::chapter {
namespace {

const RichShare allGear([] {
  EquipmentManager& gear = *EquipmentManager::Instance();
  const engine::Files::Together set;
  for (const EItemType type : kItemTypes) {
    // The max keeps the change from going below zero: with 950 owned, 49 are added; with 1200,
    // none are taken.
    gear.ChangeRecipe(type, std::max(0, 999 - gear.GetRecipeOwnCount(type)));
    const std::vector<ItemOwner>& owned = *gear.equipmentData.GetItemOwners(type);
    // Shares run again at every login, and without this line another set would land in the bag
    // each time.
    if (owned.size() >= ItemNamesOf(type).size()) continue;
    size_t grade = static_cast<size_t>(type);
    for (const EItemName name : ItemNamesOf(type))
      gear.AddItemToBag({type, name, kMainRarities[grade++ % kMainRarities.size()]});
    // owned refers to the live list, so back() is the piece added last. A slot already in use
    // keeps its piece.
    if (!gear.equipmentData.isSlotEquiped(type)) gear.equipmentData.EquipedItem(type, owned.back().id);
  }
  for (const EMaterialType key : {EMaterialType::RareKey, EMaterialType::MythKey})
    gear.ChangeKey(key, std::max(0, 99 - gear.GetKeyOwnCount(key)));
});

}  // namespace
}  // namespace game::chapter
