// Durations and moments as the screens show them.
#pragma once

#include "game/core/time/network_clock.h"
#include "game/core/util/join.h"

namespace game {

namespace VelmUtil {

struct MinuteSecond {
  int minute = 0, second = 0;
  friend bool operator==(MinuteSecond, MinuteSecond) = default;
};
MinuteSecond ConvertSecondToMinuteSeconds(int seconds);
std::array<int, 2> ConvertSecondToMinute(int seconds);
std::array<int, 2> ConvertMinuteToHourMinute(int minutes);
// Whole days, hours and minutes; a negative value stays in the seconds.
std::array<int, 3> ConvertSecondToFullOption(int seconds);
// "07", "12"
std::pair<std::string, std::string> GetStringMinuteSeconds(int minute, int second);
inline std::pair<std::string, std::string> GetStringMinuteSeconds(MinuteSecond times) {
  return GetStringMinuteSeconds(times.minute, times.second);
}
// Until a minute after the day's midnight, as the countdowns of daily offers have it. After a flight west
// the account's day, AccountDay(), and the server's, Reports::Today(), end later than today.
int GetSecondsToEndDay(DateTime day = TimeFromToGoogle::Instance()->Today());
std::string GetPackNameByIndex(int packIndex);

}  // namespace VelmUtil

namespace TimeExtension {

std::string Days(int days);  // "3 day(s)"

// "3 day(s)" above a day, else "05h 07m".
std::string ConvertSecondToDHMString(double seconds);
std::string ConvertMilisecondToDHMString(int64_t milliseconds);
std::string ConvertSecondToDayStringOnly(int seconds);
std::string ConvertMilisecondToMSString(int64_t milliseconds);  // "05m : 07s"
std::string ConvertSecondToMS(int seconds);                     // "05 : 07"
std::string GetHMToEndDay(DateTime day = TimeFromToGoogle::Instance()->Today());
std::string GetDHMToEndMonth(DateTime day = TimeFromToGoogle::Instance()->Today());
std::string GetDHMToEndWeek(DateTime day = TimeFromToGoogle::Instance()->Today());

// Unix time in milliseconds.
int64_t GetUnixTimeCurrent();
DateTime UnixUtcTimeToLocalTime(int64_t utcTime);
std::string ConvertToLocalTimeByFormat(int64_t utcTime);  // "Yesterday 09:05 PM"
std::string GetDayString(DateTime localTime);             // "Today", "Yesterday" or "2026/3/7"
std::string GetLocalTimeByFormat(const std::string& format);
int GetTimezoneOffset();  // whole hours

}  // namespace TimeExtension

// Short forms under the names of the chapter mode's screens.
namespace QUtil {
using game::JoinString;
using VelmUtil::ConvertSecondToMinute;
}  // namespace QUtil

}  // namespace game
