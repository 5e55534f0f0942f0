/*
 * Runs a blast as a routine that starts whenever the object is enabled and ends by deactivating
 * it. Explode shows the effects, gathers the colliders that overlap its own, then passes them to
 * Hit in batches spread over ticks. Targets are held by LifeRef, since they may be gone before
 * their turn, and the list of ids lives for one blast only.
 */
#include "game/battle/drops/booster_bomb_explosion.h"

#include "engine/collision/collisions.h"
#include "engine/object/pool.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/core/play_area.h"

namespace game {

using namespace engine;

DESCRIBE(BoosterBombExplosion, affectedLayers, vfxExplode, sfxExplode, shakeOnExplode,
         damagePercentageOnEnemyNormal, damagePercentageOnEnemySpecial, damagePercentageOnEnemyCaptain,
         damagePercentageOnEnemyBoss, damagePercentageDefault, collisionCheckCountPerFrame);

// Turns percent into a share: 30 becomes 0.3. Mini-bosses use the boss value, and type None gets
// 1, its full maximum health.
float BoosterBombExplosion::GetDamageScale(EnemyType type) const {
  switch (type) {
    case EnemyType::Normal:
      return damagePercentageOnEnemyNormal / 100;
    case EnemyType::Special:
      return damagePercentageOnEnemySpecial / 100;
    case EnemyType::Captain:
      return damagePercentageOnEnemyCaptain / 100;
    case EnemyType::MiniBoss:
    case EnemyType::Boss:
      return damagePercentageOnEnemyBoss / 100;
    case EnemyType::None:
      break;
  }
  return 1;
}

Routine BoosterBombExplosion::Explode() {
  if (vfxExplode) Spawn(*vfxExplode, {.inWorld = object->WorldPosition()});
  sfxExplode.PlaySound();
  shakeOnExplode.StartShake();
  co_await NextTick();
  std::vector<LifeRef<SceneObject>> found;
  for (const engine::Hit& hit : Colliders().All(Probe::Of(*Get<Collider>()), affectedLayers)) {
    found.push_back(hit.collider->object);
  }
  co_await NextTick();
  std::vector<int> hitAlready;
  for (size_t i = 0; i < found.size(); ++i) {
    // Waits before the first target of each batch, the very first included: 45 targets at 20 a
    // tick take three waits. The lower limit of 1 avoids a modulo by zero.
    if (i % static_cast<size_t>(std::max(1, collisionCheckCountPerFrame)) == 0) co_await NextTick();
    if (found[i] && UIPosToWorld::IsInsideScreen(found[i]->WorldPosition())) Hit(*found[i], hitAlready);
  }
  object->SetActive(false);
}

void BoosterBombExplosion::Hit(SceneObject& target, std::vector<int>& hitAlready) {
  // Hazards first: a meteorite bursts, however much it can take.
  if (auto* hazard = target.Get<IAffectedByBoosterBomb>()) return hazard->OnBoosterBombExplodeHit();
  // A boss may have several bodies, and is hit once.
  const auto* body = target.Get<EnemyTakedDamage>();
  const IEnemy* enemy = body && body->entity ? body->entity.Get() : target.GetAbove<IEnemy>();
  auto* takes = target.Get<ITakeDamage>();
  if (!takes || !enemy) return;  // a crate, or a hive of missiles
  const int id = dynamic_cast<const Component*>(enemy)->Id();
  if (std::find(hitAlready.begin(), hitAlready.end(), id) != hitAlready.end()) return;
  // Noted only once the target is known to take damage, so a body that can't be hurt does not use
  // up the enemy's single hit.
  hitAlready.push_back(id);
  const float health = enemy->HpMax();
  // Based on maximum health, not on what is left: a special enemy with 2000 takes 600 at 30
  // percent, however hurt it already is.
  const float damage = health > 0 ? health * GetDamageScale(enemy->Type()) : damagePercentageDefault;
  takes->TakedDamage(damage, target.WorldPosition(), kNeverCritical);
}

}  // namespace game
