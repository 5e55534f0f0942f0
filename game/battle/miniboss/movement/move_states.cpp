/*
 * Two ways for a boss to wander: hops by tween from zone to zone on a timer, and a steered glide
 * whose destination is drawn anew. Both set the enemy state and the looping animation on entry and
 * then work from Step. Hops report their start and end by events, and the glide picks its
 * animation from the direction of each new destination.
 */
#include "game/battle/miniboss/movement/move_states.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(BaseMiniBossStateMove, attackMoveOffset);
DESCRIBE(MiniBossStateMoveBetweenArea, animIdle, animMoving, moveIntervalMinMax, movingSpeed, movingEase,
         movingZones, delayMoveOnEnterState, offset, startMove, finishMove);
DESCRIBE(MiniBossStateMoveFloatAround, animEffectTrack, animEffect, animIdle, animLeft, animRight,
         animOverride, animSpeed, movingZone, maxSpeed, maxSteeringForce, minDistance, destination,
         distanceTriggerReachDestination, isAutoChangeDestination, useFixedUpdate, SetOverrideAnim,
         RemoveOverrideAnim);

// --- Between areas ---

void MiniBossStateMoveBetweenArea::OnStateEnter() {
  BaseMiniBossStateMove::OnStateEnter();
  context->SetEnemyState(EnemyState::Idle);
  PlayLoop(animIdle);
  isMoving = false;
  nextTimeToMove = Time().time + delayMoveOnEnterState;
  context->SetAimToTarget();
}

void MiniBossStateMoveBetweenArea::Step() {
  if (isMoving || Time().time < nextTimeToMove) return;
  const int zones = static_cast<int>(movingZones.size());
  // Adding at least 1 and less than the number of zones never leads back to the same zone: of 4
  // zones, from 3 with a draw of 2, (3 + 2) % 4 gives 1. A single zone is used again and again,
  // and an empty list makes at() throw.
  currentZoneIndex = zones < 2 ? 0 : (currentZoneIndex + Rules().Within(1, zones - 1)) % zones;
  const Vec2 point = RandomPointIn(movingZones.at(currentZoneIndex), Rules()) + offset + attackMoveOffset;
  PlayLoop(animMoving);
  isMoving = true;
  // Counted from the start of the hop. If the interval is 2 seconds and the hop takes 3, isMoving
  // holds the next one back until the first step after the landing.
  nextTimeToMove = Time().time + moveIntervalMinMax.Pick(Rules());
  context->SetEnemyState(EnemyState::Fly);
  startMove.Raise();
  SceneObject& root = *context->object;
  Tween(root)
      .InWorld()
      .MoveTo(point, Distance(root.WorldPosition().XY(), point) / movingSpeed)
      .Ease(movingEase)
      .OnEnd(this, &MiniBossStateMoveBetweenArea::OnCompletedMove);
}

void MiniBossStateMoveBetweenArea::OnCompletedMove() {
  isMoving = false;
  if (context->CurrentState() == this) {  // else animation and enemy state are another state's by now
    PlayLoop(animIdle);
    context->SetEnemyState(EnemyState::Idle);
  }
  // Raised even if the state was left during the hop, so a listener can't take it as a sign that
  // the boss is still in this state.
  finishMove.Raise();
}

// --- Floating ---

namespace {

// The next destination on one axis; none where it keeps the one it has.
std::optional<float> DrawAlong(float at, float low, float high, float least) {
  // With low 0, high 10 and least 3, a body at 2 draws from 5 to 10, one at 8 draws from 0 to 7,
  // and one at 5 gets nothing. With least 0 the whole span is open from anywhere.
  if (least <= 0) return Rules().Range(low, high);
  if (at < low + least) return Rules().Range(at + least, high);
  if (at > high - least) return Rules().Range(low, at - least);
  return {};
}

}  // namespace

void MiniBossStateMoveFloatAround::OnStateEnter() {
  BaseMiniBossStateMove::OnStateEnter();
  context->SetEnemyState(EnemyState::Fly);
  ShipTransform().SetWorldAngle(0);
  context->SetAimToTarget();
  PlayLoop(animIdle);
  PlayLoop(animEffect, animEffectTrack);
  SkeletonAnimation().speed = animSpeed;
  ChangeDestination();
  floating.steering = {};
  // Cut only now: the first destination may lie beyond the zone.
  minDistance = {std::min(minDistance.x, movingZone.width), std::min(minDistance.y, movingZone.height)};
}

void MiniBossStateMoveFloatAround::OnStateExit() {
  BaseMiniBossStateMove::OnStateExit();
  // Back to 1, not to the speed found on entry.
  SkeletonAnimation().speed = 1;
}

bool MiniBossStateMoveFloatAround::ChangeDestination() {
  // With automatic change off, the destination stays as it was set from elsewhere, and so does the
  // animation.
  if (!isAutoChangeDestination) return false;
  const Vec2 at = BodyPosition(), aside = context->TwinOffset();
  const Vec2 low = movingZone.Min() + aside, high = movingZone.Max() + aside;
  const float before = destination.x;
  // The axes are drawn apart, so one may change while the other keeps its value. The attack offset
  // comes after the draw and can carry the destination out of the zone.
  if (const auto x = DrawAlong(at.x, low.x, high.x, minDistance.x)) destination.x = *x + attackMoveOffset.x;
  if (const auto y = DrawAlong(at.y, low.y, high.y, minDistance.y)) destination.y = *y + attackMoveOffset.y;

  Name animation = animOverride;
  // Left or right is judged against the last destination, not the body's place: from 3 to 5 is
  // right, even for a body that is at 6.
  if (animation.Empty() && destination.x != before) animation = destination.x < before ? animLeft : animRight;
  if (animation != SkeletonAnimation().Playing()) PlayLoop(animation);
  return true;
}

void MiniBossStateMoveFloatAround::Step() {
  const Vec2 velocity = floating.Step(destination - BodyPosition(), distanceTriggerReachDestination, maxSpeed,
                                      maxSteeringForce, [this] { return ChangeDestination(); });
  // With useFixedUpdate off the same share is added on each call, so the pace then depends on how
  // often Step runs.
  PlaceBody(BodyPosition() + velocity * (useFixedUpdate ? Time().delta : kPhysicsStep));
}

}  // namespace game::miniboss
