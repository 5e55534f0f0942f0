// The hangar's third tab: the shown ship's two slots on the stage, and below it the list of all drones.
#pragma once

#include "game/meta/ships/drones/drone_cells.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/popups/own_popup.h"

namespace game::ships {

class UIDroneInteractionHandle : public DroneSlotPair {
 public:
  bool isAllowSelectCell = true;                // off: the first touch of a slot opens its drone
  bool openDroneDetailsOnFirstSelected = true;  // off: an item needs a second touch
  engine::TemplateRef prototypeUIDroneItem;
  engine::Ref<engine::SceneObject> popupDroneDetailContainer;

  static ShipIndex InspectedShip();  // the first ship outside the hangar
  // Leaves for a battle with this drone on the inspected ship's left. The hangar then opens on `tab`, or as
  // on any visit.
  static void TryOut(int drone, std::optional<Tab> tab);

  bool CanEquipAnyCell() const { return DroneSlot{InspectedShip()}.IsOpen(); }
  bool IsUsingCellRight() const;  // where a drone would be put
  int SelectedDroneIndex() const { return selectedDroneItem ? selectedDroneItem->DroneIndex() : kNoDrone; }

  void ShowPopupDroneDetail(int drone);
  void ShowSelectedCell() { ShowPopupDroneDetail(selectedCell->DroneIndex()); }
  engine::Routine Refresh();
  void SwapDrone();
  void CraftDrone();
  void TryDrone();
  void DeselectAll();

  void SelectCell(DroneSlotCell* cell) override;
  void Created() override;

 protected:
  void OnCellClicked(DroneSlotCell& cell) override;

 private:
  void OnChangeShip(ShipIndex ship);
  void OnItemClicked(UIDroneItem& item);
  void SelectItem(UIDroneItem* item);
  void DeselectItem() { SelectItem(nullptr); }
  void UpdateButtons();

  engine::Ref<UIDroneItem> selectedDroneItem;
  OwnPopup popupDroneDetail{&CanvasPopup::GetUIDronePopupDetailInInventory};
};

// "ShowDroneDetail". Without a tab the drone can only be looked at and tried.
struct DroneChoice {
  int droneIndex = 0;
  engine::Ref<UIDroneInteractionHandle> tab = {};
};
engine::Wording GetConditionCollectPart(int part, int bossStage);  // "Defeat the Hard boss of Stage 10"

}  // namespace game::ships
