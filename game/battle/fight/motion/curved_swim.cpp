/*
 * Moves a body along a straight line and adds up to two sideways offsets, a bend and a wobble.
 * StartMove draws the shape of the swim and works out its duration; each Step then places the body
 * by the share of that time that has passed, and turns it. Callbacks are taken out of their fields
 * before they run, so one swim calls each at most once and a callback may start the next swim.
 */
#include "game/battle/fight/motion/curved_swim.h"

#include "game/battle/field/ship_facts.h"
#include "game/core/util/geometry.h"
#include "game/core/util/random_utility.h"

namespace game::fight {

using namespace engine;

DESCRIBE(CurvedSwim, target, sfxStartSwim, moveSpeed, moveCurve, isUsePrimaryMove, primaryDistanceRandomSets,
         primaryCurveRandomSets, isUseSecondaryMove, secondaryDistanceRandomSets, secondaryCurveRandomSets,
         secondaryCycleDuration, isEnableRotate, forceRotateToTarget, rotationLerpOnMoving,
         rotationLerpLookTarget, moveProgressLookToTarget, StopMove);

namespace {
Vec2 LeftOf(Vec2 way) { return Normalized(Vec2{-way.y, way.x}); }

template <class T>
T DrawOne(const std::vector<T>& set) {
  // An empty set gives a distance of 0, which leaves that offset out.
  return set.empty() ? T{} : Rules().Pick(set);
}
}  // namespace

void CurvedSwim::Start() {
  if (!target && Ship()) target = &Ship()->Object();
}

void CurvedSwim::StartMove(Vec2 to, engine::Callback<> onNear, engine::Callback<> onReached) {
  callbackOnNearDestination = std::move(onNear);
  callbackOnReachedDestination = std::move(onReached);
  goal = to;
  const float distance = Distance(Body().WorldPosition().XY(), goal);
  // A way of 10 units and a drawn share of 0.2 bend the path by 2 units where the curve is 1.
  currentPrimaryDistance = distance * std::abs(DrawOne(primaryDistanceRandomSets));
  currentPrimaryCurve = DrawOne(primaryCurveRandomSets);
  currentSecondaryDistance = std::abs(DrawOne(secondaryDistanceRandomSets));
  currentSecondaryCurve = DrawOne(secondaryCurveRandomSets);
  // A body that is already there arrives at once; a zero distance would give a zero duration, by
  // which Swim divides.
  if (distance <= 0.01f) {
    moveProgress = 1;
    OnNear(false);
    return Arrive();
  }
  moveDuration = distance / moveSpeed;
  // A `swum` of 0 tells Swim to take the start position at its first step.
  swum = moveProgress = 0;
  isMoving = true;
  OnSetOff();
  sfxStartSwim.PlaySound();
}

void CurvedSwim::Step() {
  if (isMoving) Swim();
  if (isEnableRotate) Turn();
}

void CurvedSwim::Swim() {
  if (swum == 0) startPosition = primaryAnchor = Body().WorldPosition().XY();
  swum += Time().delta;
  // At speed 3 a way of 6 units takes 2 seconds, so half a second gives 0.25.
  moveProgress = swum / moveDuration;
  if (moveProgress > 1) return Arrive();

  const Vec2 startToEnd = goal - startPosition;
  Vec2 place = startPosition + startToEnd * moveCurve(moveProgress);
  if (isUsePrimaryMove) {
    place += LeftOf(startToEnd) * (currentPrimaryDistance * currentPrimaryCurve(moveProgress));
    // Taken before the wobble is added, so that neither the wobble's own direction nor the nose
    // follows the wobble.
    primaryMoveDirection = place - std::exchange(primaryAnchor, place);
  }
  if (isUseSecondaryMove && !IsNear()) {
    // The curve repeats in each cycle: 2.25 seconds into cycles of 1 second it is read at 0.25.
    const float wobble = currentSecondaryCurve(Repeat(swum / secondaryCycleDuration, 1));
    place +=
        LeftOf(isUsePrimaryMove ? primaryMoveDirection : startToEnd) * (currentSecondaryDistance * wobble);
  }
  Body().SetWorldPosition(Vec3(place));
  if (!IsNear()) return;
  OnNear(true);
  std::exchange(callbackOnNearDestination, {})();
}

void CurvedSwim::Arrive() {
  isMoving = false;
  OnNear(true);
  std::exchange(callbackOnNearDestination, {})();
  if (!isMoving) std::exchange(callbackOnReachedDestination, {})();  // else it is the next swim's by now
}

void CurvedSwim::Turn() {
  // Progress keeps its value after arrival, so a resting body goes on turning to its target.
  const bool looks = forceRotateToTarget || IsNear();
  if (looks && !target) return;
  const Vec2 ahead = looks ? (target->WorldPosition() - Body().WorldPosition()).XY() : primaryMoveDirection;
  if (ahead == Vec2()) return;
  Body().SetWorldAngle(LerpAngle(Body().WorldAngle(), MathExtension::AngleDownTo(ahead),
                                 looks ? rotationLerpLookTarget : rotationLerpOnMoving));
}

}  // namespace game::fight
