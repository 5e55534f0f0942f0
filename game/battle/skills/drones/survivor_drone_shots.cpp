/*
 * Turns contacts and blasts into strikes or reports. The missile and the pellet strike through a
 * dealer that counts their hits, and deal nothing here without one, while the general bullet only
 * raises an event for its attack to act on.
 */
#include "game/battle/skills/drones/survivor_drone_shots.h"

#include "game/core/play_area.h"

namespace game::skills {

DESCRIBE(SurvivorDroneMissile, numCheckHitPerFrame);
DESCRIBE(SurvivorDroneObjectBounceBullet);
DESCRIBE(SurvivorDroneZEDOHelper);
DESCRIBE(SurvivorDroneZEDOBulletGeneral);
DESCRIBE(SurvivorDroneZEDOBullet005Shotgun);

void SurvivorDroneMissile::Explode() {
  // Off screen the missile ends without striking anything.
  if (!UIPosToWorld::IsInsideScreen(object->WorldPosition())) return Disappear();
  Run(Hurt(TargetsIn(Burst(), MAX_HIT_CHECK)));
}

void SurvivorDroneMissile::ShowExplosion() const {
  PlayEffect(prefabExplode, object->WorldPosition(), explodeScale, object->Up().XY());
}

Routine SurvivorDroneMissile::Hurt(Targets targets) {
  const std::function strike = [this](SceneObject& target) {
    if (dealer) dealer->Strike(target, {.damage = damage, .critRatio = critRatio});
  };
  // At 8 a tick, the most targets, 15, take two rounds of 8 and 7.
  const HitPace pace{.eachTick = numCheckHitPerFrame, .waitsFirst = true};
  co_await HandleEach(std::move(targets), pace, strike);
  // Comes after the last strike, since the strikes still read this missile's damage and dealer.
  Disappear();
}

void SurvivorDroneZEDOBulletGeneral::Touched(const engine::Contact& contact) {
  auto* const intake = contact.object.Get<ITakeDamage>();
  if (!intake) return;
  if (statisticHelper) statisticHelper->TriggerCollisionEvent(*object, contact.object, *intake);
  object->SetActive(false);
}

void SurvivorDroneZEDOBullet005Shotgun::Touched(const engine::Contact& contact) {
  if (statisticHelper &&
      statisticHelper->Strike(contact.object, {.damage = GetDamage(), .critRatio = critRatio}))
    OnInteractive(object->WorldPosition());
}

}  // namespace game::skills
