// How sharks swim: along a bent, wobbling way, nose first; near its end they turn to their target.
#pragma once

#include "engine/object/math_values.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game::fight {

class CurvedSwim : public Component {
 public:
  engine::LifeRef<SceneObject> target;  // default: the ship
  SoundFxToPlay sfxStartSwim;
  float moveSpeed = 3;                      // along the straight line
  engine::Curve moveCurve{{0, 0}, {1, 1}};  // share of that line by share of the time
  // The bend, as a share of the way's length. Each swim draws one entry of each of the four sets. A positive
  // curve bends to the left, whatever the sign of the distance.
  bool isUsePrimaryMove = true;
  std::vector<float> primaryDistanceRandomSets;
  std::vector<engine::Curve> primaryCurveRandomSets;
  // The wobble on top of it, in world units.
  bool isUseSecondaryMove = true;
  std::vector<float> secondaryDistanceRandomSets;
  std::vector<engine::Curve> secondaryCurveRandomSets;
  float secondaryCycleDuration = 1;
  // Turning, in shares of the turn that a frame makes.
  bool isEnableRotate = true, forceRotateToTarget = false;
  float rotationLerpOnMoving = 0.1f, rotationLerpLookTarget = 0.1f;
  float moveProgressLookToTarget = 0.9f;  // beyond this share of its time a swim is near its goal

  // Replaces the swim that is under way, whose calls are then never made.
  void StartMove(Vec2 goal, engine::Callback<> onNear = {}, engine::Callback<> onReached = {});
  void StopMove() { isMoving = false; }
  bool IsMoving() const { return isMoving; }

  void Start() override;
  void Step() override;

 protected:
  virtual SceneObject& Body() const = 0;  // its lower side is its nose
  virtual void OnSetOff() {}
  virtual void OnNear(bool /*hasSwum*/) {}  // at every step near the goal
  void DropCallbacks() { callbackOnNearDestination = callbackOnReachedDestination = {}; }
  bool IsNear() const { return moveProgress > moveProgressLookToTarget; }

  bool isMoving = false;

 private:
  void Swim();
  void Arrive();
  void Turn();

  Vec2 startPosition, goal;
  float swum = 0, moveDuration = 0;  // seconds
  float moveProgress = 0;
  float currentPrimaryDistance = 0, currentSecondaryDistance = 0;
  engine::Curve currentPrimaryCurve, currentSecondaryCurve;
  Vec2 primaryAnchor, primaryMoveDirection;  // on the bent way, and the last step along it
  engine::Callback<> callbackOnNearDestination, callbackOnReachedDestination;
};

}  // namespace game::fight
