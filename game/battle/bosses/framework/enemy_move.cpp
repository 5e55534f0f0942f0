/*
 * Turns the current state into a wanted velocity on each step, which the steering then limits
 * before mainTransform is moved. Callers pick the state through MoveToPosition, StartAutoMove or
 * Watch, and it holds until another call replaces it, StopMove is called or a destination is
 * reached. Destinations are kept as world positions, while the areas they are confined to are
 * relative to the screen.
 */
#include "game/battle/bosses/framework/enemy_move.h"

#include "game/battle/fight/motion/areas.h"

namespace game::bosses {

DESCRIBE(EnemyMoveBase, movementName, speed, difficulty);
DESCRIBE(BossMiniGeneralMoveControl, mainTransform, maxSpeed, maxSteeringForce, distanceReachDestination,
         distanceSpeedDown, moveableArea, areaDivision, changeDestinationInterval, StartAutoMove, StopMove);
DESCRIBE(EnemyAimToPlayerHelper, forwardAimPoint, SetAimForward, SetAimTarget);
DESCRIBE(EnemyPositionConstraint, moveableArea);
DESCRIBE(EnemyMovementControl, mainTransform, mainRigidbody, positionConstraint);

void BossMiniGeneralMoveControl::MoveToPosition(Vec2 position, engine::Callback<> onArrival) {
  callbackOnFinished = std::move(onArrival);
  destination = ClampToScreenArea(moveableArea, position);
  currentState = State::MOVE_TO_DESTINATION;
}

void BossMiniGeneralMoveControl::StartAutoMove() {
  ChangeDestination();
  currentState = State::AUTO_MOVE;
}

void BossMiniGeneralMoveControl::Watch(State how, SceneObject& watched, Vec2 offset) {
  currentState = how, target = &watched, offsetToTarget = offset;
}

void BossMiniGeneralMoveControl::ChangeDestination() {
  destination = ScreenPlace(
      RandomPointIn(AnotherCell(WanderArea(), WanderDivision(), currentDestinationZone), Rules()));
  // Difficulty shortens the stay: an interval of 3 at difficulty 2 leaves 1.5 seconds before the
  // next zone.
  nextTimeChangeDestination = Time().time + changeDestinationInterval / difficulty;
}

void BossMiniGeneralMoveControl::OnFinishedMove() {
  currentState = State::NONE;
  // The field is emptied before the call, so a callback that starts another move can store its own
  // without losing it.
  std::exchange(callbackOnFinished, {})();
}

Vec2 BossMiniGeneralMoveControl::DesiredVelocity(Vec2 at) {
  const float topSpeed = maxSpeed * speed;
  switch (currentState) {
    case State::NONE:
      return {};
    case State::AUTO_MOVE:
      if (Time().time > nextTimeChangeDestination) ChangeDestination();
      break;
    case State::MOVE_TO_DESTINATION:
      if (Length(destination - at) >= distanceReachDestination) break;
      OnFinishedMove();
      return {};
    case State::MOVE_TO_TARGET:
    case State::AVOID_TARGET: {
      if (!target) return {};
      Vec2 place = target->WorldPosition().XY() + offsetToTarget;
      // Shifts the place by half a screen width towards the other side. On a screen centred at
      // zero, a place at relative 0.4 becomes -0.6; exactly 0 goes to the right.
      if (currentState == State::AVOID_TARGET) place.x += ScreenPlace({place.x > 0 ? -1.f : 1.f, 0}).x;
      destination = ClampToScreenArea(moveableArea, place);
      return Normalized(destination - at) * topSpeed;
    }
  }
  const Vec2 way = destination - at;
  // Near the goal the distance itself becomes the speed: 1 unit away asks for speed 1, even with a
  // top speed of 5. Following and avoiding return earlier and do not slow down like this.
  return Length(way) < distanceSpeedDown ? Limited(way, topSpeed) : Normalized(way) * topSpeed;
}

void BossMiniGeneralMoveControl::Step() {
  const Vec2 velocity =
      steering.Follow(DesiredVelocity(mainTransform->WorldPosition().XY()), maxSteeringForce);
  mainTransform->SetWorldPosition(mainTransform->WorldPosition() + Vec3(velocity * Time().delta));
}

}  // namespace game::bosses
