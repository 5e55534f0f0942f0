// The daily gift and the seven days' login rewards.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct DailyGiftData {
  int i = 0, s = 0, c = 0;
  std::vector<int> r;
  int d = 0;
  FIELDS(i, s, c, r, d);
};
struct ReadDailyGift {
  REQUEST("3", kFlat, DailyGiftData);
};
struct ClaimDailyGift {
  static constexpr bool kIsListed = true;
  REPORT("5", kFlatId);
};
struct Claim7DayLogin {
  static constexpr bool kIsListed = true;
  int d = 0;  // the day, from 1
  REPORT("d=", kDataId, d);
};

}  // namespace protocol
