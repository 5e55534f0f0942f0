/*
 * Keeps the game's clock and derives days and pauses from it. CountFrom stores a start time as an
 * offset from the time since boot, and KnownTime adds that time again. TimeGoogle takes 2 seconds
 * off, and Now shifts the result by the zone. Created starts the clock or the fetch, and Update
 * watches for a new day.
 */
#include "game/core/time/network_clock.h"

#include "engine/net/http.h"
#include "engine/platform/device.h"
#include "engine/text/texts.h"
#include "game/core/constants.h"
#include "game/core/time/time_texts.h"
#include "game/core/util/join.h"

namespace game {

// The time that it knows may be ahead of the server's or behind it, but by less than this.
constexpr TimeSpan kLate = TimeSpan::Seconds(2);

DESCRIBE(TimeFromToGoogle, server, isUsingUnbiasedTime);

TimeFromToGoogle::TimeFromToGoogle() : zone(TimeExtension::GetTimezoneOffset()) {}

void TimeFromToGoogle::Created() {
  engine::App().scenes.Keep(*object);
  isUsingUnbiasedTime ? CountFrom(UtcNow()) : RequestTimeGoogle();
  // Without this, the first Update would compare with an empty date and report a new day.
  today = Today();
}

void TimeFromToGoogle::Update() {
  const DateTime before = std::exchange(today, Today());
  if (today != before) dateChanged.Raise();
}

void TimeFromToGoogle::RequestTimeGoogle() {
  if (isUsingUnbiasedTime || server.empty()) return;
  // Only one fetch may run, or two answers would set the clock one after the other.
  fetching.Stop();
  fetching = Run(Fetch());
}

// Asks every 5 seconds until a date has come.
engine::Routine TimeFromToGoogle::Fetch() {
  constexpr float kLimit = 4;
  while (true) {
    if (engine::Device::Get().Online()) {
      const TimeSpan asked = engine::Time().SinceBoot();
      const engine::HttpCall call = engine::Send({.url = server, .timeLimit = kLimit});
      co_await call;
      const TimeSpan underway = engine::Time().SinceBoot() - asked;
      // A call limited to 4 seconds that took more than 5 was held up on the way, so its date may
      // be old by an unknown time. It is dropped, and the loop asks again.
      const bool hasSlept = underway > TimeSpan::Seconds(kLimit + 1);
      const std::string* header = hasSlept ? nullptr : call->headers.Find("date");
      if (const auto date = header ? DateTime::Parse(*header, engine::kHttpDate) : std::nullopt) {
        // The header's time lacks the part of a second, and the way here. So a clock that may be right is
        // kept. One that was set before is more likely right: it may differ by as much as all of that.
        const DateTime known = KnownTime();
        // If the answer took 1 second, a clock set before is kept when it is less than 2 + 1 + 1 =
        // 4 seconds ahead of the header; the device's own only below 2. A clock behind the header
        // is replaced in both cases.
        const TimeSpan most = hasTimeGoogle ? kLate + underway + TimeSpan::Seconds(1) : kLate;
        const bool agrees = known >= *date && known < *date + most;
        // Even if the known time is kept, CountFrom makes it count as the network's and ends its
        // dependence on the device's clock.
        co_return CountFrom(agrees ? known : *date);
      }
    }
    co_await engine::Seconds(5);
  }
}

void TimeFromToGoogle::CountFrom(DateTime utc) {
  // At 40 seconds since boot, a time of 1000 seconds gives 960; at 100 since boot, KnownTime
  // returns 1060, whatever the device's clock was set to meanwhile.
  ahead = TimeSpan{utc.ticks} - engine::Time().SinceBoot();
  hasTimeGoogle = true;
}

DateTime TimeFromToGoogle::KnownTime() const {
  return hasTimeGoogle ? DateTime{ahead.ticks, DateTime::Zone::Utc} + engine::Time().SinceBoot() : UtcNow();
}

DateTime TimeFromToGoogle::TimeGoogle() const { return KnownTime() - kLate; }

DateTime TimeFromToGoogle::Now() const {
  return {(TimeGoogle() + TimeSpan::Hours(zone)).ticks, DateTime::Zone::Local};
}

bool TimeFromToGoogle::GoesOn(DateTime day) const {
  return day == Today() || day == Today() + TimeSpan::Days(1);
}

// The first kLate undoes the delay in TimeGoogle, the second allows for a known time that is
// behind the server's. At a known 23:59:59 Now() is 23:59:57, and this gives the next day.
DateTime TimeFromToGoogle::ServersToday() const { return (Now() + kLate + kLate).Date(); }

TimeSpan TimeFromToGoogle::Since(std::optional<DateTime> moment) const {
  return moment ? std::max(TimeGoogle() - *moment, TimeSpan()) : TimeSpan();
}
int TimeFromToGoogle::PauseLeft(int seconds, std::optional<DateTime> began) const {
  // A begin may be up to 2 seconds ahead, because TimeGoogle is late by that much; then the whole
  // pause is left. Of 60 seconds begun 20.5 seconds ago, 39 are left, as the fraction is cut off.
  if (!began || *began > TimeGoogle() + kLate) return 0;
  return static_cast<int>(std::max(TimeSpan::Seconds(seconds) - Since(began), TimeSpan()).TotalSeconds());
}
int TimeFromToGoogle::PauseLeftUntil(std::optional<DateTime> end, int seconds) const {
  // An end too far ahead becomes a begin in the future, which PauseLeft takes as over: 60 seconds
  // that end in 100 would begin in 40, so 0 are left.
  return end ? PauseLeft(seconds, *end - TimeSpan::Seconds(seconds)) : 0;
}

bool TimeFromToGoogle::isUsingUbbiasedTime(DateTime networkTime, DateTime unbiasedTime) {
  return std::abs((networkTime - unbiasedTime).ticks) <= TimeSpan::kMinute;
}

int64_t TimeFromToGoogle::NowToUnixTime() {
  static engine::Scoped<int64_t> last(engine::Scope::App);
  // If the last value was 500 and the clock has gone back to 300, the result is 501.
  return *last = std::max(engine::Time().Local().ticks, *last) + 1;
}

DateTime TimeFromToGoogle::ConvertStringToDateTime(const std::string& text) {
  const std::optional<DateTime> date = DateTime::Parse(text, Const::timeParseFormat);
  if (!date) throw std::invalid_argument("'" + text + "' is no date like 20260131235959");
  return *date;
}

std::string TimeFromToGoogle::GetAgoTimeMHD(TimeSpan span) {
  const int64_t minutes = span.ticks / TimeSpan::kMinute;
  if (minutes < 60) return engine::Texts::Of("time-ago-minutes", span.Minute());
  if (minutes < 1440) return engine::Texts::Of("time-ago-hours", span.Hour());
  return engine::Texts::Of(span.Day() == 1 ? "time-ago-day" : "time-ago-days", span.Day());
}

}  // namespace game
