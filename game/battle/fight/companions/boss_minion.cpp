/*
 * Runs the life of minions and of the spawners that send them out. A spawner creates its template
 * and calls Spawn on the result, which sets up health, guns, collider and movement. FinishDeath
 * then either switches the minion off or leaves a wreck, and Revive brings a dead one back through
 * Spawn with its full health and its last damage.
 */
#include "game/battle/fight/companions/boss_minion.h"

#include "engine/collision/contact.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/effects.h"

namespace game::fight {

using namespace engine;
using namespace ParticleSystemExtension;

DESCRIBE(BossMinionMove, StartMoving, StopMoving);
DESCRIBE(BossMinion, minionMove, zedoShots, hasCollisionDamage, onSpawn, onDie, skeAnim, arefSpawn, arefDie,
         loopAnimSpawn, loopAnimDie, fxSpawn, fxDie, acSpawn, deactivateOnDes, disableColOnDes,
         autoRespawnDur, autoSpawnHpRatio, autoSpawnDmgRatio, Revive);
DESCRIBE(BossMinionSpawner, prefabMinion, minionsPerSpawn, minionScale, minionHealth, minionDamage,
         minionHealthRatio, minionDamageRatio, spawnDelay, spawnGap, useOriginRotation, fxSpawn, acSpawn,
         onSpawn, SpawnMinion, SpawnMinionAt);

void BossMinion::Spawn(int hp, int damage) {
  // A revival still waiting from the last death could otherwise cut short the wait after the next
  // one.
  Cancel(&BossMinion::Revive);
  object->SetActive(true);
  state = EnemyState::Fly;
  entityDamageBase = damage;
  if (Health()) Health()->Setup(static_cast<float>(hp));
  for (const Ref<ZedoBaseShot>& gun : zedoShots) gun->SetDamage(damage);
  if (coll) coll->SetEnabled(true);
  if (minionMove) minionMove->StartMoving();
  StopIfExisted(fxDie.Get());
  if (!arefSpawn.Empty()) skeAnim->Play(arefSpawn, {.loop = loopAnimSpawn});
  SoundManager::PlaySoundFx(acSpawn);
  PlayIfExisted(fxSpawn.Get());
  onSpawn.Raise(object);
}

void BossMinion::Revive() {
  if (state == EnemyState::Die) Spawn(static_cast<int>(HpMax()), entityDamageBase);
}

void BossMinion::Die() {
  // Killing blows on a wreck must not run the death a second time.
  if (state != EnemyState::Die) EnemyEntity::Die();
}

void BossMinion::FinishDeath() {
  if (deactivateOnDes) {
    object->SetActive(false);
    // Revive and Die both test for this state.
    state = EnemyState::Die;  // being switched off has made it idle
  } else {
    if (disableColOnDes && coll) coll->SetEnabled(false);
    if (!arefDie.Empty()) skeAnim->Play(arefDie, {.loop = loopAnimDie});
    PlayIfExisted(fxDie.Get());
    // Only reached when the object stays active, so a minion that is switched off does not come
    // back by itself.
    if (autoRespawnDur > 0) After(autoRespawnDur, &BossMinion::Revive);
  }
  onDie.Raise(object);
}

void BossMinion::Touched(const Contact& contact) {
  if (hasCollisionDamage && contact.object.tag == "Player" && Ship())
    Ship()->TakeHitInCollision(static_cast<float>(entityDamageBase));
}

void BossMinionSpawner::Setup(int hp, int damage) {
  // Rounding up keeps a small positive share from becoming 0: 100 hit points at 0.006 are 0.6 and
  // give 1.
  minionHealth = ShareOf(hp, minionHealthRatio);
  minionDamage = ShareOf(damage, minionDamageRatio);
}

void BossMinionSpawner::SpawnMinionAt(SceneObject* origin) {
  object->SetWorldPosition(origin->WorldPosition());
  if (useOriginRotation) object->SetWorldRotation(origin->WorldRotation());
  SpawnMinion();
}

Routine BossMinionSpawner::SpawnAll() {
  if (spawnDelay > 0) co_await Seconds(spawnDelay);
  // With three minions and a gap of 0.5 they appear at 0, 0.5 and 1 second after the delay, each
  // with the effect. At a gap of 0 they share one effect after the loop.
  for (int i = 0; i < minionsPerSpawn; ++i) {
    SceneObject& made =
        engine::Spawn(*prefabMinion, {.angle = object->WorldAngle(), .inWorld = object->WorldPosition()});
    made.SetScale(minionScale);
    // Set before Spawn, which raises the minion's own onSpawn, so that listeners already find the
    // spawner.
    made.Get<BossMinion>()->parentSpawner = this;
    made.Get<BossMinion>()->Spawn(minionHealth, minionDamage);
    onSpawn.Raise(&made);
    if (spawnGap <= 0) continue;
    ShowSpawn();
    co_await Seconds(spawnGap);
  }
  if (spawnGap == 0) ShowSpawn();
}

void BossMinionSpawner::ShowSpawn() {
  PlayIfExisted(fxSpawn.Get());
  SoundManager::PlaySoundFx(acSpawn);
}

}  // namespace game::fight
