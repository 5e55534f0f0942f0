// Time in a game. A tick is 1/60 s however fast the screen is.
#pragma once

#include "engine/event/service.h"
#include "engine/event/token.h"
#include "engine/value/date_time.h"

namespace engine {

class Clock : public Service<Clock> {
 public:
  static constexpr float kTick = 1.f / 60;

  // A manual clock counts ticks only, calendar and zone included, so that a run repeats exactly.
  struct Manual {
    DateTime utc = DateTime::Of(2026, 1, 5, 12);
    TimeSpan zone;   // local time minus UTC
    TimeSpan set;    // how far the player has put the date ahead
    TimeSpan slept;  // of the time that has passed
    void Sleep(TimeSpan span) { utc = utc + span, slept = slept + span; }
  };
  explicit Clock(std::optional<Manual> manual);

  int64_t tick = 0;     // ticks since the game began
  double time = 0;      // game seconds: they stand in a pause and crawl in slow motion
  double realTime = 0;  // real seconds since the game began
  float delta = 0;      // game seconds of this tick
  LowestSwitch scale{1.f};

  bool Paused() const { return delta == 0; }
  DateTime Utc() const;
  TimeSpan UtcOffset() const;  // local time minus UTC
  DateTime Local() const { return {(Utc() + UtcOffset()).ticks, DateTime::Zone::Local}; }
  // For measuring long waits: it goes on while the device sleeps, when realTime stands, and however the
  // player sets the calendar.
  TimeSpan SinceBoot() const;
  TimeSpan TakeSleep();          // how long the device has slept since this was last asked
  TimeSpan putBack;              // taken off Utc() and SinceBoot(), while the begin of a past sleep is told
  std::optional<Manual> manual;  // tests may move it forward, e.g. past midnight

  void Advance();

 private:
  TimeSpan Slept() const;

  double started;
  TimeSpan sleptBefore;
};

inline Clock& Time() { return Clock::Get(); }

}  // namespace engine
