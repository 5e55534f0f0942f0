#include "engine/object/pool.h"

#include "engine/object/scenes.h"

namespace engine {

Pool& PoolOf(const SceneObject& source) { return Scenes::Get().Active().PoolOf(source); }

Pool::~Pool() {
  Routines::Get().StopAll(*this);
  for (SceneObject* instance : all) instance->pool = nullptr;
}

SceneObject& Pool::Make() {
  SceneObject& instance = Clone(source, {.active = false});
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

SceneObject& Pool::Take(const Placement& where) {
  SceneObject* instance = nullptr;
  for (size_t i = free.size(); i-- > 0 && !instance;) {
    if (RunsNow(*free[i])) continue;
    instance = free[i];
    free.erase(free.begin() + static_cast<std::ptrdiff_t>(i));
  }
  if (!instance) instance = &Make();
  if (where.parent != instance->Parent()) instance->SetParent(where.parent, KeepPlace::Local);
  if (where.position || !instance->placer) instance->SetPosition(where.position.value_or(source.Position()));
  instance->SetRotation(where.angle ? Quat::Angle(*where.angle) : source.Rotation());
  if (where.inWorld) instance->SetWorldPosition(*where.inWorld);
  if (where.active.value_or(true)) instance->SetActive(true);
  return *instance;
}

void Pool::Fill(int count) {
  while (Free() < count) free.push_back(&Make());
}

Routine Pool::Filling(int count, int eachTick) {
  while (Free() < count) {
    Fill(std::min(count, Free() + eachTick));
    co_await NextTick();
  }
}
void Pool::FillSlowly(int count, int eachTick) {
  Routines::Get().Start(Filling(count, std::max(1, eachTick)), this, Lasts::Life);
}

void Pool::Freed(SceneObject& instance) {
  if (!instance.Dying()) free.push_back(&instance);
}

void Pool::Forget(SceneObject& instance) {
  std::erase(all, &instance);
  std::erase(free, &instance);
}

}  // namespace engine
