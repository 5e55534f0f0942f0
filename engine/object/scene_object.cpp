/*
 * Keeps the object tree, its world transforms and its components consistent while callbacks may
 * change them. World transforms are cached: a change marks the object and everything below it as
 * moved, and the next read recomputes from the parents down. Activity flows down the same tree, so
 * an object is awake only if its own flag is on and its parent is awake, or it is a root in a
 * scene. World runs the waking and sleeping, while pooled instances also report to their pool.
 */
#include "engine/object/scene_object.h"

#include "engine/object/pool.h"
#include "engine/object/scenes.h"
#include "engine/object/world.h"

namespace engine {

SceneObject::~SceneObject() {
  if (pool) pool->Forget(*this);
  Routines::Get().StopAll(*this);
  // An object owns its children and components. Their destructors don't touch these vectors, so
  // the loops can delete while iterating.
  for (SceneObject* child : children) delete child;
  for (Component* component : components) delete component;
}

std::string SceneObject::Describe() const { return "'" + name.Text() + "'"; }
std::string Component::Describe() const {
  return Class().name + (label.Empty() ? "" : " " + label.Text()) + " on '" + object->name.Text() + "'";
}

Component::~Component() {
  Routines::Get().StopAll(*this);
  Objects().Leave(*this);
}

// --- Activity ---

void SceneObject::SetActive(bool on) {
  if (active == on) return;
  active = on;
  World& world = Objects();
  if (on) {
    // Leaves the free list before Wake, so that code run by waking can't be handed this same
    // instance.
    if (pool) pool->InUse(*this);
    if (!dying && (parent ? parent->awake : scene != nullptr)) world.Wake(*this);
  } else {
    if (awake) world.Sleep(*this);
    if (pool) {
      // Applies to a pooled instance even if it was not awake, for example under an inactive
      // parent.
      world.EndLife(*this);
      pool->Freed(*this);
    }
  }
}

bool Component::Awake() const { return object->Awake(); }

void Component::SetEnabled(bool to) {
  if (enabled == to) return;
  enabled = to;
  // Otherwise only the flag changes; Add reads it after Created to decide whether to switch the
  // component on.
  if (!object->Awake() || !created) return;
  if (enabled) {
    Objects().SwitchOn(*this);
  } else {
    Objects().SwitchOff(*this);
  }
}

// --- Place ---

void SceneObject::MarkMoved() {
  // Relies on the rule that everything below a moved object is marked too. It also means that
  // `moves` grows once between two reads, however many setters run.
  if (moved) return;
  moved = true;
  ++moves;
  for (SceneObject* child : children) child->MarkMoved();
}

void SceneObject::UpdateWorld() const {
  // Settle may set the position. As `moved` is still true here, such a SetPosition ends at once in
  // MarkMoved.
  if (placer) placer->Settle();
  world = Affine::Placed(position, rotation, placer ? scale * placer->zoom : scale);
  if (parent) world = parent->InWorld() * world;
  moved = false;
}

Quat SceneObject::WorldRotation() const { return parent ? parent->WorldRotation() * rotation : rotation; }
Vec3 SceneObject::WorldScale() const {
  const Affine& at = InWorld();
  // Lengths lose the sign, so a mirrored transform gets it back on x: an unrotated scale of {2,
  // -3, 1} is read as {-2, 3, 1}.
  const float mirrored = Dot(Cross(at.x, at.y), at.z) < 0 ? -1.f : 1.f;
  return {Length(at.x) * mirrored, Length(at.y), Length(at.z)};
}
void SceneObject::SetWorldPosition(Vec3 to) { SetPosition(parent ? parent->ToLocal(to) : to); }
void SceneObject::SetWorldRotation(Quat to) {
  SetRotation(parent ? parent->WorldRotation().Inverse() * to : to);
}

// --- Tree ---

SceneObject& SceneObject::Root() {
  SceneObject* at = this;
  while (at->parent) at = at->parent;
  return *at;
}
Scene* SceneObject::InScene() const { return const_cast<SceneObject*>(this)->Root().scene; }

bool SceneObject::IsBelow(const SceneObject& other) const {
  for (const SceneObject* at = this; at; at = at->parent) {
    if (at == &other) return true;
  }
  return false;
}

void SceneObject::SetParent(SceneObject* to, KeepPlace keep) {
  if (to == parent || dying) return;
  // A cycle would make every walk up the parents endless.
  if (to && to->IsBelow(*this)) throw std::logic_error(Describe() + " can't go below itself");
  // Read before the tree changes. The zoom is divided out because UpdateWorld multiplies it in
  // again.
  const Vec3 position = WorldPosition(), size = placer ? WorldScale() / placer->zoom : WorldScale();
  const Quat rotation = WorldRotation();
  if (to) to->InWorld();  // a placer there settles before this one joins
  // Only a root knows its scene, so it is looked up while the old parents are still linked.
  Scene* home = InScene();
  SceneObject* const from = parent;
  std::erase(parent ? parent->children : scene->roots, this);
  parent = to;
  scene = nullptr;
  if (to) {
    to->children.push_back(this);
  } else {
    // Stays in the scene it was in; a tree outside any scene goes to the active one.
    scene = home ? home : &Scenes::Get().Active();
    scene->roots.push_back(this);
  }
  if (keep == KeepPlace::World) {
    const Vec3 outer = parent ? parent->WorldScale() : Vec3{1, 1, 1};
    // World size 6 under a parent of size 2 becomes a local scale of 3. Under a size of 0 the
    // world size is kept to avoid dividing by zero.
    const auto ratio = [](float a, float b) { return b != 0 ? a / b : a; };
    scale = {ratio(size.x, outer.x), ratio(size.y, outer.y), ratio(size.z, outer.z)};
    SetWorldRotation(rotation);
    SetWorldPosition(position);
  }
  moved = false;  // whatever was so far, everything below must be looked at again
  MarkMoved();
  // Placers hear of the change only when links and place are final, and waking comes last so its
  // callbacks see the new tree.
  if (placer) placer->ParentChanged(keep);
  if (from && from->placer) from->placer->ChildrenChanged();
  if (to && to->placer) to->placer->ChildrenChanged();
  const bool shouldBeAwake = active && (parent ? parent->awake : true);
  if (shouldBeAwake && !awake) Objects().Wake(*this);
  if (!shouldBeAwake && awake) Objects().Sleep(*this);
}

int SceneObject::Index() const {
  const std::vector<SceneObject*>& siblings = parent ? parent->children : scene->roots;
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetIndex(int index) {
  // A dying object has already left its siblings, and the insert would bring it back.
  if (dying) return;
  std::vector<SceneObject*>& siblings = parent ? parent->children : scene->roots;
  std::erase(siblings, this);
  // Counted without the object itself: in A, B, C, moving A to 2 gives B, C, A, and so does 9 or
  // -1.
  const int last = static_cast<int>(siblings.size());
  siblings.insert(siblings.begin() + (index < 0 ? last : std::min(index, last)), this);
  if (parent && parent->placer) parent->placer->ChildrenChanged();
}

SceneObject* SceneObject::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  for (SceneObject* child : children) {
    if (child->name != first) continue;
    if (slash == path.npos) return child;
    // If the rest of the path fails here, the search goes on with the next sibling of the same
    // name.
    if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

SceneObject* SceneObject::FindBelow(std::string_view wanted) const {
  for (SceneObject* child : children) {
    if (child->name == wanted) return child;
    // Depth first, so a deep match under an early child wins over a direct child further on.
    if (SceneObject* found = child->FindBelow(wanted)) return found;
  }
  return nullptr;
}

SceneObject& SceneObject::AddChild(Name name) { return MakeObject(name, {.parent = this}); }

// --- Components ---

Component& SceneObject::Add(ClassInfo& info) {
  if (!info.make) throw std::logic_error(info.name + " can't be made");
  Component& component = *info.make();
  component.object = this;
  component.info = &info;
  component.number = info.number;
  // The first instance made of a class serves to complete its ClassInfo.
  if (!info.complete) Classes::Complete(info, component);
  // Listed before Created runs, so the callback already finds the component through Get.
  components.push_back(&component);
  World& world = Objects();
  world.Join(component);
  if (awake) {
    component.created = true;
    Guarded(&component, "Created", [&] { component.Created(); });
    // Created may have switched the object off, so `awake` is read again.
    if (component.enabled && awake) world.SwitchOn(component);
  }
  return component;
}

void SceneObject::Remove(Component& component) {
  if (component.removed) return;
  // Set before the callbacks, so a Remove called from within them does nothing.
  component.removed = true;
  World& world = Objects();
  world.SwitchOff(component);
  Routines::Get().StopAll(component);
  if (component.created) Guarded(&component, "Destroyed", [&] { component.Destroyed(); });
  std::erase(components, &component);
  // Not deleted here: a component may remove itself from its own callback, and its members must
  // still exist when that returns.
  world.removed.push_back(&component);
}

}  // namespace engine
