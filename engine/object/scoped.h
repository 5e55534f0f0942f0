// Static state that belongs to a battle, an account or the app, and is gone when that ends.
//
//   static Scoped<BattleFacts> facts(Scope::Battle);
//   facts->kills++;                                   created on first use
//   EndScope(Scope::Battle);                          the next use creates it anew
#pragma once

#include "engine/event/service.h"

namespace engine {

enum class Scope { Battle, Account, App };

class Scopes : public Service<Scopes> {
 public:
  // Destroys this scope's state, newest first. The narrower scopes end with it.
  void End(Scope scope);
  ~Scopes() override { End(Scope::App); }

 private:
  template <class T>
  friend class Scoped;
  struct Entry {
    const void* owner;
    Scope scope;
    std::shared_ptr<void> value;
  };
  std::shared_ptr<void>* Find(const void* owner);
  std::vector<Entry> entries;
};

template <class T>
class Scoped {
 public:
  explicit Scoped(Scope scope) : scope(scope) {}
  Scoped(const Scoped&) = delete;

  T& operator*() {
    Scopes& scopes = Scopes::Get();
    if (std::shared_ptr<void>* value = scopes.Find(this)) return *static_cast<T*>(value->get());
    const auto made = std::make_shared<T>();
    scopes.entries.push_back({this, scope, made});
    return *made;
  }
  T* operator->() { return &**this; }

 private:
  Scope scope;
};

inline void EndScope(Scope scope) { Scopes::Get().End(scope); }

}  // namespace engine
