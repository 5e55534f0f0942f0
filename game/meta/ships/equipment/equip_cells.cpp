/*
 * Shows what a ship wears in its slots and moves items on and off ships. In the hangar the
 * container reads the shown ship's loadout into the cells, again at each change of ship or
 * inventory and at each refresh event. In a profile SetByOtherDatas fills the same cells from
 * copies that the container owns, and the loadout path returns early. PutOnShip and TakeOffShip
 * change the loadout and the inventory's list, but don't touch the cells themselves.
 */
#include "game/meta/ships/equipment/equip_cells.h"

#include "game/core/game_event_manager.h"
#include "game/meta/ships/equipment/inventory_ui.h"
#include "game/meta/ships/scene/kt_upgrade_scene.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/net/session/orders.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE(SlotChoice, itemType, ship);
DESCRIBE(EquipCellUI, itemType, itemCell, showEff, emptyCell, blockGO, typeGO, notiGO, OnClickHandle,
         ShowChangePopup);
DESCRIBE(EquipCellContainer, cells, setIconUI, wingEquipEffect, EquipAndUnequipWingAction);

namespace {
bool AreSlotsInHangar() { return UpgradeSceneController::instanceExists(); }
// Valid only in the hangar, so callers test AreSlotsInHangar first or run only there.
ShipNumber ShipOfSlots() { return UpgradeSceneController::Instance()->CurrentShip().Number(); }

void PlaySlotEffect(const engine::Ref<engine::Effect>& effect) {
  if (!effect) return;
  effect->object->SetActive(true);
  effect->Play();
}
}  // namespace

// Nothing is changed while an order is awaited for either item. Otherwise the item leaves the ship
// it was on, the item it replaces returns to the inventory's list, and the new one is hidden there
// once it is worn.
bool PutOnShip(Item& item, ShipNumber ship) {
  const Item* replaced = ItemEquippedDataManager::GetItemEquippedDataByShip(ship).Worn(item.data.type);
  if (MustAwaitOrder(item.data.id) || (replaced && MustAwaitOrder(replaced->data.id))) return false;
  TakeOffShip(&item);
  TakeOffShip(replaced);
  if (!ItemEquippedDataManager::EquipItem(item, ship)) return false;
  if (const auto inventory = InventoryUI::Instance()) inventory->SetActiveElement(item.data.id, false);
  return true;
}

// Null and an item on no ship are ignored, so PutOnShip can call this for both items untested.
void TakeOffShip(const Item* item) {
  if (!item || item->data.shipEquipt == kNoShip) return;
  ItemEquippedDataManager::UnEquipItem(item->data.shipEquipt, item->data.type);
  if (const auto inventory = InventoryUI::Instance()) inventory->SetActiveElement(item->data.id, true);
}

// --- One slot ---

EquipCellContainer& EquipCellUI::Container() const { return *object->GetAbove<EquipCellContainer>(); }

// SetBlock comes first because it clears itemCurrent and hides the type sign, both of which are
// set again below. SetNoti comes last because it reads the new item.
void EquipCellUI::Setup(Item* item, bool withEffect) {
  SetBlock(false);
  if (withEffect) PlaySlotEffect(showEff);
  itemCurrent = item;
  itemCell->Setup(item);
  emptyCell->SetActive(!item);
  typeGO->SetActive(!item);
  SetNoti();
}

void EquipCellUI::SetBlock(bool locked) {
  itemCurrent = nullptr;
  isBlock = locked;
  blockGO->SetActive(locked);
  typeGO->SetActive(false);
  itemCell->object->SetActive(!locked);
  if (locked && notiGO) notiGO->Show(false);
}

void EquipCellUI::SetNoti() {
  if (AreSlotsInHangar() && notiGO)
    notiGO->Show(!itemCurrent && InventoryRuntimeManager::HaveItemCanEquiptByType(itemType));
}

// An empty slot leads to the inventory in the hangar and to a hint in the player's own profile. In
// another player's profile it does nothing.
void EquipCellUI::OnClickHandle() {
  if (isBlock) return;
  if (itemCurrent) return ShowDetailPopupAsync();
  if (AreSlotsInHangar()) return ListItemsOfItsType();
  if (Container().isProfileMyself) ToastManager::Show(engine::Texts::Of("items-go-to-upgrade"));
}

void EquipCellUI::ListItemsOfItsType() const {
  const Tab tab = UpgradeUIController::TabCurrent();
  if (tab == Tab::Drone) return;
  // From this tab the inventory button's click is raised first, and the filter is applied after
  // it.
  if (tab == Tab::Spaceship) KtUpgradeScene::Instance()->inventoryBtn->onClick.Raise();
  InventoryUI::Instance()->FilterByItemType(itemType);
}

void EquipCellUI::ShowDetailPopupAsync() {
  if (!AreSlotsInHangar()) return Container().onPreview.Raise(itemCurrent->data);
  ItemChoice choice{itemCurrent->data};
  choice.showType = ShowType::SLOT, choice.fromShip = ShipOfSlots();
  KtUpgradeScene::Instance()->ShowItemDetail(choice);
}

void EquipCellUI::ShowChangePopup() {
  CanvasPopup::instance()->Show("ShowChangeItemPopup", SlotChoice{itemType, ShipOfSlots()});
}

// --- All four ---

void EquipCellContainer::Created() {
  GameEventManager::StartListening(KtCommonDatas::RefreshSlotsUI, this, &EquipCellContainer::SetItemEquipped);
  EquipmentEvents().inventoryChanged.Add(this, &EquipCellContainer::ShowLoadout);
  if (const auto hangar = UpgradeSceneController::Instance())
    hangar->OnSelectedShipClick.Add(this, [this](ShipIndex) { ShowLoadout(); });
}

void EquipCellContainer::AskForRefresh() { GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI); }

// Only the refresh event also raises OnUpgradeSuccess; a change of ship or inventory goes straight
// to ShowLoadout.
void EquipCellContainer::SetItemEquipped() {
  if (!AreSlotsInHangar()) return;
  ShowLoadout();
  UpgradeSceneController::Instance()->OnUpgradeSuccess.Raise();
}

// What changes while the same ship is shown was put on or taken off, and is shown with an effect.
void EquipCellContainer::ShowLoadout() {
  if (!AreSlotsInHangar()) return;
  // Going from ship 2 to ship 3 changes the cells without effects; a new item while ship 2 stays
  // shown plays one in its slot.
  const bool isSameShip = std::exchange(shownShip, ShipOfSlots()) == ShipOfSlots();
  for (const auto& cell : cells) {
    Item* worn = ItemEquippedDataManager::GetItemEquippedDataByShip(shownShip).Worn(cell->itemType);
    cell->Setup(worn, isSameShip && worn != cell->itemCurrent.Get());
    // Must follow Setup, which unblocks the cell.
    if (!ShipDataManager::GetShipUnlock(shownShip.Index())) cell->SetBlock(true);
  }
  SetEquipmentSet();
  const WingType wing = WingManager::GetWingUsingOnShip(shownShip.Index());
  // The exchange stands first so that the wing is remembered on a change of ship too. Otherwise
  // the next refresh would take it for a newly equipped one.
  if (std::exchange(shownWing, wing) != wing && isSameShip)
    wing == WingType::WingBase ? UnEquipWing() : EquipWing();
}

void EquipCellContainer::SetByOtherDatas(const std::map<ItemType, ItemData>& datas, bool isMyself) {
  isProfileMyself = isMyself;
  // The cells are emptied before the items they refer to are destroyed.
  ClearCells();
  otherItems.clear();
  for (const auto& [type, data] : datas) {
    // A type without a cell is skipped. Each item is held by its own pointer, so its address stays
    // the same while otherItems grows.
    if (EquipCellUI* cell = GetCellByType(type))
      cell->Setup(otherItems.emplace_back(std::make_unique<Item>(data)).get(), false);
  }
  SetEquipmentSet();
}

void EquipCellContainer::ClearCells() {
  for (const auto& cell : cells) cell->SetEmpty();
}

void EquipCellContainer::Refresh() {
  for (const auto& cell : cells) cell->Refresh();
  SetEquipmentSet();
}

// Reads the cells, so it has to run after they are filled. Only the slot types of items that
// belong to some set are passed on, not which set it is.
void EquipCellContainer::SetEquipmentSet() {
  if (!setIconUI) return;
  std::vector<ItemType> pieces;
  for (const auto& cell : cells) {
    if (cell->itemCurrent && InsideEquipmentSet(cell->itemCurrent->data.name) != EquipmentSetName::None)
      pieces.push_back(cell->itemType);
  }
  setIconUI->Setup(pieces);
}

EquipCellUI* EquipCellContainer::GetCellFromItem(const std::string& id) const {
  const auto found = std::ranges::find_if(
      cells, [&](const auto& cell) { return cell->itemCurrent && cell->itemCurrent->data.id == id; });
  return found == cells.end() ? nullptr : found->Get();
}

EquipCellUI* EquipCellContainer::GetCellByType(ItemType type) const {
  const auto found = std::ranges::find_if(cells, [&](const auto& cell) { return cell->itemType == type; });
  return found == cells.end() ? nullptr : found->Get();
}

void EquipCellContainer::EquipWing() {
  PlaySlotEffect(wingEquipEffect);
  EquipAndUnequipWingAction.Raise();
}

}  // namespace game::ships
