// The cell of one item, in grids, slots and dialogs: "hangar/items/cell", or "#plain" where it takes no
// touches.
#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/state/ships/equipment/item.h"

namespace game::ships {

class ElementInventoryUI : public engine::Component {
 public:
  engine::Ref<Item> itemCurrent;
  bool isPreview = false;  // a touch opens the item's details without buttons
  bool enableClick = true;
  engine::Ref<engine::Image> itemType, iconItem, rarityItem, tierItem, tierBadge, shipIcon;
  engine::Ref<engine::Label> levelText;
  engine::Ref<engine::SceneObject> shipEquipGO, selectedGO, lockGO;

  // Without an item the cell is switched off. `clearSubData` removes the selection mark and the lock.
  virtual void Setup(Item* item, bool isShowShipEquip = false, bool clearSubData = true);
  virtual void PreviewSetup(const ItemData& itemData);  // of an item that the player need not own
  void Refresh(bool isShowShipEquip, bool clearSubData) {
    Setup(itemCurrent.Get(), isShowShipEquip, clearSubData);
  }

  void SetSelected(bool on) { selectedGO->SetActive(on); }
  void SetLock(bool isLock);
  void SetShowShipEquip(bool on);
  void SetTierEffect(bool on) { tierItem->object->SetActive(on); }
  void Show(bool haveAnim, float delay = 0);
  void Hide();

  void OnClick() { isPreview ? OnClickPreviewHandle() : OnClickHandle(); }
  virtual void OnClickHandle();
  virtual void OnClickPreviewHandle();

 private:
  std::unique_ptr<Item> preview;
};

}  // namespace game::ships
