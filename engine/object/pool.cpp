/*
 * Hands out clones of a source object and takes them back when they are switched off. Each
 * instance is listed in `all`, and a free one also in `free`, with its isFree flag telling which.
 * Instances handed out inactive wait in `reserved` until a later tick shows whether they were
 * switched on. SceneObject reports back through Freed, InUse and Forget, which keep these lists
 * true.
 */
#include "engine/object/pool.h"

#include "engine/object/scenes.h"
#include "engine/time/clock.h"

namespace engine {

Pool& PoolOf(const SceneObject& source) { return Scenes::Get().Active().PoolOf(source); }

Pool::~Pool() {
  Routines::Get().StopAll(*this);
  // The instances outlive the pool, so they must not report to it any more.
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
    // A running call on a child or on one of its components keeps the whole instance busy.
    if (object && object->IsBelow(instance)) return true;
  }
  return false;
}
}  // namespace

SceneObject& Pool::Take(const Placement& where, Reuse reuse) {
  ReclaimUnused();
  const auto usable = [](const SceneObject* instance) { return instance->isFree && !RunsNow(*instance); };
  SceneObject* found = nullptr;
  if (reuse == Reuse::FirstMade) {
    if (const auto first = std::find_if(all.begin(), all.end(), usable); first != all.end()) found = *first;
  } else {
    if (const auto last = std::find_if(free.rbegin(), free.rend(), usable); last != free.rend())
      found = *last;
  }
  if (!found) return TakeNew(where);
  // Needed here because Hand doesn't call SetActive for an instance that is to stay inactive.
  InUse(*found);
  return Hand(*found, where);
}

int Pool::Free() {
  ReclaimUnused();
  return static_cast<int>(free.size());
}

void Pool::ReclaimUnused() {
  // Works once per tick: what was reserved in tick 7 is looked at on the first call in tick 8 or
  // later.
  if (std::exchange(reservedAt, Time().tick) == Time().tick) return;
  for (SceneObject* instance : reserved) {
    if (!instance->IsActive()) Freed(*instance);
  }
  reserved.clear();
}

SceneObject& Pool::TakeNew(const Placement& where) { return Hand(Make(), where); }

SceneObject& Pool::Hand(SceneObject& instance, const Placement& where) {
  if (where.parent != instance.Parent()) instance.SetParent(where.parent, KeepPlace::Local);
  // Without a given position, a placer keeps its say over where the instance stands.
  if (where.position || !instance.placer) {
    instance.SetPosition(where.position ? *where.position : Source().Position());
  }
  instance.SetRotation(where.angle ? Quat::Angle(*where.angle) : Source().Rotation());
  // Comes after SetParent, since the conversion to local coordinates uses the new parent.
  if (where.inWorld) instance.SetWorldPosition(*where.inWorld);
  if (where.active.value_or(true)) {
    instance.SetActive(true);
  } else {
    // TakeNew gets here without a reclaim. With an old reservedAt, the next call in this same tick
    // would free the instance again.
    ReclaimUnused();
    reserved.push_back(&instance);
  }
  return instance;
}

void Pool::Add(int count) {
  for (int i = 0; i < count; ++i) Freed(Make());
}

Routine Pool::Adding(int count, int eachTick, std::function<void()> onEnd) {
  // For 10 with 4 each tick this adds 4, 4 and then 2. An eachTick of 0 would never end, hence the
  // minimum of 1 in AddSlowly.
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
  // Iterates over a copy because Forget erases from `free`.
  for (SceneObject* instance : std::vector(free)) {
    Destroy(*instance);
    instance->pool = nullptr;  // it counts no more, though it exists until the tick ends
    Forget(*instance);
  }
}

void Pool::Freed(SceneObject& instance) {
  if (!instance.Dying() && !std::exchange(instance.isFree, true)) free.push_back(&instance);
}

void Pool::InUse(SceneObject& instance) {
  if (!std::exchange(instance.isFree, false)) return;
  // Searches from the back, where Take usually finds its instance; base() points one past the
  // match, hence the - 1.
  free.erase(std::find(free.rbegin(), free.rend(), &instance).base() - 1);
}

void Pool::Forget(SceneObject& instance) {
  std::erase(all, &instance);
  std::erase(free, &instance);
  std::erase(reserved, &instance);
}

}  // namespace engine
