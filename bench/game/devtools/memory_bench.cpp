// How much memory the game takes at home, after a look into dialogs and in a battle, and what stays on the
// heap from round to round through all scenes, once the first rounds have filled the caches.
#include <malloc.h>

#include "bench/bench.h"
#include "bench/game/devtools/timed_game.h"
#include "game/devtools/stage_flight.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {
namespace {

double HeapKilobytes() {
  const auto heap = mallinfo2();
  return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e3;
}

void GoThroughAllScenes(TimedGame& timed) {
  using enum SceneName;
  timed.game.random = timed.game.showRandom = engine::Random(1);  // the same skills, so no new templates
  for (const SceneName menu : {Home, NEW_SelectLevel, Upgrade, PvP_Room}) timed.Enter(menu), timed.Seconds(1);

  timed.game.Load("TestArena");
  if (!timed.Until([] { return KtSceneSystem::IsScene(NEW_Gameplay_PvP); }, 60))
    throw std::runtime_error("no match begins");
  timed.Seconds(15);
  pvp::PvPWSExtension::ForceLeftRoom("the round goes on");
  timed.Seconds(5);

  for (const GamePlayMode mode : {GamePlayMode::Chapter, GamePlayMode::Campaign, GamePlayMode::BombMaster}) {
    StageFlight& flight = StageFlight::Begin({.mode = mode, .pilot = PilotKind::immortal});
    timed.Enter(mode == GamePlayMode::BombMaster ? NEW_Gameplay_SubGameMode : NEW_Gameplay);
    timed.Seconds(15);
    Destroy(*flight.object);
  }
  for (const SceneName start : {ClearScene, NEW_Init, NEW_Login, LoadStart}) {
    timed.game.Load(std::string(engine::NameOf(start)));
    timed.Seconds(2);
  }
  timed.Enter(Home);
  timed.Seconds(1);
  timed.costs.clear();
}

// Megabytes on the heap. Without a graphics card the driver keeps its textures there too, as a phone does.
BENCH(MemoryInUse, 165) {
  TimedGame timed;
  double most = 0;
  const auto look = [&](const char* where) {
    for (int i = 0; i < 40; ++i) engine::Screen::Get().Pixels(), timed.Tick();
    const double megabytes = HeapKilobytes() / 1e3;
    std::printf("  %s: %.0f MB\n", where, megabytes);
    most = std::max(most, megabytes);
  };
  engine::Screen::Get().Pixels();  // from now on pictures are loaded
  timed.Enter(SceneName::Home);
  look("home");
  for (const char* dialog : {"battlePass", "spinPopUp", "7DaysLogin", "newbiePopUp", "DialogMysticShop",
                             "chestOpen", "christmasPopUp", "dailyQuestPopUp"}) {
    CanvasPopup::instance()->ShowSample(dialog);
    timed.Seconds(1);
    engine::Screen::Get().Pixels();
    BackSystem::Instance()->CloseAllPopup();
    timed.Seconds(0.5f);
  }
  timed.Seconds(20);  // so long their pictures are kept
  look("home after dialogs");
  StageFlight::Begin({.mode = GamePlayMode::Campaign, .level = 30, .pilot = PilotKind::immortal});
  timed.Enter(SceneName::NEW_Gameplay);
  timed.Seconds(30);
  look("battle");
  return most;
}

// Kilobytes a round. The least of five rounds counts, since what a round holds at its end varies. Some 20
// are no leak: the last frames that the stand-in heard and the last analytics reports fill up to their
// bounds.
BENCH(MemoryGrowth, 50) {
  constexpr int kRounds = 20, kTaken = 5;
  TimedGame timed;
  std::vector<double> heap;
  for (int round = 0; round < kRounds; ++round) GoThroughAllScenes(timed), heap.push_back(HeapKilobytes());
  std::printf("  kilobytes after each round:");
  for (const double kilobytes : heap) std::printf(" %.0f", kilobytes);
  std::puts("");
  const auto leastFrom = [&](int round) { return std::ranges::min(std::span(heap).subspan(round, kTaken)); };
  return (leastFrom(kRounds - kTaken) - leastFrom(kTaken)) / (kRounds - 2 * kTaken);
}

}  // namespace
}  // namespace game
