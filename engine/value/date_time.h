// Calendar time in steps of 100 nanoseconds since the first day of year 1.
//
// Patterns for text: yyyy yy MMMM MMM MM M dddd ddd dd d HH H hh h mm m ss s fff (up to 7 fraction digits),
// FFF (the same without closing zeros, and without the point if there are none), tt (AM or PM), K (Z, +07:00
// or nothing). 'Quoted' letters and all other signs stand for themselves. Names of months and days are
// English.
#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct TimeSpan {
  int64_t ticks = 0;  // of 100 ns

  static constexpr int64_t kSecond = 10'000'000, kMinute = 60 * kSecond, kHour = 60 * kMinute,
                           kDay = 24 * kHour;

  static constexpr TimeSpan Days(double n) { return {static_cast<int64_t>(n * kDay)}; }
  static constexpr TimeSpan Hours(double n) { return {static_cast<int64_t>(n * kHour)}; }
  static constexpr TimeSpan Minutes(double n) { return {static_cast<int64_t>(n * kMinute)}; }
  static constexpr TimeSpan Seconds(double n) { return {static_cast<int64_t>(n * kSecond)}; }

  // Parts of the whole, as on a clock: 1.5 hours has 1 hour and 30 minutes.
  constexpr int Day() const { return static_cast<int>(ticks / kDay); }
  constexpr int Hour() const { return static_cast<int>(ticks / kHour % 24); }
  constexpr int Minute() const { return static_cast<int>(ticks / kMinute % 60); }
  constexpr int Second() const { return static_cast<int>(ticks / kSecond % 60); }
  constexpr int Millisecond() const { return static_cast<int>(ticks / 10'000 % 1000); }
  constexpr double TotalDays() const { return double(ticks) / kDay; }
  constexpr double TotalHours() const { return double(ticks) / kHour; }
  constexpr double TotalMinutes() const { return double(ticks) / kMinute; }
  constexpr double TotalSeconds() const { return double(ticks) / kSecond; }

  // Parts of the whole: d, dd, h, hh, m, mm, s, ss, fff. The sign is left out.
  std::string Text(std::string_view pattern = "d.hh:mm:ss") const;

  friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
  friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
  friend constexpr TimeSpan operator-(TimeSpan a) { return {-a.ticks}; }
  friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
};

constexpr std::string_view kIsoDate = "yyyy-MM-dd'T'HH:mm:ss.FFFFFFFK";
constexpr std::string_view kHttpDate = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";

struct DateTime {
  int64_t ticks = 0;
  enum class Zone : uint8_t { Unspecified, Utc, Local } zone = Zone::Unspecified;

  // Out-of-range parts carry over: month 13 is January of the next year.
  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                     Zone zone = Zone::Unspecified);
  static DateTime FromUnix(int64_t seconds) {
    return {(seconds + kUnixSeconds) * TimeSpan::kSecond, Zone::Utc};
  }
  int64_t ToUnix() const { return ticks / TimeSpan::kSecond - kUnixSeconds; }

  int Year() const;
  int Month() const;  // 1 to 12
  int Day() const;    // 1 to 31
  int DayOfYear() const;
  int DayOfWeek() const { return static_cast<int>((ticks / TimeSpan::kDay + 1) % 7); }  // Sunday is 0
  int Hour() const { return Clock().Hour(); }
  int Minute() const { return Clock().Minute(); }
  int Second() const { return Clock().Second(); }
  int Millisecond() const { return Clock().Millisecond(); }
  TimeSpan Clock() const { return {ticks % TimeSpan::kDay}; }  // since midnight
  DateTime Date() const { return {ticks - ticks % TimeSpan::kDay, zone}; }
  DateTime AddMonths(int months) const;  // the day is kept, or is the month's last
  static int DaysIn(int year, int month);

  // `ahead` is the UTC offset that the pattern K writes for a local time.
  std::string Text(std::string_view pattern = kIsoDate, TimeSpan ahead = {}) const;
  // The text must match the whole pattern and be a valid date. With an offset or Z it is converted to UTC.
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern = kIsoDate);

  friend constexpr DateTime operator+(DateTime a, TimeSpan b) { return {a.ticks + b.ticks, a.zone}; }
  friend constexpr DateTime operator-(DateTime a, TimeSpan b) { return {a.ticks - b.ticks, a.zone}; }
  friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return {a.ticks - b.ticks}; }
  friend constexpr auto operator<=>(DateTime a, DateTime b) { return a.ticks <=> b.ticks; }
  friend constexpr bool operator==(DateTime a, DateTime b) { return a.ticks == b.ticks; }

 private:
  static constexpr int64_t kUnixSeconds = 62'135'596'800;  // from year 1 to 1970
};

}  // namespace engine
