// What a picture and a tick cost in a minute of the chapter's first level, flown by the pilot. These are
// counts, not times: the same on every machine.
#include <cstdio>
#include <cstdlib>

#include "bench/bench.h"
#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/touch.h"
#include "game/app/kept.h"

namespace {
thread_local int64_t allocations = 0;
}

void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace game {
namespace {

using namespace engine;

struct FrameCosts {
  double overdraw = 0, calls = 0, allocations = 0;  // averages
};

FrameCosts PlayMinute() {
  constexpr int kArrivalTicks = 5 * 60, kTicks = 60 * 60;
  Game game({.seed = 1, .level = 1});
  const Screen& screen = game.Add<Screen>();
  game.Add<Collisions>();
  game.Add<Touches>();
  PrepareApp(game);
  game.Load("TestPilot");
  game.Run(kArrivalTicks);
  FrameCosts sum;
  for (int i = 0; i < kTicks; ++i) {
    const int64_t before = allocations;
    game.Tick();
    sum.allocations += allocations - before;
    sum.overdraw += screen.Overdraw();
    sum.calls += screen.counts.calls;
  }
  return {sum.overdraw / kTicks, sum.calls / kTicks, sum.allocations / kTicks};
}

const FrameCosts& PilotedMinute() {
  static const FrameCosts costs = PlayMinute();
  return costs;
}

BENCH(BattleOverdraw, 4) { return PilotedMinute().overdraw; }
BENCH(BattleDrawCalls, 25) { return PilotedMinute().calls; }
BENCH(BattleAllocations, 30) { return PilotedMinute().allocations; }

}  // namespace
}  // namespace game
