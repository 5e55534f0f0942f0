// Sends equipment requests with typed values, past all that the hangar would check first.
#include "game/devtools/panels/panel.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::devtools {

using namespace engine;

struct GachaData {
  int type = 0, number = 1;  // the kind of chest, and how many
};
DESCRIBE(GachaData, type, number);

class InventoryTool : public Panel {
 public:
  GachaData gachaData;
  Ref<InputField> inputFieldText1, inputFieldText2;  // an item's id; a ship's number or a level
  Ref<InputField> inputFieldText3;                   // not read

  void GachaItem() {
    ships::EquipmentWSExtension::CreateGachaReq(static_cast<ships::ChestKind>(gachaData.type),
                                                gachaData.number);
  }
  void FetchAllItem() { ships::EquipmentWSExtension::CreateFetchItemReq(Overlay::Shown); }
  void EquipAllItemInInventory() {
    ships::Item* item = ships::InventoryRuntimeManager::GetItemByID(inputFieldText1->text);
    const auto ship = IntegerIn(*inputFieldText2);
    if (item && ship) ships::ItemEquippedDataManager::EquipItem(*item, ShipNumber(*ship));
  }
  void UpgradeItem() {
    if (const auto level = IntegerIn(*inputFieldText2))
      Ask(protocol::UpgradeItem{inputFieldText1->text, *level}, Overlay::Shown);
  }
  void BurnAllItem() { BurnInventory(); }
};
DESCRIBE(InventoryTool, gachaData, inputFieldText1, inputFieldText2, inputFieldText3, GachaItem, FetchAllItem,
         EquipAllItemInInventory, UpgradeItem, BurnAllItem);

}  // namespace game::devtools
