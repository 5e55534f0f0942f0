/*
 * Walks the Spider Queen: it chooses a heading, matches an animation to it and lets steering carry
 * her body. MiniBoss004SpiderMove works out the goal, either a fixed place or the ship's position,
 * clamped if wanted, and hands the remaining way to SpiderGait, or a zero way once she is there.
 * The action and the shooting mover at the end each drive such a walker: they set its mode and
 * goal, then call StartMove, and StopMove when done.
 */
#include "game/battle/miniboss/spider_queen/walking.h"

#include "game/battle/fight/machine/mini_boss_state.h"
#include "game/battle/miniboss/movement/movers.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(SpiderGait, animIdle, animMoveForward, animMoveBackward, animMoveLeft, animMoveRight, moveTrackIndex,
         velocityXYRatioChangeAnimDirection, onlyMoveOrthogonally, maxSpeed, maxSteering,
         minTimeAllowChangeDirection);
DESCRIBE(MiniBoss004SpiderMove, gait, isMoveToTarget, destination, isClampPositionX, isClampPositionY,
         clampRangePositionX, clampRangePositionY, reachedDestination, StartMove, StopMove);

// Vertical wins only if |y| exceeds slope times |x|: with slope 1, (3, -4) gives (0, -1) and (3,
// 2) gives (1, 0). A zero way would give (0, -1), so callers handle standing still first.
Vec2 AxisAlong(Vec2 way, float slope) {
  if (way.x == 0 || std::abs(way.y) > slope * std::abs(way.x)) return {0, way.y > 0 ? 1.f : -1.f};
  return {way.x > 0 ? 1.f : -1.f, 0};
}

// --- The gait ---

void SpiderGait::Reset() {
  // timeStartChangeDirection is kept, so a new walk may still have to wait out the last change of
  // heading.
  steering = {};
  heading = {};
  playing = {};
}

void SpiderGait::Step(MiniBossStateMachine& spider, Vec2 way) {
  const bool stands = way == Vec2();
  const Vec2 axis = stands ? Vec2() : AxisAlong(way, velocityXYRatioChangeAnimDirection);
  const Vec2 desired = (stands || onlyMoveOrthogonally ? axis : Normalized(way)) * maxSpeed;
  // Heading and animation change together, then hold until the minimum time has passed; this
  // delays stopping too.
  if (LengthSquared(desired - heading) >= 1e-10f &&
      Time().time > timeStartChangeDirection + minTimeAllowChangeDirection) {
    const Name wanted = AnimationAlong(axis);
    // An empty name is remembered but plays nothing, so the animation before it runs on.
    if (std::exchange(playing, wanted) != wanted && !wanted.Empty())
      spider.skeletonAnimation->Play(wanted, {.track = moveTrackIndex, .loop = true});
    timeStartChangeDirection = Time().time;
    heading = desired;
  }
  SceneObject& body = *spider.shipTransform;
  body.SetWorldPosition(body.WorldPosition() + Vec3(steering.Follow(heading, maxSteering) * Time().delta));
}

Name SpiderGait::AnimationAlong(Vec2 axis) const {
  if (axis.y != 0) return axis.y > 0 ? animMoveBackward : animMoveForward;
  if (axis.x != 0) return axis.x > 0 ? animMoveRight : animMoveLeft;
  return animIdle;
}

// --- The walker ---

void MiniBoss004SpiderMove::StartMove() {
  SetUpOnce();
  gait.Reset();
  isMoving = true;
  isReachedDestination = false;
}

Vec2 MiniBoss004SpiderMove::Goal() const {
  if (!isMoveToTarget) return destination;
  const Vec2 ship = TargetPosition();
  return {isClampPositionX ? clampRangePositionX.Clamp(ship.x) : ship.x,
          isClampPositionY ? clampRangePositionY.Clamp(ship.y) : ship.y};
}

void MiniBoss004SpiderMove::Step() {
  if (!isMoving) return;
  constexpr float kArrivalRadius = 0.1f;
  const Vec2 way = Goal() - BodyPosition();
  const bool isThere = Length(way) < kArrivalRadius;
  // Raised on entering the radius, and again if she leaves and returns. isMoving stays set, so the
  // gait can still bring her to rest.
  if (!std::exchange(isReachedDestination, isThere) && isThere) reachedDestination.Raise();
  gait.Step(*context, isThere ? Vec2() : way);
}

// --- Who uses it ---

namespace {

class MiniBoss004ActionMoveToDestination : public MiniBossActionSequence {
 public:
  Ref<MiniBoss004SpiderMove> miniBoss004SpiderMove;
  Vec2 relativeDestination;  // in play-area units
  Event<> startMove;

 protected:
  Routine Act() override {
    MiniBoss004SpiderMove& walker = *miniBoss004SpiderMove;
    // MiniBoss004MoveBetweenShooting turns this on for its walker and does not turn it off again.
    walker.isMoveToTarget = false;
    walker.destination = UIPosToWorld::RelativeToWorldPosition(relativeDestination) + context->TwinOffset();
    walker.StartMove();
    startMove.Raise();
    co_await Until([this] { return miniBoss004SpiderMove->IsReachedDestination(); });
  }
  void CleanUp() override { miniBoss004SpiderMove->StopMove(); }
};
DESCRIBE(MiniBoss004ActionMoveToDestination, miniBoss004SpiderMove, relativeDestination, startMove);

// Follows the ship within a range in play-area units.
class MiniBoss004MoveBetweenShooting : public MinibossMoveWhileShooting {
 public:
  Ref<MiniBoss004SpiderMove> spiderMove;
  FloatRange clampRangeRelativePositionX{-0.8f, 0.8f}, clampRangeRelativePositionY{0, 0.7f};

  void EnableMove() override {
    const FloatRange x = clampRangeRelativePositionX, y = clampRangeRelativePositionY;
    const Vec2 unit = UIPosToWorld::RelativeToWorldPosition({1, 1});
    spiderMove->isMoveToTarget = spiderMove->isClampPositionX = spiderMove->isClampPositionY = true;
    // Scaling by one corner relies on the play area being centred on the world origin: with a half
    // width of 5, -0.8 to 0.8 becomes -4 to 4.
    spiderMove->clampRangePositionX = {x.from * unit.x, x.to * unit.x};
    spiderMove->clampRangePositionY = {y.from * unit.y, y.to * unit.y};
    spiderMove->StartMove();
  }
  void DisableMove() override { spiderMove->StopMove(); }
};
DESCRIBE(MiniBoss004MoveBetweenShooting, spiderMove, clampRangeRelativePositionX,
         clampRangeRelativePositionY);

}  // namespace
}  // namespace game::miniboss
