/*
 * Acts on the whole battlefield at once, by listing the enemies or traps first and then handling
 * them one by one. KillAllEnemy ends every enemy alike, while ClearEnemyByBooster chooses by enemy
 * type and leaves bullets to its caller. ClearByBombBooster combines it with clearing bullets and
 * the ship's effect.
 */
#include "game/battle/drops/clear_object_gameplay_manager.h"

#include "engine/object/world.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/enemy_bullets.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/field/trap_facts.h"
#include "game/core/util/random_utility.h"

namespace game {

using namespace engine;

DESCRIBE(ClearObjectGameplayManager, boosterDamage);

namespace {

// Those that live, as objects: any of them may be gone once another one dies.
template <class T>
std::vector<LifeRef<SceneObject>> AllOf() {
  std::vector<LifeRef<SceneObject>> found;
  // The interface has no object of its own, so whatever implements T must also be a Component.
  for (T* one : Objects().FindAll<T>()) found.emplace_back(dynamic_cast<Component*>(one)->object);
  return found;
}

void BurstTraps() {
  for (const LifeRef<SceneObject>& object : AllOf<ITrap>()) {
    if (object) object->Get<ITrap>()->Explosion();
  }
}

}  // namespace

// The namespace is needed: without it the name would find this method, which would call itself
// forever.
void ClearObjectGameplayManager::ClearEnemyBullets() { game::ClearEnemyBullets(); }

void ClearObjectGameplayManager::KillAllEnemy(bool killTrap) {
  for (const LifeRef<SceneObject>& object : AllOf<IEnemy>()) {
    auto* enemy = object ? object->Get<IEnemy>() : nullptr;
    if (enemy && enemy->State() != EnemyState::Die) enemy->Die();
  }
  if (killTrap) BurstTraps();
  // Comes last, so that bullets released by the deaths and bursts above are cleared too.
  ClearEnemyBullets();
}

void ClearObjectGameplayManager::ClearEnemyByBooster() {
  for (const LifeRef<SceneObject>& object : AllOf<IEnemy>()) {
    if (!object) continue;
    auto* enemy = object->Get<IEnemy>();
    const auto* body = object->Get<EnemyTakedDamage>();
    // Only the body on the entity's own object counts. Otherwise a boss with three bodies would
    // lose its 5 percent three times.
    if (body && body->entity && body->entity->object != object.Get()) continue;  // of a boss that has several
    const auto hurt = [&](float share) {
      if (auto* takes = object->Get<ITakeDamage>())
        takes->TakedDamageOnEntity(std::trunc(enemy->HpMax() * share * boosterDamage));
    };
    switch (enemy->Type()) {
      case EnemyType::Normal:
        enemy->Die();
        break;
      case EnemyType::Special:
      case EnemyType::Captain:
        hurt(0.3f);
        break;
      case EnemyType::MiniBoss:
      case EnemyType::Boss:
        hurt(0.05f);
        break;
      case EnemyType::None:
        break;
    }
  }
  BurstTraps();
}

void ClearObjectGameplayManager::ClearByBombBooster() {
  ClearEnemyBullets();
  ClearEnemyByBooster();
  if (IShipPowers* ship = ShipPowers()) ship->ShowBombFX();
}

SceneObject* ClearObjectGameplayManager::GetRandomAEnemy() {
  const std::vector<IEnemy*> all = Objects().FindAll<IEnemy>();
  if (all.empty()) return nullptr;
  // Picks among all enemies found, whatever their type or state. The early return above keeps the
  // range from being empty.
  return dynamic_cast<Component*>(all[Rules().Below(static_cast<int>(all.size()))])->object;
}

}  // namespace game
