/*
 * Draws a ship's two drone slots and the list of drones from the owned data, and passes clicks
 * outward. Slots and items keep only a ship or an index and read the rest from OwnedDrones() at
 * each redraw. Slots find their distributor above them when enabled, while items are handed theirs
 * through SetUpReferences; its events then trigger the redraws. An item needs SetUp before it can
 * draw a drone.
 */
#include "game/meta/ships/drones/drone_cells.h"

#include "engine/ui/fade_group.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/showroom/showroom.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"

namespace game::ships {

DESCRIBE(DroneSlotCell, isDronePositionRight, ClickCell);
DESCRIBE(DroneSlotPair, events, cellLeft, cellRight);
DESCRIBE(UIDroneItem, isShowStaticAnim, marksNews, ClickItem, ClickShipEquipItem);

void ShowShipUsingDrone(kit::View parts, int drone) {
  const std::optional<ShipIndex> holder = OwnedDrones().GetShipUsingDrone(drone);
  parts.Show("ShipMark", holder.has_value());
  if (holder)
    parts.Get<engine::Image>("ShipMark/Ship").picture = OwnedDrones().GetSpriteShipUsingDrone(*holder);
}

// --- Slots ---

void DroneSlotCell::Enabled() {
  events = object->GetAbove<UIDroneDataEventsDistributor>();
  // The drone's index is ignored, because a change to any drone may have filled or emptied this
  // slot. Swaps are added separately, as WhenADroneChanges does not cover them.
  events->WhenADroneChanges(this, [this](int) { Redraw(); });
  events->onSwapDrones.Add(this, [this](ShipIndex) { Redraw(); });
  events->onRefresh.Add(this, &DroneSlotCell::Redraw);
}

void DroneSlotCell::Disabled() {
  if (events) events->RemoveListener(this);
}

void DroneSlotCell::OnChangeShip(ShipIndex to) {
  ship = to;
  Redraw();
}

void DroneSlotCell::Redraw() {
  const bool isOpen = Slot().IsOpen();
  Parts().Show("Free", isOpen);
  Parts().Show("Lock", !isOpen);
  Parts().SetText("Lock/Level", engine::Wording::Key("gear-slot-level", Slot().RequiredLevel()));
  Parts().Show("Plus", IsEmpty());
  Parts().Get<DroneStand>().Show(DroneIndex());
  UpdateDroneInfo(OwnedDrones().GetDroneProfile(DroneIndex()));
}

bool DroneSlotCell::CheckOpen(float seconds) const {
  if (Slot().IsOpen()) return true;
  // IsOpen() fails for two reasons, so ownership is asked first: a ship that is not owned gets its
  // own toast, and only an owned one is told the level it needs.
  if (!ShipDataManager::GetShipUnlock(ship)) {
    ToastManager::Refuse(engine::Texts::Of("drones-ship-locked-slot"));
  } else {
    const char* key = isDronePositionRight ? "drones-right-locked" : "drones-left-locked";
    ToastManager::Refuse(engine::Texts::Of(key, Slot().RequiredLevel()), seconds);
  }
  return false;
}

void DroneSlotPair::Created() {
  // The lambda copies `cell`, since the loop variable is gone by the time of a click.
  for (DroneSlotCell* cell : {cellLeft.Get(), cellRight.Get()})
    cell->onCellClicked.Add(this, [this, cell] { OnCellClicked(*cell); });
}

void DroneSlotPair::SelectCell(DroneSlotCell* cell) {
  // The old cell is told first, so choosing the same cell again turns its highlight off and then
  // on, and it ends lit.
  if (selectedCell) selectedCell->OnDeselected();
  selectedCell = cell;
  if (cell) cell->OnSelected();
}

// --- Items ---

std::vector<engine::Ref<UIDroneItem>> UIDroneItem::MakeAll(const engine::TemplateRef& look,
                                                           engine::SceneObject& container) {
  std::vector<engine::Ref<UIDroneItem>> items;
  for (int drone = 0; drone < OwnedDrones().NumDronesAvailable(); ++drone) {
    UIDroneItem* item = engine::Clone(*look, {.parent = &container}).Get<UIDroneItem>();
    item->object->name = "Drone" + std::to_string(drone);
    item->SetUp(drone);
    items.push_back(item);
  }
  return items;
}

// Its badge waits for the first refresh.
void UIDroneItem::SetUp(int drone) {
  droneIndex = drone;
  UpdateDroneInfo();
}

void UIDroneItem::SetUpReferences(UIDroneDataEventsDistributor& to) {
  // This needs the old pointer, so it must come before the new one is stored.
  if (events) events->RemoveListener(this);
  events = &to;
  to.WhenADroneChanges(this, [this](int drone) {
    // When drone 3 takes the slot of drone 5, events come for both, so each item can look after
    // itself alone.
    if (drone == droneIndex) UpdateDroneInfo();
  });
  to.onRefresh.Add(this, &UIDroneItem::Refresh);
}

void UIDroneItem::Refresh() {
  // UpdateDroneInfo dereferences the profile, which an item without a drone does not have.
  if (droneIndex == kNoDrone) return;
  UpdateDroneInfo();
  CheckShowNotice();
}

// Runs only from Refresh, so a badge that OnSelected hid stays hidden until then.
void UIDroneItem::CheckShowNotice() {
  kit::View(object).Get<kit::Badge>().Show(marksNews && IsDroneWorthANotice(droneIndex));
}

void UIDroneItem::UpdateDroneInfo() {
  const kit::View parts(object);
  const SOPlayerDrone& drone = *OwnedDrones().GetDroneProfile(droneIndex);
  const int level = OwnedDrones().GetDroneLv(droneIndex);
  const bool isCrafted = level >= 1;
  parts.SetText("Name", drone.droneName);
  parts.SetText("Level", engine::Wording::Key("gear-slot-level", level));
  parts.SetText("Parts/Count", engine::Format("{0}/{1}", OwnedDrones().CountCollectedParts(droneIndex),
                                              SOPlayerDrone::NUM_PARTS));
  parts.Show("Level", isCrafted);
  parts.Show("Locked", !isCrafted);
  parts.Show("Parts", !isCrafted);
  parts.Get<engine::Image>("Glow").color = drone.colorTheme;
  engine::GreyOut(parts.Find("Look"), isCrafted ? 0 : 1);
  ShowShipUsingDrone(parts, droneIndex);
  UIDronePreviewObject& preview = *parts.Get<DroneStand>().Show(droneIndex);
  if (isShowStaticAnim) {
    isCrafted ? preview.StartShowStaticCrafted() : preview.StartShowStaticUncrafted();
  } else {
    isCrafted ? preview.StartShowCrafted() : preview.StartShowUncrafted();
  }
}

// Turns the showroom to the ship that carries the drone, if there is a hangar and it shows another
// ship. The click is raised in any case.
void UIDroneItem::ClickShipEquipItem() {
  const auto hangar = UpgradeSceneController::Instance();
  const std::optional<ShipIndex> holder = OwnedDrones().GetShipUsingDrone(droneIndex);
  if (hangar && holder && *holder != hangar->CurrentShip()) {
    hangar->showroom->GoTo(*holder);
  }
  ClickItem();
}

void UIDroneItem::OnSelected() {
  // A second call while chosen stops here, so it does not hide a badge that a Refresh has brought
  // back.
  if (std::exchange(isSelected, true)) return;
  kit::View(object).Show("Chosen", true);
  kit::View(object).Get<kit::Badge>().Show(false);
}

void UIDroneItem::OnDeselected() {
  isSelected = false;
  kit::View(object).Show("Chosen", false);
}

}  // namespace game::ships
