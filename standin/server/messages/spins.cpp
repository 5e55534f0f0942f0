/*
 * Resets an account's wheel numbers on the first call of each later day.
 */
#include "standin/server/messages/spins.h"

namespace standin {
namespace {

struct SpinDay {
  int day = 0;
  KEPT("spins", day);
};

}  // namespace

void ResetSpinsOnNewDay(Context& c) {
  int& day = c.Kept<SpinDay>().day;
  if (c.Today() <= day) return;
  // Day 0 means none was noted yet: the numbers stay and only the day is kept.
  if (std::exchange(day, c.Today()) == 0) return;
  for (const char* key : {"SPON", "SPOM", "NSRS1", "NSRS2", "NSRS3", "MSRS1", "MSRS2", "MSRS3"})
    c.account.numbers[key] = 0;
  c.account.numbers["SEGC"] = 10;
}

}  // namespace standin
