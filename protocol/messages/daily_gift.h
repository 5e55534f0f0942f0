// The daily gift and the seven days' login rewards.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct DailyGiftData {
  int i = 0;           // today's gift, from 1
  int s = 0;           // 1: it was received
  int c = 0;           // days on which the player has been here
  std::vector<int> r;  // the seven login rewards: 0 locked, 1 can be claimed, 2 claimed
  int d = 0;           // how many of them are open
  FIELDS(i, s, c, r, d);
};
struct ReadDailyGift {
  REQUEST("3", kFlat, DailyGiftData);
};
struct ClaimDailyGift {
  static constexpr bool kIsListed = true, kCountsLate = true;
  REPORT("5", kFlatId);
};
struct Claim7DayLogin {
  static constexpr bool kIsListed = true;
  int d = 0;  // the day, from 1
  REPORT("d=", kDataId, d);
};

}  // namespace protocol
