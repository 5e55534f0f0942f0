// The registry of all live objects and components; it runs their callbacks.
#pragma once

#include <span>

#include "engine/event/event.h"
#include "engine/object/component.h"

namespace engine {

// Where a new object goes. What is not given is taken from the source.
struct Placement {
  SceneObject* parent = nullptr;      // none: the root of the active scene
  std::optional<Vec3> position = {};  // in the parent
  std::optional<float> angle = {};
  std::optional<bool> active = {};
  std::optional<Vec3> inWorld = {};  // a position in the world instead
};

// Copies a template or a living object with all below it: every described field with its value of this
// moment, references among the copied objects pointing into the copy. An active copy is created, placed and
// enabled within the call.
SceneObject& Clone(const SceneObject& source, const Placement& where = {});
// An empty object.
SceneObject& MakeObject(Name name, const Placement& where = {});
// Copies the described fields of one component to another of the same class.
void CopyFields(Component& to, const Component& from);

class World : public Service<World> {
 public:
  World() = default;
  ~World() override;

  // The tick's phases that concern objects.
  void StartAll();
  void StepAll();
  void UpdateAll();
  void LateUpdateAll();
  void EndDying();

  // Active components of a class or interface in all loaded scenes, oldest first.
  template <class T>
  T* FindFirst() {
    T* found = nullptr;
    int oldest = 0;
    Each<T>([&](T& one, const Component& component) {
      if (!found || component.Id() < oldest) found = &one, oldest = component.Id();
    });
    return found;
  }
  template <class T>
  std::vector<T*> FindAll(bool inactiveToo = false) {
    std::vector<std::pair<int, T*>> found;
    Each<T>([&](T& one, const Component& component) { found.emplace_back(component.Id(), &one); },
            inactiveToo);
    std::sort(found.begin(), found.end());
    std::vector<T*> all;
    for (const auto& [id, one] : found) all.push_back(one);
    return all;
  }
  // The same without a list, by class and not by age. `visit` must not make or delete components.
  template <class T, class Visit>
  void Each(Visit visit, bool inactiveToo = false) {
    for (const int number : present) {
      // True of most classes, and found out without a look at a component.
      if (Component::OffsetOf<T>(number) == Component::kNone) continue;
      const std::vector<Component*>& list = byClass[number];
      if (!list.front()->As<T>()) continue;
      for (Component* component : list) {
        const SceneObject& object = *component->object;
        if (object.dying || !(inactiveToo ? object.InScene() != nullptr : object.awake)) continue;
        visit(*component->As<T>(), *component);
      }
    }
  }
  SceneObject* FindByName(std::string_view name, bool inactiveToo = false);
  SceneObject* FindByTag(Name tag);  // cached while the object stays active
  std::vector<SceneObject*> FindAllByTag(Name tag);

  // Raised by Destroy, while the object is still awake.
  Event<SceneObject*> destroying;

  // True while a scene or the program ends: nothing is made then.
  bool Closing() const { return closing > 0; }
  struct ClosingNow {
    explicit ClosingNow(World& world) : world(world) { ++world.closing; }
    ~ClosingNow() { --world.closing; }
    World& world;
  };

  // Adds a child without activating it, so that its whole tree can be built first.
  static SceneObject& AddAsleep(SceneObject& parent, Name name);

 private:
  friend class SceneObject;
  friend class Component;
  friend class Scene;
  friend class Pool;
  friend class Builder;
  friend class Scenes;
  friend void Destroy(SceneObject&);
  friend SceneObject& Clone(const SceneObject&, const Placement&);

  std::unordered_map<std::string, Ref<SceneObject>> lastTagged;
  friend SceneObject& MakeObject(Name, const Placement&);

  enum List { kSteps, kUpdates, kLateUpdates };
  // Components that get one kind of call, by order number. Nulls are removed after each pass.
  struct Calls {
    std::map<int, std::vector<Component*>> byOrder;
    bool gaps = false;
  };

  void Join(Component& component);   // when made
  void Leave(Component& component);  // when deleted
  void Wake(SceneObject& root);
  void Wake(std::span<SceneObject* const> roots);
  void Sleep(SceneObject& root);
  void EndLife(SceneObject& root);
  static void MarkDying(SceneObject& object);
  static void CallDestroyed(SceneObject& object);
  void SwitchOn(Component& component);
  void SwitchOff(Component& component);
  void Call(List list, void (Component::*callback)(), const char* name);
  void Gather(SceneObject& object, std::vector<Component*>& found, bool waking);
  // A scratch list borrowed for the length of a call; calls may nest.
  struct Gathered {
    explicit Gathered(World& world) : world(world) {
      if (world.spare.empty()) return;
      components = std::move(world.spare.back());
      world.spare.pop_back();
    }
    ~Gathered() {
      components.clear();
      world.spare.push_back(std::move(components));
    }
    World& world;
    std::vector<Component*> components;
  };
  void Place(SceneObject& object, const Placement& where);

  std::vector<std::vector<Component*>> byClass;  // by class number, in no order
  std::vector<int> present;                      // the numbers of classes that have components, in order
  Calls calls[3];
  std::vector<Component*> toStart;
  std::vector<std::vector<Component*>> spare;
  std::vector<SceneObject*> dying;
  std::vector<Component*> removed;
  int closing = 0;
};

inline World& Objects() { return World::Get(); }

}  // namespace engine
