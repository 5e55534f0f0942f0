/*
 * Keeps one engine pool for each enemy id: AddPool clones ahead of the fight, GetInstance hands
 * objects out, and PushToPool returns one by switching it off.
 */
#include "game/battle/enemies/spawn/enemy_pool_manager.h"

#include "engine/value/format.h"
#include "engine/value/log.h"

namespace game {

void EnemyPoolManager::AddPool(int id, const engine::TemplateRef& source, int count, const char* failure) {
  try {
    engine::Pool& pool = engine::PoolOf(*source);
    pool.Fill(count);
    // Entered last, so a template or fill that throws registers nothing and GetInstance later
    // reports the id.
    pools[id] = &pool;
  } catch (const std::exception& e) {
    engine::LogError(std::string(failure) + " " + e.what());
  }
}

SceneObject* EnemyPoolManager::GetInstance(int id) {
  const auto found = pools.find(id);
  if (found == pools.end()) {
    engine::LogError("Error when get enemy instance! There is no pool " + std::to_string(id));
    return nullptr;
  }
  engine::Pool& pool = *found->second;
  // An empty pool grows by a few at a time, so Take has a free object even beyond the counted
  // need.
  if (pool.Free() == 0) pool.Add(kMore);
  return &pool.Take();
}

void EnemyPoolManager::PushToPool(int id, SceneObject& instance) const {
  // An unknown id is only logged; the object is switched off all the same, so it leaves the field.
  if (!Has(id)) {
    engine::LogError(engine::Format("Error when push to pool!(ID:{0}){1}/{2}", id, instance.name.Text(),
                                    instance.Index()));
  }
  instance.SetActive(false);
}

int EnemyPoolManager::Free(int id) const {
  const auto found = pools.find(id);
  return found == pools.end() ? 0 : found->second->Free();
}

}  // namespace game
