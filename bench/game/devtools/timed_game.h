// The whole game, online with the rich account, and the processor time of each of its ticks.
#pragma once

#include <ctime>

#include "engine/asset/downloads.h"
#include "engine/text/texts.h"
#include "game/app/loading.h"
#include "game/devtools/rich/rich_account.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {

class TimedGame {
 public:
  TestFolder device{"timed"};
  TestServer server;
  engine::Game game{{.data = device.path}};
  std::vector<float> costs;  // milliseconds of this thread; 0 for a tick that loads a scene

  explicit TimedGame(const std::string& language = "en") {
    server.Join();
    StartWholeApp(game);
    engine::Texts::Get().SetLanguage(language);
    if (!GoOnline()) throw std::runtime_error("the login fails");
    RichShare::GiveAll();
    for (const char* world : {"Chapter2", "Chapter3", "Chapter4"})
      engine::Downloads::Made().Set(world, {.bytes = 0});
    game.scenes.loaded.Add(&game, [this](const std::string&) { arrival = game.clock.tick; });
  }

  void Tick() {
    const bool wasCovered = IsCovered() || IsBehindVersusScreen();
    const double before = ThreadMilliseconds();
    game.Tick();
    const double cost = ThreadMilliseconds() - before;
    const bool loads = wasCovered || game.clock.tick <= arrival + 1;  // a scene starts in the tick after
    costs.push_back(loads ? 0 : cost);
  }
  // False if it did not come true within these seconds.
  template <class Condition>
  bool Until(Condition condition, float seconds) {
    for (long ticks = std::lround(seconds * 60); ticks > 0 && !condition(); --ticks) Tick();
    return condition();
  }
  void Seconds(float seconds) {
    Until([] { return false; }, seconds);
  }
  // Behind the loading screen, as a player gets there.
  void Enter(SceneName scene) {
    WaitScene::Instance()->LoadScene(scene, IsBattle(engine::NameOf(scene)));
    if (!Until([] { return !IsCovered(); }, 10)) throw std::runtime_error("the loading screen stays");
  }

 private:
  static bool IsCovered() { return WaitScene::Exists() && WaitScene::Instance()->loading->IsShown(); }
  // An arena battle has no loading screen: it loads behind this one, before the match starts.
  static bool IsBehindVersusScreen() {
    return KtSceneSystem::IsScene(SceneName::NEW_Gameplay_PvP) && Driver::Find("pvpDetailWaiting");
  }
  static double ThreadMilliseconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return now.tv_sec * 1e3 + now.tv_nsec / 1e6;
  }

  int64_t arrival = 0;
};

}  // namespace game
