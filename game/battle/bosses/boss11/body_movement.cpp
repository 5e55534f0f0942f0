/*
 * Moves the shark and picks the border point where either body waits off screen. Wandering is a
 * loop of callbacks: Wander starts a swim, the swim's end calls WanderOnSoon, and that calls
 * Wander again after a delay. The loop lives as long as isAutoMoving is set, and a direct move or
 * a stop clears it.
 */
#include "game/battle/bosses/boss11/body_movement.h"

#include "game/battle/field/ship_facts.h"
#include "game/battle/fight/motion/areas.h"

namespace game::bosses {

DESCRIBE(Boss11BatMovement, visibleArea);
DESCRIBE(Boss11SharkMovement, mainTransform, speed, difficulty, moveableArea, visibleArea, areaDivision,
         chaseTargetOnMoveAround, isChangeDestinationOnNearFinish, delayChangeDestinationOnMoveAround);

Vec2 Boss11SeparatedBossMovement::PlaceOutside() const {
  const Vec2 drawn = Rules().InCircle();
  // A draw at the centre of the circle has no direction to normalize, so straight up takes its
  // place.
  const Vec2 direction = Length(drawn) > 0.00001f ? Normalized(drawn) : Vec2(0, 1);
  // The far corner's distance puts the point on or past the edge in any direction, given an area
  // centred on the origin. The clamp then pulls it back to the border.
  return ClampToScreenArea(visibleArea, direction * Length(ScreenPlace(visibleArea.Max())));
}

void Boss11SharkMovement::MoveToPosition(Vec2 goal, engine::Callback<> onNear, engine::Callback<> onReached) {
  isAutoMoving = false;
  StartMove(goal, std::move(onNear), std::move(onReached));
}

void Boss11SharkMovement::MoveToClampedPosition(Vec2 goal, engine::Callback<> onNear,
                                                engine::Callback<> onReached) {
  MoveToPosition(ClampToScreenArea(moveableArea, goal), std::move(onNear), std::move(onReached));
}

Outcome Boss11SharkMovement::SwimTowards(Vec2 goal, bool untilNear) {
  return CalledBack(*this, [&](engine::Callback<> done) {
    untilNear ? MoveToClampedPosition(goal, done) : MoveToClampedPosition(goal, {}, done);
  });
}

void Boss11SharkMovement::StartMoveAround() {
  isAutoMoving = true;
  Wander();
}

void Boss11SharkMovement::Wander() {
  // A delayed call can still arrive after MoveToPosition has cleared the flag, and must not
  // replace the new goal.
  if (!isAutoMoving) return;
  const Vec2 goal =
      chaseTargetOnMoveAround
          ? ClampToScreenArea(moveableArea, (target ? target->WorldPosition() : ShipPosition()).XY())
          : RandomScreenPlaceIn(AnotherCell(moveableArea, areaDivision, currentDestinationZone));
  const engine::Callback<> next(this, &Boss11SharkMovement::WanderOnSoon);
  isChangeDestinationOnNearFinish ? StartMove(goal, next) : StartMove(goal, {}, next);
}

void Boss11SharkMovement::WanderOnSoon() {
  if (isAutoMoving) After(delayChangeDestinationOnMoveAround, &Boss11SharkMovement::Wander);
}

void Boss11SharkMovement::StopMove() {
  CancelAll();
  isAutoMoving = false;
  CurvedSwim::StopMove();
  DropCallbacks();
}

}  // namespace game::bosses
