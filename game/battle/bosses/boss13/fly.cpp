#include "game/battle/bosses/boss13/fly.h"

namespace game::bosses {

DESCRIBE(Boss13MoveFly, sfxStartFly, isEnableRotate, isLookTarget, rotationLerp, StartMoveAround, PauseMove,
         ContinueMove);

void Boss13MoveFly::StartMoveAround() {
  ChangeDestination();
  currentState = State::AUTO_MOVE, isMoving = true;
}

void Boss13MoveFly::ChangeDestination() {
  BossMiniGeneralMoveControl::ChangeDestination();
  nextTimeChangeDestination = std::numeric_limits<double>::infinity();
  sfxStartFly.PlaySound();
}

void Boss13MoveFly::MoveToPosition(Vec2 position, engine::Callback<> onArrival) {
  MoveToClampedPosition(position, std::move(onArrival));
  destination = position;
  TakeOff();
}

void Boss13MoveFly::MoveToClampedPosition(Vec2 position, engine::Callback<> onArrival) {
  BossMiniGeneralMoveControl::MoveToPosition(position, std::move(onArrival));
  isMoving = true;
}

void Boss13MoveFly::TakeOff() {
  isMoving = true;
  sfxStartFly.PlaySound();
}

void Boss13MoveFly::Step() {
  if (!isMoving) return;
  const Vec2 at = mainTransform->WorldPosition().XY();
  if (currentState == State::AUTO_MOVE && Distance(at, destination) < distanceReachDestination) {
    ChangeDestination();
  } else {
    desiredVelocity = DesiredVelocity(at);
  }
  const Vec2 velocity = steering.Follow(desiredVelocity, maxSteeringForce);
  mainTransform->SetWorldPosition(mainTransform->WorldPosition() + Vec3(velocity * Time().delta));
  if (isEnableRotate) Turn();
}

void Boss13MoveFly::Turn() const {
  const float wanted = target && isLookTarget
                           ? AngleOf((mainTransform->WorldPosition() - target->WorldPosition()).XY()) - 90
                           : 0;
  mainTransform->SetWorldAngle(LerpAngle(mainTransform->WorldAngle(), wanted, rotationLerp));
}

}  // namespace game::bosses
