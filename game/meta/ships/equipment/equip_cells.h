// The four equipment slots of a ship. In the hangar they follow the ship on the stage; a profile fills them
// with SetByOtherDatas.
#pragma once

#include "engine/particles/effect.h"
#include "game/meta/ships/equipment/element_inventory_ui.h"
#include "game/meta/ships/equipment/item_views.h"
#include "game/state/ships/wings.h"
#include "game/ui/kit/widgets/marks.h"

namespace game::ships {

// What the change popup is opened with: the slot of this type on that ship.
struct SlotChoice {
  ItemType itemType = ItemType::Weapon;
  ShipNumber ship{1};
  engine::Callback<> onEquipDoneAction = {};
};

// Both also hide or show the item's cell in the inventory.
// Its old ship and the slot are cleared first. False, and all stays as it is, while an order about this item
// or the slot's is open.
bool PutOnShip(Item& item, ShipNumber ship);
void TakeOffShip(const Item* item);  // nothing for none, or for one that is not worn

class EquipCellContainer;

// "hangar/items/slot".
class EquipCellUI : public engine::Component {
 public:
  ItemType itemType = ItemType::Weapon;
  engine::Ref<Item> itemCurrent;
  engine::Ref<ElementInventoryUI> itemCell;
  engine::Ref<engine::Effect> showEff;
  engine::Ref<engine::SceneObject> emptyCell, blockGO, typeGO;
  engine::Ref<kit::Badge> notiGO;
  bool isBlock = false;

  ItemType GetItemType() const { return itemType; }
  void Setup(Item* item, bool withEffect);
  void SetEmpty() { Setup(nullptr, false); }
  void Refresh() { Setup(itemCurrent.Get(), false); }
  void SetBlock(bool locked);
  void SetNoti();
  void OnClickHandle();
  void ShowDetailPopupAsync();
  void ShowChangePopup();

 private:
  EquipCellContainer& Container() const;
  void ListItemsOfItsType() const;
};

class EquipCellContainer : public engine::Component {
 public:
  std::array<engine::Ref<EquipCellUI>, 4> cells;
  engine::Ref<EquipmentSetIconUI> setIconUI;    // optional
  engine::Ref<engine::Effect> wingEquipEffect;  // likewise
  engine::Event<> EquipAndUnequipWingAction;
  engine::Event<const ItemData&> onPreview;  // outside the hangar: an item was touched
  bool isProfileMyself = false;

  void SetItemEquipped();
  void SetByOtherDatas(const std::map<ItemType, ItemData>& datas, bool isMyself);
  void ClearCells();
  void Refresh();
  void SetEquipmentSet();
  EquipCellUI* GetCellFromItem(const std::string& id) const;
  EquipCellUI* GetCellByType(ItemType type) const;
  void EquipWing();
  void UnEquipWing() { EquipAndUnequipWingAction.Raise(); }

  void Created() override;
  void Start() override { After(0.1f, &EquipCellContainer::AskForRefresh); }

 private:
  void AskForRefresh();
  void ShowLoadout();

  ShipNumber shownShip = kNoShip;
  WingType shownWing = WingType::WingBase;
  std::vector<std::unique_ptr<Item>> otherItems;
};

}  // namespace game::ships
