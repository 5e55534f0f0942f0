// The object pool as screens use it: list rows, toasts, points, and what battles put below a parent.
#pragma once

#include "engine/object/pool.h"
#include "engine/object/template.h"
#include "game/core/singletons.h"

namespace game {

class PoolByID : public Singleton<PoolByID> {
 public:
  using SceneObject = engine::SceneObject;

  // Of several free instances the first one made is taken. A new one is always active.
  SceneObject& GetInstance(const SceneObject& source, bool setActive = true);
  SceneObject& GetInstance(const SceneObject& source, SceneObject* parent);  // at the parent's origin
  SceneObject& GetInstance(const SceneObject& source, engine::Vec3 position, engine::Quat rotation,
                           SceneObject* parent = nullptr);
  template <class T, class... Where>
  T* GetInstance(const T* source, const Where&... where) {
    return GetInstance(*source->object, where...).template Get<T>();
  }
  void PrePool(const SceneObject& source, SceneObject* parent, int number);

  static void PushToPool(SceneObject* instance);
  // Returns the instance after a delay. If it was returned and taken again meanwhile, it is left alone.
  static void PushToPoolAfterTime(SceneObject& instance, float time);
  static SceneObject& SpawnAt(const SceneObject& source, engine::Vec3 position, engine::Quat rotation,
                              bool setActive);
  static SceneObject& SpawnAt(const SceneObject& source, engine::Vec3 position, engine::Quat rotation,
                              engine::Vec3 scale, bool setActive);
};

}  // namespace game
