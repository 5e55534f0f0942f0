// The days on which an event runs for an account.
#pragma once

#include "standin/server/context.h"

namespace standin {

struct EventRound {
  static EventRound Since(const Context& c, int first, int days) {
    const int64_t left = std::max<int64_t>((first + days) * TimeSpan::kDay - c.LocalNow().ticks, 0);
    return {first, first + days - 1, left > 0, static_cast<int>(left / TimeSpan::kSecond)};
  }

  int first = 0, last = 0;  // days of Context::Today
  bool isRunning = false;
  int secondsLeft = 0;

  // What an account keeps of this round; a record of an earlier one begins anew.
  template <class Record>
  Record& Of(Record& record) const {
    if (record.round != first) record = Record{.round = first};
    return record;
  }
  template <class Record>
  bool IsOver(const Record& record) const {
    return record.round != 0 && (!isRunning || record.round != first);
  }
};

}  // namespace standin
