/*
 * Times a tick of 10,000 routines that wait for a far-off moment against a tick of as many that
 * wake every time, and returns the best of five rounds of each.
 */
#include "bench/bench.h"
#include "engine/time/clock.h"
#include "engine/time/routine.h"

using namespace engine;

namespace {
constexpr int kMany = 10'000;

struct Crowd {
  Clock clock{Clock::Manual()};
  Routines routines;
  void Tick() {
    clock.Advance();
    routines.Tick();
  }
};
Routine Sleeps() { co_await Seconds(1e6f); }
Routine Wakes() {
  while (true) co_await NextTick();
}
}  // namespace

// A sleeping crowd must cost next to nothing.
BENCH(SleepingRoutines, 0.01) {
  double asleep = 1e9, awake = 1e9;
  for (int round = 0; round < 5; ++round) {
    {
      // The inner block ends the sleeping crowd before the waking one is built, so the two never
      // share memory or time.
      Crowd crowd;
      for (int i = 0; i < kMany; ++i) crowd.routines.Start(Sleeps(), nullptr, Lasts::Program);
      asleep = std::min(asleep, bench::TimeOf([&] { crowd.Tick(); }));
    }
    Crowd crowd;
    for (int i = 0; i < kMany; ++i) crowd.routines.Start(Wakes(), nullptr, Lasts::Program);
    awake = std::min(awake, bench::TimeOf([&] { crowd.Tick(); }));
  }
  return asleep / awake;
}
