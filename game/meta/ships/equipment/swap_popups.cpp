// Moving equipment between ships: all of it at once, or the item of one slot.
#include "game/core/game_event_manager.h"
#include "game/meta/ships/equipment/equip_cells.h"
#include "game/meta/ships/equipment/item_words.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/showroom/showroom.h"
#include "game/net/login/login.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

// Exchanges the items and the wing of the ship on the stage with those of another.
class SwapEquipmentPopUpUI : public BasePopupUI {
 public:
  // Indexed by ShipIndex::value, so the buttons must be in that order.
  std::array<engine::Ref<engine::SceneObject>, std::size(kAllShips)> ships;

  void Opened() override {
    // A choice from an earlier opening must not carry over to this one.
    target.reset();
    for (const ShipIndex ship : kAllShips) {
      engine::SceneObject& button = *ships[ship.value];
      const kit::View parts(&button);
      const int level = ShipDataManager::GetShipLv(ship);
      // The ship that gives its equipment can't be its own target, so its button is hidden.
      button.SetActive(ship != ProcessCurrentShipIndex());
      // A locked ship is greyed but keeps its click handler, which answers with a refusal.
      engine::GreyOut(button, ShipDataManager::GetShipUnlock(ship) ? 0 : 1);
      parts.SetText("Level", level < 0
                                 ? engine::Wording::Key("hangar-locked")
                                 : engine::Wording::Key("gear-cell-level", engine::Format("{0}/50", level)));
      parts.OnClick("", {this, [=, this] { OnShipClick(ship); }});
    }
    UpdateConfirmBtnUi();
  }

  void OnConfirmSwapEquipBtnClick() {
    if (!target) return ToastManager::Refuse(engine::Texts::Of("items-swap-choose"));
    // Both ships are fixed here, before ShowSwapped raises the hangar's selection event with the
    // other ship.
    const ShipIndex from = ProcessCurrentShipIndex(), to = *target;
    // The wings follow only once the items have been swapped; a failure here leaves them
    // untouched.
    if (!ItemEquippedDataManager::SwapEquipment(from.Number(), to.Number())) return SayOffline();
    ToastManager::ShowWithCustomColor(engine::Texts::Of("items-swap-done"), kActiveText);
    WingManager::SwapWing(from, to);
    Run(ShowSwapped(to));
  }

  // Whose equipment goes to the other ship.
  static ShipIndex ProcessCurrentShipIndex() {
    // Takes the hangar's current ship if it is unlocked. Without a hangar, or with a locked ship
    // on show, it falls back to the first unlocked ship in kAllShips, and to a default ShipIndex
    // if there is none.
    const auto hangar = UpgradeSceneController::Instance();
    if (hangar && ShipDataManager::GetShipUnlock(hangar->CurrentShip())) return hangar->CurrentShip();
    const auto owned = std::ranges::find_if(kAllShips, &ShipDataManager::GetShipUnlock);
    return owned == std::end(kAllShips) ? ShipIndex() : *owned;
  }

  void OnShipClick(ShipIndex ship) {
    if (!ShipDataManager::GetShipUnlock(ship))
      return ToastManager::Refuse(engine::Texts::Of("items-swap-locked"));
    target = ship;
    UpdateConfirmBtnUi();
  }

  void UpdateConfirmBtnUi() {
    const kit::View parts(object);
    // An empty target equals no ship, so right after opening no button is marked as selected.
    for (const ShipIndex ship : kAllShips)
      kit::View(ships[ship.value].Get()).Show("Selected", target == ship);
    parts.SetText("From", engine::Format("<sprite={0}>", ProcessCurrentShipIndex().value));
    parts.SetText("To", target ? engine::Format("<sprite={0}>", target->value) : "<size=70>?");
    engine::GreyOut(parts.Find("Confirm"), target ? 0 : 1);
  }

 private:
  // Waits for the end of the frame, then raises the hangar's selection event with the ship that
  // was the target. The hangar may be absent; the slots are refreshed and the popup closes either
  // way.
  engine::Routine ShowSwapped(ShipIndex to) {
    co_await engine::EndOfFrame();
    if (const auto hangar = UpgradeSceneController::Instance()) {
      hangar->showroom->ResetShowroomSlide();
      hangar->OnSelectedShipClick.Raise(to);
    }
    GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
    CloseByBackSystem();
  }

  // Empty until an unlocked ship is clicked; confirming is refused while it is.
  std::optional<ShipIndex> target;
};
DESCRIBE(SwapEquipmentPopUpUI, ships, OnConfirmSwapEquipBtnClick);

// An item in the change popup. Its button equips it, or swaps it if a ship wears it.
class ElementSwapItemUI : public engine::Component {
 public:
  std::array<engine::PictureRef, 2> equipSprites;  // equip, swap

  void Setup(Item& item, bool haveBtn) {
    const kit::View parts(object);
    const bool isWorn = item.data.shipEquipt != kNoShip;
    parts.Get<ElementInventoryUI>().Setup(&item);
    parts.SetText("Name", NameWord(item.data.name));
    parts.SetText("Property", engine::Format("{0:N0}", item.GetPropertyValueRuntime()));
    parts.Show("Equip", haveBtn);
    parts.Show("EquipBy", haveBtn && isWorn);
    parts.SetText("Equip", engine::Wording::Key(isWorn ? "items-swap" : "gear-equip"));
    // The bool serves as the index: false takes picture 0 for equipping, true picture 1 for
    // swapping.
    parts.Get<engine::Image>("Equip").picture = equipSprites[isWorn];
  }
};
DESCRIBE(ElementSwapItemUI, equipSprites);

// Offers the items that fit one slot. SetUp rebuilds the whole list from the inventory, Fill binds
// each row to a candidate, and a row's button leads to PutIntoSlot.
class ChangeItemPopup : public BasePopupUI, public Takes<SlotChoice> {
 public:
  void SetUp(const SlotChoice& choice) override {
    slot = choice;
    const kit::View parts(object);
    Item* worn = Worn();
    parts.Show("EmptySlot", !worn);
    parts.Show("Current", worn);
    if (worn) parts.Get<ElementSwapItemUI>("Current").Setup(*worn, false);
    candidates.clear();
    for (Item* item : InventoryRuntimeManager::GetItemListSortedInInventory(SortBy::Rarity)) {
      // Items worn by other ships stay in the list, where their button reads as a swap; only the
      // slot's own item is left out.
      if (item->data.type == slot.itemType && item != worn) candidates.push_back(item);
    }
    // Fill reads candidates by row index, so the list has to be complete before this call.
    parts.Get<kit::List>().Show(candidates.size(), {this, &ChangeItemPopup::Fill});
  }

  void Created() override {
    EquipmentEvents().inventoryChanged.Add(this, [this] {
      // SetUp assigns its argument to slot, so it gets a copy rather than a reference to slot
      // itself.
      if (IsOpen()) SetUp(SlotChoice(slot));
    });
  }

 private:
  Item* Worn() const {
    return ItemEquippedDataManager::GetItemEquippedDataByShip(slot.ship).Worn(slot.itemType);
  }

  void Fill(kit::View row, int index) {
    const engine::Ref<Item> item = candidates[index];
    // A candidate can be gone by the time its row is filled; the row is then left as it is.
    if (!item) return;
    row.Get<ElementSwapItemUI>().Setup(*item, true);
    row.OnClick("Equip", {this, [=, this] { PutIntoSlot(*item); }});
  }

  // A ship that loses its item gets the slot's in return.
  void PutIntoSlot(Item& item) {
    if (!RequireOnline()) return;
    // Both are read before anything moves, because PutOnShip changes who wears what. If ship 1
    // wears A and the chosen B is on ship 2, B goes to ship 1 and then A to ship 2.
    Item* replaced = Worn();
    const ShipNumber otherShip = item.data.shipEquipt;
    CloseByBackSystem();
    // If the first move fails, there is no return move and onEquipDoneAction isn't called, though
    // the popup has already been closed.
    if (!PutOnShip(item, slot.ship)) return;
    // Skipped if the slot was empty or the chosen item was on no ship, as there is then nothing to
    // give back or nobody to take it.
    if (replaced && otherShip != kNoShip) PutOnShip(*replaced, otherShip);
    slot.onEquipDoneAction();
  }

  SlotChoice slot;
  std::vector<engine::Ref<Item>> candidates;
};
DESCRIBE(ChangeItemPopup);

}  // namespace game::ships
