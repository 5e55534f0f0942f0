// Components: what scene objects do.
//
// A component's life: Created (once, at its object's first activation), Enabled, Start (once, before its
// first update or contact), Update, ..., Disabled, ..., Destroyed. All objects that wake together go through
// one phase before the next begins. Override only what you need, and keep it public.
#pragma once

#include <climits>
#include <vector>

#include "engine/event/callback.h"
#include "engine/time/routine.h"
#include "engine/time/timers.h"
#include "engine/value/name.h"

namespace engine {

class SceneObject;
struct ClassInfo;
struct Contact;  // engine/collision/contact.h

class Component : public Referable {
 public:
  ~Component() override;

  virtual void Created() {}
  virtual void Enabled() {}
  virtual void Start() {}
  virtual void Step() {}  // every collision step, before its contacts
  virtual void Update() {}
  virtual void LateUpdate() {}  // after routines, tweens and animation
  virtual void Disabled() {}
  virtual void Destroyed() {}
  // Contacts of the colliders on its own object.
  virtual void Touched(const Contact&) {}
  virtual void Touching(const Contact&) {}  // every step
  virtual void Parted(const Contact&) {}

  enum Callback : uint32_t {
    kStart = 1,
    kStep = 2,
    kUpdate = 4,
    kLateUpdate = 8,
    kTouched = 16,
    kTouching = 32,
    kParted = 64,
    kCreated = 128,
    kEnabled = 256,
    kDisabled = 512,
  };

  SceneObject* object = nullptr;
  Name label;  // tells several of one class apart: "NWayShot left"

  const ClassInfo& Class() const { return *info; }
  // A cached dynamic_cast to another class or an interface; nullptr if it is none.
  template <class T>
  T* As();
  template <class T>
  T* Get() const;  // of its own object

  // The component's enabled flag, independent of its object's active flag.
  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool on);
  bool On() const { return on; }  // enabled, and its object active in the tree
  bool Started() const { return started; }
  bool Awake() const override;
  std::string Describe() const override;

  // Start a routine. With Run it lasts until the object is inactive, with Keep until its life ends.
  RunningRoutine Run(Routine routine) {
    return Routines::Get().Start(std::move(routine), this, Lasts::Active);
  }
  RunningRoutine Keep(Routine routine) {
    return Routines::Get().Start(std::move(routine), this, Lasts::Life);
  }
  void StopRoutines() { Routines::Get().StopAll(*this); }

  // Timers: After(0.5f, &Egg::Lay); Every(1, &Egg::Glow); Cancel(&Egg::Lay). They go on while the component
  // is disabled.
  template <class T>
  void After(float seconds, void (T::*operation)(), TimeKind kind = TimeKind::Game) {
    Timers::Get().After(seconds, engine::Callback<>(static_cast<T*>(this), operation), kind);
  }
  template <class T>
  void Every(float period, void (T::*operation)(), TimeKind kind = TimeKind::Game, float first = -1) {
    Timers::Get().Every(period, engine::Callback<>(static_cast<T*>(this), operation), kind, first);
  }
  template <class T>
  void Cancel(void (T::*operation)()) {
    Timers::Get().Cancel(engine::Callback<>(static_cast<T*>(this), operation));
  }
  void CancelAll() { Timers::Get().CancelAll(this); }

 private:
  friend class World;
  friend class SceneObject;
  friend class Builder;
  static constexpr int kUnknown = INT_MIN, kNone = INT_MIN + 1;
  // Where a T lies in components of the class with this number. It is the same for all of them, and found out
  // by the first cast.
  template <class T>
  static int& OffsetOf(int number);

  const ClassInfo* info = nullptr;
  int number = 0;                // of its class
  int inClass = 0;               // its index in the world's list of that class
  int places[3] = {-1, -1, -1};  // in the world's lists of steps, updates and late updates
  bool enabled = true, on = false, created = false, started = false, waitsForStart = false, removed = false;
};

template <class T>
int& Component::OffsetOf(int number) {
  static std::vector<int> offsets;
  if (number >= static_cast<int>(offsets.size())) offsets.resize(number + 64, kUnknown);
  return offsets[number];
}

template <class T>
T* Component::As() {
  if constexpr (std::is_same_v<T, Component>) {
    return this;
  } else {
    int& offset = OffsetOf<T>(number);
    if (offset == kUnknown) {
      T* found = dynamic_cast<T*>(this);
      offset =
          found ? static_cast<int>(reinterpret_cast<char*>(found) - reinterpret_cast<char*>(this)) : kNone;
    }
    return offset == kNone ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(this) + offset);
  }
}

}  // namespace engine

#include "engine/object/scene_object.h"
