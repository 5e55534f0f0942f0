// Base of engine singletons: the running game has one of each. The Game owns its services; a second game, in
// a test, has its own.
#pragma once

#include <stdexcept>
#include <typeinfo>

#include "engine/event/ref.h"

namespace engine {

class ServiceBase : public Referable {};

template <class T>
class Service : public ServiceBase {
 public:
  static T& Get() {
    if (!current) throw std::logic_error(std::string("the game has no ") + typeid(T).name());
    return *current;
  }
  static bool Exists() { return current != nullptr; }

 protected:
  Service() : outer(current) { current = static_cast<T*>(this); }
  ~Service() override { current = outer; }

 private:
  static inline T* current = nullptr;
  T* outer;
};

}  // namespace engine
