// What a picture costs in processor time where there is no graphics card: milliseconds over all cores. Eight
// free cores paint 60 pictures a second at 80 of them, and 55 at 90.
#include "bench/bench.h"
#include "bench/game/devtools/timed_game.h"
#include "game/devtools/stage_flight.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {
namespace {

double ProcessMilliseconds() {
  timespec now;
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
  return now.tv_sec * 1e3 + now.tv_nsec / 1e6;
}

// The least of so many pictures, or their median, as in a battle they differ. One is taken every `ticks`.
enum class Taken { Least, Median };
double PaintingCost(TimedGame& timed, const char* what, int pictures, int ticks, Taken taken) {
  std::vector<double> costs;
  for (int i = 0; i < pictures; ++i) {
    for (int tick = 0; tick < ticks; ++tick) timed.Tick();
    const double before = ProcessMilliseconds();
    engine::Screen::Get().Pixels();
    costs.push_back(ProcessMilliseconds() - before);
  }
  std::ranges::sort(costs);
  const double cost = taken == Taken::Least ? costs.front() : costs[costs.size() / 2];
  std::printf("  %s: %.0f ms, overdraw %.1f, %d calls\n", what, cost, engine::Screen::Get().Overdraw(),
              engine::Screen::Get().counts.calls);
  return cost;
}

BENCH(PaintingMenus, 90) {
  TimedGame timed;
  double worst = 0;
  // The first home is the chapter's, the second the fleet's.
  for (const SceneName menu : {SceneName::Home, SceneName::NEW_SelectLevel, SceneName::Upgrade,
                               SceneName::Home, SceneName::PvP_Room}) {
    timed.Enter(menu);
    timed.Seconds(3);
    BackSystem::Instance()->CloseAllPopup();  // what has opened by itself
    timed.Seconds(1);
    worst =
        std::max(worst, PaintingCost(timed, std::string(engine::NameOf(menu)).c_str(), 40, 5, Taken::Least));
  }
  timed.Enter(SceneName::Home);
  for (const auto& [dialog, what] : {std::pair("dailyQuestPopUp", "a dialog that fills the screen"),
                                     std::pair("dialogconfirm", "a small dialog over the home")}) {
    BackSystem::Instance()->CloseAllPopup();
    timed.Seconds(1);
    CanvasPopup::instance()->ShowSample(dialog);
    timed.Seconds(3);
    worst = std::max(worst, PaintingCost(timed, what, 40, 5, Taken::Least));
  }
  return worst;
}

BENCH(PaintingBattle, 90) {
  TimedGame timed;
  timed.Enter(SceneName::Home);
  StageFlight::Begin({.mode = GamePlayMode::Chapter, .pilot = PilotKind::immortal});
  timed.Enter(SceneName::NEW_Gameplay);
  timed.Seconds(5);
  return PaintingCost(timed, "battle", 60, 60, Taken::Median);
}

}  // namespace
}  // namespace game
