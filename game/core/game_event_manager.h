// Named events between rooms that do not know each other: battle, interface, screens.
//
//   GameEventManager::StartListening(KtCommonDatas::EnterTurn, this, &TimeBar::Restart);
//   GameEventManager::TriggerIntEvent(EventString::Experience, 5);
//
// A raise calls the listeners that were registered when it began. Destroying a listener's owner unsubscribes
// it.
#pragma once

#include "engine/event/event.h"
#include "engine/object/scoped.h"
#include "game/core/event_names.h"

namespace game {

using engine::Callback;

// Each kind of argument has its own map, so registering, removing and raising must use methods of
// the same kind. A listener added with StartListening does not hear TriggerIntEvent, even under
// the same name.
class GameEventManager {
 public:
  template <class T, class Call>
  static void StartListening(const std::string& name, T* owner, Call call) {
    Events().plain.Add(name, Callback<>(owner, call));
  }
  // The owner and method must equal those given at the start, because the listener is found by
  // comparing callbacks. The type of the owner pointer counts as part of what is passed, so keep
  // it the same in both calls.
  template <class T, class Call>
  static void StopListening(const std::string& name, T* owner, Call call) {
    Events().plain.Remove(name, Callback<>(owner, call));
  }
  template <class T, class Call>
  static void StartListeningIntEvent(const std::string& name, T* owner, Call call) {
    Events().whole.Add(name, Callback<int>(owner, call));
  }
  template <class T, class Call>
  static void StopListeningIntEvent(const std::string& name, T* owner, Call call) {
    Events().whole.Remove(name, Callback<int>(owner, call));
  }
  template <class T, class Call>
  static void StartListeningStringEvent(const std::string& name, T* owner, Call call) {
    Events().text.Add(name, Callback<std::string>(owner, call));
  }
  template <class T, class Call>
  static void StopListeningStringEvent(const std::string& name, T* owner, Call call) {
    Events().text.Remove(name, Callback<std::string>(owner, call));
  }
  static void TriggerEvent(const std::string& name) { Events().plain.Raise(name); }
  static void TriggerIntEvent(const std::string& name, int value) { Events().whole.Raise(name, value); }
  static void TriggerStringEvent(const std::string& name, std::string value) {
    Events().text.Raise(name, std::move(value));
  }
  // Removes all listeners of the event without an argument.
  static void ClearEventListener(const std::string& name) { Events().plain.listeners.erase(name); }

 private:
  // The listeners of one argument type, by name, in the order in which they were added.
  template <class... Args>
  struct Kind {
    using Listeners = std::vector<Callback<Args...>>;

    // Duplicates are kept: a listener added twice is called twice by each raise.
    void Add(const std::string& name, Callback<Args...> listener) {
      listeners[name].push_back(std::move(listener));
    }
    // Takes out all equal entries at once, so one removal undoes a double registration. An unknown
    // name is ignored.
    void Remove(const std::string& name, const Callback<Args...>& listener) {
      if (const auto found = listeners.find(name); found != listeners.end())
        std::erase(found->second, listener);
    }
    // A name without listeners is no error, so a sender need not know whether anyone listens.
    void Raise(const std::string& name, Args... args) {
      const auto found = listeners.find(name);
      if (found == listeners.end()) return;
      // Drops callbacks that have become empty; the lists are tidied here, not when an owner goes
      // away.
      std::erase_if(found->second, [](const Callback<Args...>& listener) { return !listener; });
      // Listeners may add, remove or clear listeners of this same name, which would invalidate a
      // walk over the stored vector. With the copy, one added during the raise is first called by
      // the next raise.
      const Listeners now = found->second;
      for (const Callback<Args...>& listener : now) listener(args...);
    }

    std::unordered_map<std::string, Listeners> listeners;  // lookup only, never iterated
  };
  struct Maps {
    Kind<> plain;
    Kind<int> whole;
    Kind<std::string> text;
  };
  // Defined in the source file, so the inline methods and templates above all reach the same maps.
  static Maps& Events();
};

}  // namespace game
