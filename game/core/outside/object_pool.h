// More of TessarObjectPool: effects, lines, several instances at once, and lists of them. For code outside
// this repository; the game calls none of it.
#pragma once

#include "engine/draw/line.h"
#include "engine/object/pool.h"
#include "engine/particles/effect.h"

namespace game {

// A base of the pool, so that these are called on it like its own. `where` is what GetSceneObject takes after
// the template.
template <class Pool>
class MoreOfObjectPool {
 public:
  engine::Effect* GetParticle(const engine::Effect* effect, const auto&... where) {
    return Self().GetSceneObject(effect, where...);
  }
  engine::Effect* GetParticle(const engine::Effect* effect, engine::Vec3 position) {
    return effect ? Self().GetSceneObject(effect, position, effect->object->WorldRotation()) : nullptr;
  }
  engine::Line* GetLine(const engine::Line* line, const auto&... where) {
    return Self().GetSceneObject(line, where...);
  }

  template <class T>  // SceneObject or a component
  std::vector<T*> GetSceneObjects(const T* source, int amount, const auto&... where) {
    std::vector<T*> taken;
    while (source && std::ssize(taken) < amount) taken.push_back(Self().GetSceneObject(source, where...));
    return taken;
  }
  std::vector<engine::Effect*> GetParticles(const engine::Effect* effect, int amount, const auto&... where) {
    return GetSceneObjects(effect, amount, where...);
  }
  std::vector<engine::Line*> GetLines(const engine::Line* line, int amount, const auto&... where) {
    return GetSceneObjects(line, amount, where...);
  }
  // Over frames, as GetSceneObjectsIterate hands them out.
  engine::RunningRoutine GetParticles(const engine::Effect* effect, int amount, int amountEachFrame,
                                      const auto&... rest) {
    return Self().GetSceneObjectsIterate(effect, amount, amountEachFrame, rest...);
  }
  engine::RunningRoutine GetLines(const engine::Line* line, int amount, int amountEachFrame,
                                  const auto&... rest) {
    return Self().GetSceneObjectsIterate(line, amount, amountEachFrame, rest...);
  }

  void InitSceneObjects(const engine::SceneObject* source, int amount) {
    Self().PrePooling(source, amount, -1);
  }
  void InstantPrePooling(const engine::SceneObject* source, int amount) { InitSceneObjects(source, amount); }

  std::vector<engine::SceneObject*> GetListSpawnedObjects(const engine::SceneObject* source) {
    return source ? engine::PoolOf(*source).All() : std::vector<engine::SceneObject*>();
  }
  std::vector<engine::SceneObject*> GetActiveObjects(const engine::SceneObject* source) {  // the newest first
    std::vector<engine::SceneObject*> active = GetListSpawnedObjects(source);
    std::erase_if(active, [](const engine::SceneObject* one) { return !one->IsActive(); });
    std::ranges::reverse(active);
    return active;
  }

 private:
  Pool& Self() { return static_cast<Pool&>(*this); }
};

}  // namespace game
