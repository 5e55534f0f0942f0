// Singleton components: Single<Hub, Policy> gives Hub::Instance().
//
// The policy says how the instance is found, whether a missing one is created, and what happens to a
// duplicate:
//
//   struct KeptService {
//     static constexpr bool kSearches = true;        else the first one created registers itself
//     static constexpr Missing kMissing = Missing::IsMadeAndKept;
//     static constexpr bool kEndsSecond = true;      a second one destroys its own object
//     static std::string HostName(const ClassInfo& info) { return "[" + info.name + "]"; }
//   };
//
// None is made while a scene or the program ends.
#pragma once

#include "engine/object/game.h"

namespace engine {

enum class Missing { StaysMissing, IsMade, IsMadeAndKept };

template <class T, class Policy>
class Single : public Component {
 public:
  // Null if there is no instance and the policy creates none; dereferencing it then throws.
  static Ref<T> Instance() {
    if constexpr (Policy::kSearches) {
      if (!instance) instance = Objects().FindFirst<T>();
      if (!instance && Policy::kMissing != Missing::StaysMissing && !App().Closing()) Make();
      if (instance && !instance->object->Awake()) PreferActive();
    }
    return instance;
  }
  // Never searches, never makes one.
  static bool Exists() { return static_cast<bool>(instance); }

  void Created() override {
    if constexpr (!Policy::kSearches) {
      if (!instance) instance = static_cast<T*>(this);
    }
    if (Policy::kEndsSecond && !(Instance() == static_cast<T*>(this))) Destroy(*object);
  }

 protected:
  static inline Ref<T> instance;  // turns null when the instance is destroyed

 private:
  static void Make() {
    const ClassInfo& info = ClassOf<T>();
    SceneObject& host = MakeObject(Policy::HostName(info), {.active = false});
    instance = &host.Add<T>();
    if (Policy::kMissing == Missing::IsMadeAndKept) App().scenes.Keep(host);
    host.SetActive(true);
  }
  // An inactive instance is replaced only if there are at least two active ones.
  static void PreferActive() {
    const std::vector<T*> active = Objects().FindAll<T>();
    if (active.size() >= 2) instance = active.front();
  }
};

}  // namespace engine
