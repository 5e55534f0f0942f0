// Keeps a drone at its anchor beside the ship and turns it towards its targets.
#pragma once

#include "engine/tween/tweens.h"
#include "game/battle/drones/body/target_scanner.h"
#include "game/core/util/effects.h"

namespace game::drones {

class PlayerDroneMoveControl : public Component {
 public:
  bool isEnableMoveLerp = false;
  Ref<SceneObject> moveAnchor;
  Vec3 centerOffset;
  float moveLerpRatio = 0.3f, rotateLerpRatio = 0.5f;  // share of the way in each tick
  Ref<PlayerDroneTargetScanner> scanner;
  bool canRotate = true;
  bool isLookToTarget = false;          // off: it looks up
  bool isTargetingSingleEnemy = false;  // off: the middle of the densest group
  bool isOnlyTargetingEnemyInFrontOfPlayer = true;
  float flyAwaySpeed = 3;
  Ref<Effect> vfxFlyAway;

  void FlyLeaveBehind(engine::Callback<> onCompleted);  // out over the top edge
  void ResetMove();                                     // calls that off

  void Update() override;

 protected:
  virtual Vec2 LookDirection() const;

 private:
  Routine FlyAway(engine::Callback<> onCompleted);

  engine::RunningRoutine leaving;
  engine::RunningTween flight;
};

}  // namespace game::drones
