// Drones before a battle: two slots in its dialog, and the picker that a slot opens. A dialog extends
// "campaign/drone_slots" and binds its change of ship, which it also raises at each opening:
//
//   "onShipChanged": "Panel/Body/Fleet/Drones:UIPrepareDronePlayInteractionHandle.OnChangeShip"
#include "game/meta/ships/drones/drone_cells.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

// "LoadDialogSelectDroneBeforePlay". Without a distributor the picker uses its own.
struct DroneSlotChoice {
  ShipIndex ship;
  bool isRight = false;
  Ref<UIDroneDataEventsDistributor> events = {};
};
DESCRIBE(DroneSlotChoice, ship, isRight);

class UIDroneCellPreparePlay : public DroneSlotCell {
 public:
  engine::Color colorTextDroneNameEmpty{0.5f, 0.5f, 0.5f}, colorTextDroneName{1, 1, 1};

 protected:
  // A null drone is an empty slot: a general wording in grey replaces the name and the bar drops
  // to 0. Any drone fills the bar, whatever its level.
  void UpdateDroneInfo(const SOPlayerDrone* drone) override {
    Parts().SetText("Name",
                    drone ? engine::Wording(drone->droneName) : engine::Wording::Key("hangar-tab-drone"));
    Parts().Get<engine::Label>("Name").color = drone ? colorTextDroneName : colorTextDroneNameEmpty;
    Parts().Get<kit::ProgressBar>().SetShare(drone ? 1 : 0);
  }
};
DESCRIBE(UIDroneCellPreparePlay, colorTextDroneNameEmpty, colorTextDroneName);

class UIPrepareDronePlayInteractionHandle : public DroneSlotPair {
 public:
  // Both cells take the ship first, because SelectedShipIndex reads it from the left one. The
  // chosen cell stays chosen across ships; only its highlight goes while the ship is locked, so it
  // comes back with the next unlocked ship.
  void OnChangeShip(int index) {
    const ShipIndex ship(index);
    cellLeft->OnChangeShip(ship);
    cellRight->OnChangeShip(ship);
    if (!selectedCell) return;
    ShipDataManager::GetShipUnlock(ship) ? selectedCell->OnSelected() : selectedCell->OnDeselected();
  }
  ShipIndex SelectedShipIndex() const { return cellLeft->Slot().ship; }
  bool IsSelectingCellRight() const { return selectedCell && selectedCell->isDronePositionRight; }
  // A loading cut off before its last line would leave the flag set and both slots deaf to
  // touches, so each enabling clears it.
  void Enabled() override { isLoadingDialog = false; }

 protected:
  void OnCellClicked(DroneSlotCell& cell) override {
    if (isLoadingDialog || !cell.CheckOpen()) return;
    SelectCell(&cell);
    Run(ShowPopupSelectDrone());
  }

 private:
  engine::Routine ShowPopupSelectDrone() {
    const DroneSlotChoice choice{SelectedShipIndex(), IsSelectingCellRight(), events};
    // From here until the popup call is done, OnCellClicked drops further touches, so two quick
    // ones can't open two pickers.
    isLoadingDialog = true;
    co_await CanvasPopup::instance()->Show("LoadDialogSelectDroneBeforePlay", choice);
    isLoadingDialog = false;
  }

  bool isLoadingDialog = false;
};
DESCRIBE(UIPrepareDronePlayInteractionHandle, OnChangeShip);

class UIPopupSelectDroneBeforePlay : public BasePopupUI, public Takes<DroneSlotChoice> {
 public:
  engine::TemplateRef itemLook;
  Ref<UIDroneItem> droneItemNone;
  bool closeAfterClickEquipsButton = true;

  // Can run again on the same popup: the old distributor is left before `events` is replaced, and
  // the items are made only once. The slot is set before the loop, since FirstChoice reads it.
  void SetUp(const DroneSlotChoice& choice) override {
    StopListening();
    slot = {choice.ship, choice.isRight};
    events = choice.events ? choice.events.Get() : &object->GetOrAdd<UIDroneDataEventsDistributor>();
    if (items.empty()) GenerateListDroneItem();
    for (const Ref<UIDroneItem>& item : items) {
      if (item != droneItemNone) item->SetUpReferences(*events);
      if (item->DroneIndex() == FirstChoice()) SelectItem(*item);
      item->Refresh();
    }
    events->WhenADroneChanges(this, [this](int) { Redraw(); });
    events->onRefresh.Add(this, &UIPopupSelectDroneBeforePlay::Redraw);
  }
  // A distributor that came with the choice is shared with the slots, so a closed picker must stop
  // redrawing at its changes.
  void Disabled() override {
    BasePopupUI::Disabled();
    StopListening();
  }

  // Taking a drone off needs neither an unlocked ship nor an open slot; putting one on is tested
  // for both, the ship first. A refusal returns early and so leaves the popup open.
  void EquipDrone() {
    if (selectedDroneIndex == kNoDrone) {
      events->UnEquipDrone(slot.Drone(), slot.ship);
    } else if (!ShipDataManager::GetShipUnlock(slot.ship)) {
      return ToastManager::Refuse(engine::Texts::Of("drones-ship-locked"));
    } else if (!slot.IsOpen()) {
      return ToastManager::Refuse(engine::Texts::Of("drones-slot-locked", slot.RequiredLevel()));
    } else {
      events->EquipOrChangeDrone(selectedDroneIndex, slot);
    }
    if (closeAfterClickEquipsButton) CloseByBackSystem();
  }
  void DeselectItem() {  // leaves the choice as it is
    if (selectedDroneItem) selectedDroneItem->OnDeselected();
    // Only the item is forgotten: selectedDroneIndex still tells EquipDrone what to do, and a
    // touch on the same item selects it again.
    selectedDroneItem = nullptr;
  }
  void ShowLockMessage() { ToastManager::Refuse(engine::Texts::Of("drones-uncrafted")); }

 private:
  void StopListening() {
    if (events) events->RemoveListener(this);
  }

  // For an empty slot, a drone that could fly there now.
  int FirstChoice() const {
    if (slot.Drone() != kNoDrone) return slot.Drone();
    // With levels 0, 2 and 3, and drone 1 already used by a ship, the loop passes 0 as not crafted
    // and 1 as taken, and returns 2.
    for (int drone = 0; drone < OwnedDrones().NumDronesAvailable(); ++drone) {
      if (OwnedDrones().GetDroneLv(drone) >= 1 && !OwnedDrones().GetShipUsingDrone(drone)) return drone;
    }
    // With no free drone the picker falls back on drone 0, crafted or not, and Redraw decides
    // which button it gets.
    return 0;
  }

  void GenerateListDroneItem() {
    items = UIDroneItem::MakeAll(itemLook, *droneItemNone->object->Parent());
    items.push_back(droneItemNone);
    for (const Ref<UIDroneItem>& item : items)
      item->onItemClicked.Add(this, &UIPopupSelectDroneBeforePlay::OnItemClicked);
  }
  void OnItemClicked(UIDroneItem& item) {
    if (selectedDroneItem.Get() != &item) SelectItem(item);
  }

  // The old item is left before the new one is stored, as DeselectItem works on the stored one.
  // Redraw comes last because it reads the index.
  void SelectItem(UIDroneItem& item) {
    DeselectItem();
    selectedDroneItem = &item;
    selectedDroneIndex = item.DroneIndex();
    item.OnSelected();
    Redraw();
  }

  // Without a profile the empty page is shown but Buttons/Select stays, since no drone is a valid
  // choice. It gives way to Buttons/Uncrafted for a drone below level 1, and is greyed for a drone
  // whose slot is closed.
  void Redraw() {
    const kit::View parts(object);
    const int owned = OwnedDrones().GetDroneLv(selectedDroneIndex);
    const SOPlayerDrone* drone = OwnedDrones().GetDroneProfile(selectedDroneIndex);
    const bool isLocked = drone && owned < 1;
    parts.Show("Details", drone);
    parts.Show("Empty", !drone);
    parts.Show("Buttons/Select", !isLocked);
    parts.Show("Buttons/Uncrafted", isLocked);
    engine::GreyOut(parts.Find("Buttons/Select"), drone && !slot.IsOpen() ? 1 : 0);
    if (!drone) return;

    const kit::View details(&parts.Find("Details"));
    // An uncrafted drone is described by its figures at level 1, while its level reads as a dash.
    const int level = std::max(1, owned);
    const std::string indent(6, ' ');
    details.Get<DroneStand>().Show(selectedDroneIndex);
    details.Get<engine::Image>("Glow").color = drone->colorTheme;
    details.SetText("DroneName", drone->droneName);
    details.SetText("Level/Value",
                    isLocked ? "-" : engine::Format("{0}/{1}", level, SOPlayerDrone::MAX_UPGRADE_LEVEL));
    details.SetText("Power/Value", engine::Format("{0:N0}", drone->GetCombatPower(level)));
    details.SetText("LifeTime/Value", LifeTimeText(drone->GetLifeTime(level)));
    details.SetText("NormalSkill/About", indent + drone->normalSkill.GetDesciption(level));
    details.SetText("SpecialSkill/About", indent + drone->specialSkill.GetDesciption(level));
  }

  DroneSlot slot;
  Ref<UIDroneDataEventsDistributor> events;
  std::vector<Ref<UIDroneItem>> items;  // the drones, then the one for none
  Ref<UIDroneItem> selectedDroneItem;
  int selectedDroneIndex = kNoDrone;
};
DESCRIBE(UIPopupSelectDroneBeforePlay, itemLook, droneItemNone, closeAfterClickEquipsButton, EquipDrone,
         DeselectItem, ShowLockMessage);

}  // namespace game::ships
