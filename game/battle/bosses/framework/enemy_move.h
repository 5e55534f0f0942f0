// How a boss moves and aims. Relative places run from -1 to 1 across the screen (screen_places.h).
//
//   co_await move->MoveToRelatively({0, 0.5f});
#pragma once

#include "engine/collision/body.h"
#include "game/battle/bosses/framework/enemy_action.h"
#include "game/battle/enemies/attack/aim_to_player.h"
#include "game/battle/fight/motion/steering.h"

namespace game::bosses {

class EnemyMoveBase : public Component {
 public:
  std::string movementName;
  float speed = 1, difficulty = 1;

  void SetUpMetric(float newSpeed, float newDifficulty) { speed = newSpeed, difficulty = newDifficulty; }
  virtual void MoveToPosition(Vec2 position, engine::Callback<> onArrival) = 0;
  void MoveToRelativePosition(Vec2 relative, engine::Callback<> onArrival) {
    MoveToPosition(ScreenPlace(relative), std::move(onArrival));
  }
  // The same for a routine to wait for. The wait gives false if another move replaces this one.
  Outcome MoveTo(Vec2 position) {
    return CalledBack(*this, [&](engine::Callback<> done) { MoveToPosition(position, done); });
  }
  Outcome MoveToRelatively(Vec2 relative) { return MoveTo(ScreenPlace(relative)); }
};

// Steers: wanders from zone to zone, goes to a point, follows a target or keeps away from it.
class BossMiniGeneralMoveControl : public EnemyMoveBase {
 public:
  enum class State { NONE, AUTO_MOVE, MOVE_TO_DESTINATION, MOVE_TO_TARGET, AVOID_TARGET };

  Ref<SceneObject> mainTransform;
  float maxSpeed = 5;
  float maxSteeringForce = 1;  // change of velocity in a frame
  float distanceReachDestination = 0.5f, distanceSpeedDown = 2;
  Rect moveableArea{-1, -1, 2, 2};
  std::array<int, 2> areaDivision{2, 3};  // columns and rows of the zones
  float changeDestinationInterval = 3;

  void MoveToPosition(Vec2 position, engine::Callback<> onArrival) override;
  virtual void StartAutoMove();
  void StartAutoMoveToTarget(SceneObject& to, Vec2 offset) { Watch(State::MOVE_TO_TARGET, to, offset); }
  void StartAutoMoveAvoidTarget(SceneObject& of, Vec2 offset) { Watch(State::AVOID_TARGET, of, offset); }
  void StopMove() { currentState = State::NONE; }  // it glides to a halt, and reports no arrival
  virtual void ChangeDestination();                // the next zone to wander to
  Vec2 Destination() const { return destination; }

  void Step() override;

 protected:
  virtual Rect WanderArea() const { return moveableArea; }
  virtual std::array<int, 2> WanderDivision() const { return areaDivision; }
  virtual void Watch(State how, SceneObject& watched, Vec2 offset);
  void OnFinishedMove();
  virtual Vec2 DesiredVelocity(Vec2 at);

  State currentState = State::NONE;
  int currentDestinationZone = 0;
  double nextTimeChangeDestination = 0;
  Ref<SceneObject> target;
  Vec2 offsetToTarget{0, 1}, destination;
  Steering steering;
  engine::Callback<> callbackOnFinished;
};

// Beside an AimToPlayer: turns it straight ahead, or to the ship.
class EnemyAimToPlayerHelper : public Component {
 public:
  Ref<SceneObject> forwardAimPoint;

  void SetAimForward() { Get<AimToPlayer>()->target = forwardAimPoint; }
  void SetAimTarget() { Get<AimToPlayer>()->target = Ship() ? &Ship()->Object() : forwardAimPoint.Get(); }
};

struct EnemyPositionConstraint {
  Rect moveableArea{-1, -1, 2, 2};
};

// Tells others what moves, and where it may.
class EnemyMovementControl : public Component {
 public:
  Ref<SceneObject> mainTransform;
  Ref<Body> mainRigidbody;
  EnemyPositionConstraint positionConstraint;
};

}  // namespace game::bosses
