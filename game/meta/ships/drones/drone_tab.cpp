/*
 * Handles choosing a slot or a listed drone, opening its details, swapping the slots and leaving
 * for a trial battle. The chosen slot and the chosen item are kept apart, and a change of either
 * ends in UpdateButtons, as does a drone change raised by the shared distributor. Created uses the
 * hangar's scene and UI controllers untested, so both must exist by then. The slots on the stage
 * follow the shown ship through their own listener, and the tab's button works out its lock and
 * badge by itself.
 */
#include "game/meta/ships/drones/drone_tab.h"

#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"

namespace game::ships {

using DroneTab = UIDroneInteractionHandle;

DESCRIBE(UIDroneInteractionHandle, isAllowSelectCell, openDroneDetailsOnFirstSelected, prototypeUIDroneItem,
         popupDroneDetailContainer, ShowSelectedCell, SwapDrone, CraftDrone, TryDrone, DeselectAll);
DESCRIBE(DroneChoice, droneIndex);

ShipIndex DroneTab::InspectedShip() {
  const auto hangar = UpgradeSceneController::Instance();
  return hangar ? hangar->CurrentShip() : ShipIndex();
}

void DroneTab::TryOut(int drone, std::optional<Tab> tab) {
  UpgradeSceneManager::TryOut(InspectedShip(), SceneName::Upgrade, tab,
                              {&OwnedDrones(), &drones::PlayerDroneDataManager::StopTryDrone});
  OwnedDrones().SetTryDrone(drone, kNoDrone);
}

void DroneTab::Created() {
  DroneSlotPair::Created();
  UpgradeSceneController::Instance()->OnSelectedShipClick.Add(this, &DroneTab::OnChangeShip);
  UpgradeUIController::Instance()->onTabOpened.Add(this, [this](Tab tab) {
    if (tab == Tab::Drone) Run(Refresh());
  });
  events->WhenADroneChanges(this, [this](int) { UpdateButtons(); });
  for (const auto& item : UIDroneItem::MakeAll(prototypeUIDroneItem, kit::View(object).Find("DroneList"))) {
    item->SetUpReferences(*events);
    item->onItemClicked.Add(this, &DroneTab::OnItemClicked);
  }
  // Loaded ahead, so that the first touched drone opens at once.
  popupDroneDetail.Preload(*popupDroneDetailContainer);
}

engine::Routine DroneTab::Refresh() {
  // Waiting for the end of the frame lets the other work of this opening run before everything is
  // redrawn.
  co_await engine::EndOfFrame();
  events->Refresh();
  UpdateButtons();
}

// The chosen slot loses its highlight, but stays the one that a drone is put into.
void DroneTab::OnChangeShip(ShipIndex) {
  if (selectedCell) selectedCell->OnDeselected();
  UpdateButtons();
}

void DroneTab::UpdateButtons() {
  const kit::View parts(object);
  // The right slot is asked for the inspected ship directly, so the result doesn't depend on
  // whether the cells have followed the change of ship yet.
  engine::GreyOut(parts.Find("SwapDrones"), DroneSlot{InspectedShip(), true}.IsOpen() ? 0 : 1);
  // ShowSelectedCell reads the chosen slot untested, so this button is live only while there is
  // one, and it holds a drone.
  parts.Get<engine::Button>("SlotInfo").SetInteractable(selectedCell && !selectedCell->IsEmpty());
}

// A slot that was chosen on another ship may be locked on this one.
bool DroneTab::IsUsingCellRight() const {
  if (selectedCell && selectedCell->Slot().IsOpen()) return selectedCell->isDronePositionRight;
  // Without a usable choice a drone goes right only if that slot is open and the left one is
  // filled. With the left filled and the right locked the answer is left, where the new drone
  // takes the old one's place.
  return cellRight->Slot().IsOpen() && !cellLeft->IsEmpty();
}

// --- Choosing ---

void DroneTab::OnCellClicked(DroneSlotCell& cell) {
  if (!cell.CheckOpen(cell.isDronePositionRight ? 1.5f : 1)) return;
  // With selecting allowed, the first touch chooses the slot and the second opens its drone. A
  // second touch on an empty slot does nothing.
  if (isAllowSelectCell && selectedCell.Get() != &cell) {
    SelectCell(&cell);
  } else if (!cell.IsEmpty()) {
    ShowPopupDroneDetail(cell.DroneIndex());
  }
}

// Overridden so that a choice made through the base class updates the buttons too.
void DroneTab::SelectCell(DroneSlotCell* cell) {
  DroneSlotPair::SelectCell(cell);
  UpdateButtons();
}

void DroneTab::OnItemClicked(UIDroneItem& item) {
  // Must be read before SelectItem, which makes this item the selected one.
  const bool isNew = selectedDroneItem.Get() != &item;
  if (isNew) SelectItem(&item);
  if (!isNew || openDroneDetailsOnFirstSelected) ShowPopupDroneDetail(item.DroneIndex());
}

void DroneTab::SelectItem(UIDroneItem* item) {
  if (selectedDroneItem) selectedDroneItem->OnDeselected();
  selectedDroneItem = item;
  if (item) item->OnSelected();
  UpdateButtons();
}

void DroneTab::DeselectAll() {
  DeselectCell();
  DeselectItem();
}

// --- Buttons ---

void DroneTab::ShowPopupDroneDetail(int drone) {
  popupDroneDetail.Show(*popupDroneDetailContainer, DroneChoice{drone, this});
}

// The locked ship is reported before the locked right slot, so the player learns of the first
// obstacle first.
void DroneTab::SwapDrone() {
  if (!ShipDataManager::GetShipUnlock(InspectedShip()))
    return ToastManager::Refuse(engine::Texts::Of("drones-ship-locked-swap"));
  if (!cellRight->Slot().IsOpen()) return ToastManager::Refuse(engine::Texts::Of("drones-swap-locked"));
  events->SwapDronesOfShip(InspectedShip());
  UpdateButtons();
}

// A drone is crafted in its own dialog: here the chosen one's, or that of the drone with the most parts.
void DroneTab::CraftDrone() {
  std::vector<int> missing;
  for (int drone = 0; drone < OwnedDrones().NumDronesAvailable(); ++drone) {
    if (OwnedDrones().GetDroneLv(drone) == 0) missing.push_back(drone);
  }
  if (missing.empty()) return ToastManager::Refuse(engine::Texts::Of("drones-soon"));
  // A chosen drone that is still missing wins, however few parts it has. Otherwise, if drones 2, 4
  // and 5 are missing with 3, 9 and 9 parts, drone 4 opens, as the first of equals.
  const bool isChosenMissing = std::ranges::count(missing, SelectedDroneIndex()) > 0;
  const auto parts = [](int drone) { return OwnedDrones().CountCollectedParts(drone); };
  ShowPopupDroneDetail(isChosenMissing ? SelectedDroneIndex()
                                       : *std::ranges::max_element(missing, {}, parts));
}

void DroneTab::TryDrone() {
  if (!selectedDroneItem) return ToastManager::Refuse(engine::Texts::Of("drones-select-to-try"));
  TryOut(SelectedDroneIndex(), std::nullopt);
}

// A slot on the stage, with its drone's name, power and flying time.
class UIDroneCell : public DroneSlotCell {
 public:
  void Created() override {
    UpgradeSceneController::Instance()->OnSelectedShipClick.Add(this, &UIDroneCell::OnChangeShip);
  }

 protected:
  void UpdateDroneInfo(const SOPlayerDrone* drone) override {
    Parts().Show("Stats", drone);
    // The texts of an empty slot are left as they were, since their parent is hidden.
    if (!drone) return;
    const int level = OwnedDrones().GetDroneLv(DroneIndex());
    Parts().SetText("Name", engine::Wording::Key("drones-name-level", drone->droneName, level));
    Parts().SetText("Power", engine::Format("{0:N0}", drone->GetCombatPower(level)));
    Parts().SetText("Battery", LifeTimeText(drone->GetLifeTime(level)));
    Parts().Get<kit::ProgressBar>().SetShare(1);
  }
};
DESCRIBE(UIDroneCell);

// On the tab's button: its lock, and a badge until it is touched.
class UIButtonOpenDroneTab : public engine::Component {
 public:
  int levelAllowOpenDroneTab = 5;

  // The limit itself is still locked: with 5, a MaxLevelNormal of 5 keeps the tab closed and 6
  // opens it.
  bool IsAllowOpen() const { return progress::LevelDataRuntime::MaxLevelNormal() > levelAllowOpenDroneTab; }

  void Click() {
    // Set even while the tab is locked, and kept as long as this component lives, so the badge
    // doesn't return at the next enabling.
    isClickedInScene = true;
    kit::View(object).Get<kit::Badge>().Show(false);
    if (!IsAllowOpen()) ClickOnLocked();
  }
  void ClickOnLocked() {
    ToastManager::Refuse(engine::Texts::Of("drones-tab-locked", levelAllowOpenDroneTab));
  }

  void Created() override { Get<engine::Button>()->onClick.Add(this, &UIButtonOpenDroneTab::Click); }
  void Enabled() override {
    bool isWorthIt = false;
    for (int drone = 0; drone < OwnedDrones().NumDronesAvailable(); ++drone)
      isWorthIt |= IsDroneWorthANotice(drone);
    kit::View(object).Show("Lock", !IsAllowOpen());
    kit::View(object).Get<kit::Badge>().Show(IsAllowOpen() && !isClickedInScene && isWorthIt);
  }

 private:
  bool isClickedInScene = false;
};
DESCRIBE(UIButtonOpenDroneTab, levelAllowOpenDroneTab, ClickOnLocked);

}  // namespace game::ships
