// Scene objects: a tree of places in the world that hold components.
#pragma once

#include <span>

#include "engine/math/transform.h"
#include "engine/object/component.h"
#include "engine/object/layer.h"

namespace engine {

class Pool;
class Scene;
template <class T>
ClassInfo& ClassOf();

enum class KeepPlace { Local, World };

// Computes an object's position lazily, when it is read. UI frames implement it.
class Placer {
 public:
  virtual void Settle() = 0;  // before the object's place is read
  virtual void ParentChanged(KeepPlace keep) = 0;
  virtual void ChildrenChanged() = 0;  // children were added, removed or reordered
  float zoom = 1;                      // an extra scale factor on top of the object's own

 protected:
  ~Placer() = default;
};

class SceneObject final : public Referable {
 public:
  explicit SceneObject(Name name = {}) : name(name) {}
  ~SceneObject() override;

  Name name, tag;
  Layer layer;  // collision layer, see layers.h

  // --- Activity. Switching takes effect inside the call, callbacks included. ---
  void SetActive(bool on);
  bool IsActive() const { return active; }       // its own flag
  bool Awake() const override { return awake; }  // active in the tree of a running scene
  bool Dying() const { return dying; }           // destroyed in this tick

  // --- Place. Angles are degrees about z, counter-clockwise. ---
  Vec3 Position() const {
    if (placer) placer->Settle();
    return position;
  }
  float Angle() const { return rotation.ToAngle(); }
  Quat Rotation() const { return rotation; }
  Vec3 Scale() const { return scale; }
  void SetPosition(Vec3 to) { position = to, MarkMoved(); }
  void SetAngle(float degrees) { rotation = Quat::Angle(degrees), MarkMoved(); }
  void SetRotation(Quat to) { rotation = to, MarkMoved(); }
  void SetScale(Vec3 to) { scale = to, MarkMoved(); }
  void SetScale(float to) { SetScale({to, to, to}); }

  const Affine& InWorld() const {
    if (moved) UpdateWorld();
    return world;
  }
  Vec3 WorldPosition() const { return InWorld().origin; }
  Quat WorldRotation() const;
  float WorldAngle() const { return WorldRotation().ToAngle(); }
  Vec3 WorldScale() const;
  void SetWorldPosition(Vec3 to);
  void SetWorldRotation(Quat to);
  void SetWorldAngle(float degrees) { SetWorldRotation(Quat::Angle(degrees)); }
  Vec3 ToWorld(Vec3 local) const { return InWorld().Point(local); }
  Vec3 ToLocal(Vec3 inWorld) const { return InWorld().Inverse().Point(inWorld); }
  Vec3 Right() const { return Normalized(InWorld().x); }
  Vec3 Up() const { return Normalized(InWorld().y); }
  Vec3 Forward() const { return Normalized(InWorld().z); }
  // A change counter: grows whenever the world transform may have changed since it was last read.
  uint32_t Moves() const { return moves; }
  Placer* placer = nullptr;           // not owned: a placer must reset this before it is destroyed
  void PlaceLater() { MarkMoved(); }  // marks the transform dirty, for the placer to compute

  // --- Tree. Dying objects are no longer among the children. ---
  SceneObject* Parent() const { return parent; }
  const std::vector<SceneObject*>& Children() const { return children; }
  SceneObject& Root();
  // No parent: to the root of its scene.
  void SetParent(SceneObject* to, KeepPlace keep = KeepPlace::World);
  int Index() const;                             // among its siblings
  void SetIndex(int index);                      // clamped; -1 is the last
  bool IsBelow(const SceneObject& other) const;  // true for itself too
  // "Muzzle/Left" from here; or the first of this name anywhere below, inactive ones included.
  SceneObject* Find(std::string_view path) const;
  SceneObject* FindBelow(std::string_view name) const;
  SceneObject& AddChild(Name name);
  Scene* InScene() const;

  // --- Components, by class or by an interface they implement; nullptr where there is none. ---
  const std::vector<Component*>& Components() const { return components; }
  template <class T>
  T* Get() const {
    for (Component* component : components) {
      if (T* found = component->As<T>()) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> found;
    for (Component* component : components) {
      if (T* one = component->As<T>()) found.push_back(one);
    }
    return found;
  }
  template <class T>
  T* GetAbove() const {  // its own ones first, then its parents'
    for (const SceneObject* at = this; at; at = at->parent) {
      if (T* found = at->Get<T>()) return found;
    }
    return nullptr;
  }
  // Its own ones first, then depth first. Inactive objects count only if asked for.
  template <class T>
  T* GetBelow(bool inactiveToo = false) const {
    if (T* found = Get<T>()) return found;
    for (const SceneObject* child : children) {
      if (!inactiveToo && !child->active) continue;
      if (T* found = child->GetBelow<T>(inactiveToo)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> AllBelow(bool inactiveToo = false) const {
    std::vector<T*> found;
    GatherBelow(found, inactiveToo);
    return found;
  }
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(ClassOf<T>()));
  }
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  Component& Add(ClassInfo& info);
  void Remove(Component& component);  // at once, after Disabled and Destroyed

  std::string Describe() const override;

 private:
  friend class World;
  friend class Scene;
  friend class Pool;
  friend struct Copying;
  friend class Builder;
  friend class Scenes;
  friend void Destroy(SceneObject&);

  template <class T>
  void GatherBelow(std::vector<T*>& found, bool inactiveToo) const {
    for (Component* component : components) {
      if (T* one = component->As<T>()) found.push_back(one);
    }
    for (const SceneObject* child : children) {
      if (inactiveToo || child->active) child->GatherBelow(found, inactiveToo);
    }
  }
  void MarkMoved();
  void UpdateWorld() const;

  Vec3 position, scale{1, 1, 1};
  Quat rotation;
  mutable Affine world;
  mutable bool moved = true;
  bool active = true, awake = false, dying = false;
  uint32_t moves = 1;
  SceneObject* parent = nullptr;
  Scene* scene = nullptr;  // of a root
  Pool* pool = nullptr;    // of a pooled instance
  bool isFree = false;     // it stands in its pool's free list
  std::vector<SceneObject*> children;
  std::vector<Component*> components;
  // Its clone while a tree is being copied, see Copying.
  mutable SceneObject* copy = nullptr;
  mutable uint32_t copyRound = 0;
};

template <class T>
T* Component::Get() const {
  return object->Get<T>();
}

// Destroys at the end of this tick; the object stays readable until then. Calling it twice is harmless.
void Destroy(SceneObject& object);
void Destroy(SceneObject& object, float seconds);

}  // namespace engine

#include "engine/object/class_info.h"
