// A drone as the menus show it: a variant of "hangar/drones/preview", which the drone's profile names.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/state/drones/drone_file.h"

namespace game::ships {

class UIDronePreviewObject : public engine::Component {
 public:
  engine::Ref<engine::Skeleton> skeletonGraphic;
  engine::Color colorOnUnCrafted{0.5f, 0.5f, 0.5f}, colorOnCrafted{1, 1, 1};
  engine::Name animIdleUncrafted, animIdleCrafted, animHighlight;
  float highlightDuration = 1;

  void StartShowUncrafted() { Play(animIdleUncrafted, colorOnUnCrafted); }
  void StartShowCrafted() { Play(animIdleCrafted, colorOnCrafted); }
  void StartShowStaticUncrafted() { StandStill(), StartShowUncrafted(); }
  void StartShowStaticCrafted() { StandStill(), StartShowCrafted(); }
  void StartShowHighlight();

  void Disabled() override { Cancel(&UIDronePreviewObject::StartShowCrafted); }

 private:
  void Play(engine::Name animation, engine::Color color);
  void StandStill();
};

// Holds the preview of one drone, in the scale of its own object.
class DroneStand : public engine::Component {
 public:
  // A drone that is not on show yet appears as crafted. Null, and an empty stand, if there is no such drone.
  UIDronePreviewObject* Show(int drone);
  UIDronePreviewObject* Preview() const { return preview.Get(); }

 private:
  int shown = drones::kNoDrone;
  engine::Ref<UIDronePreviewObject> preview;
};

// One slot of a ship in a player's profile: "hangar/drones/profile_slot".
class UIDroneInPlayerProfile : public engine::Component {
 public:
  engine::Ref<DroneStand> container;
  int droneIndex = drones::kNoDrone, droneLevel = 0;

  void SetDrone(int drone, int level);
  void Start() override { SetDrone(droneIndex, droneLevel); }
};

}  // namespace game::ships
