// One pool for each kind of enemy and trap of a level, filled before the battle with as many as one turn can
// need. An instance is back in its pool when it is switched off. See enemy_utils.h for the ids.
#pragma once

#include <set>

#include "engine/object/pool.h"
#include "game/battle/enemies/level/chapter_data.h"

namespace game {

class EnemyPoolManager {
 public:
  static constexpr int kMore = 10;  // instances added when a pool runs empty

  // If the template can't be read, `failure` is logged and its enemies never spawn.
  void AddPool(int id, const engine::TemplateRef& source, int count,
               const char* failure = "Error when loading a entity prefab!");
  bool Has(int id) const { return pools.contains(id); }
  // An active instance at its template's position; nullptr for an id without a pool, which is logged once.
  SceneObject* GetInstance(int id);
  int Free(int id) const;

 private:
  std::unordered_map<int, engine::Ref<engine::Pool>> pools;  // lookup only, never iterated
  std::set<int> missed;
};

}  // namespace game
