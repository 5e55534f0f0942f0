// A ship's try-out, from the hangar into a real battle and out of it.
#include "engine/collision/collisions.h"
#include "game/app/game_manager.h"
#include "game/app/kept.h"
#include "game/app/loading.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "tests/game/driver.h"

namespace game {
namespace {

TEST(TryOut, ThatIsBrokenOffGivesTheOwnShipBack) {
  engine::Game game{{.offline = true}};
  Driver ui{game};
  game.Add<engine::Screen>(engine::ScreenOptions{});
  game.Add<engine::Collisions>();
  game.Add<engine::Touches>();
  PrepareApp(game);
  game.Load("Home");
  ui.Seconds(0.5f);
  ships::UpgradeSceneManager::Get().Set(ShipIndex(5));
  game.Load("Upgrade");
  ui.Tap("TryShip");
  ASSERT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }));
  ui.Seconds(4);
  ui.Picture("try_out");
  EXPECT_EQ(GameManager::Instance()->shipUsing, ShipNumber(6));

  WaitScene::Instance()->LoadScene(SceneName::Home);
  EXPECT_TRUE(ui.Until([] { return GameManager::Instance()->shipUsing == ShipNumber(1); }));
}

}  // namespace
}  // namespace game
