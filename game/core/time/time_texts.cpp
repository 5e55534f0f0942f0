/*
 * Splits durations into units, counts down to the ends of days, weeks and months, and puts moments
 * into the player's language. The texts in days or hours meet in DaysOrHours, which relies on
 * FromMilliseconds to bring any number into the range of a TimeSpan. The end of a day is measured
 * against TimeFromToGoogle's Now(), while "today", "yesterday" and clock times follow
 * engine::Time(). Unix times here are in milliseconds, and a TimeSpan counts ticks, 10,000 to the
 * millisecond.
 */
#include "game/core/time/time_texts.h"

#include "engine/text/texts.h"
#include "game/core/util/boss_names.h"

namespace game {

using engine::Format, engine::Texts;

// --- Parts of durations ---

VelmUtil::MinuteSecond VelmUtil::ConvertSecondToMinuteSeconds(int seconds) {
  // A negative value counts as under a minute and stays whole: -90 gives {0, -90}, where
  // ConvertSecondToMinute gives {-1, -30}.
  return seconds < 60 ? MinuteSecond{0, seconds} : MinuteSecond{seconds / 60, seconds % 60};
}
std::array<int, 2> VelmUtil::ConvertSecondToMinute(int seconds) { return {seconds / 60, seconds % 60}; }
std::array<int, 2> VelmUtil::ConvertMinuteToHourMinute(int minutes) { return {minutes / 60, minutes % 60}; }

namespace {
// Takes the whole units out of `seconds` and leaves the rest there for the next, smaller unit.
// Zero or less yields 0 and stays as it is.
int TakeWhole(int& seconds, int unit) {
  const int whole = seconds > 0 ? seconds / unit : 0;
  seconds -= whole * unit;
  return whole;
}
std::string TwoDigits(int value) { return (value < 10 ? "0" : "") + std::to_string(value); }
TimeSpan FromMilliseconds(double milliseconds) {
  constexpr double kMost = 1e14;  // any number may come from a server
  // The limit comes before the cast, since a double beyond int64_t has no defined result. At the
  // limit 1e14 * 10,000 is 1e18 ticks, which still fits.
  return {static_cast<int64_t>(std::nearbyint(std::clamp(milliseconds, -kMost, kMost))) * 10'000};
}
}  // namespace

std::array<int, 3> VelmUtil::ConvertSecondToFullOption(int seconds) {
  // The order matters, as each call shortens `seconds`: 3725 gives 1 hour and leaves 125, then 2
  // minutes and leaves 5. Hours have no upper limit, so 90,000 gives {25, 0, 0}.
  const int hours = TakeWhole(seconds, 3600), minutes = TakeWhole(seconds, 60);
  return {hours, minutes, seconds};
}

std::pair<std::string, std::string> VelmUtil::GetStringMinuteSeconds(int minute, int second) {
  return {TwoDigits(minute), TwoDigits(second)};
}

int VelmUtil::GetSecondsToEndDay(DateTime day) {
  // `day` has to be a midnight; a time of day in it would move the end by as much.
  const DateTime end = day + TimeSpan::Days(1) + TimeSpan::Minutes(1);
  // Rounded up, so that 0.2 s left still counts as 1 and the countdown doesn't reach 0 early.
  return static_cast<int>(std::ceil((end - TimeFromToGoogle::Instance()->Now()).TotalSeconds()));
}

std::string VelmUtil::GetPackNameByIndex(int packIndex) {
  // The position is the pack's index, so the order must stay, and the 8 in the check below must
  // follow the length. Other indices give an empty text.
  static constexpr const char* kBosses[] = {"Red Falcon", "Flash Machine", "Spider Queen", "Death Eye",
                                            "Cyber Fly",  "Lycarus",       "Matrix Ray",   "Optobuz"};
  return packIndex >= 0 && packIndex < 8 ? Texts::Of("offers-boss-pack", NameOfBoss(kBosses[packIndex])) : "";
}

// --- Countdowns ---

std::string TimeExtension::Days(int days) { return Texts::Of(days == 1 ? "time-day" : "time-days", days); }

namespace {
std::string DaysOrHours(double milliseconds) {
  const TimeSpan span = FromMilliseconds(milliseconds);
  // Above a day only the whole days are shown and the hours left over are dropped.
  return milliseconds > 86'400'000 ? TimeExtension::Days(span.Day())
                                   : Texts::Of("time-hours-minutes", span.Hour(), span.Minute());
}
}  // namespace

std::string TimeExtension::ConvertSecondToDHMString(double seconds) {
  // NaN is answered here because std::clamp would let it through to the integer cast.
  return std::isnan(seconds) ? "0" : DaysOrHours(seconds * 1000);
}
std::string TimeExtension::ConvertMilisecondToDHMString(int64_t milliseconds) {
  return DaysOrHours(static_cast<double>(milliseconds));
}
std::string TimeExtension::ConvertSecondToDayStringOnly(int seconds) {
  return Days(TimeSpan::Seconds(seconds).Day());
}
std::string TimeExtension::ConvertMilisecondToMSString(int64_t milliseconds) {
  const TimeSpan span = FromMilliseconds(static_cast<double>(milliseconds));
  return Texts::Of("time-minutes-seconds", span.Minute(), span.Second());
}
std::string TimeExtension::ConvertSecondToMS(int seconds) {
  const TimeSpan span = TimeSpan::Seconds(seconds);
  return Format("{0:00} : {1:00}", span.Minute(), span.Second());
}

std::string TimeExtension::GetHMToEndDay(DateTime day) {
  // Ends exactly at the next midnight, without the extra minute of GetSecondsToEndDay.
  const DateTime end = day + TimeSpan::Days(1);
  return ConvertSecondToDHMString((end - TimeFromToGoogle::Instance()->Now()).TotalSeconds());
}
std::string TimeExtension::GetDHMToEndMonth(DateTime day) {
  // Today isn't counted: the 30th of a month with 31 days gives 1. On the last day this is 0, and
  // the hours to midnight are shown instead.
  const int days = DateTime::DaysIn(day.Year(), day.Month()) - day.Day();
  return days < 1 ? GetHMToEndDay(day) : Days(days);
}
std::string TimeExtension::GetDHMToEndWeek(DateTime day) {
  const int days = 7 - day.DayOfWeek();
  // One day is handled apart because 86,400 s isn't more than a day, so DaysOrHours would write it
  // as hours and minutes.
  return days == 1 ? Days(1) : ConvertSecondToDHMString(days * 86'400.);
}

// --- Moments ---

namespace {
DateTime LocalNow() { return engine::Time().Local(); }
DateTime FromUnixMilliseconds(int64_t time) { return DateTime::FromUnix(0) + TimeSpan{time * 10'000}; }
}  // namespace

int64_t TimeExtension::GetUnixTimeCurrent() {
  return (engine::Time().Utc() - DateTime::FromUnix(0)).ticks / 10'000;
}
DateTime TimeExtension::UnixUtcTimeToLocalTime(int64_t utcTime) {
  // The sum is rebuilt from its ticks so that the result is marked as local time.
  return {(FromUnixMilliseconds(utcTime) + engine::Time().UtcOffset()).ticks, DateTime::Zone::Local};
}
std::string TimeExtension::GetDayString(DateTime localTime) {
  // Calendar dates are compared, not spans of 24 hours: at 00:01 a moment two minutes ago is
  // already yesterday. Dates in the future get the plain date.
  const DateTime today = LocalNow().Date();
  if (localTime.Date() == today) return Texts::Of("time-today");
  if (localTime.Date() == today - TimeSpan::Days(1)) return Texts::Of("time-yesterday");
  return Texts::Of("time-date", localTime);
}
std::string TimeExtension::ConvertToLocalTimeByFormat(int64_t utcTime) {
  const DateTime local = UnixUtcTimeToLocalTime(utcTime);
  return JoinString(GetDayString(local), " ", Texts::Of("time-clock", local));
}
std::string TimeExtension::GetLocalTimeByFormat(const std::string& format) {
  // The format goes inside the placeholder: "HH:mm" becomes "{0:HH:mm}".
  return Format("{0:" + format + "}", LocalNow());
}
int TimeExtension::GetTimezoneOffset() { return engine::Time().UtcOffset().Hour(); }

}  // namespace game
