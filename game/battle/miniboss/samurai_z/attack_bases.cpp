/*
 * Steps that several attacks share: a wind-up that ends when the cast is released, and an unseen
 * flight to a point above the target. The goal has a value only during that flight. Both its
 * normal end and a CleanUp that breaks it off go through Arrive, so the boss lands, is seen and
 * has its colliders on again.
 */
#include "game/battle/miniboss/samurai_z/attack_bases.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(MiniBoss007CastingAttack, moveControl, areaLimitMove, numOfShoots, animBetweenShoot, animShoot,
         delayBeforeShoot, shootDuration, timeShoot, shakeWhenShoot);
DESCRIBE(MiniBoss007TeleportingAttack, shooters, shipRenderer, distanceYFromPlayer, teleportDuration,
         easeTeleport, effectTeleportTrails, effectAppear);

Routine MiniBoss007CastingAttack::WindUp() {
  PlayAnim(animBetweenShoot);
  co_await Seconds(delayBeforeShoot);
  PlayAnim(animShoot);
  // Counted from the start of animShoot. The rest of the cast, shootDuration - timeShoot, is left
  // for the attack to wait.
  co_await Seconds(timeShoot);
  DoShakeCamera(shakeWhenShoot);
}

void MiniBoss007CastingAttack::CleanUp() { moveControl->CancelCurrentMove(); }

void MiniBoss007TeleportingAttack::ShowBody(bool on) const {
  shipRenderer->SetEnabled(on);
  for (MiniBossPart* part : context->object->AllBelow<MiniBossPart>()) part->SetSeen(on);
}

Routine MiniBoss007TeleportingAttack::TeleportAboveTarget(Rect area) {
  // The distance is added before the clamp, so near the area's edge the boss may end up closer to
  // the target than that.
  goal = UIPosToWorld::ClampInsideArea(area, TargetPosition() + Vec2{0, distanceYFromPlayer});
  ShowBody(false);
  context->miniBossColliderControl->DisableAllColliders();
  PlayIfExisted(effectTeleportTrails.Get());
  co_await Owned(Tween(ShipTransform()).InWorld().MoveTo(*goal, teleportDuration).Ease(easeTeleport));
  Arrive();
}

void MiniBoss007TeleportingAttack::Arrive() {
  // Needs a goal, and empties it, so a later CleanUp doesn't place the boss a second time.
  PlaceBody(*std::exchange(goal, std::nullopt));
  ShowBody(true);
  context->miniBossColliderControl->EnableAllColliders();
  StopIfExisted(effectTeleportTrails.Get());
  PlayIfExisted(effectAppear.Get());
}

void MiniBoss007TeleportingAttack::CleanUp() {
  StopShooters();
  if (goal) Arrive();
  // Needed without a goal too, as an attack may have hidden the body before its flight began.
  ShowBody(true);
}

}  // namespace game::miniboss
