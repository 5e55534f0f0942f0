// Pools: objects that are used again and again.
//
//   SceneObject& bullet = Spawn(*shot, {.position = muzzle});
//   bullet.SetActive(false);                       gives it back, whoever does it
//
// That moment ends the instance's life: its routines, delays, tweens and loads, and every LifeRef to it. Its
// event subscriptions stay. An instance that is still running a callback of its own is not handed out yet.
#pragma once

#include "engine/object/world.h"

namespace engine {

class Pool : public Referable {
 public:
  explicit Pool(const SceneObject& source) : source(source) {}
  ~Pool() override;

  // A free instance or a new one, placed and active. With `active = false` it is yours to set up and switch
  // on.
  SceneObject& Take(const Placement& where = {});
  // Makes instances ahead: now, or a few each tick until so many are free.
  void Fill(int count);
  void FillSlowly(int count, int eachTick = 4);

  int Free() const { return static_cast<int>(free.size()); }
  int Count() const { return static_cast<int>(all.size()); }
  const SceneObject& Source() const { return source; }

 private:
  friend class SceneObject;
  SceneObject& Make();
  void Freed(SceneObject& instance);
  void Forget(SceneObject& instance);
  Routine Filling(int count, int eachTick);

  const SceneObject& source;
  std::vector<SceneObject*> all, free;
};

// The active scene's pool of a template or living object.
Pool& PoolOf(const SceneObject& source);
inline SceneObject& Spawn(const SceneObject& source, const Placement& where = {}) {
  return PoolOf(source).Take(where);
}

}  // namespace engine
