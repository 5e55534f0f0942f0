/*
 * Keeps the battle's totals of damage, hits and kills, tells listeners about each report, and can
 * turn a reported hit into an explosion around it. Report is the common way in; when explosions
 * are enabled and the wait is over, it calls Explode, which damages what it finds through
 * ITakeDamage. Explosions keep totals of their own beside the general ones.
 */
#include "game/battle/enemies/damage/gameplay_environment_effect.h"

#include "engine/collision/collisions.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/constants.h"
#include "game/core/util/random_utility.h"
#include "game/fx/looks/shared_effects.h"

namespace game {

DESCRIBE(GameplayEnvironmentEffect, vfxCriticalExplode, sfxCriticalExplode, shakeOnCriticalExplode);

void GameplayEnvironmentEffect::Created() {
  TessarSingleton::Created();
  ShipRammed().Add(this, &GameplayEnvironmentEffect::NotifyPlayerTakedHitByCollision);
}

void GameplayEnvironmentEffect::Report(Vec3 position, float damage, bool isDie) {
  // Hits of an explosion come back here, and never start another one.
  if (isEnableRandomCriticalExplode && !isCriticalExploding &&
      engine::Time().time > nextTimeMakeCriticalExplode)
    Explode(position, damage);
  // An explosion has already run by now, so its hits are counted and raised before the hit that
  // set it off.
  totalDamage += damage;
  ++totalHits;
  onEntityHit.Raise(position, damage, isDie);
  if (isDie) TriggerKillCount();
}

void GameplayEnvironmentEffect::TriggerKillCount() {
  ++totalKills;
  onEntityDie.Raise();
}

// Starts the explosion totals afresh but leaves the time of the next explosion alone, so the first
// hit may explode at once unless an earlier explosion was too recent.
void GameplayEnvironmentEffect::EnableExplodeCritical(float interval, float intervalVariance, float radius,
                                                      float damageScale) {
  criticalExplodeInterval = interval;
  criticalExplodeIntervalVariance = intervalVariance;
  criticalExplodeRadius = radius;
  criticalExplodeDamageScale = damageScale;
  criticalExplodeTotalDamage = 0;
  criticalExplodeTotalHits = criticalExplodeTotalKills = 0;
  isEnableRandomCriticalExplode = true;
}

void GameplayEnvironmentEffect::Explode(Vec3 at, float hitDamage) {
  isCriticalExploding = true;
  // Limits one explosion to 15 colliders; further ones in the circle are not hit.
  std::array<engine::Hit, 15> hits;
  const int count = engine::Colliders().Into(hits, engine::Probe::Circle(at.XY(), criticalExplodeRadius),
                                             Layers::EnemyAndTrapMask());
  std::vector<engine::LifeRef<SceneObject>> targets;  // one may take others with it
  for (int i = 0; i < count; ++i) targets.emplace_back(hits[i].collider->object);
  for (const engine::LifeRef<SceneObject>& target : targets) {
    auto* receiver = target ? target->Get<ITakeDamage>() : nullptr;
    if (!receiver) continue;
    // Counts a target as soon as it has a receiver, even if the damage it returns is 0.
    ++criticalExplodeTotalHits;
    criticalExplodeTotalDamage +=
        receiver->TakedDamage(hitDamage * criticalExplodeDamageScale, target->WorldPosition(), 1,
                              {this, &GameplayEnvironmentEffect::CountExplosionKill});
  }
  if (vfxCriticalExplode) ShowShared(vfxCriticalExplode, at, criticalExplodeRadius);
  sfxCriticalExplode.PlaySound();
  shakeOnCriticalExplode.StartShake();
  // Drawn anew after each explosion: with an interval of 0.5 and a variance of 0.1, the next one
  // can come 0.4 to 0.6 s later.
  nextTimeMakeCriticalExplode =
      engine::Time().time + criticalExplodeInterval +
      Rules().Range(-criticalExplodeIntervalVariance, criticalExplodeIntervalVariance);
  isCriticalExploding = false;
}

}  // namespace game
