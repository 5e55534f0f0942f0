#include "game/battle/miniboss/samurai_z/attack_bases.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(MiniBoss007Attack, shooters);
DESCRIBE(MiniBoss007CastingAttack, moveControl, areaLimitMove, numOfShoots, animBetweenShoot, animShoot,
         delayBeforeShoot, shootDuration, timeShoot, shakeWhenShoot);
DESCRIBE(MiniBoss007TeleportingAttack, shipRenderer, distanceYFromPlayer, teleportDuration, easeTeleport,
         effectTeleportTrails, effectAppear);

void MiniBoss007Attack::SetUp(MiniBossStateMachine& boss) {
  MiniBossStateAttack::SetUp(boss);
  for (const Ref<MiniBossShooterBase>& shooter : shooters) SetUpShooter(*shooter);
}

void MiniBoss007Attack::SetDamage(float damage) {
  MiniBossStateAttack::SetDamage(damage);
  for (const Ref<MiniBossShooterBase>& shooter : shooters) shooter->SetUpDamage(damage);
}

void MiniBoss007Attack::FireShooters() const {
  for (const Ref<MiniBossShooterBase>& shooter : shooters) shooter->StartShoot();
}

void MiniBoss007Attack::CleanUp() {
  for (const Ref<MiniBossShooterBase>& shooter : shooters) shooter->StopShoot();
}

Routine MiniBoss007CastingAttack::WindUp() {
  PlayAnim(animBetweenShoot);
  co_await Seconds(delayBeforeShoot);
  PlayAnim(animShoot);
  co_await Seconds(timeShoot);
  DoShakeCamera(shakeWhenShoot);
}

Routine MiniBoss007TeleportingAttack::TeleportAboveTarget(Rect area) {
  goal = UIPosToWorld::ClampInsideArea(area, TargetPosition() + Vec2{0, distanceYFromPlayer});
  shipRenderer->SetEnabled(false);
  context->miniBossColliderControl->DisableAllColliders();
  PlayIfExisted(effectTeleportTrails.Get());
  co_await Owned(Tween(ShipTransform()).InWorld().MoveTo(*goal, teleportDuration).Ease(easeTeleport));
  Arrive();
}

void MiniBoss007TeleportingAttack::Arrive() {
  PlaceBody(*std::exchange(goal, std::nullopt));
  shipRenderer->SetEnabled(true);
  context->miniBossColliderControl->EnableAllColliders();
  StopIfExisted(effectTeleportTrails.Get());
  PlayIfExisted(effectAppear.Get());
}

void MiniBoss007TeleportingAttack::CleanUp() {
  MiniBoss007Attack::CleanUp();
  if (goal) Arrive();
  shipRenderer->SetEnabled(true);
}

}  // namespace game::miniboss
