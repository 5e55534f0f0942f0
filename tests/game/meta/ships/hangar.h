// The hangar against the stand-in, played by touch, on an account that has passed stage 3.
//
//   TEST_F(Hangar, EquipsAnItem) {
//     server.Give("gold", 5000);
//     Enter(ships::Tab::Inventory);
//     const auto slow = MakeLineBad();   if wanted: replies are dropped, doubled and delayed
//     ui.Tap("...");
//     LogInAgain();                      on a good line; then game and server must agree
//   }
#pragma once

#include "game/app/loading.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/state/progress/level_data_runtime.h"
#include "tests/game/driver.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {

struct Hangar : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};

  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    PassStages(3);
  }

  void PassStages(int last) {
    server.PassStages(last);
    progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  }
  void Enter(ships::Tab tab = ships::Tab::Spaceship, ShipIndex ship = {}) {
    ships::UpgradeSceneManager& entry = ships::UpgradeSceneManager::Get();
    entry.Set(ship);
    entry.Tab = tab;
    game->Load("Upgrade");
    ASSERT_TRUE(ui.Until([&] { return !entry.OverrideShipIndex; }, 10));
    ui.Seconds(0.6f);
  }
  static ships::UpgradeSceneController& Scene() { return *ships::UpgradeSceneController::Instance(); }

  [[nodiscard]] NetworkTrouble MakeLineBad() {
    server.Behave({.seconds = 0.05f, .drop = 0.2f, .twice = 0.3f, .late = 0.3f});
    return {};
  }
  void LogInAgain() {
    server.Behave({});
    GoOffline();
    ASSERT_TRUE(GoOnline());
    ASSERT_TRUE(Settle());
  }
};

}  // namespace game
