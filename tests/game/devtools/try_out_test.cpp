// The try-out of a ship or a drone, from the hangar into a real battle and out of it.
#include "engine/collision/collisions.h"
#include "game/app/game_manager.h"
#include "game/app/kept.h"
#include "game/app/loading.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/progress/pretended_progress.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "tests/game/driver.h"

namespace game {
namespace {

struct TryOut : testing::Test {
  engine::Game game{{.offline = true}};
  Driver ui{game};

  // The screen, collisions and touches are added before PrepareApp and the first Load. Each test
  // then starts from Home after half a second of play and loads Upgrade itself.
  TryOut() {
    game.Add<engine::Screen>(engine::ScreenOptions{});
    game.Add<engine::Collisions>();
    game.Add<engine::Touches>();
    PrepareApp(game);
    game.Load("Home");
    ui.Seconds(0.5f);
  }
};

TEST_F(TryOut, OfADroneFliesItAndLeadsBackToItsTab) {
  progress::PretendMaxLevel(TrialModePlay::NORMAL, 6);
  // A ship other than the player's own is chosen in the hangar, so the last check also shows that
  // this choice did not become the ship in use.
  ships::UpgradeSceneManager::Get().Set(ShipIndex(2));
  game.Load("Upgrade");
  ui.Tap("DroneTab");
  ui.Tap("Drone5");
  ui.Tap("Display/Try");
  ASSERT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }));
  ui.Seconds(6);
  EXPECT_EQ(drones::PlayerDroneGameplayManager::Instance()->Flying().size(), 1u);
  ui.Picture("try_out_drone");

  // The battle is not fought to its end: the event of a won level is raised by hand, and the way
  // back to the drone list must follow from it.
  GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);  // the ship flies out
  EXPECT_TRUE(ui.WaitFor("DroneList/Drone5", 10));
  EXPECT_FALSE(drones::PlayerDroneDataManager::Instance()->isInTryNowMode);
  EXPECT_EQ(GameManager::ShipUsing(), ShipNumber(1));
}

TEST_F(TryOut, OfAShipIsLeftThroughThePauseForTheSameShip) {
  progress::PretendMaxLevel(TrialModePlay::NORMAL, 6);
  ships::UpgradeSceneManager::Get().Set(ShipIndex(5));
  game.Load("Upgrade");
  ui.Tap("TryShip");
  ui.WaitFor("PauseButton", 10);
  ui.Seconds(3);
  ui.Tap("PauseButton");
  ui.Seconds(0.6f);
  ui.Picture("try_out_pause");
  ui.Tap("Pause/Home");
  EXPECT_TRUE(ui.WaitFor("TryShip"));
  EXPECT_EQ(GameManager::ShipUsing(), ShipNumber(1));
}

TEST_F(TryOut, IsOnNormalAfterAStageOnCrazy) {
  // Stands for the mode that an earlier stage left behind. Starting the try-out has to put NORMAL
  // in its place.
  GameManager::Instance()->trialModePlay = TrialModePlay::CRAZY;
  game.Load("Upgrade");
  ui.Tap("TryShip");
  ASSERT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }));
  EXPECT_EQ(GameManager::Instance()->trialModePlay, TrialModePlay::NORMAL);
}

TEST_F(TryOut, ThatIsLostGivesTheOwnShipBack) {
  ships::UpgradeSceneManager::Get().Set(ShipIndex(5));
  game.Load("Upgrade");
  ui.Tap("TryShip");
  ASSERT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }));
  ui.Seconds(4);
  ui.Picture("try_out");
  // ShipIndex counts from 0 and ShipNumber from 1, so index 5 chosen above is ship 6 here.
  EXPECT_EQ(GameManager::ShipUsing(), ShipNumber(6));

  // The health is emptied and Die called directly, so the loss does not wait for a hit.
  Player::Instance()->Health->SetHealthCurrent(0);
  Player::Instance()->Die();
  ASSERT_TRUE(ui.WaitFor("Lose/Next", 12));
  ui.Tap("Lose/Next");
  // Polled, since the own ship may come back only some ticks after the tap.
  EXPECT_TRUE(ui.Until([] { return GameManager::ShipUsing() == ShipNumber(1); }));
}

}  // namespace
}  // namespace game
