/*
 * Takes a missile from waiting beside its anchor to flight and blast, with currentState deciding
 * what Update and a touch may do. Follow and Shoot are called from outside; a touch in flight
 * leads to Explode, and the end of the flight to Disappear. Enabled undoes what the last flight
 * left switched on, namely the collider and the trail.
 */
#include "game/battle/drones/shots/drone_missile.h"

namespace game::drones {

DESCRIBE(PlayerDroneMissile, lerpRatio, shootFlySpeed, shootFlyDistance, shootFlyEase, collider,
         explodeCollider, explodeScale, vfxlFollowing, vfxStartShoot, vfxlFlyShoot, trailShoot, sfxExplode,
         shakeOnExplode);

void PlayerDroneMissile::Enabled() {
  currentState = State::NONE;
  trailShoot->emitting = false;
  collider->SetEnabled(false);
}

void PlayerDroneMissile::Follow(SceneObject& anchor, Vec3 offset) {
  followAnchor = &anchor, followOffsetPosition = offset;
  currentState = State::FOLLOW;
  ParticleSystemExtension::PlayIfExisted(vfxlFollowing.Get());
}

void PlayerDroneMissile::Update() {
  if (currentState != State::FOLLOW || !followAnchor) return;
  // Closes a share of the gap per tick: at 0.5, a gap of 4 becomes 2, then 1. The offset does not
  // turn with the anchor.
  object->SetWorldPosition(
      Lerp(object->WorldPosition(), followAnchor->WorldPosition() + followOffsetPosition, lerpRatio));
}

void PlayerDroneMissile::Shoot() {
  currentState = State::SHOOT;
  collider->SetEnabled(true);
  ParticleSystemExtension::PlayParticlesGroup({vfxStartShoot, vfxlFlyShoot});
  trailShoot->emitting = true;
  // Distance 20 at speed 9 takes about 2.2 s; with easing, 9 is the average speed.
  engine::Tween(object)
      .MoveBy(object->Up().XY() * shootFlyDistance, shootFlyDistance / shootFlySpeed)
      .Ease(shootFlyEase)
      .OnEnd(this, &PlayerDroneMissile::Disappear);
}

engine::Probe PlayerDroneMissile::Burst() {
  // Leaving SHOOT keeps further touches from setting off a second blast.
  currentState = State::EXPLODE;
  ShowExplosion();
  sfxExplode.PlaySound();
  shakeOnExplode.StartShake();
  explodeCollider->object->SetScale(explodeScale);
  return engine::Probe::Of(*explodeCollider);
}

void PlayerDroneMissile::Explode() {
  // Too far out, the missile stays in SHOOT and flies on, so a later touch can still explode it.
  if (!IsNearScreen()) return;
  for (const auto& target : EnemiesOnce(engine::Colliders().All(Burst()))) {
    if (target) HurtInBlast(*target, *this);
  }
  Disappear();
}

void PlayerDroneMissile::Disappear() {
  currentState = State::NONE;
  for (const auto& effect : {vfxlFollowing, vfxStartShoot, vfxlFlyShoot}) {
    if (effect) effect->object->SetActive(false);
  }
  object->SetActive(false);
}

}  // namespace game::drones
