// Pool prewarming for scenes, and spawning by a template's name: for code and scenes outside this repository.
// The game uses none of it.
#pragma once

#include "game/core/pools/tessar_object_pool.h"

namespace game {

enum class PoolSystem { ZEDO_POOL, TESSAR_POOL };  // names for one and the same pool
ENUM_NAMES(PoolSystem, ZEDO_POOL, TESSAR_POOL);

struct PrePoolJob {
  engine::TemplateRef prefab;
  int amount = 1;                 // in all
  int amountSpawnEachFrame = -1;  // 0 or less: all at once
  PoolSystem poolSystem = PoolSystem::ZEDO_POOL;
};

// Fills pools when its scene starts: one job after another, or all at once.
class PrePoolingHandler : public engine::Component {
 public:
  std::vector<PrePoolJob> prePoolJobGroupsSequence;
  bool triggerPrepoolOnStart = true, isPrePoolConcurrently = false;

  void Start() override {
    if (triggerPrepoolOnStart) StartPrePool();
  }
  void StartPrePool() { StartPrePoolThen({}); }
  void StartPrePoolThen(std::function<void()> onFinishedAll);
  static void DoPrePoolJob(const PrePoolJob& job, std::function<void()> onEnd);

 private:
  void DoNext();
  void Ended();
  std::function<void()> onFinishedAll;
  size_t next = 0, ended = 0;
};

// A pool whose instances are its own children.
class ParentPool : public engine::Component {
 public:
  SceneObject* GetOneChild();  // the first inactive child, or nullptr
};

// Templates spawned by name: "BullPlayer" is assets/templates/Pools/BullPlayer.json.
namespace PoolUtils {
inline constexpr const char POOL_KEY[] = "Pools";
SceneObject& Spawn(const std::string& prefabName, Vec3 position, Quat rotation,
                   const std::string& poolkey = POOL_KEY);
template <class T>
T* Spawn(const std::string& prefabName, Vec3 position, Quat rotation, const std::string& poolkey = POOL_KEY) {
  return Spawn(prefabName, position, rotation, poolkey).template Get<T>();
}
bool Despawn(SceneObject& instance, bool resetParent = false);  // false if it was inactive already
void Despawn(SceneObject& instance, float time);
}  // namespace PoolUtils

}  // namespace game
