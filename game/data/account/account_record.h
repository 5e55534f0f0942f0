// A record of the open account that only this device keeps. It is saved in the same write as the balances, so
// it can say what they have been changed for.
//
//   const AccountRecord<WonForDevice> wonForDevice("wonForDevice");
//   WonForDevice won = wonForDevice.Get();                     a new one if there is none
//   wonForDevice.Set(won);
#pragma once

#include "game/data/account/account_data.h"
#include "protocol/record.h"

namespace game {

template <class T>
class AccountRecord {
 public:
  explicit AccountRecord(const char* name) : name(name) {}

  T Get() const {
    const Json* kept = AccountData::Now().assets.Find(name);
    return kept ? protocol::Read<T>(*kept) : T();
  }
  void Set(const T& value) const {
    const Json now = protocol::Write(value);
    if (std::exchange(AccountData::Now().assets[name], now) != now) AccountData::Now().Changed();
  }
  T Take() const {  // and forgets it
    const T value = Get();
    if (AccountData::Now().assets.Remove(name)) AccountData::Now().Changed();
    return value;
  }

 private:
  const char* const name;
};

}  // namespace game
