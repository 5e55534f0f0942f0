// One pool for each kind of enemy and trap of a level, filled before the battle with as many as one turn can
// need. An instance is back in its pool when it is switched off. See enemy_utils.h for the ids.
#pragma once

#include "engine/object/pool.h"
#include "game/battle/enemies/level/enemy_utils.h"

namespace game {

class EnemyPoolManager {
 public:
  static constexpr int kMore = 10;  // instances added when a pool runs empty

  // If the template can't be read, `failure` is logged and its enemies never spawn.
  void AddPool(int id, const engine::TemplateRef& source, int count,
               const char* failure = "Error when loading a entity prefab!");
  bool Has(int id) const { return pools.contains(id); }
  // An active instance at its template's position; nullptr, and an error line, for an id without a pool.
  SceneObject* GetInstance(int id);
  SceneObject* GetInstance(const EnemyData& data) { return GetInstance(EnemyUtils::GetEnemyID(data)); }
  SceneObject* GetInstance(const TrapData& data) { return GetInstance(EnemyUtils::GetEnemyID(data)); }
  SceneObject* GetInstance(EnemyType type, int index) {
    return GetInstance(EnemyUtils::GetEnemyID(type, index));
  }
  // Switches an instance off, which is all that it takes; an error line if its kind has no pool.
  void PushToPool(int id, SceneObject& instance) const;
  int Free(int id) const;

 private:
  std::unordered_map<int, engine::Ref<engine::Pool>> pools;  // lookup only, never iterated
};

}  // namespace game
