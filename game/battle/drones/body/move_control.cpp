/*
 * Each update eases the drone a share of the way towards its anchor and a share of the angle
 * towards its look direction, which comes from the scanner's latest targets. Leaving switches the
 * following off and gives the object to a tween, after which the caller's callback runs. ResetMove
 * breaks off both the routine and the tween.
 */
#include "game/battle/drones/body/move_control.h"

#include "engine/tween/tween.h"
#include "game/core/play_area.h"

namespace game::drones {

DESCRIBE(PlayerDroneMoveControl, isEnableMoveLerp, moveAnchor, centerOffset, moveLerpRatio, rotateLerpRatio,
         canRotate, isLookToTarget, isTargetingSingleEnemy, isOnlyTargetingEnemyInFrontOfPlayer, flyAwaySpeed,
         vfxFlyAway);

void PlayerDroneMoveControl::Update() {
  if (isEnableMoveLerp && moveAnchor) {
    object->SetWorldPosition(Lerp(object->WorldPosition(), moveAnchor->WorldPosition() - centerOffset,
                                  engine::Clamp01(moveLerpRatio)));
  }
  // Angle 0 looks up: the up direction is 90 degrees, hence the minus 90.
  if (canRotate)
    object->SetAngle(engine::LerpAngle(object->Angle(), AngleOf(LookDirection()) - 90, rotateLerpRatio));
}

Vec2 PlayerDroneMoveControl::LookDirection() const {
  constexpr Vec2 kUp{0, 1};
  if (!isLookToTarget || !scanner || !scanner->isAnyEnemyInScreen) return kUp;
  const Vec2 from = object->WorldPosition().XY();
  if (!isTargetingSingleEnemy) return scanner->targetEnemyGroupCenter - from;
  const LifeRef<SceneObject>& enemy = isOnlyTargetingEnemyInFrontOfPlayer
                                          ? scanner->targetSingleEnemyInFrontOfPlayer
                                          : scanner->targetSingleEnemy;
  return enemy ? enemy->WorldPosition().XY() - from : kUp;
}

void PlayerDroneMoveControl::FlyLeaveBehind(engine::Callback<> onCompleted) {
  ResetMove();
  // If the following stayed on, Update would pull against the tween. ResetMove does not switch it
  // on again.
  isEnableMoveLerp = isLookToTarget = false;
  ParticleSystemExtension::PlayIfExisted(vfxFlyAway.Get());
  leaving = Run(FlyAway(std::move(onCompleted)));
}

Routine PlayerDroneMoveControl::FlyAway(engine::Callback<> onCompleted) {
  const float above = 0.75f * UIPosToWorld::Get().height;
  // With a height of 20 the goal is 15; from y = 3 at speed 3 that takes 4 seconds. A drone
  // already above it takes 0.
  const float seconds = std::max(0.f, above - object->WorldPosition().y) / flyAwaySpeed;
  flight = engine::Tween(object).MoveYTo(above, seconds).Ease(engine::Ease::InBack);
  co_await flight;
  onCompleted();
}

void PlayerDroneMoveControl::ResetMove() {
  // The waiting routine stops first, so that ending its tween cannot lead on to onCompleted.
  leaving.Stop();
  flight.End();
  ParticleSystemExtension::StopIfExisted(vfxFlyAway.Get());
}

}  // namespace game::drones
