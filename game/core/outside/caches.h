// Caches by key and by object: for code outside this repository. The game calls none of them.
#pragma once

#include "engine/object/scoped.h"
#include "engine/object/world.h"
#include "engine/value/log.h"

namespace game {

// A key-value cache of numbers and vectors; each type has its own keys.
class KtCacheValues {
 public:
  template <class T>
  static void AddCache(const std::string& key, const T& value) {
    Values<T>()[key] = value;
  }
  // For a missing key, logs an error and returns the type's zero.
  template <class T>
  static T GetValue(const std::string& key) {
    const auto found = Values<T>().find(key);
    if (found != Values<T>().end()) return found->second;
    engine::LogError("Not have this key in the dict!");
    return T{};
  }

 private:
  template <class T>
  static std::unordered_map<std::string, T>& Values() {
    static engine::Scoped<std::unordered_map<std::string, T>> values(engine::Scope::App);
    return *values;
  }
};

// A cache from an object's id to its component. The engine finds a component of an object about as fast;
// this serves where only the id is at hand.
class KtComponentCaching {
 public:
  template <class T>
  static void CacheComponent(T* component) {
    Known<T>& known = Of<T>();
    known.any = true;
    engine::Ref<T>& place = known.components[component->object->Id()];
    if (place) {
      engine::LogInfo("This component is added to dict! (" + engine::ClassOf<T>().name + ")");
    } else {
      place = component;
    }
  }
  template <class T>
  static T* GetComponent(int id) {
    const auto found = Of<T>().components.find(id);
    return found == Of<T>().components.end() ? nullptr : found->second.Get();
  }
  template <class T>
  static void RemoveComponent(T* component) {
    if (!Of<T>().any) return engine::LogError(engine::ClassOf<T>().name + " is null");
    if (Of<T>().components.erase(component->object->Id()) == 0)
      engine::LogError("This component have not in dict! (" + engine::ClassOf<T>().name + ")");
  }

 private:
  template <class T>
  struct Known {
    std::unordered_map<int, engine::Ref<T>> components;
    bool any = false;  // one of the class was registered at some time
  };
  template <class T>
  static Known<T>& Of() {
    static engine::Scoped<Known<T>> known(engine::Scope::App);
    return *known;
  }
};

}  // namespace game
