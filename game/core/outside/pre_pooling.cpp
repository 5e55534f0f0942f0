/*
 * Fills pools from a list of jobs, and takes and returns pooled objects by switching them on and
 * off. The end of a job leads back to the handler, which counts it and, unless the jobs run
 * concurrently, starts the next. Once the count reaches the list's length, the caller's callback
 * runs.
 */
#include "game/core/outside/pre_pooling.h"

namespace game {

DESCRIBE(PrePoolJob, prefab, amount, amountSpawnEachFrame, poolSystem);
DESCRIBE(PrePoolingHandler, prePoolJobGroupsSequence, triggerPrepoolOnStart, isPrePoolConcurrently,
         StartPrePool);
DESCRIBE(ParentPool, GetOneChild);

void PrePoolingHandler::StartPrePoolThen(std::function<void()> onFinished) {
  onFinishedAll = std::move(onFinished);
  next = ended = 0;
  // An empty list still reports its end: ended becomes 1, which is not below 0, so the callback
  // runs.
  if (prePoolJobGroupsSequence.empty()) return Ended();
  const size_t atOnce = isPrePoolConcurrently ? prePoolJobGroupsSequence.size() : 1;
  while (next < atOnce) DoNext();
}

void PrePoolingHandler::DoNext() {
  // next moves on before the job starts, so a job that ends at once can start the following one
  // from within this call. The handler may be gone when a job ends, hence the test of the
  // reference.
  DoPrePoolJob(prePoolJobGroupsSequence[next++], [self = engine::Ref<PrePoolingHandler>(this)] {
    if (self) self->Ended();
  });
}

void PrePoolingHandler::DoPrePoolJob(const PrePoolJob& job, std::function<void()> onEnd) {
  const SceneObject* source = job.prefab ? &*job.prefab : nullptr;
  TessarObjectPool::Instance()->PrePoolingMax(source, job.amount, job.amountSpawnEachFrame, std::move(onEnd));
}

void PrePoolingHandler::Ended() {
  ++ended;
  if (!isPrePoolConcurrently && next < prePoolJobGroupsSequence.size()) return DoNext();
  if (ended < prePoolJobGroupsSequence.size()) return;
  // Emptied before the call, so that the callback runs once and may itself start a new run.
  if (const auto finished = std::exchange(onFinishedAll, {})) finished();
}

SceneObject* ParentPool::GetOneChild() {
  for (SceneObject* child : object->Children()) {
    if (child->Awake()) continue;
    child->SetActive(true);
    return child;
  }
  return nullptr;
}

SceneObject& PoolUtils::Spawn(const std::string& prefabName, Vec3 position, Quat rotation,
                              const std::string& poolkey) {
  const SceneObject& source = engine::Templates::Get().Read(poolkey + "/" + prefabName).Root();
  // Taken inactive, so that the rotation is set before the object is switched on.
  SceneObject& instance = engine::PoolOf(source).Take({.active = false, .inWorld = position});
  instance.SetWorldRotation(rotation);
  instance.SetActive(true);
  return instance;
}

bool PoolUtils::Despawn(SceneObject& instance, bool resetParent) {
  if (!instance.IsActive()) return false;
  if (resetParent) instance.SetParent(nullptr);
  instance.SetActive(false);
  return true;
}
void PoolUtils::Despawn(SceneObject& instance, float time) {
  if (!instance.IsActive()) return;
  engine::Timers::Get().After(time,
                              engine::Callback<>(&instance, [&instance] { instance.SetActive(false); }));
}

}  // namespace game
