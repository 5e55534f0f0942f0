// Drones. Their parts and levels are numbers of the account and need no messages of their own.
#pragma once

#include "protocol/message.h"

namespace protocol {

// A drone has gone up a level.
struct UpgradeDrone {
  static constexpr bool kIsListed = true;  // by the daily quests
  int i = 0;                               // its index
  REPORT("asa", kData, i);
};

}  // namespace protocol
