/*
 * Runs a mine from countdown to blast. StartMove shows the warning and schedules the explosion;
 * OnExplosion swaps the warning for the blast effect, and after a further delay ApplyBlast looks
 * for the ship, hits or pushes it, and ends the trap. Where the ship stands at that last moment
 * decides, so it can still escape while the blast effect begins.
 */
#include "game/battle/traps/kinds/emp.h"

#include "engine/collision/collisions.h"
#include "engine/object/pool.h"
#include "game/battle/player/player.h"
#include "game/battle/traps/trap_effects.h"
#include "game/core/constants.h"
#include "game/core/util/effects.h"

namespace game::traps {

DESCRIBE(TrapEMP, hitLayers, vfxTimeCounter, vfxlNotify, prefabVfxExplode, prefabVfxHaltShootOnShip,
         shakeOnExplode, sfxNotify, sfxExplode, pushForceRadiusRatio, delayExplosionEffect, maxPushDistance,
         pushDuration, explodeRadius, durationNotify, durationHaltPlayerShoot);

void TrapEMP::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  if (HasBlock(data, 0, FLOAT_NUM_PARAMS)) {
    // Has to come before the division below.
    if (timeMove <= 0) return Reject("its timeMove is not above 0");
    explodeRadius = data.paramsFloat[FLOAT_EXPLODE_RADIUS];
    // Only the countdown is scaled: 3 seconds with a timeMove of 2 become 1.5, while the halt of
    // the guns keeps its length.
    durationNotify = data.paramsFloat[FLOAT_NOTIFY_DURATION] / timeMove;
    durationHaltPlayerShoot = data.paramsFloat[FLOAT_HALT_SHOOT_DURATION];
    maxPushDistance = data.paramsFloat[FLOAT_MAX_PUSH_FORCE];
  }
  Place(data);
  if (start) StartMove();
}

void TrapEMP::StartMove() {
  currentState = State::NOTIFY;
  if (vfxTimeCounter) vfxTimeCounter->SetLife(durationNotify);
  ParticleSystemExtension::PlayIfExisted(vfxTimeCounter.Get());
  // Keeps the warning upright whatever the trap's own angle is.
  if (vfxlNotify) vfxlNotify->object->SetWorldAngle(0);
  ShowWarningZone(vfxlNotify.Get(), explodeRadius, durationNotify);
  sfxNotify.PlaySound();
  After<TrapGeneralBase>(durationNotify, &TrapGeneralBase::Explosion);
}

void TrapEMP::OnExplosion() {
  currentState = State::EXPLODE;
  ParticleSystemExtension::StopIfExisted(vfxlNotify.Get());
  SwitchOff({vfxTimeCounter.Get()});
  PlayOnce(prefabVfxExplode, object->WorldPosition(), explodeRadius);
  After(delayExplosionEffect, &TrapEMP::ApplyBlast);
}

// The ship's collider decides whether the ring reaches it, its middle whether the blast does.
void TrapEMP::ApplyBlast() {
  sfxExplode.PlaySound();
  shakeOnExplode.StartShake();
  const Vec2 at = object->WorldPosition().XY();
  const float reach = explodeRadius * pushForceRadiusRatio;
  // A reach above 0 also keeps the division for the push valid. The ring is tested first, so a
  // ratio below 1 would shrink the blast as well.
  if (reach > 0 && ReachesShip(engine::Probe::Circle(at, reach), Layers::PlayerPhysic())) {
    SceneObject& ship = Ship()->Object();
    const Vec2 from = ship.WorldPosition().XY(), away = from - at;
    // With a radius of 3 and a ratio of 2, a ship whose middle is 2 away is hit and not pushed,
    // and one at 4.5 is only pushed.
    if (LengthSquared(away) < explodeRadius * explodeRadius) {
      Ship()->TakeHit(static_cast<float>(damage));
      HaltGuns(ship);
    } else if (maxPushDistance != 0) {
      // The push grows with distance: with a reach of 6 and a maximum of 2, a ship at 4.5 is moved
      // by 1.5. A negative maximum pulls it in.
      const Vec2 to = PlayerController::WithinReach(from + away * (maxPushDistance / reach));
      engine::Tween(ship).MoveBy(to - from, pushDuration).Ease(engine::Ease::OutQuad).Added();
    }
  }
  Leave();
}

// The guns are halted even when there is no effect to show; the sparks ride on the ship for the
// same time.
void TrapEMP::HaltGuns(SceneObject& ship) const {
  if (Player::Exists()) Player::Instance()->AttackComp->DisableAttack(durationHaltPlayerShoot);
  if (!prefabVfxHaltShootOnShip) return;
  Effect& sparks =
      *engine::Spawn(*prefabVfxHaltShootOnShip, {.parent = &ship, .position = Vec3{}}).Get<Effect>();
  sparks.SetSeconds(durationHaltPlayerShoot);
  sparks.Play();
}

void TrapEMP::Disabled() {
  currentState = State::NONE;
  // A bomb can end the mine in the middle of its countdown, with both effects still running.
  SwitchOff({vfxTimeCounter.Get(), vfxlNotify.Get()});
  TrapGeneralBase::Disabled();
}

}  // namespace game::traps
