/*
 * Hands out pooled instances of a source object and takes them back by switching them off. The
 * pool is looked up from the source on each request, so nothing is stored here. The variants
 * differ in how they place an instance and whether it ends up active.
 */
#include "game/core/pools/pool_by_id.h"

namespace game {

DESCRIBE(PoolByID);

using engine::Pool;
using engine::Quat;
using engine::SceneObject;
using engine::Vec3;

SceneObject& PoolByID::GetInstance(const SceneObject& source, bool setActive) {
  Pool& pool = engine::PoolOf(source);
  // Free is read before Take can change it. With nothing free, the instance is asked for as active
  // even if setActive is false.
  return pool.Take({.active = setActive || pool.Free() == 0}, Pool::Reuse::FirstMade);
}

SceneObject& PoolByID::GetInstance(const SceneObject& source, SceneObject* parent) {
  return engine::PoolOf(source).Take({.parent = parent, .position = Vec3(), .angle = 0.f},
                                     Pool::Reuse::FirstMade);
}

SceneObject& PoolByID::GetInstance(const SceneObject& source, Vec3 position, Quat rotation,
                                   SceneObject* parent) {
  SceneObject& instance = engine::PoolOf(source).Take(
      {.parent = parent, .active = false, .inWorld = position}, Pool::Reuse::FirstMade);
  // Turned while still inactive, so that code run on activation finds the final position and
  // rotation.
  instance.SetWorldRotation(rotation);
  instance.SetActive(true);
  return instance;
}

void PoolByID::PrePool(const SceneObject& source, SceneObject* parent, int number) {
  Pool& pool = engine::PoolOf(source);
  pool.Add(number);
  if (!parent) return;
  // The added instances are the last in the list: with 3 before and 2 added, these are indexes 3
  // and 4. Earlier ones keep their parent and place.
  for (int i = pool.Count() - number; i < pool.Count(); ++i) {
    pool.All()[i]->SetParent(parent, engine::KeepPlace::Local);
    pool.All()[i]->SetPosition({});
    pool.All()[i]->SetRotation({});
  }
}

void PoolByID::PushToPool(SceneObject* instance) {
  if (instance) instance->SetActive(false);
}

void PoolByID::PushToPoolAfterTime(SceneObject& instance, float time) {
  engine::Timers::Get().After(time, engine::Callback<>(&instance, [&instance] { PushToPool(&instance); }));
}

SceneObject& PoolByID::SpawnAt(const SceneObject& source, Vec3 position, Quat rotation, bool setActive) {
  // Passing the source's scale replaces one that an earlier use may have left on the instance.
  return SpawnAt(source, position, rotation, source.Scale(), setActive);
}
SceneObject& PoolByID::SpawnAt(const SceneObject& source, Vec3 position, Quat rotation, Vec3 scale,
                               bool setActive) {
  SceneObject& instance =
      engine::PoolOf(source).Take({.active = false, .inWorld = position}, Pool::Reuse::FirstMade);
  instance.SetWorldRotation(rotation);
  instance.SetScale(scale);
  instance.SetActive(setActive);
  return instance;
}

}  // namespace game
