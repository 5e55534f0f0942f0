// A pool of one template that belongs to whoever needs it: for code outside this repository. The game takes
// engine::Pool.
#pragma once

#include "engine/object/pool.h"

namespace game {

template <class T>
class PrefabStackPool {
 public:
  // `prefab` is the component of a template; instances go below the container, or to the scene's root.
  PrefabStackPool(const T* prefab, engine::SceneObject* container, int capacity = 1)
      : container(container), pool(*prefab->object) {
    (void)capacity;
  }

  T* UseSceneObject() {
    const int before = pool.Count();
    T* instance = pool.Take({.parent = container.Get()}).template Get<T>();
    countMaxSpawned += pool.Count() - before;
    return instance;
  }
  void ReturnSceneObject(T* instance) {
    if (instance) instance->object->SetActive(false);
  }
  // Prewarms the pool up to a total of `maxPoolAmount`, a few instances each frame.
  engine::RunningRoutine IEPrePoolMaxIterate(int maxPoolAmount, int numSpawnPerFrame) {
    return engine::Routines::Get().Start(FillUp(maxPoolAmount, numSpawnPerFrame), &pool, engine::Lasts::Life);
  }
  // Destroys the free instances and counts from 0 again. Those in use can still be returned.
  void DestroyPool() {
    pool.DestroyFree();
    countMaxSpawned = 0;
  }
  int CountMaxSpawned() const { return countMaxSpawned; }

 private:
  // Instances that UseSceneObject makes meanwhile count towards the total.
  engine::Routine FillUp(int total, int eachFrame) {
    for (int made = 1; countMaxSpawned < total; ++made) {
      pool.Add(1);
      ++countMaxSpawned;
      if (eachFrame > 0 && made % eachFrame == 0) co_await engine::NextTick();
    }
  }

  engine::Ref<engine::SceneObject> container;
  engine::Pool pool;
  int countMaxSpawned = 0;
};

}  // namespace game
