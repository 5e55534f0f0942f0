/*
 * Places mainTransform in each Update in one of two states, told apart by isMoving: a sway around
 * destination, or a glide from startPosition to destination. MoveToPosition works out the numbers
 * of a glide once, and Update only reads them until the time is up. Arrival and Stop both lead
 * back to the sway, with its phase restarted at zero so that it begins without an offset.
 */
#include "game/battle/bosses/boss3/move_control.h"

#include <numbers>

namespace game::bosses {

DESCRIBE(Boss03MoveControl, mainTransform, areaLeft, areaCenter, areaRight, breathStrength, breathFrequency,
         moveSpeed, additivePositionYPerDistance, prepareRotationZPerDistance, curveMove, curveMoveAdditiveY,
         curveRotateZ, Stop, Activate, Deactivate);

void Boss03MoveControl::MoveToPosition(Vec2 position, engine::Callback<> onArrival) {
  callbackOnFinished = std::move(onArrival);
  isMoving = true;
  startPosition = mainTransform->WorldPosition().XY(), destination = position;
  timeStartMove = Time().time;
  const float distance = Length(destination - startPosition);
  additivePositionY = distance * additivePositionYPerDistance;
  // At moveSpeed 5 and speed 1, 10 units take 2 seconds, with a hump scale of 10 * 0.1 = 1. The
  // pace is read only here, so changing moveSpeed does not affect a glide under way.
  moveDuration = distance / moveSpeed / speed;
  prepareRotationZ = distance * prepareRotationZPerDistance;
}

Outcome Boss03MoveControl::MoveToArea(MovePosition area) {
  const std::array areas{areaLeft, areaCenter, areaRight};
  const Rect wholeBand{-0.5f, 0, 1, 0.5f};
  const auto index = static_cast<size_t>(area);
  // The default areas have no width, so just the height is random there.
  return MoveToRelatively(RandomPointIn(index < areas.size() ? areas[index] : wholeBand, Rules()));
}

void Boss03MoveControl::Stop() {
  isMoving = false;
  destination = mainTransform->WorldPosition().XY();
  CorrectBreathOffset();
}

void Boss03MoveControl::Update() {
  if (!isMoving) {
    // Turns degrees into radians: at a frequency of 90, one second gives pi / 2, the full
    // breathStrength to one side.
    const Vec2 phase =
        breathFrequency * static_cast<float>((Time().time - timeStartBreath) * std::numbers::pi / 180);
    return Place(destination + Vec2(std::sin(phase.x), std::sin(phase.y)) * breathStrength);
  }
  const float passed = static_cast<float>(Time().time - timeStartMove);
  // A move of no length has a duration of 0 and ends here, before the division below.
  if (passed >= moveDuration) {
    isMoving = false;
    CorrectBreathOffset();
    // The callback is taken out before it is called, so that it can start another move and store a
    // new one.
    return std::exchange(callbackOnFinished, {})();
  }
  const float progress = passed / moveDuration;
  Place(startPosition + (destination - startPosition) * curveMove(progress) +
        Vec2(0, additivePositionY * curveMoveAdditiveY(progress)));
  mainTransform->SetWorldAngle(prepareRotationZ * curveRotateZ(progress));
}

}  // namespace game::bosses
