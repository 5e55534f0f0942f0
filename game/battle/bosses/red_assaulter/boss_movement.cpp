/*
 * Moves the boss by tweens and keeps the rhythm between them. NextMove starts a hop and sets
 * isMove, Land clears it and begins the rest, and Step counts the rest down and hops again, but
 * only in the automatic mode that StartMove turns on.
 */
#include "game/battle/bosses/red_assaulter/boss_movement.h"

#include "engine/tween/tween.h"
#include "game/core/play_area.h"

namespace game::bosses {

using namespace engine;

DESCRIBE(BossMovement, xMaxPos, jumpPower, timeCD, timeMove, timeScale, StartMove, NextMove, StopMovement,
         GotoMiddle);

void BossMovement::Enabled() { Get<EnemyEntity>()->onDieAction.Add(this, &BossMovement::StopMovement); }

void BossMovement::Disabled() {
  if (auto* entity = Get<EnemyEntity>()) entity->onDieAction.RemoveOwner(this);
}

void BossMovement::StartMove() {
  isAutoMove = true;
  NextMove();
}

void BossMovement::NextMove() {
  // The old tween ends before isMove is set, so that its ending cannot clear the flag of the new
  // hop.
  TweensOf(*object).End();
  isMove = true;
  // From Center the first hop goes left; after that the sides alternate.
  pos = pos == Position::Left ? Position::Right : Position::Left;
  const float side = pos == Position::Right ? 1 : -1;
  Tween(object)
      .JumpTo({side * xMaxPos, UIPosToWorld::Get().yMax - kBelowTop}, side * jumpPower, 1,
              timeMove / timeScale)
      .Ease(Ease::InOutSine)
      .OnEnd(this, &BossMovement::Land);
}

void BossMovement::Land() {
  isMove = false;
  idleTime = timeCD / timeScale;
}

void BossMovement::Step() {
  if (!isAutoMove || isMove) return;
  if (idleTime > 0) {
    idleTime -= Time().delta;
  } else {
    NextMove();
  }
}

void BossMovement::StopMovement() {
  TweensOf(*object).End();
  isMove = isAutoMove = false;
}

// Leaves pos alone, so the next hop still goes to the side opposite the last one.
void BossMovement::GotoMiddle(float time) { Tween(object).MoveXTo(0, time).Ease(Ease::InOutSine); }

}  // namespace game::bosses
