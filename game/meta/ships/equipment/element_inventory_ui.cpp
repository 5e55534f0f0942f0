/*
 * Draws one item's pictures and level, and passes a touch on to the inventory or to a details
 * popup. Setup does the filling for refreshes and previews as well. The cell only refers to the
 * item it is given, except for a preview, whose copy it owns.
 */
#include "game/meta/ships/equipment/element_inventory_ui.h"

#include "engine/tween/tween.h"
#include "game/meta/ships/equipment/inventory_ui.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/state/ships/sprite_album.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE(ElementInventoryUI, isPreview, enableClick, itemType, iconItem, rarityItem, tierItem, tierBadge,
         shipIcon, levelText, shipEquipGO, selectedGO, lockGO, OnClick);

void ElementInventoryUI::Setup(Item* item, bool isShowShipEquip, bool clearSubData) {
  using namespace EquipmentDataSOProvider;
  itemCurrent = item;
  object->SetActive(item != nullptr);
  // Done before the null test, so an emptied cell loses its marks too. Removing the lock also
  // makes the cell take touches again.
  if (clearSubData) SetSelected(false), SetLock(false);
  if (!item) return;
  const ItemData& data = item->data;
  iconItem->picture = GetIconItemByName(data.name);
  itemType->picture = GetItemIconTypeSprite(data.type);
  rarityItem->picture = GetRaritySprite(data.rarity);
  tierItem->picture = GetFrameSprite(data.tier);
  tierBadge->picture = GetTierSprite(data.tier);
  // The number is set at one and a half times the label's size: at size 20, level 7 is passed as
  // "<size=30>7".
  levelText->SetText(engine::Wording::Key(
      "gear-cell-level", engine::Format("<size={0}>{1}", levelText->Size() * 1.5f, data.level)));
  SetShowShipEquip(isShowShipEquip);
}

void ElementInventoryUI::PreviewSetup(const ItemData& itemData) {
  preview = std::make_unique<Item>(itemData);
  Setup(preview.get());
}

void ElementInventoryUI::SetLock(bool isLock) {
  enableClick = !isLock;
  lockGO->SetActive(isLock);
}

void ElementInventoryUI::SetShowShipEquip(bool on) {
  const ShipNumber ship = on && itemCurrent ? itemCurrent->data.shipEquipt : kNoShip;
  shipEquipGO->SetActive(ship != kNoShip);
  if (ship != kNoShip)
    shipIcon->picture = engine::Config<SpriteAlbumSO>("ships/album").GetByIndex(ship.Index().value);
}

void ElementInventoryUI::Show(bool haveAnim, float delay) {
  // A scaling still running is ended first, or it would go on changing the scale set here.
  engine::TweensOf(*object).End();
  if (!haveAnim) return object->SetScale(1);
  engine::Tween(object).ScaleTo(1, 0.3f).Ease(engine::Ease::OutBack).Delay(delay);
}

void ElementInventoryUI::Hide() {
  engine::TweensOf(*object).End();
  object->SetScale(0);
}

void ElementInventoryUI::OnClickHandle() {
  const auto inventory = InventoryUI::Instance();
  if (enableClick && inventory && itemCurrent) inventory->OnItemClick(*itemCurrent);
}

void ElementInventoryUI::OnClickPreviewHandle() {
  if (itemCurrent) CanvasPopup::instance()->Show("ShowItemDetailPopup", ItemChoice{itemCurrent->data});
}

}  // namespace game::ships
