#include "engine/object/pool.h"

#include "engine/object/scenes.h"

namespace engine {

Pool& PoolOf(const SceneObject& source) { return Scenes::Get().Active().PoolOf(source); }

Pool::~Pool() {
  Routines::Get().StopAll(*this);
  for (SceneObject* instance : all) instance->pool = nullptr;
}

SceneObject& Pool::Make() {
  SceneObject& instance = Clone(*source, {.active = false});
  instance.pool = this;
  all.push_back(&instance);
  return instance;
}

namespace {
bool RunsNow(const SceneObject& instance) {
  for (const Referable* owner : RunningCalls::All()) {
    const auto* object = dynamic_cast<const SceneObject*>(owner);
    if (const auto* component = dynamic_cast<const Component*>(owner)) object = component->object;
    if (object && object->IsBelow(instance)) return true;
  }
  return false;
}
}  // namespace

SceneObject& Pool::Take(const Placement& where, Reuse reuse) {
  if (reuse == Reuse::FirstMade) {
    for (SceneObject* instance : all) {
      const auto place = std::find(free.begin(), free.end(), instance);
      if (place == free.end() || RunsNow(*instance)) continue;
      free.erase(place);
      return Hand(*instance, where);
    }
  }
  for (size_t i = free.size(); i-- > 0;) {
    SceneObject* instance = free[i];
    if (RunsNow(*instance)) continue;
    free.erase(free.begin() + static_cast<std::ptrdiff_t>(i));
    return Hand(*instance, where);
  }
  return TakeNew(where);
}

SceneObject& Pool::TakeNew(const Placement& where) { return Hand(Make(), where); }

SceneObject& Pool::Hand(SceneObject& instance, const Placement& where) {
  if (where.parent != instance.Parent()) instance.SetParent(where.parent, KeepPlace::Local);
  if (where.position || !instance.placer) {
    instance.SetPosition(where.position ? *where.position : Source().Position());
  }
  instance.SetRotation(where.angle ? Quat::Angle(*where.angle) : Source().Rotation());
  if (where.inWorld) instance.SetWorldPosition(*where.inWorld);
  if (where.active.value_or(true)) instance.SetActive(true);
  return instance;
}

void Pool::Add(int count) {
  for (int i = 0; i < count; ++i) free.push_back(&Make());
}

Routine Pool::Adding(int count, int eachTick, std::function<void()> onEnd) {
  for (; count >= eachTick; count -= eachTick) {
    Add(eachTick);
    co_await NextTick();
  }
  Add(count);
  if (onEnd) onEnd();
}
RunningRoutine Pool::AddSlowly(int count, int eachTick, std::function<void()> onEnd) {
  return Routines::Get().Start(Adding(count, std::max(1, eachTick), std::move(onEnd)), this, Lasts::Life);
}

void Pool::DestroyFree() {
  for (SceneObject* instance : std::exchange(free, {})) Destroy(*instance);
}

void Pool::Freed(SceneObject& instance) {
  if (!instance.Dying()) free.push_back(&instance);
}

void Pool::Forget(SceneObject& instance) {
  std::erase(all, &instance);
  std::erase(free, &instance);
}

}  // namespace engine
