// What a picture and a tick cost in the first minute of the chapter's first level and in a late one, flown by
// the pilot. These are counts, not times: the same on every machine.
#include <cstdio>
#include <cstdlib>

#include "bench/bench.h"
#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/touch.h"
#include "game/app/kept.h"
#include "game/devtools/stage_flight.h"
#include "game/state/chapter/chapter_saving_manager.h"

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

// A run as the pilot brings it to its thirteenth minute.
chapter::PlayingSaveData LateRun() {
  using Levels = OrderedMap<std::string, int>;
  return {
      .levelPlaying = 1,
      .playingTurnIndex = 12,
      .inGameLevel = 37,
      .expSaving = 45'296,
      .hp = 160,
      .dictAllUsingActiveSkills = Levels{{"HitechGun", 5},
                                         {"MiniRocket", 6},
                                         {"HeavyCannon", 5},
                                         {"ExtremeRay", 5},
                                         {"DroneBulwark", 5},
                                         {"DroneHalo", 6}},
      .dictPassiveSkills = Levels{{"TargetingLens", 3}, {"Nanobots", 3}, {"VitalSuit", 3}, {"PowerCell", 3}}};
}

FrameCosts PlayMinute(const chapter::PlayingSaveData& from) {
  constexpr int kArrivalTicks = 5 * 60, kTicks = 60 * 60;
  // So many are made by a tick that reads a template or a skeleton. A run that came to its thirteenth minute
  // has read them long ago, but one that begins there has not.
  constexpr int kReading = 1000;
  Game game({.seed = 1});
  const Screen& screen = game.Add<Screen>();
  game.Add<Collisions>();
  game.Add<Touches>();
  PrepareApp(game);
  game.Load("Empty");
  game.Tick();
  chapter::ChapterSavingManager::SetPlayingData(from);
  StageFlight::Begin({.mode = GamePlayMode::Chapter, .pilot = PilotKind::immortal});
  game.Run(kArrivalTicks);
  FrameCosts sum;
  for (int i = 0; i < kTicks; ++i) {
    const int64_t before = allocations;
    game.Tick();
    const int64_t made = allocations - before;
    if (made < kReading) sum.allocations += made;
    sum.overdraw += screen.Overdraw();
    sum.calls += screen.counts.calls;
  }
  return {sum.overdraw / kTicks, sum.calls / kTicks, sum.allocations / kTicks};
}

const FrameCosts& FirstMinute() {
  static const FrameCosts costs = PlayMinute({});
  return costs;
}
const FrameCosts& LateMinute() {
  static const FrameCosts costs = PlayMinute(LateRun());
  return costs;
}

BENCH(BattleOverdraw, 4) { return FirstMinute().overdraw; }
BENCH(BattleDrawCalls, 25) { return FirstMinute().calls; }
BENCH(BattleAllocations, 30) { return FirstMinute().allocations; }
BENCH(LateOverdraw, 4.5) { return LateMinute().overdraw; }
BENCH(LateDrawCalls, 27) { return LateMinute().calls; }
BENCH(LateAllocations, 30) { return LateMinute().allocations; }

}  // namespace
}  // namespace game
