// A pool of one template that belongs to whoever needs it: a gun, a skill.
#pragma once

#include "engine/object/pool.h"

namespace game {

template <class T>
class PrefabStackPool {
 public:
  // `prefab` is the component of a template; instances go below the container, or to the scene's root.
  PrefabStackPool(const T* prefab, engine::SceneObject* container, int capacity = 1)
      : container(container), pool(std::make_unique<engine::Pool>(*prefab->object)) {
    (void)capacity;
  }

  T* UseSceneObject() { return pool->Take({.parent = container.Get()}).template Get<T>(); }
  void ReturnSceneObject(T* instance) {
    if (instance) instance->object->SetActive(false);
  }
  // Prewarms the pool up to a total of `maxPoolAmount`, a few instances each frame.
  engine::RunningRoutine IEPrePoolMaxIterate(int maxPoolAmount, int numSpawnPerFrame) {
    return engine::Routines::Get().Start(FillUp(*pool, uncounted + maxPoolAmount, numSpawnPerFrame),
                                         pool.get(), engine::Lasts::Life);
  }
  // Destroys the free instances and counts from 0 again. Those in use can still be returned.
  void DestroyPool() {
    pool->DestroyFree();
    uncounted = pool->Count();
  }
  int CountMaxSpawned() const { return pool->Count() - uncounted; }

 private:
  // Instances that Spawn makes meanwhile count towards the total.
  static engine::Routine FillUp(engine::Pool& pool, int total, int eachFrame) {
    for (int made = 1; pool.Count() < total; ++made) {
      pool.Add(1);
      if (eachFrame > 0 && made % eachFrame == 0) co_await engine::NextTick();
    }
  }

  engine::Ref<engine::SceneObject> container;
  std::unique_ptr<engine::Pool> pool;
  int uncounted = 0;  // made before the last DestroyPool
};

}  // namespace game
