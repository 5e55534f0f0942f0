/*
 * Serves instances of any template from the engine's pools, and prewarms and counts those pools.
 * Taking, prewarming and counting by template all go through PoolFor, which notes the pool in
 * `used`; the count of active objects later walks that list. An instance is taken inactive below
 * this object, gets its pose and is activated last.
 */
#include "game/core/pools/tessar_object_pool.h"

namespace game {

DESCRIBE(TessarObjectPool, keepAcrossScenes);

engine::Pool& TessarObjectPool::PoolFor(const SceneObject& source) {
  engine::Pool& pool = engine::PoolOf(source);
  // A pool is noted once only, or GetActivePooledObjectCount() would count its instances twice.
  if (std::none_of(used.begin(), used.end(), [&](const auto& one) { return one == &pool; }))
    used.push_back(&pool);
  return pool;
}

SceneObject& TessarObjectPool::TakeOne(const SceneObject& source, Where where, bool isNew) {
  engine::Pool& pool = PoolFor(source);
  // Taken asleep, so that whatever reacts to the activation already finds the instance at its
  // final pose.
  const engine::Placement asleep{.parent = object, .active = false};
  SceneObject& instance = isNew ? pool.TakeNew(asleep) : pool.Take(asleep);
  if (where) {
    instance.SetWorldPosition(where->position);
    instance.SetWorldRotation(where->rotation);
  }
  instance.SetActive(true);
  return instance;
}

void TessarObjectPool::PlayParticleOnce(const SceneObject* effect, Vec3 position, float scale) {
  if (effect) PlayParticleOnce(effect, position, effect->WorldRotation(), scale);
}
void TessarObjectPool::PlayParticleOnce(const SceneObject* effect, Vec3 position, Quat rotation,
                                        float scale) {
  if (!effect) return;
  SceneObject& instance = PoolFor(*effect).Take({.parent = object, .active = false, .inWorld = position});
  instance.SetWorldRotation(rotation);
  // Starts from the template's scale, not the instance's, so that reuse does not add up: a
  // template of scale 1 played twice at 2 is 2 both times, not 4.
  if (scale > 0) instance.SetScale(effect->Scale() * scale);
  instance.SetActive(true);
}

engine::Routine TessarObjectPool::Iterate(engine::Ref<const SceneObject> source, int amount, int eachFrame,
                                          Take onGetObject, Done onFinished, Where where) {
  // Fixed before `amount` counts down. 7 instances at 3 each frame come as 3, 3 and 1; with 0 or
  // less for each frame, all 7 come in the next frame.
  const int step = eachFrame > 0 ? eachFrame : amount;
  while (amount > 0) {
    co_await engine::NextTick();
    for (int i = 0; i < step && amount > 0; ++i, --amount) onGetObject(TakeOne(*source, where));
  }
  if (onFinished) onFinished();
}

RunningRoutine TessarObjectPool::GetSceneObjectsIterate(const SceneObject* source, int amount, int eachFrame,
                                                        Take onGetObject, Done onFinished, Where where) {
  if (source && onGetObject) {
    engine::Pool& pool = PoolFor(*source);
    // Free() is asked again in each round, as the callback may itself take or return instances.
    // With 5 wanted and 2 free, 2 are handed out here and 3 are left to Iterate.
    for (; amount > 0 && pool.Free() > 0; --amount) onGetObject(TakeOne(*source, where));
    if (amount > 0)
      return Run(Iterate(source, amount, eachFrame, std::move(onGetObject), std::move(onFinished), where));
  }
  // Reached when the free ones were enough, but also without a template or callback: whoever waits
  // for the end is told in either case, before this returns.
  if (onFinished) onFinished();
  return {};
}

void TessarObjectPool::ReleaseSceneObject(SceneObject* instance) {
  if (!instance) return;
  instance->SetParent(object);
  instance->SetActive(false);
}

void TessarObjectPool::PrePooling(const SceneObject* source, int amount, int eachFrame, Done onEnd) {
  if (source && amount > 0) {
    engine::Pool& pool = PoolFor(*source);
    if (eachFrame > 0) {
      RunningRoutine& last = prePooling[source->Id()];
      last.Stop();  // a new wish replaces one that is still being filled
      last = pool.AddSlowly(amount, eachFrame, std::move(onEnd));
      return;
    }
    pool.Add(amount);
  }
  if (onEnd) onEnd();
}

void TessarObjectPool::PrePoolingMax(const SceneObject* source, int maxAmount, int eachFrame, Done onEnd) {
  // A pool of 7 with a maximum of 10 gets 3 more. One of 12 gives -2, so nothing is added and
  // `onEnd` runs at once.
  PrePooling(source, maxAmount - CountSpawnedObjects(source), eachFrame, std::move(onEnd));
}

int TessarObjectPool::CountSpawnedObjects(const SceneObject* source) {
  return source ? PoolFor(*source).Count() : 0;
}

int TessarObjectPool::GetActivePooledObjectCount() {
  int count = 0;
  for (const engine::Ref<engine::Pool>& pool : used) {
    // The entry of a pool that is gone stays in the list as a null reference.
    if (!pool) continue;
    for (const SceneObject* instance : pool->All()) count += instance->Awake();
  }
  return count;
}

}  // namespace game
