// The whole game without a window, played by buttons and the pilot.
#pragma once

#include <gtest/gtest.h>

#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/button.h"
#include "engine/ui/touch.h"
#include "engine/value/format.h"
#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/app/kept.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/state/progress/stages/tutorial_manager.h"
#include "tests/game/driver.h"

namespace game {

class PilotedGame {
 public:
  engine::Game game;
  Driver ui{game};

  explicit PilotedGame(int level = 1, uint64_t seed = 1) : game({.seed = seed, .level = level}) {
    game.Add<engine::Screen>().safeTop = 88;  // a notch
    game.Add<engine::Collisions>();
    game.Add<engine::Touches>();
    PrepareApp(game);
    progress::TutorialManager::SetTutTemp(
        progress::TutMode::Move);  // no pilot waits for a lesson in steering
    game.Load("Home");
    Seconds(1);
  }

  void Seconds(float seconds) { game.Run(static_cast<int>(seconds * 60)); }
  // False if it did not come true within these seconds.
  template <class Condition>
  bool Until(Condition condition, float seconds) {
    for (int i = 0; i < static_cast<int>(seconds * 60) && !condition(); ++i) game.Tick();
    return condition();
  }
  bool IsIn(const char* scene) const { return game.scenes.ActiveName() == scene; }

  void StartBattle() {
    ui.Tap("Play/Button");
    GameManager::Instance()->LevelPlay = game.options.level;  // also one that the home screen keeps locked
    ASSERT_TRUE(Until([this] { return IsIn("NEW_Gameplay"); }, 10));
    pilot = engine::Templates::Get().Build("pilot", engine::Json::Parse(R"({"Pilot": {}})"));
    Clone(*pilot);
  }
  // Whatever the summary says, home again.
  void GoHome() {
    const auto next = [] {
      const engine::SceneObject* summary = engine::Objects().FindByName("Next");
      return summary && summary->GetBelow<engine::Button>()->Answers();
    };
    ASSERT_TRUE(Until(next, 20)) << "no summary";
    ui.Picture(Run().State == GameplayState::Win ? "victory" : "defeat");
    ui.Tap("Next");
    ASSERT_TRUE(Until([this] { return IsIn("Home"); }, 10));
    Seconds(1.5f);
    // A new adventure level is celebrated first, then what a passed chapter has opened.
    for (const char* dialog : {"DialogLevelReward", "ChapterUnlocked"}) {
      if (Until([=] { return Driver::Find(dialog) && !BackSystem::Instance()->isLock(); }, 2)) ui.Back();
    }
  }
  void LoseNow() {
    Ship()->TakeHit(1e6f);
    Seconds(2);
    ui.WaitFor("GiveUp", 15);  // an offer may come first
    ui.Picture("save_me");
    ui.Tap("GiveUp");
  }
  ChapterGameplayManager& Run() const { return *ChapterGameplayManager::Instance(); }

  // A line that is the same for the same run.
  std::string Digest() const {
    const Vec3 at = ShipPosition();
    return engine::Format("{0} s, {1} kills, {2} experience, {3} gold, health {4}, ship at {5} {6}, next {7}",
                          Run().Time, Run().EnemyKilled, Run().Exp, Run().Gold, ShipPowers()->HealthCurrent(),
                          at.x, at.y, engine::App().random.Bits());
  }

 private:
  std::unique_ptr<engine::SceneObject> pilot;
};

}  // namespace game
