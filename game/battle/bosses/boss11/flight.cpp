/*
 * Puts a gate, isMoving, in front of the general steering: each way of starting a move opens it,
 * and Step does nothing while it is shut.
 */
#include "game/battle/bosses/boss11/flight.h"

namespace game::bosses {

DESCRIBE(BossFlight, sfxStartFly, PauseMove, ContinueMove);

void BossFlight::MoveToClampedPosition(Vec2 position, engine::Callback<> onArrival) {
  BossMiniGeneralMoveControl::MoveToPosition(position, std::move(onArrival));
  isMoving = true;
}

void BossFlight::MoveToPosition(Vec2 position, engine::Callback<> onArrival) {
  MoveToClampedPosition(position, std::move(onArrival));
  // Set again after the call above, so that the goal stays as given even when it lies outside the
  // area.
  destination = position;
  sfxStartFly.PlaySound();
}

void BossFlight::StartAutoMove() {
  BossMiniGeneralMoveControl::StartAutoMove();
  isMoving = true;
}

void BossFlight::Watch(State how, SceneObject& watched, Vec2 offset) {
  BossMiniGeneralMoveControl::Watch(how, watched, offset);
  isMoving = true;
  sfxStartFly.PlaySound();
}

void BossFlight::ChangeDestination() {
  BossMiniGeneralMoveControl::ChangeDestination();
  // With no time set for the next change, a wandering goal lasts until DesiredVelocity finds the
  // body close to it.
  nextTimeChangeDestination = std::numeric_limits<double>::infinity();
  sfxStartFly.PlaySound();
}

Vec2 BossFlight::DesiredVelocity(Vec2 at) {
  if (currentState == State::AUTO_MOVE && Distance(at, destination) < distanceReachDestination) {
    ChangeDestination();
    // This step keeps the last velocity, and steering to the new goal begins with the next one.
    return desiredVelocity;
  }
  return desiredVelocity = BossMiniGeneralMoveControl::DesiredVelocity(at);
}

void BossFlight::Step() {
  if (isMoving) BossMiniGeneralMoveControl::Step();
}

}  // namespace game::bosses
