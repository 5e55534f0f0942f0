// Weak references, which turn null when their target goes.
//
// A Ref is empty once its target is destroyed; a LifeRef also once the target's life has ended, that is when
// a pooled object went back to its pool. Using an empty one throws EmptyReference. Raw pointers are for the
// length of a call only.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>

namespace engine {

struct RoutineFrame;

struct EmptyReference : std::logic_error {
  explicit EmptyReference(const std::string& to = "something")
      : std::logic_error("an empty reference to " + to + " was used") {}
};
[[noreturn]] void ThrowEmpty(const char* function);  // takes the type's name from a function signature

// Base class of everything that a Ref can point at or that can own a Callback.
class Referable {
 public:
  Referable();
  Referable(const Referable&) = delete;
  Referable& operator=(const Referable&) = delete;
  virtual ~Referable();

  int Id() const { return static_cast<int>(id); }  // unique; never reused
  // How log lines name it.
  virtual std::string Describe() const { return "#" + std::to_string(id); }
  // Whether a routine with Lasts::Active may start on it.
  virtual bool Awake() const { return true; }

 protected:
  // Empties all LifeRefs to it.
  void EndOwnLife();

 private:
  friend class Routines;
  template <class T>
  friend class Ref;
  template <class T>
  friend class LifeRef;

  uint32_t slot, id;
  RoutineFrame* routines = nullptr;  // the ones it owns, newest first
};

// One for each existing Referable: its id, and a generation count of its pool lives.
struct RefSlot {
  uint32_t id = 0, life = 0;
};
extern RefSlot* refSlots;

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
  Ref(U* to) : target(to) {
    if (to) Keep(Root(to));
  }
  template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
  Ref(const Ref<U>& other) : Ref(other.Get()) {}

  explicit operator bool() const { return target && refSlots[slot].id == id; }
  T* Get() const { return *this ? target : nullptr; }
  T* operator->() const {
    if (!*this) ThrowEmpty(__PRETTY_FUNCTION__);
    return target;
  }
  T& operator*() const { return *operator->(); }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

 private:
  template <class U>
  friend class LifeRef;
  void Keep(const Referable* root) { slot = root->slot, id = root->id; }
  template <class U>
  static const Referable* Root(U* to) {
    if constexpr (std::is_convertible_v<U*, const Referable*>) {
      return to;
    } else {
      return dynamic_cast<const Referable*>(to);  // an interface that a component implements
    }
  }

  T* target = nullptr;
  uint32_t slot = 0, id = 0;
};

template <class T>
class LifeRef {
 public:
  LifeRef() = default;
  LifeRef(std::nullptr_t) {}
  template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
  LifeRef(U* to) : ref(to), life(to ? refSlots[ref.slot].life : 0) {}

  explicit operator bool() const { return ref && refSlots[ref.slot].life == life; }
  T* Get() const { return *this ? ref.Get() : nullptr; }
  T* operator->() const {
    if (!*this) ThrowEmpty(__PRETTY_FUNCTION__);
    return ref.Get();
  }
  T& operator*() const { return *operator->(); }

  friend bool operator==(const LifeRef& a, const LifeRef& b) { return a.Get() == b.Get(); }
  friend bool operator==(const LifeRef& a, const T* b) { return a.Get() == b; }

 private:
  Ref<T> ref;
  uint32_t life = 0;
};

}  // namespace engine
