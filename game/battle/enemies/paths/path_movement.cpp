/*
 * Flies an object along its curves and then hands it to a habit. Start launches FlyPaths, which
 * ends in Jump2; that plans the jump and begins the first habit that is set. LateUpdate turns the
 * object by the step it has just made. The drift in Update and the chain of RotateRandomMove and
 * MoveRandom need no path, but they do need the marker vectorDown. Siblings that swap places
 * reserve each other through the flag swapping.
 */
#include "game/battle/enemies/paths/path_movement.h"

#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/geometry.h"
#include "game/core/util/random_utility.h"

namespace game::EnemyTool {

using engine::Ease;
using engine::Routine;
using engine::Seconds;
using engine::Tween;

DESCRIBE(PathMovement, lookatPath, offsetLookAt, isMoveType2, pathsV2, durationTransit, durationNextPointV2,
         durationMove2, moveToChar, newType, timeMoveToChar, isSwapped, nextSwad, isMoveRound,
         delayStartMoveAround, delayNextMoveAround, isSquidMove, timeDelayMoveSquid, durationSquidMove,
         durationBetweentSquidMove, localOpenemy, vectorDown, isTornado, amplitude, timeCycle, speedTornado,
         bonusAngle, bonusAngleRotate, DoSwap, EndMoveAroundChar, RotateRandomMove, MoveRandom);
DESCRIBE(PathMovement, jumpingEnd, lookAtCharacter, isLoopMoveAroud, stopEnd, dontMove, isFusion, isApear,
         isLeaderEnemy, isTeleEnemy, isRandomMove, isReborn, timeBetweentDelayMoveTochar, flyEndless,
         timeAround, speedMove2, delayStartSwap, durationSwap, timeBetwenMove, durationMoveTele, idSwapp,
         totalTurnReborn, idOpenemy, next, isSwapEnemy);

// --- Its paths ---

void PathMovement::Start() {
  active = true;
  delayTimeStartFinal = delayTimeStart;
  if (!paths.empty()) {
    originalPosition = object->WorldPosition();
    object->SetWorldPosition(originalPosition + paths.at(i));
    if (cuverPath) Keep(FlyPaths());
  }
  oldPos = object->WorldPosition();
}

Routine PathMovement::FlyPaths() {
  co_await Seconds(delayTimeStart);
  // A single looping path is flown as one tween of kLaps laps. With a second path each run has one
  // lap, and the outer loop repeats the pair.
  const bool circles = loopPath && !isMoveType2;
  do {
    // If the flight yields false, the routine ends here and Jump2 never begins a habit.
    if (!co_await Follow(GetPaths(), durationMove).Loop(circles ? kLaps : 1)) co_return;
    // LateUpdate leaves an object at rest alone, so this turn back to upright is not overwritten
    // while it waits.
    if (lookatPath && !circles) Tween(object).TurnTo(0, 0.25f);
    if (!isMoveType2) break;
    co_await Seconds(durationTransit);
    if (!co_await Tween(object).InWorld().MoveTo(GetPathsV2().at(0), durationNextPointV2)) co_return;
    if (!co_await Follow(GetPathsV2(), durationMove2)) co_return;
  } while (loopPath);
  Jump2();
}

void PathMovement::LateUpdate() {
  const Vec3 at = object->WorldPosition();
  if (!lookatPath || at == oldPos) return;
  // The exchange returns the old place while storing the new one, so the difference is the latest
  // step.
  object->SetAngle(MathExtension::AngleDownTo((at - std::exchange(oldPos, at)).XY()) + offsetLookAt);
}

// --- Its habits ---

void PathMovement::Jump2() {
  if (isSwapEnemy) lastPosition = object->Position();
  // The jump is planned beside the habit, not instead of it; without jumpToChar it does nothing.
  After(delayJump, &PathMovement::Jump);
  if (moveToChar) {
    Keep(HomeOnShip());
  } else if (isSwapped) {
    engine::LogInfo("Swapped =============== " + object->Describe());
    Keep(SwapWithSiblings());
  } else if (isMoveRound) {
    After(delayStartMoveAround, &PathMovement::MoveAroundChar);
  } else if (isSquidMove) {
    Keep(Dash());
  }
  WaypointFollower::Jump2();
}

void PathMovement::Jump() {
  // The base notes localPos first, because EndJump later flies back to it.
  WaypointFollower::Jump();
  if (!jumpToChar || !Ship()) return;
  Tween(object)
      .InWorld()
      .JumpTo(ShipPosition().XY(), object->WorldPosition().y + 1, 1, jumpDuration)
      .Ease(Ease::OutSine)
      .OnEnd(this, &WaypointFollower::EndJump);
}

Routine PathMovement::HomeOnShip() {
  while (true) {
    if (Ship()) {
      Vec3 target = ShipPosition();
      if (newType) {
        target.x += Rules().Range(-0.8f, 0.8f);
        // The goal lies 3 above the ship, but near the top edge it is held at 6.2: a ship at 3
        // gives 6, one at 4 would give 7 and gets 6.2.
        target.y = target.y + 3 > 6.4f ? 6.2f : target.y + 3;
      }
      const float seconds = timeMoveToChar - static_cast<float>(Rules().Below(2));
      co_await Tween(object).InWorld().MoveTo(target, seconds).Ease(newType ? Ease::InOutQuad : Ease::Linear);
    }
    // The pause stands outside the check, so the loop also waits when there is no ship; otherwise
    // it would spin without ever yielding.
    co_await Seconds(3);
  }
}

// One that does not swap by itself, is free and was not the last; else whichever was drawn last.
PathMovement* PathMovement::DrawPartner() {
  const int count = object->Parent() ? static_cast<int>(object->Parent()->Children().size()) : 0;
  PathMovement* drawn = nullptr;
  // The draws may repeat, so a free sibling can be missed, but the search ends after as many draws
  // as there are children. Without a parent there are none, and the result is null.
  for (int draw = 0; draw < count; ++draw) {
    const int index = Rules().Below(count);
    drawn = object->Parent()->Children()[index]->Get<PathMovement>();
    if (!drawn || drawn->isSwapped || drawn->swapping || index == lastIndexSwapped) continue;
    // Reserved before anything moves, so that another sibling's draw passes it over until its hop
    // ends.
    drawn->swapping = true;
    lastIndexSwapped = index;
    break;
  }
  return drawn;
}

Routine PathMovement::SwapWithSiblings() {
  while (true) {
    swapping = false;
    co_await Seconds(nextSwad);
    swapping = true;
    PathMovement* partner = DrawPartner();
    // Without a partner it goes back to the wait at the top, where it also becomes free again.
    if (!partner) continue;
    // Local places can be exchanged directly because both objects have the same parent.
    const Vec2 here = object->Position().XY(), there = partner->object->Position().XY();
    // Short hops go at 1.1 units a second, so 1.1 units take one second. Anything beyond 1.5
    // counts as 2 and takes about 1.8 seconds.
    const float seconds = (Distance(here, there) > 1.5f ? 2 : Distance(here, there)) / 1.1f;
    Tween(partner->object).JumpTo(here, 1, 1, seconds).Ease(Ease::OutSine).OnEnd(partner, [partner] {
      partner->swapping = false;
    });
    co_await Tween(object).JumpTo(there, 1, 1, seconds).Ease(Ease::OutSine);
  }
}

// Its upper side leads, as a squid's does.
Routine PathMovement::Dash() {
  co_await Seconds(timeDelayMoveSquid);
  while (true) {
    const Vec2 target = ShipPosition().XY() + Vec2{Rules().Range(-0.4f, 0.4f), Rules().Range(-0.4f, 0.4f)};
    // The direction runs from the target to the object, the reverse of the dash, which turns the
    // lower side away from the ship.
    const float rote = MathExtension::AngleDownTo(object->WorldPosition().XY() - target);
    co_await Tween(object).TurnTo(rote, 0.3f);
    const Vec2 from = object->WorldPosition().XY();
    // The target was fixed before the turn, so a ship that moves meanwhile can escape. The factor
    // makes the dash end slightly short or long: over 4 units, by up to 0.2.
    const Vec2 end = from + (target - from) * Rules().Range(0.95f, 1.05f);
    co_await Tween(object).InWorld().MoveTo(end, durationSquidMove).Ease(Ease::InOutQuart);
    co_await Seconds(durationBetweentSquidMove);
  }
}

void PathMovement::DoSwap() {
  if (localOpenemy.empty()) return;
  // The index wraps round the list. Each move takes one second of the two between calls, so the
  // object rests for the other.
  Tween(object).MoveTo(localOpenemy[currentSwap++ % localOpenemy.size()], 1);
  After(2, &PathMovement::DoSwap);
}

void PathMovement::EndMoveAroundChar() {
  object->SetWorldPosition({object->WorldPosition().x, 10});
  object->SetAngle(0);
  Tween(object).MoveTo(localPos, 1);
  // MoveAroundChar notes localPos again, so a delay below the one second of the move would record
  // a place on the way.
  After(delayNextMoveAround, &PathMovement::MoveAroundChar);
}

// --- Without a path ---

void PathMovement::Update() {
  if (!isTornado) return;
  // The first tick fixes origin and course; later moves of the marker no longer matter.
  if (!rootPoint) {
    rootPoint = object->WorldPosition();
    const Vec2 way = (vectorDown->WorldPosition() - *rootPoint).XY();
    // AngleDownTo gives the turn that points the lower side along the way, which is 90 more than
    // the direction itself: straight down is a turn of 0 and a direction of -90.
    rootAngle = way == Vec2() ? 0 : MathExtension::AngleDownTo(way) - 90;
    if (way.y < 0) bonusAngle = -90;
    engine::LogInfo(engine::Format("angle radian:{0} of {1}", rootAngle, object->Describe()));
  }
  timeMove += engine::Time().delta;
  // The place is worked out from the origin each tick, so whatever else moves the object is
  // overwritten. With timeCycle 2 one full weave lasts about 3.1 seconds.
  object->SetWorldPosition(rootPoint->XY() + engine::Direction(rootAngle) * (timeMove * speedTornado) +
                           engine::Direction(rootAngle + bonusAngle) *
                               (amplitude * std::sin(timeCycle * timeMove)));
}

void PathMovement::RotateRandomMove() {
  const float turn = bonusAngleRotate != 0 ? bonusAngleRotate : static_cast<float>(Rules().Range(-40, 40));
  // It turns at 400 degrees a second, so 200 degrees take half a second. The end leads to
  // MoveRandom, which leads back here, and so the hopping goes on.
  Tween(object).TurnBy(turn, std::abs(turn) / 400).OnEnd(this, &PathMovement::MoveRandom);
}

void PathMovement::MoveRandom() {
  const Vec3 marker = vectorDown->WorldPosition();
  // The hop covers 2.5 to 3.5 times the distance to the marker, before it is trimmed to the
  // screen.
  const Vec3 end = CheckInsideCamera(marker + (marker - object->WorldPosition()) * Rules().Range(1.5f, 2.5f));
  engine::TweensOf(*object).End();
  Tween(object).ScaleTo(Vec3{1.5f, 1.5f, 1}, 0.5f).Ease(Ease::InOutExpo).BackAndForth(2);
  Tween(object).InWorld().JumpTo(end.XY(), 1, 1, 1).OnEnd(this, &PathMovement::RotateRandomMove);
}

Vec3 PathMovement::CheckInsideCamera(Vec3 newPoint) {
  const MathfVector line{object->WorldPosition(), vectorDown->WorldPosition()};
  // Zero means a random turn next time; only a hop trimmed at an edge plans a sharp one.
  bonusAngleRotate = 0;
  if (std::abs(newPoint.x) > 3.6f) {
    const float x = std::copysign(3.6f, newPoint.x);
    // On a line from (0, 0) through (1, 0.4), an end at (5, 2) becomes (3.6, 1.44). A vertical
    // line has no single crossing, so y is kept.
    newPoint = {x, line.point1.x == line.point2.x ? newPoint.y : line.PointIntersectionByX(x)};
    bonusAngleRotate = static_cast<float>(Rules().Range(160, 200));
  }
  // This checks the point already trimmed in x, and where both edges apply its turn replaces the
  // first.
  if (std::abs(newPoint.y) > 6.4f) {
    const float y = std::copysign(6.4f, newPoint.y);
    newPoint = {line.point1.y == line.point2.y ? newPoint.x : line.PointIntersectionByY(y), y};
    bonusAngleRotate = static_cast<float>(Rules().Range(140, 220));
  }
  return newPoint;
}

}  // namespace game::EnemyTool
