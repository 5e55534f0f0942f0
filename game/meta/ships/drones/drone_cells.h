// The cells that the hangar and the dialogs before a battle share: a ship's slot, and a drone in a list.
#pragma once

#include "engine/object/template.h"
#include "game/meta/ships/drones/drone_events.h"
#include "game/meta/ships/drones/drone_preview.h"
#include "game/ui/kit/view.h"
#include "game/ui/kit/widgets/countdown.h"

namespace game::ships {

// How long a drone flies: "14:54".
inline std::string LifeTimeText(int seconds) {
  return kit::Countdown::Usual(engine::TimeSpan::Seconds(seconds));
}

// "hangar/drones/slot". It lies below its distributor.
class DroneSlotCell : public engine::Component {
 public:
  bool isDronePositionRight = false;
  engine::Event<> onCellClicked;

  DroneSlot Slot() const { return {ship, isDronePositionRight}; }
  int DroneIndex() const { return Slot().Drone(); }
  bool IsEmpty() const { return DroneIndex() == kNoDrone; }
  // False, with a toast that says why, if the slot is locked. `seconds` is for the toast about the level.
  bool CheckOpen(float seconds = 1) const;

  void OnChangeShip(ShipIndex to);
  void ClickCell() { onCellClicked.Raise(); }
  void OnSelected() { Parts().Show("Highlight", true); }
  void OnDeselected() { Parts().Show("Highlight", false); }

  void Enabled() override;
  void Disabled() override;

 protected:
  virtual void UpdateDroneInfo(const SOPlayerDrone* drone) = 0;  // null: the slot is empty
  kit::View Parts() const { return object; }

 private:
  void Redraw();

  ShipIndex ship;
  engine::Ref<UIDroneDataEventsDistributor> events;
};

// Two slots, of which one may be chosen.
class DroneSlotPair : public engine::Component {
 public:
  engine::Ref<UIDroneDataEventsDistributor> events;
  engine::Ref<DroneSlotCell> cellLeft, cellRight;

  virtual void SelectCell(DroneSlotCell* cell);
  void DeselectCell() { SelectCell(nullptr); }

  void Created() override;

 protected:
  virtual void OnCellClicked(DroneSlotCell& cell) = 0;

  engine::Ref<DroneSlotCell> selectedCell;
};

// "hangar/drones/item". One that was never set up stands for no drone.
class UIDroneItem : public engine::Component {
 public:
  bool isShowStaticAnim = false;
  bool marksNews = true;  // that it can be crafted or upgraded, where that is done
  engine::Event<UIDroneItem&> onItemClicked;

  // An item for each drone, in their order.
  static std::vector<engine::Ref<UIDroneItem>> MakeAll(const engine::TemplateRef& look,
                                                       engine::SceneObject& container);

  int DroneIndex() const { return droneIndex; }
  void SetUp(int drone);
  void SetUpReferences(UIDroneDataEventsDistributor& to);  // in place of the one before
  void Refresh();

  void ClickItem() { onItemClicked.Raise(*this); }
  void ClickShipEquipItem();
  void OnSelected();
  void OnDeselected();

 private:
  void UpdateDroneInfo();
  void CheckShowNotice();

  int droneIndex = kNoDrone;
  bool isSelected = false;
  engine::Ref<UIDroneDataEventsDistributor> events;
};

// Fills the part "ShipMark" with the ship that carries the drone, or hides it.
void ShowShipUsingDrone(kit::View parts, int drone);

}  // namespace game::ships
