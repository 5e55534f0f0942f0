// The battle's pool under its own name: placed instances of any template, given back by being switched off.
#pragma once

#include "engine/object/pool.h"
#include "game/core/singletons.h"

namespace game {

using engine::Quat;
using engine::RunningRoutine;
using engine::SceneObject;
using engine::Vec3;

class TessarObjectPool : public TessarSingleton<TessarObjectPool> {
 public:
  using Take = std::function<void(SceneObject&)>;
  using Done = std::function<void()>;

  // None for no template.
  SceneObject* GetSceneObject(const SceneObject* source, Vec3 position, Quat rotation,
                              bool forceInstantiate = false);
  SceneObject* GetSceneObject(const SceneObject* source, bool forceInstantiate = false);
  // The same for a component of a template: gives the instance's component.
  template <class T>
  T* GetSceneObject(const T* source, Vec3 position, Quat rotation, bool forceInstantiate = false) {
    SceneObject* made =
        GetSceneObject(source ? source->object : nullptr, position, rotation, forceInstantiate);
    return made ? made->Get<T>() : nullptr;
  }
  std::vector<SceneObject*> GetSceneObjects(const SceneObject* source, int amount);
  // An effect that plays at a place and gives itself back. Its size counts from the template's; 0 or less
  // leaves it.
  void PlayParticleOnce(const SceneObject* effect, Vec3 position, float scale = -1);
  void PlayParticleOnce(const SceneObject* effect, Vec3 position, Quat rotation, float scale);
  // Hands out the free ones at once and makes the others a few each frame, from the next frame on.
  RunningRoutine GetSceneObjectsIterate(const SceneObject* source, int amount, int amountEachFrame,
                                        Take onGetObject, Done onFinished = {});
  void ReleaseSceneObject(SceneObject* instance);

  // Free instances ahead of need: so many more, or until there are so many in all. None each frame: all at
  // once.
  void PrePooling(const SceneObject* source, int amount, int amountSpawnEachFrame, Done onEnd = {});
  void PrePoolingMax(const SceneObject* source, int maxAmount, int amountSpawnEachFrame, Done onEnd = {});
  void InitSceneObjects(const SceneObject* source, int amount) { PrePooling(source, amount, -1); }

  int CountSpawnedObjects(const SceneObject* source);
  std::vector<SceneObject*> GetActiveObjects(const SceneObject* source);  // the newest first
  int GetActivePooledObjectCount();

 private:
  engine::Pool& PoolFor(const SceneObject& source);
  engine::Routine Iterate(engine::Ref<engine::Pool> pool, int amount, int eachFrame, Take onGetObject,
                          Done onFinished);

  std::vector<engine::Ref<engine::Pool>> used;
  std::unordered_map<int, RunningRoutine> prePooling;  // by the template's id, only ever looked up
};

}  // namespace game
