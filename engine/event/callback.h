// A callback bound to an owner; it does nothing once the owner is destroyed. Two are equal if they call the
// same member function of the same object.
#pragma once

#include <cstring>
#include <functional>
#include <memory>

#include "engine/event/guard.h"

namespace engine {

template <class... Args>
class Callback {
 public:
  Callback() = default;

  // Callback(this, &Egg::Lay). The operation takes all arguments or none.
  template <class T, class Base, class... Taken>
  Callback(T* owner, void (Base::*operation)(Taken...)) : owner(owner), self(static_cast<Base*>(owner)) {
    static_assert(sizeof...(Taken) == sizeof...(Args) || sizeof...(Taken) == 0);
    static_assert(sizeof operation <= sizeof member);
    std::memcpy(member, &operation, sizeof operation);
    invoke = [](const Callback& call, Args... args) {
      void (Base::*operation)(Taken...);
      std::memcpy(&operation, call.member, sizeof operation);
      if constexpr (sizeof...(Taken) == 0) {
        (static_cast<Base*>(call.self)->*operation)();
      } else {
        (static_cast<Base*>(call.self)->*operation)(args...);
      }
    };
  }
  // Callback(this, [..](int damage) { ... })
  template <class Function, class = std::enable_if_t<std::is_invocable_v<Function, Args...>>>
  Callback(Referable* owner, Function function)
      : owner(owner), closure(std::make_shared<std::function<void(Args...)>>(std::move(function))) {
    invoke = [](const Callback& call, Args... args) { (*call.closure)(args...); };
  }

  // True if it is set and its owner exists.
  explicit operator bool() const { return invoke && owner; }
  Referable* Owner() const { return owner.Get(); }

  // Does nothing if the owner is gone. An exception is caught and logged.
  void operator()(Args... args) const {
    if (!*this) return;
    const Callback self = *this;  // the call may replace or remove this very callback
    Guarded(owner.Get(), "a call for later", [&] { self.invoke(self, args...); });
  }

  friend bool operator==(const Callback& a, const Callback& b) {
    return a.owner == b.owner && a.self == b.self && a.closure == b.closure && a.invoke == b.invoke &&
           std::memcmp(a.member, b.member, sizeof a.member) == 0;
  }

 private:
  Ref<Referable> owner;
  void* self = nullptr;
  void (*invoke)(const Callback&, Args...) = nullptr;
  alignas(void*) unsigned char member[2 * sizeof(void*)] = {};
  std::shared_ptr<std::function<void(Args...)>> closure;
};

}  // namespace engine
