/*
 * Keeps the components of all objects in lists by class and carries each tree of objects through
 * its life. Place links a new object into the tree and wakes it if it is active; Wake gathers the
 * tree, calls Created on all, then switches the enabled ones on, which puts them in the lists for
 * Start, Step, Update and LateUpdate. StartAll must run before the other phases reach a new
 * component, since Call passes over what has not started. Destroy only detaches and queues a tree;
 * EndDying later puts it to sleep, calls Destroyed and deletes it. Callbacks may wake, sleep or
 * destroy others at nearly any point, so flags are set before a callback runs and checked again
 * after it.
 */
#include "engine/object/world.h"

#include "engine/object/pool.h"
#include "engine/object/scenes.h"
#include "engine/time/clock.h"

namespace engine {

// --- Lists ---

World::~World() {
  for (Component* component : removed) delete component;
}

void World::Join(Component& component) {
  // Grows with room to spare: class number 70 makes the list 134 long. A class enters `present`
  // with its first component, at its sorted place, so Each never meets an empty list there.
  if (component.number >= static_cast<int>(byClass.size())) byClass.resize(component.number + 64);
  std::vector<Component*>& list = byClass[component.number];
  if (list.empty()) present.insert(std::ranges::lower_bound(present, component.number), component.number);
  component.inClass = static_cast<int>(list.size());
  list.push_back(&component);
}

void World::Leave(Component& component) {
  std::vector<Component*>& list = byClass[component.number];
  // The last component fills the hole, so nothing is searched or shifted: with four in the list,
  // leaving place 1 moves the one at 3 to 1 and corrects its `inClass`. This is why the list has
  // no order and FindFirst compares ids.
  list[component.inClass] = list.back();
  list[component.inClass]->inClass = component.inClass;
  list.pop_back();
  if (list.empty()) present.erase(std::ranges::lower_bound(present, component.number));
  if (component.waitsForStart) std::erase(toStart, &component);  // it ends in the tick in which it woke
}

namespace {
// The first in the tree's order that matches.
template <class Matches>
SceneObject* FirstMatch(const std::vector<SceneObject*>& objects, bool inactiveToo, const Matches& matches) {
  for (SceneObject* object : objects) {
    // A sleeping object is passed over with all below it, without a look at the children.
    if (!inactiveToo && !object->Awake()) continue;
    if (matches(*object)) return object;
    if (SceneObject* below = FirstMatch(object->Children(), inactiveToo, matches)) return below;
  }
  return nullptr;
}

void GatherTagged(SceneObject& object, Name tag, std::vector<SceneObject*>& found) {
  if (!object.Awake()) return;
  if (object.tag == tag) found.push_back(&object);
  for (SceneObject* child : object.Children()) GatherTagged(*child, tag, found);
}
}  // namespace

std::vector<SceneObject*> World::FindAllByTag(Name tag) {
  std::vector<SceneObject*> found;
  for (SceneObject* root : Scenes::Get().Roots()) GatherTagged(*root, tag, found);
  return found;
}

SceneObject* World::FindByName(std::string_view name, bool inactiveToo) {
  return FirstMatch(Scenes::Get().Roots(), inactiveToo,
                    [&](const SceneObject& one) { return one.name == name; });
}

SceneObject* World::FindByTag(Name tag) {
  Ref<SceneObject>& last = lastTagged[tag.Text()];
  // The remembered object is returned as long as it still fits, even if another with the tag now
  // comes earlier in the tree. A search that found nothing is repeated at the next call.
  if (!last || !last->Awake() || last->dying || last->tag != tag) {
    last = FirstMatch(Scenes::Get().Roots(), false, [&](const SceneObject& one) { return one.tag == tag; });
  }
  return last.Get();
}

// --- Waking and sleeping ---

// Parents first, then as in the file; lower order numbers before all others.
void World::Gather(SceneObject& object, std::vector<Component*>& found, bool waking) {
  // Waking goes through objects already awake, to reach sleeping ones below them; what was created
  // or switched on before is passed over later. Going to sleep stops at an object that already
  // sleeps. The whole tree has its new state before the first callback runs.
  if (waking ? !object.active : !object.awake) return;
  object.awake = waking;
  found.insert(found.end(), object.components.begin(), object.components.end());
  for (SceneObject* child : object.children) Gather(*child, found, waking);
}

namespace {
void SortByOrder(std::vector<Component*>& components) {
  const auto lower = [](const Component* a, const Component* b) {
    return a->Class().order < b->Class().order;
  };
  // The sort must be stable to keep parents before children within one order number: orders 0,
  // -10, 0 become -10, 0, 0 with both zeros in their former order.
  if (!std::is_sorted(components.begin(), components.end(), lower)) {
    std::stable_sort(components.begin(), components.end(), lower);
  }
}
}  // namespace

void World::Wake(SceneObject& root) {
  SceneObject* const roots[] = {&root};
  Wake(roots);
}

void World::Wake(std::span<SceneObject* const> roots) {
  Gathered gathered(*this);
  std::vector<Component*>& woken = gathered.components;
  for (SceneObject* root : roots) Gather(*root, woken, true);
  SortByOrder(woken);
  // A callback may put others, or itself, to sleep again; they are then passed over.
  for (Component* component : woken) {
    // `created` is set before the callback, so a Wake nested in it can't call Created a second
    // time.
    if (component->created || component->removed || !component->object->awake) continue;
    component->created = true;
    if (component->info->callbacks & Component::kCreated) {
      Guarded(component, "Created", [&] { component->Created(); });
    }
  }
  // A second pass, so that Enabled can rely on Created having run for the other components woken
  // here, in all the roots. The conditions are checked anew because any callback since may have
  // changed them.
  for (Component* component : woken) {
    if (component->enabled && component->created && !component->removed && component->object->awake) {
      SwitchOn(*component);
    }
  }
}

void World::Sleep(SceneObject& root) {
  Gathered gathered(*this);
  std::vector<Component*>& asleep = gathered.components;
  Gather(root, asleep, false);
  SortByOrder(asleep);
  for (Component* component : asleep) {
    // An object that a Disabled callback has woken again is left on, and keeps its routines below.
    if (!component->object->awake) SwitchOff(*component);
  }
  // Only after all Disabled callbacks, so routines started by them end here too.
  for (Component* component : asleep) {
    if (!component->object->awake) Routines::Get().EndOwned(*component, Lasts::Active);
  }
}

void World::SwitchOn(Component& component) {
  if (component.on) return;
  component.on = true;
  const uint32_t callbacks = component.info->callbacks;
  constexpr uint32_t kBits[] = {Component::kStep, Component::kUpdate, Component::kLateUpdate};
  constexpr uint32_t kAny = kBits[0] | kBits[1] | kBits[2];
  // The index is also the value of List, so kBits must keep the order of that enumeration.
  for (int list = 0; callbacks & kAny && list < 3; ++list) {
    if (!(callbacks & kBits[list])) continue;
    std::vector<Component*>& called = calls[list].byOrder[component.info->order];
    // The place lets SwitchOff find the entry without a search.
    component.places[list] = static_cast<int>(called.size());
    called.push_back(&component);
  }
  // Start comes once in a component's life. `waitsForStart` prevents a second entry when it is
  // switched off and on again before StartAll.
  if (!component.started && !component.waitsForStart) {
    component.waitsForStart = true;
    toStart.push_back(&component);
  }
  if (callbacks & Component::kEnabled) Guarded(&component, "Enabled", [&] { component.Enabled(); });
}

void World::SwitchOff(Component& component) {
  if (!component.on) return;
  component.on = false;
  for (int list = 0; list < 3; ++list) {
    const int place = std::exchange(component.places[list], -1);
    if (place < 0) continue;
    // Emptied and not erased, because Call may be walking this list and the places of those behind
    // must stay right. With A, B, C, switching off B leaves A, null, C, and C keeps place 2 until
    // Call closes the gap.
    calls[list].byOrder[component.info->order][place] = nullptr;
    calls[list].gaps = true;
  }
  if (component.info->callbacks & Component::kDisabled) {
    Guarded(&component, "Disabled", [&] { component.Disabled(); });
  }
}

void World::EndLife(SceneObject& root) {
  root.EndOwnLife();
  Routines::Get().EndOwned(root, Lasts::Life);
  for (Component* component : root.components) {
    component->EndOwnLife();
    Routines::Get().EndOwned(*component, Lasts::Life);
  }
  for (SceneObject* child : root.children) EndLife(*child);
}

// --- Phases ---

void World::StartAll() {
  // What a Start wakes is started in the same phase.
  while (!toStart.empty()) {
    // Taken out whole, so that SwitchOn can add to `toStart` during the loop. Each round is sorted
    // by itself: a low order number woken by a Start still waits for the current round to end.
    std::vector<Component*> now = std::exchange(toStart, {});
    SortByOrder(now);
    for (Component* component : now) {
      // Cleared even if the component is passed over, so that switching it on later queues it
      // again.
      component->waitsForStart = false;
      if (!component->on || component->started || component->object->dying) continue;
      component->started = true;
      if (component->info->callbacks & Component::kStart) {
        Guarded(component, "Start", [&] { component->Start(); });
      }
    }
  }
}

void World::Call(List list, void (Component::*callback)(), const char* name) {
  Calls& all = calls[list];
  // A callback may add a new order number; iterators of a map survive that, and a higher number is
  // still reached in this pass.
  for (auto& [order, called] : all.byOrder) {
    for (size_t i = 0; i < called.size(); ++i) {  // it may grow meanwhile
      Component* component = called[i];
      if (component && component->started) Guarded(component, name, [&] { (component->*callback)(); });
    }
  }
  if (!std::exchange(all.gaps, false)) return;
  for (auto& [order, called] : all.byOrder) {
    std::erase(called, nullptr);
    for (size_t i = 0; i < called.size(); ++i) called[i]->places[list] = static_cast<int>(i);
  }
}
void World::StepAll() { Call(kSteps, &Component::Step, "Step"); }
void World::UpdateAll() { Call(kUpdates, &Component::Update, "Update"); }
void World::LateUpdateAll() { Call(kLateUpdates, &Component::LateUpdate, "LateUpdate"); }

// --- The end ---

void World::MarkDying(SceneObject& object) {
  // Marked down the whole tree, so that Destroy on a child of a dying object returns at once and
  // does not queue it a second time.
  object.dying = true;
  if (object.pool) object.pool->InUse(object);
  for (SceneObject* child : object.children) MarkDying(*child);
}

void World::CallDestroyed(SceneObject& object) {
  for (size_t i = 0; i < object.components.size(); ++i) {
    Component* component = object.components[i];
    // What never woke was never created and gets no Destroyed. Calls follow the tree here, not the
    // order numbers.
    if (component->created) Guarded(component, "Destroyed", [&] { component->Destroyed(); });
  }
  for (size_t i = 0; i < object.children.size(); ++i) CallDestroyed(*object.children[i]);
}

void Destroy(SceneObject& object) {
  if (object.dying) return;
  World::MarkDying(object);
  std::vector<SceneObject*>* siblings = object.parent  ? &object.parent->children
                                        : object.scene ? &object.scene->roots
                                                       : nullptr;
  // Gone from the tree at once, though its components stay switched on and are called until
  // EndDying. The placer is told afterwards, so it sees the children without this one.
  if (siblings) std::erase(*siblings, &object);
  if (object.parent && object.parent->placer) object.parent->placer->ChildrenChanged();
  Objects().dying.push_back(&object);
  Objects().destroying.Raise(&object);
}

void Destroy(SceneObject& object, float seconds) {
  Timers::Get().After(seconds, Callback<>(&object, [at = &object] { Destroy(*at); }));
}

void World::EndDying() {
  // Callbacks may destroy further objects; they are ended in the same call. Sleep comes first, so
  // Disabled precedes Destroyed.
  while (!dying.empty()) {
    for (SceneObject* root : std::exchange(dying, {})) {
      if (root->awake) Sleep(*root);
      CallDestroyed(*root);
      delete root;
    }
  }
  for (Component* component : std::exchange(removed, {})) delete component;
}

// --- Making ---

void World::Place(SceneObject& object, const Placement& where) {
  object.parent = where.parent;
  if (where.parent) {
    where.parent->children.push_back(&object);
  } else {
    object.scene = &Scenes::Get().Active();
    object.scene->roots.push_back(&object);
  }
  if (where.position) object.position = *where.position;
  if (where.angle) object.rotation = Quat::Angle(*where.angle);
  if (where.active) object.active = *where.active;
  object.MarkMoved();
  // After the parent and the local values are set, so it wins over `position` if both are given.
  if (where.inWorld) object.SetWorldPosition(*where.inWorld);
  // Last, so that Created finds the object in place. Under a sleeping parent it stays asleep until
  // a Wake from above gathers it.
  if (object.active && (!object.parent || object.parent->awake)) Wake(object);
}

SceneObject& World::AddAsleep(SceneObject& parent, Name name) {
  SceneObject& child = *new SceneObject(name);
  child.parent = &parent;
  parent.children.push_back(&child);
  return child;
}

SceneObject& MakeObject(Name name, const Placement& where) {
  SceneObject& object = *new SceneObject(name);
  Objects().Place(object, where);
  return object;
}

SceneObject* Copying::Of(SceneObject* object) const {
  // The round number tells this clone's copies from older ones, so nothing needs resetting: in
  // round 7, an object stamped 6 maps to itself.
  return round && object->copyRound == round ? object->copy : object;
}
Component* Copying::Of(Component* component) const {
  SceneObject* copy = Of(component->object);
  if (copy == component->object) return component;
  const auto& from = component->object->Components();
  // Matched by position: the third component maps to the third of the copy, which must already
  // have its components in the same order.
  return copy->Components()[std::find(from.begin(), from.end(), component) - from.begin()];
}
Referable* Copying::Of(Referable* referable) const {
  // Null fails both casts and comes back as null.
  if (auto* object = dynamic_cast<SceneObject*>(referable)) return Of(object);
  if (auto* component = dynamic_cast<Component*>(referable)) return Of(component);
  return referable;
}

}  // namespace engine
