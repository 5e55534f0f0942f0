// How sharks swim: along a bent, wobbling way, nose first; near its end they turn to their target.
//
//   co_await sharkMove->SwimTo(goal);        whoever may be stopped meanwhile calls StopMove
#pragma once

#include "game/battle/fight/machine/mini_boss_component.h"
#include "game/battle/fight/motion/areas.h"

namespace game::miniboss {

class MiniBoss005SharkMove : public Component {
 public:
  Ref<SceneObject> shipTransform;  // the body; its lower side is its nose
  Ref<engine::Skeleton> skeletonAnimation;
  LifeRef<SceneObject> target;  // none: that of the boss beside it, else the ship
  TessarSkeletalAnimStack animIdle, animSwim;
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
  engine::Routine SwimTo(Vec2 goal, engine::Callback<> onNear = {});
  engine::Routine SwimNear(Vec2 goal);  // the swim goes on after the wait

  void Start() override;
  void Step() override;

 private:
  bool IsNear() const { return moveProgress > moveProgressLookToTarget; }
  void Swim();
  void Arrive();
  void Turn();
  void Play(const TessarSkeletalAnimStack& anim);

  bool isMoving = false, isIdling = false;
  Vec2 startPosition, startToEnd;
  double timeStartMove = 0;
  float moveDuration = 0, moveProgress = 0;
  float currentPrimaryDistance = 0, currentSecondaryDistance = 0;
  engine::Curve currentPrimaryCurve, currentSecondaryCurve;
  Vec2 primaryAnchor, primaryMoveDirection;  // on the bent way, and the last step along it
  engine::Callback<> callbackOnNearDestination, callbackOnReachedDestination;
};

}  // namespace game::miniboss
