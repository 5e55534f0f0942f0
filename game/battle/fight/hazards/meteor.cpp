/*
 * Flies a meteor to a waiting place, warns, then shoots it in a straight line, and picks random
 * points from a set of zones. StartFly resets the object and runs Fly; touching the player or
 * reaching the end of the path leads to End, which switches the object off. The collider stays off
 * until the warning begins, so the approach does no harm. SetupMetric belongs before StartFly,
 * because Fly reads the speed as it goes.
 */
#include "game/battle/fight/hazards/meteor.h"

#include "engine/collision/contact.h"
#include "engine/object/math_values.h"
#include "engine/object/pool.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/fight/motion/owned_tween.h"
#include "game/battle/fight/motion/screen_places.h"
#include "game/core/util/effects.h"

namespace game::fight {

using namespace engine;

DESCRIBE(Boss10MeteorBullet, spriteRenderer, trailRenderer, durationDelayFly, spriteOnIdle, vfxOnIdle,
         scaleOnIdle, durationFlyToIdle, easeFlyToIdle, prepareDuration, vfxPrepare, sfxPrepare,
         isShootToTarget, spriteOnShoot, scaleOnShoot, distanceShoot, durationShoot, easeShoot, sfxStartShoot,
         damage, speed, prefabVfxExplosion, sfxExplode, collider);
DESCRIBE(Boss10MeteorSpawnZone, zones);

void Boss10MeteorBullet::SetupMetric(float newDamage, float newSpeed) {
  damage = newDamage;
  speed = newSpeed;
}

void Boss10MeteorBullet::StartFly(Vec3 startPosition, Vec3 destination, float idleDuration,
                                  SceneObject* aimedAt) {
  // A meteor can be started again in mid-flight, and the earlier Fly must not go on moving it.
  StopRoutines();
  trailRenderer->SetEnabled(false);
  // Emptied before the jump to the start, so that no streak joins the old place to the new one.
  trailRenderer->Clear();
  object->SetWorldPosition(startPosition);
  target = aimedAt;
  spriteRenderer->picture = spriteOnIdle;
  ParticleSystemExtension::PlayIfExisted(vfxOnIdle.Get());
  object->SetScale(scaleOnIdle);
  collider->SetEnabled(false);
  Run(Fly(destination, idleDuration));
}

Routine Boss10MeteorBullet::Fly(Vec3 destination, float idleDuration) {
  // Speed divides the durations, so it must not be 0: at speed 2 an approach of 1 second takes 0.5
  // and an idle time of 3 takes 1.5. The first delay is not scaled.
  co_await Owned(
      Sequence()
          .Wait(durationDelayFly)
          .Append(Tween(object).InWorld().MoveTo(destination, durationFlyToIdle / speed).Ease(easeFlyToIdle))
          .Wait(idleDuration / speed));

  trailRenderer->SetEnabled(true);
  collider->SetEnabled(true);
  if (vfxPrepare) Spawn(*vfxPrepare, {.inWorld = object->WorldPosition()});
  sfxPrepare.PlaySound();
  co_await Seconds(prepareDuration / speed);

  spriteRenderer->picture = spriteOnShoot;
  ParticleSystemExtension::StopIfExisted(vfxOnIdle.Get());
  object->SetScale(scaleOnShoot);
  const Vec2 at = object->WorldPosition().XY();
  // The target's place is read only now, after the warning, and the path stays fixed from here on.
  // Without a target, or with aiming off, the shot goes straight down.
  const Vec2 direction =
      isShootToTarget && target ? Normalized(target->WorldPosition().XY() - at) : Vec2{0, -1};
  sfxStartShoot.PlaySound();
  // Taking off 90 degrees lines the object's upward side up with the flight; a shot straight down
  // turns it half a circle.
  object->SetWorldAngle(AngleOf(direction) - 90);
  const Vec3 end = at + direction * distanceShoot;
  co_await Owned(Tween(object).InWorld().MoveTo(end, durationShoot / speed).Ease(easeShoot));
  End();
}

void Boss10MeteorBullet::Touched(const Contact& contact) {
  if (contact.object.tag != "Player") return;
  if (Ship()) Ship()->TakeHit(std::trunc(damage));
  if (prefabVfxExplosion) Spawn(*prefabVfxExplosion, {.inWorld = object->WorldPosition()});
  sfxExplode.PlaySound();
  End();
}

void Boss10MeteorBullet::End() {
  trailRenderer->SetEnabled(false);
  trailRenderer->Clear();
  object->SetActive(false);
}

void Boss10MeteorSpawnZone::CalculateZoneAreas() {
  zoneAreas.clear();
  // Area as weight spreads the points evenly: zones of 4 by 2 and 1 by 2 weigh 8 and 2, so the
  // larger is picked four times in five.
  for (const Rect& zone : zones) zoneAreas.push_back(zone.width * zone.height);
}

Vec2 Boss10MeteorSpawnZone::GetRandomPoint() {
  // Only the number of zones is compared. After resizing a zone in place, CalculateZoneAreas has
  // to be called to refresh the weights.
  if (zoneAreas.size() != zones.size()) CalculateZoneAreas();
  return RandomScreenPlaceIn(zones.at(RandomUtility::GetWeightedRandomIndex(zoneAreas)));
}

}  // namespace game::fight
