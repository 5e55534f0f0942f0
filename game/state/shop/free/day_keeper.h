// Base of the features that keep one day's state in the account's data.
#pragma once

#include "game/app/hub.h"
#include "game/app/new_day.h"
#include "game/net/login/login.h"

namespace game::shop {

// Init reads the state and starts it over if it is another day's. It also runs at each new day, and after a
// later login, which may bring what another device has stored.
template <class T>
class DayKeeper : public TSingleton<T>, public AccountFeature {
 public:
  void Created() override {
    TSingleton<T>::Created();
    NewDay().Add(this, [this] { Init(); });
    Login::Get().ended.Add(this, [this](bool) {
      if (VelmManager::isDayReq()) Init();
    });
  }
};

}  // namespace game::shop
