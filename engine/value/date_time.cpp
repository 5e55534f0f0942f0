/*
 * Converts between ticks and calendar parts with the calendar of std::chrono. Civil turns ticks
 * into year, month and day, DayNumber turns those into days since the first day of year 1, and
 * both shift by kDaysToUnix because chrono counts from 1970. Only whole days pass through chrono;
 * the time of day is plain arithmetic on ticks.
 */
#include "engine/value/date_time.h"

#include <chrono>

namespace engine {
namespace {

using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr int kDaysToUnix = 719'162;  // from year 1 to 1970

year_month_day Civil(DateTime date) {
  return year_month_day(sys_days(std::chrono::days(date.ticks / TimeSpan::kDay - kDaysToUnix)));
}
int64_t DayNumber(int year, int month, int day) {
  year += (month - 1) / 12;
  month = (month - 1) % 12;
  // C++ division cuts toward zero: month 0 leaves -1 here, which becomes December of the year
  // before.
  if (month < 0) month += 12, --year;
  const sys_days first = std::chrono::year(year) / std::chrono::month(month + 1) / 1;
  return first.time_since_epoch().count() + day - 1 + kDaysToUnix;
}

}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second, Zone zone) {
  return {DayNumber(year, month, day) * TimeSpan::kDay + hour * TimeSpan::kHour + minute * TimeSpan::kMinute +
              second * TimeSpan::kSecond,
          zone};
}
int DateTime::Year() const { return static_cast<int>(Civil(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Civil(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Civil(*this).day())); }
int DateTime::DayOfYear() const {
  return static_cast<int>(ticks / TimeSpan::kDay - DayNumber(Year(), 1, 1)) + 1;
}
int DateTime::DaysIn(int year, int month) {
  return static_cast<int>(DayNumber(year, month + 1, 1) - DayNumber(year, month, 1));
}
DateTime DateTime::AddMonths(int months) const {
  // Months are counted as one number: January 31, 2024 plus 1 gives year 2024, month 2, and the
  // day drops to 29.
  const int all = Year() * 12 + Month() - 1 + months, year = all / 12, month = all % 12 + 1;
  DateTime date = Of(year, month, std::min(Day(), DaysIn(year, month)));
  return {date.ticks + ticks % TimeSpan::kDay, zone};
}

}  // namespace engine
