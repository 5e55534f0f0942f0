// When the events run for an account.
#pragma once

#include "standin/server/context.h"

namespace standin {

// An event runs for some days, rests, and begins again.
struct EventRound {
  static EventRound Now(Context& c, int daysRunning, int daysResting);  // since the account's first day
  static EventRound Since(Context& c, int& firstDay, int daysRunning, int daysResting);  // 0: since today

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
