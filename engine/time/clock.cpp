/*
 * Counts game time in ticks and takes calendar, boot and sleep time from the system, or from
 * `manual` if that is set. Advance moves the counters; the other methods work out their values
 * when asked. Sleep is the gap between a clock that counts it and one that does not.
 */
#include "engine/time/clock.h"

#include <chrono>
#include <ctime>

namespace engine {
namespace {
double Steady() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
TimeSpan WithSleep() {
  std::timespec boot{};
  clock_gettime(CLOCK_BOOTTIME, &boot);
  return {boot.tv_sec * TimeSpan::kSecond + boot.tv_nsec / 100};
}
}  // namespace

Clock::Clock(std::optional<Manual> manual) : manual(manual), started(Steady()), sleptBefore(Slept()) {}

void Clock::Advance() {
  ++tick;
  delta = kTick * std::max(0.f, scale.Now());
  time += delta;
  // A manual clock divides the count instead of adding up fractions, so no rounding error gathers:
  // tick 90 gives 1.5.
  realTime = manual ? tick / 60. : Steady() - started;
}

DateTime Clock::Utc() const {
  if (manual) return manual->utc + manual->set + TimeSpan::Seconds(realTime) - putBack;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return DateTime::FromUnix(0) +
         TimeSpan{std::chrono::duration_cast<std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>>(now)
                      .count()} -
         putBack;
}

TimeSpan Clock::SinceBoot() const {
  // Utc() has already taken `putBack` off.
  if (manual) return {(Utc() - manual->set).ticks};
  return WithSleep() - putBack;
}

// The steady clock stands while the device sleeps. It goes on in a slow tick, and in a stopped process.
TimeSpan Clock::Slept() const { return manual ? manual->slept : WithSleep() - TimeSpan::Seconds(Steady()); }

// Each call moves the mark: with 5 s slept at the last call and 65 s now, it gives 60 s.
TimeSpan Clock::TakeSleep() {
  const TimeSpan before = std::exchange(sleptBefore, Slept());
  return sleptBefore - before;
}

TimeSpan Clock::UtcOffset() const {
  if (manual) return manual->zone;
  const std::time_t now = Utc().ToUnix();
  std::tm local{};
  localtime_r(&now, &local);
  return {local.tm_gmtoff * TimeSpan::kSecond};
}

}  // namespace engine
