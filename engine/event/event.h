// Events: several listeners, called in the order in which they were added.
//
//   Event<int> hit;                          a field of the one that raises it
//   target->hit.Add(this, &Hud::ShowHit);    destroying the owner unsubscribes it
//   hit.Raise(12);
//
// Listeners may add, remove and clear while it is raised: a removed one is not called any more, an added one
// is called from the next raise on. Calls that data binds are kept apart from those that code adds.
#pragma once

#include <string>
#include <variant>
#include <vector>

#include "engine/event/callback.h"

namespace engine {

// An argument that a template can pass to a bound operation.
using Argument = std::variant<std::monostate, bool, int, float, std::string, Ref<Referable>>;

// An operation that data may bind: "Home:HomeScreen.Play".
struct Operation {
  std::string name;
  enum class Takes { Nothing, Bool, Int, Float, Text, Object } takes = Takes::Nothing;
  std::function<void(Referable&, const Argument&)> call;
};

struct BoundCall {
  Ref<Referable> target;
  const Operation* operation = nullptr;
  Argument argument;  // if empty, the event's first argument is passed

  void operator()(const Argument& raised) const;
};

template <class T>
Argument ToArgument(const T& value) {
  if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, int> || std::is_same_v<T, float> ||
                std::is_same_v<T, std::string>) {
    return value;
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<int>(value);
  } else if constexpr (std::is_pointer_v<T> && std::is_convertible_v<T, const Referable*>) {
    return Ref<Referable>(const_cast<std::remove_const_t<std::remove_pointer_t<T>>*>(value));
  } else {
    return {};
  }
}

template <class... Args>
class Event {
 public:
  Event() = default;
  Event(const Event&) = delete;
  ~Event() {
    if (gone) *gone = true;
  }

  void Add(Callback<Args...> callback) {
    // An event that is rarely raised would otherwise keep the listeners of every destroyed owner.
    if (listeners.size() == listeners.capacity()) {
      DropIf([](const Callback<Args...>& listener) { return !listener; });
      listeners.reserve(2 * listeners.size());
    }
    listeners.push_back({std::move(callback)});
  }
  template <class T, class Call>
  void Add(T* owner, Call call) {
    Add(Callback<Args...>(owner, std::move(call)));
  }
  // Remove drops the newest equal listener, RemoveAll all equal ones, RemoveOwner all of one owner.
  template <class T, class Call>
  bool Remove(T* owner, Call call) {
    const Callback<Args...> equal(owner, call);
    for (auto at = listeners.rbegin(); at != listeners.rend(); ++at) {
      if (!at->removed && at->callback == equal) return Drop(*at), true;
    }
    return false;
  }
  template <class T, class Call>
  void RemoveAll(T* owner, Call call) {
    const Callback<Args...> equal(owner, call);
    DropIf([&](const Callback<Args...>& callback) { return callback == equal; });
  }
  void RemoveOwner(const Referable* owner) {
    DropIf([&](const Callback<Args...>& callback) { return callback.Owner() == owner; });
  }
  // Removes the listeners that code added; calls bound in data stay.
  void Clear() {
    DropIf([](const Callback<Args...>&) { return true; });
  }

  // Listeners that code added and whose owner exists.
  int Count() const {
    int count = 0;
    for (const Listener& listener : listeners) count += !listener.removed && listener.callback;
    return count;
  }

  void Raise(Args... args) {
    bool wasDestroyed = false;
    bool* const outer = std::exchange(gone, &wasDestroyed);
    ++raising;
    const size_t last = listeners.size();
    if (!bound.empty()) {
      Argument first;
      if constexpr (sizeof...(Args) > 0) first = FirstOf(args...);
      for (size_t i = 0; i < bound.size() && !wasDestroyed; ++i) {
        const BoundCall call = bound[i];
        call(first);
      }
    }
    for (size_t i = 0; !wasDestroyed && i < last && i < listeners.size(); ++i) {
      if (listeners[i].removed) continue;
      if (listeners[i].callback) {
        Callback<Args...>(listeners[i].callback)(args...);
      } else {
        Drop(listeners[i]);
      }
    }
    if (wasDestroyed) {
      if (outer) *outer = true;
      return;
    }
    gone = outer;
    if (--raising == 0 && anyRemoved) {
      std::erase_if(listeners, [](const Listener& listener) { return listener.removed; });
      anyRemoved = false;
    }
  }

  std::vector<BoundCall> bound;  // from data
  bool Raising() const { return raising > 0; }

 private:
  struct Listener {
    Callback<Args...> callback;
    bool removed = false;
  };

  template <class First, class... Rest>
  static Argument FirstOf(const First& first, const Rest&...) {
    return ToArgument(first);
  }
  void Drop(Listener& listener) {
    listener.removed = true;
    anyRemoved = true;
    if (raising == 0) DropIf([](const Callback<Args...>&) { return false; });
  }
  template <class Test>
  void DropIf(Test test) {
    for (Listener& listener : listeners) {
      if (test(listener.callback)) listener.removed = anyRemoved = true;
    }
    if (raising > 0 || !anyRemoved) return;
    std::erase_if(listeners, [](const Listener& listener) { return listener.removed; });
    anyRemoved = false;
  }

  std::vector<Listener> listeners;
  bool* gone = nullptr;  // during Raise: a flag to set if a listener destroys the event itself
  int raising = 0;
  bool anyRemoved = false;
};

}  // namespace engine
