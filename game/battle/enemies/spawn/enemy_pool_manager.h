// One pool for each kind of enemy and trap of a level, filled before the battle with as many as one turn can
// need. An instance is back in its pool when it is switched off. See enemy_utils.h for the ids.
#pragma once

#include <set>

#include "engine/object/pool.h"
#include "game/battle/enemies/level/chapter_data.h"

namespace game {

class EnemyPoolManager {
 public:
  static constexpr int kMore = 10;  // are made when one runs empty

  // A template that can't be read costs its enemies, and one log line.
  void AddPool(int id, const engine::TemplateRef& source, int count);
  bool Has(int id) const { return pools.contains(id); }
  // Active, where its template has it; none for an id without a pool, which is logged once.
  SceneObject* GetInstance(int id);
  int Free(int id) const;

 private:
  std::unordered_map<int, engine::Ref<engine::Pool>> pools;  // only ever looked up
  std::set<int> missed;
};

}  // namespace game
