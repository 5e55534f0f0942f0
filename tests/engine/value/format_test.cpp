/*
 * Checks that numbers, dates and spans are written the same everywhere, that bad patterns are told
 * without losing the rest of the text, and that dates read back to what was written. Each test
 * runs a table of cases, pairing a pattern or a text with the exact outcome.
 */
#include "engine/value/format.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Format, WritesEachFormatAlikeOnEveryMachine) {
  // Halves go to the even digit, judged by the decimal as it is written and not by its binary
  // value: 0.25 gives 0.2 and 0.35 gives 0.4, although the double is a little below 0.35. A result
  // of zero has no minus sign, "#" leaves a zero out, and "P" multiplies by 100. Without a format
  // a number gets the fewest digits that read back to it, counted for float and double apart.
  const struct {
    std::string text, expected;
  } cases[] = {
      {Format("{0:00}:{1:00}", 5, 123), "05:123"},
      {Format("{0:00}", -5), "-05"},
      {Format("{1} and {0}, {0} {2}", "a", 'b', true), "b and a, a true"},
      {Format("{0:N0} {1:N0} {2:N1} {0:n}", 1234567, -999, 1234.25), "1,234,567 -999 1,234.2 1,234,567.00"},
      {Format("{0:D2}|{1:D2}|{2:D2}", 7, -7, 12.5f), "07|-07|12"},
      {Format("{0:0.0} {0:0.##} {1:0.##} {2:0.00}%", 2.0, 2.345, 12.5), "2.0 2 2.34 12.50%"},
      {Format("{0:#}|{1:#}|{1:.#}|{2:#,##0.0}", 0, 12, 4500.25), "|12|12|4,500.2"},
      {Format("{0:F1} {1:F1} {2:F1} {3:F0}", 0.25, 0.35, 999.999, -0.4), "0.2 0.4 1000.0 0"},
      {Format("{0:P0} {1:P1} {2:0%}", 0.125, 0.5f, 1), "12% 50.0% 100%"},
      {Format("{0:X2} {1:x} {2:X}", 10, 255, -1), "0A ff FFFFFFFF"},
      {Format("{{{0}}} }}{{", 1), "{1} }{"},
      {Format("{0:00}h {1:0.0x}", 7, 1.5f), "07h 1.5x"},
      {Format("{0} {1} {2} {3}", 0.1f, 1.f / 3, 12345678.f, -0.f), "0.1 0.3333333 12345678 0"},
      {Format("{0} {1} {2} {3}", 0.1, 1 / 3., 1e21, 0.1 + 0.2),
       "0.1 0.3333333333333333 1E+21 0.30000000000000004"},
      {Format("{0} {1}", 1.5e-9, 3e30f), "1.5E-09 3E+30"},
      {Format("{0} {1}", INT64_MIN, UINT64_MAX), "-9223372036854775808 18446744073709551615"},
      {Format("{0:yyyy/M/d} {1:mm:ss}", DateTime::Of(2026, 3, 7), TimeSpan::Seconds(3725)), "2026/3/7 02:05"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.text, c.expected);
}

TEST(Format, TellsABadPatternAndStillWritesWhatItCan) {
  // A placeholder that cannot be read or has no argument stays in the text as it is, while the
  // good ones around it are still filled. An unknown format falls back to the plain value.
  const struct {
    const char *pattern, *written;
  } cases[] = {
      {"{0} {1}", "5 {1}"},
      {"{0", "{0"},
      {"a}b{0}", "a}b5"},
      {"{}", "{}"},
      {"{-1}", "{-1}"},
      {"{0:Q}", "5"},
      {"{99999999999999999999}", "{99999999999999999999}"},
  };
  for (const auto& c : cases) {
    // TryFormat gives nothing for the same patterns, for callers that must know of the mistake.
    EXPECT_FALSE(TryFormat(c.pattern, 5)) << c.pattern;
    EXPECT_EQ(Format(c.pattern, 5), c.written);
  }
  // Arguments that no placeholder uses are no mistake.
  EXPECT_EQ(TryFormat("{0}", 5, "more"), "5");
}

TEST(DateText, IsWrittenAndReadBackStrictly) {
  const DateTime date = DateTime::Of(2026, 3, 7, 21, 5, 9, DateTime::Zone::Utc);
  const struct {
    const char *pattern, *text;
  } cases[] = {
      {"yyyyMMddHHmmss", "20260307210509"},
      {"dd/MM/yyyy HH:mm:ss", "07/03/2026 21:05:09"},
      {"yyyy/M/d hh:mm:ss tt", "2026/3/7 09:05:09 PM"},
      {kHttpDate.data(), "Sat, 07 Mar 2026 21:05:09 GMT"},
      {kIsoDate.data(), "2026-03-07T21:05:09Z"},
      {"d MMMM yyyy H:m:s.fff", "7 March 2026 21:5:9.000"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(date.Text(c.pattern), c.text);
    // Each pattern here holds the whole date down to the second, so nothing is lost on the way
    // back.
    EXPECT_EQ(DateTime::Parse(c.text, c.pattern), date) << c.text;
  }
  // A fraction has up to seven digits, counted in steps of 100 nanoseconds, so .12 is 1200000 of
  // them. An offset of +07:00 is taken off to reach UTC. An empty date means the text is refused:
  // 2026 has no 29 February, hours end at 23, and the time may not be missing.
  const struct {
    const char* text;
    std::optional<DateTime> date;
  } iso[] = {
      {"2026-03-07T21:05:09.1234567", date + TimeSpan{1234567}},
      {"2026-03-07T21:05:09.12+07:00", date + TimeSpan{1200000} - TimeSpan::Hours(7)},
      {"0001-01-01T00:00:00", DateTime()},
      {"2026-02-29T00:00:00", {}},
      {"2026-03-07T24:00:00", {}},
      {"2026-03-07T21:05:09.12345678", {}},
      {"2026-03-07", {}},
      {"", {}},
  };
  for (const auto& c : iso) EXPECT_EQ(DateTime::Parse(c.text), c.date) << c.text;
  EXPECT_FALSE(DateTime::Parse("Sun, 07 Mar 2026 21:05:09 GMT", kHttpDate)) << "it was a Saturday";
  // One digit short of the fourteen the pattern asks for.
  EXPECT_FALSE(DateTime::Parse("2026030721050", "yyyyMMddHHmmss"));
  DateTime local = date + TimeSpan{1200000};
  local.zone = DateTime::Zone::Local;
  // A local date gets the given offset in place of the "Z". The clock time is not shifted by it,
  // and the fraction loses its trailing zeros.
  EXPECT_EQ(local.Text(kIsoDate, TimeSpan::Hours(-3.5)), "2026-03-07T21:05:09.12-03:30");
}
