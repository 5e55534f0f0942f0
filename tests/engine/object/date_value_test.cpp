/*
 * Checks that dates survive the way through JSON, under a manual clock seven hours ahead of UTC
 * and under the device's own.
 */
#include <gtest/gtest.h>

#include "engine/object/value_type.h"
#include "engine/time/clock.h"

using namespace engine;

TEST(DateValue, ALocalTimeKeepsItsMomentAndItsMark) {
  Clock clock(Clock::Manual{.zone = TimeSpan::Hours(7)});
  for (const char* text : {"2026-03-07T21:05:09.12+07:00", "2026-03-07T21:05:09Z", "0001-01-01T00:00:00"}) {
    EXPECT_EQ(ToJson(ReadAs<DateTime>(text)), text);
  }
  // Midnight UTC is 07:00 in the clock's zone, hence the last 7.
  EXPECT_EQ(ReadAs<DateTime>("2026-03-07T00:00:00+00:00"), DateTime::Of(2026, 3, 7, 7));
  EXPECT_THROW(ReadAs<DateTime>("yesterday"), JsonError);
}

TEST(DateValue, TheDevicesOwnClockWritesTheLocalTimeThatItReads) {
  Clock clock(std::nullopt);
  const DateTime now = clock.Local();
  EXPECT_EQ(ReadAs<DateTime>(ToJson(now)), now);
}
