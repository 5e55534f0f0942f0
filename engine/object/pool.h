// Object pools: instances are reused instead of destroyed.
//
//   SceneObject& bullet = Spawn(*shot, {.position = muzzle});
//   bullet.SetActive(false);                       returns it to its pool, whoever calls it
//
// That moment ends the instance's life: its routines, delays, tweens and loads, and every LifeRef to it. Its
// event subscriptions stay, and its fields keep their values. An instance that is still running a callback
// of its own is not handed out yet.
#pragma once

#include "engine/object/world.h"

namespace engine {

class Pool : public Referable {
 public:
  explicit Pool(const SceneObject& source) : source(&source) {}
  ~Pool() override;

  // A free instance or a new one, placed and active. With `active = false` it is yours to set up and to
  // switch on in this tick; if it stays off, it is free again in the next. Of the free ones the last one
  // freed comes first, or the first one made.
  enum class Reuse { LastFreed, FirstMade };
  SceneObject& Take(const Placement& where = {}, Reuse reuse = Reuse::LastFreed);
  SceneObject& TakeNew(const Placement& where = {});  // always creates a new instance
  // Prewarms the pool with free instances: all now, or a few each tick, the first ones inside the call.
  void Add(int count);
  RunningRoutine AddSlowly(int count, int eachTick, std::function<void()> onEnd = {});
  void Fill(int count) { Add(count - Free()); }  // until so many are free
  void DestroyFree();

  int Free();
  int Count() const { return static_cast<int>(all.size()); }
  const std::vector<SceneObject*>& All() const { return all; }  // in order of creation
  const SceneObject& Source() const { return *source; }

 private:
  friend class SceneObject;
  friend class World;
  SceneObject& Make();
  void Freed(SceneObject& instance);
  void InUse(SceneObject& instance);  // it was switched on or destroyed without being taken
  void ReclaimUnused();
  void Forget(SceneObject& instance);
  SceneObject& Hand(SceneObject& instance, const Placement& where);
  Routine Adding(int count, int eachTick, std::function<void()> onEnd);

  Ref<const SceneObject> source;  // a scene object as source may be destroyed before its copies
  std::vector<SceneObject*> all, free;
  std::vector<SceneObject*> reserved;  // handed out inactive, in the tick `reservedAt`
  int64_t reservedAt = 0;
};

// The active scene's pool of a template or living object.
Pool& PoolOf(const SceneObject& source);
inline SceneObject& Spawn(const SceneObject& source, const Placement& where = {}) {
  return PoolOf(source).Take(where);
}

}  // namespace engine
