/*
 * Moves a body by giving it a velocity and a spin for each step, so it travels through physics and
 * is not set down along the way. Every form of move ends in the longest MoveWithRotation, which
 * stops the earlier move, puts the body at its start, stores goal and callback, and runs Drive.
 * Drive ends in Finish, which sets the exact goal and calls back, while Stop ends a move without a
 * call.
 */
#include "game/battle/miniboss/movement/move_rb2d_along_path.h"

#include "engine/time/clock.h"

namespace game::miniboss {

using namespace engine;

DESCRIBE(MoveDestinationWithRotationConfig, duration, position, rotation, moveEaseX, moveEaseY, rotationEase);
DESCRIBE(MoveRb2DAlongPath, rb2d, fastSpeedThreshold, Finish, Stop);

void MoveRb2DAlongPath::Move(Vec2 to, float speed, const Easing& ease, engine::Callback<> onFinished) {
  Move(Place(), to, speed, ease, std::move(onFinished));
}

void MoveRb2DAlongPath::Move(Vec2 from, Vec2 to, float speed, const Easing& ease,
                             engine::Callback<> onFinished) {
  const float rotation = rb2d->object->WorldAngle();
  // The speed becomes a duration: 6 units at speed 3 take 2 seconds. The same angle at start and
  // end means no turn.
  MoveWithRotation(from, rotation, {Distance(from, to) / speed, to, rotation, ease, ease, ease},
                   std::move(onFinished));
}

void MoveRb2DAlongPath::MoveWithRotation(MoveDestinationWithRotationConfig to,
                                         engine::Callback<> onFinished) {
  MoveWithRotation(Place(), rb2d->object->WorldAngle(), std::move(to), std::move(onFinished));
}

void MoveRb2DAlongPath::MoveWithRotation(Vec2 from, float rotationFrom, MoveDestinationWithRotationConfig to,
                                         engine::Callback<> onFinished) {
  // Comes first, as it also puts back the collision setting that the exchange below reads. The
  // earlier move's callback is replaced uncalled.
  Stop();
  Put(from, rotationFrom);
  way = std::move(to);
  callbackOnFinished = std::move(onFinished);
  // Compares the average speed without a division: with threshold 20 and 0.5 seconds, 10 units or
  // more count as fast. The flag is set only if continuous was off, so Stop leaves alone a body
  // that had it on already.
  if (Distance(from, way.position) >= fastSpeedThreshold * way.duration)
    madeContinuous = !std::exchange(rb2d->continuous, true);
  Run(Drive(from, rotationFrom));
}

// Each step's velocity leads to where the body belongs at that step's end.
Routine MoveRb2DAlongPath::Drive(Vec2 from, float rotationFrom) {
  const double began = Time().time;
  while (Time().time < began + way.duration) {
    // The step is a divisor below, so a pause uses the fixed tick instead of the delta.
    const float step = Time().Paused() ? Clock::kTick : Time().delta;
    const float t = static_cast<float>(Time().time - began + step) / way.duration;
    const Vec2 due{Lerp(from.x, way.position.x, way.moveEaseX(t)),
                   Lerp(from.y, way.position.y, way.moveEaseY(t))};
    const float dueAngle = Lerp(rotationFrom, way.rotation, way.rotationEase(t));
    // Measured from where the body really is, so a push off the way is made good in the next step.
    rb2d->velocity = (due - Place()) / step;
    rb2d->spin = AngleBetween(rb2d->object->WorldAngle(), dueAngle) / step;
    co_await NextStep();
  }
  Finish();
}

void MoveRb2DAlongPath::Finish() {
  Put(way.position, way.rotation);
  Stop();
  // Emptied and called last, so a callback can start another move, which then keeps its own
  // callback and is not stopped here.
  std::exchange(callbackOnFinished, {})();
}

void MoveRb2DAlongPath::Stop() {
  rb2d->velocity = {};
  rb2d->spin = 0;
  if (std::exchange(madeContinuous, false)) rb2d->continuous = false;
  StopRoutines();
}

void MoveRb2DAlongPath::Put(Vec2 at, float rotation) {
  rb2d->object->SetWorldPosition({at, rb2d->object->WorldPosition().z});
  rb2d->object->SetWorldAngle(rotation);
}

}  // namespace game::miniboss
