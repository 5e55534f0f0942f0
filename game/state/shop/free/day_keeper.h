// Base of the features that keep one day's state in the account's data.
#pragma once

#include "game/app/hub.h"
#include "game/app/new_day.h"
#include "game/data/account/server_data.h"

namespace game::shop {

// Init reads the state and starts it over if it is another day's. It also runs at each new day, and whenever
// the server has told the account's data, which may hold what another device has stored.
template <class T>
class DayKeeper : public TSingleton<T>, public AccountFeature {
 public:
  void Created() override {
    TSingleton<T>::Created();
    NewDay().Add(this, [this] { Init(); });
    ServerData::AllTold().Add(this, [this] { Init(); });
  }
};

}  // namespace game::shop
