// The object pool as battles use it: placed instances of any template, returned by being deactivated.
#pragma once

#include "game/core/outside/object_pool.h"
#include "game/core/singletons.h"

namespace game {

using engine::Quat;
using engine::RunningRoutine;
using engine::SceneObject;
using engine::Vec3;

class TessarObjectPool : public TessarSingleton<TessarObjectPool>, public MoreOfObjectPool<TessarObjectPool> {
 public:
  using Take = std::function<void(SceneObject&)>;
  template <class T>
  using TakeComponent = std::type_identity_t<std::function<void(T&)>>;
  using Done = std::function<void()>;

  struct Pose {  // in the world
    Vec3 position;
    Quat rotation;
  };
  using Where = std::optional<Pose>;  // nullopt: the template's own pose

  // The instance is placed before it is activated. nullptr for a null template.
  SceneObject* GetSceneObject(const SceneObject* source, Vec3 position, Quat rotation,
                              bool forceInstantiate = false) {
    return source ? &TakeOne(*source, Pose{position, rotation}, forceInstantiate) : nullptr;
  }
  SceneObject* GetSceneObject(const SceneObject* source, bool forceInstantiate = false) {
    return source ? &TakeOne(*source, {}, forceInstantiate) : nullptr;
  }
  // Hands out the free ones at once and makes the others a few each frame, from the next frame on.
  RunningRoutine GetSceneObjectsIterate(const SceneObject* source, int amount, int amountEachFrame,
                                        Take onGetObject, Done onFinished = {}, Where where = {});

  // The same for a component of a template: they give the instances' components.
  template <class T, class... Rest>
  T* GetSceneObject(const T* source, const Rest&... rest) requires std::derived_from<T, engine::Component> {
    return source ? GetSceneObject(source->object, rest...)->template Get<T>() : nullptr;
  }
  template <std::derived_from<engine::Component> T>
  RunningRoutine GetSceneObjectsIterate(const T* source, int amount, int amountEachFrame,
                                        TakeComponent<T> onGetComponent, Done onFinished = {},
                                        Where where = {}) {
    if (!source) return {};
    const auto hand = [onGetComponent](SceneObject& one) {
      if (onGetComponent) onGetComponent(*one.Get<T>());
    };
    return GetSceneObjectsIterate(source->object, amount, amountEachFrame, hand, std::move(onFinished),
                                  where);
  }

  // Plays a pooled effect that releases itself. `scale` multiplies the template's; 0 or less leaves it.
  void PlayParticleOnce(const SceneObject* effect, Vec3 position, float scale = -1);
  void PlayParticleOnce(const SceneObject* effect, Vec3 position, Quat rotation, float scale);
  void ReleaseSceneObject(SceneObject* instance);

  // Prewarm the pool: by `amount`, or up to a total of `maxAmount`. With 0 or less for each frame: all at
  // once.
  void PrePooling(const SceneObject* source, int amount, int amountSpawnEachFrame, Done onEnd = {});
  void PrePoolingMax(const SceneObject* source, int maxAmount, int amountSpawnEachFrame, Done onEnd = {});

  int CountSpawnedObjects(const SceneObject* source);
  int GetActivePooledObjectCount();

 private:
  engine::Pool& PoolFor(const SceneObject& source);
  SceneObject& TakeOne(const SceneObject& source, Where where, bool isNew = false);
  engine::Routine Iterate(engine::Ref<const SceneObject> source, int amount, int eachFrame, Take onGetObject,
                          Done onFinished, Where where);

  std::vector<engine::Ref<engine::Pool>> used;
  std::unordered_map<int, RunningRoutine> prePooling;  // by the template's id; lookup only
};

}  // namespace game
