// What a picture costs in processor time where there is no graphics card: milliseconds over all cores. A busy
// machine adds a third, and the limits leave room for it.
#include "bench/bench.h"
#include "bench/game/devtools/timed_game.h"
#include "game/devtools/stage_flight.h"

namespace game {
namespace {

double ProcessMilliseconds() {
  timespec now;
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
  return now.tv_sec * 1e3 + now.tv_nsec / 1e6;
}

// The median of so many pictures, one every `ticks`.
double PaintingCost(TimedGame& timed, const char* what, int pictures, int ticks) {
  std::vector<double> costs;
  for (int i = 0; i < pictures; ++i) {
    for (int tick = 0; tick < ticks; ++tick) timed.Tick();
    const double before = ProcessMilliseconds();
    engine::Screen::Get().Pixels();
    costs.push_back(ProcessMilliseconds() - before);
  }
  std::ranges::sort(costs);
  const double median = costs[costs.size() / 2];
  std::printf("  %s: %.0f ms, overdraw %.1f, %d calls\n", what, median, engine::Screen::Get().Overdraw(),
              engine::Screen::Get().counts.calls);
  return median;
}

BENCH(PaintingMenus, 130) {
  const QuietLog quiet;
  TimedGame timed;
  double worst = 0;
  for (const SceneName menu :
       {SceneName::Home, SceneName::NEW_SelectLevel, SceneName::Upgrade, SceneName::PvP_Room}) {
    timed.Enter(menu);
    timed.Seconds(3);
    worst = std::max(worst, PaintingCost(timed, std::string(engine::NameOf(menu)).c_str(), 15, 5));
  }
  return worst;
}

BENCH(PaintingBattle, 90) {
  const QuietLog quiet;
  TimedGame timed;
  timed.Enter(SceneName::Home);
  StageFlight::Begin({.mode = GamePlayMode::Chapter, .pilot = PilotKind::immortal});
  timed.Enter(SceneName::NEW_Gameplay);
  timed.Seconds(5);
  return PaintingCost(timed, "battle", 60, 60);
}

}  // namespace
}  // namespace game
