// The developer panels' buttons in a battle, by touch.
#include "game/app/game_manager.h"
#include "game/battle/field/drops.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/field/event_names.h"
#include "game/battle/player/player.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"
#include "game/devtools/panels/developer_cheat.h"
#include "game/state/chapter/player_data_manager.h"
#include "tests/game/driver.h"
#include "tests/game/whole_app.h"

namespace game::devtools {
namespace {

// The game is declared before the driver because members are built in this order and the driver
// takes the game. The panels are kept before the app starts.
struct BattlePanels : testing::Test {
  engine::Game game;
  Driver ui{game};
  BattlePanels() {
    KeepPanels(game, true);
    StartWholeApp(game);
  }

  // Mode and level are set before the scene loads, so that it starts with them. Then the tools are
  // opened, and the tests can tap their buttons straight away.
  void Begin(GamePlayMode mode, int level = 1) {
    GameManager::Instance()->modePlay = mode;
    GameManager::Instance()->LevelPlay = level;
    game.Load("NEW_Gameplay");
    ASSERT_TRUE(ui.WaitFor("PauseButton", 20));
    ui.Tap("ToolsButton");
    ui.Tap("ChapterButton");
  }
};

TEST_F(BattlePanels, EveryDropIsCertainAndFallsAtTheTopOrInTheMiddle) {
  // Stands in for the battle's own drops and only notes what was asked for, so nothing really
  // falls.
  struct Director : IDropBonus, engine::Referable {
    void DropItem(DropBoosterType type, Vec3 at, float percent) override {
      asked.emplace_back(type, at.y, percent);
    }
    std::vector<std::tuple<DropBoosterType, float, float>> asked;
  } director;
  Begin(GamePlayMode::Campaign);
  // Set after Begin, so that the loading of the battle cannot replace it.
  DropBonus() = &director;
  using enum DropBoosterType;
  // The upper edge of the play area. Buttons that drop in the middle are expected at height 0, and
  // the sideways position is not compared.
  const float top = UIPosToWorld::Get().corners[1].y;
  for (const auto& [button, type, height] : {std::tuple{"DropPower", Power, top},
                                             {"DropSuper", Super, top},
                                             {"DropShip", Ship, top},
                                             {"RunTools/Super", Super, 0},
                                             {"DropExp", Power, 0},
                                             {"DropHeal", Healing, 0}}) {
    ui.Tap(button);
    // The list is emptied for each button, so a drop counts only for the tap that caused it. It
    // must occur exactly once, at 100 percent.
    EXPECT_EQ(std::ranges::count(std::exchange(director.asked, {}), std::tuple{type, height, 100.f}), 1)
        << button;
  }
}

TEST_F(BattlePanels, ProtectFlyAndKillTheShip) {
  Begin(GamePlayMode::Campaign);
  Player& ship = *Player::Instance();
  // While the ship is protected the kill button has no effect. CanTakeDamage further down lifts
  // this, and the same button then works.
  ui.Tap("BattleTools/Invincible");
  ui.Tap("KillShip");
  EXPECT_FALSE(ship.IsDead());
  ui.Picture("tools_battle");

  const auto living = [] {
    return std::ranges::count_if(engine::Objects().FindAll<IEnemy>(),
                                 [](IEnemy* one) { return !one->IsDead(); });
  };
  // Waits for more than 3 living enemies, so that clearing them has something to prove.
  ASSERT_TRUE(ui.Until([&] { return living() > 3; }, 20));
  ui.Tap("ClearEnemies");
  EXPECT_EQ(living(), 0);

  ui.Tap("ChangeMoveType");
  EXPECT_TRUE(ship.playerController->IsOldMoveType);
  // A known starting point: the first tap must move the ship more than 0.5 away from it, and after
  // the second it must not move at all for half a second.
  ship.object->SetWorldPosition({3, -5.5f});
  ui.Tap("AIShipHandleEvent");
  EXPECT_TRUE(ui.Until([&] { return Distance(ship.object->WorldPosition(), Vec3{3, -5.5f}) > 0.5f; }));
  ui.Tap("AIShipHandleEvent");
  const Vec3 left = ship.object->WorldPosition();
  ui.Seconds(0.5f);
  EXPECT_EQ(ship.object->WorldPosition(), left);

  ui.Tap("RunTools/CanTakeDamage");
  ui.Tap("KillShip");
  EXPECT_TRUE(ship.IsDead());
}

TEST_F(BattlePanels, RaiseARunsLevel) {
  Begin(GamePlayMode::Chapter);
  const ChapterGameplayManager& run = *ChapterGameplayManager::Instance();
  // A copy of the old level, while run refers to the manager itself and shows the new one after
  // the tap.
  const int level = run.Level;
  ui.Tap("RunTools/LevelUp");
  EXPECT_EQ(run.Level, level + 1);
}

TEST_F(BattlePanels, EndABattleAtOnceOrAfterASecondAndAHalf) {
  using namespace KtCommonDatas;
  using Events = std::vector<std::string>;
  // atOnce lists the events of the first 1.4 seconds after the tap, later those of the next 0.2,
  // so an event due after 1.5 seconds falls into the second list.
  struct Case {
    const char* button;
    GamePlayMode mode;
    int level;
    Events atOnce, later;
  };
  // Winning a campaign battle sends LevelWin straight away. The other modes first send an enter
  // event and the final one only after the delay.
  const Case cases[] = {{"BattleTools/Win", GamePlayMode::Campaign, 1, {LevelWin}, {}},
                        {"RunTools/Lose", GamePlayMode::Chapter, 1, {LevelEnterLose}, {LevelLose}},
                        {"RunTools/Win", GamePlayMode::Chapter, 2, {LevelEnterWin}, {LevelWin}},
                        {"RunTools/Win", GamePlayMode::Trial, 2, {LevelEnterWin}, {LevelWin}}};
  for (const Case& one : cases) {
    SCOPED_TRACE(one.button);
    Begin(one.mode, one.level);
    Events heard;
    engine::Referable listener;
    for (const char* name : {LevelEnterWin, LevelWin, LevelEnterLose, LevelLose})
      GameEventManager::StartListening(name, &listener, [&heard, name] { heard.push_back(name); });
    ui.Tap(one.button);
    ui.Seconds(1.4f);
    // Empties the list as it compares, so the second check sees only what came after 1.4 seconds.
    EXPECT_EQ(std::exchange(heard, {}), one.atOnce);
    ui.Seconds(0.2f);
    EXPECT_EQ(heard, one.later);
  }
  const chapter::PlayerDataManager& player = *chapter::PlayerDataManager::Instance();
  // The wins are also kept: the one in chapter 2 makes it the last chapter passed, and the trial's
  // arena counts as cleared.
  EXPECT_EQ(player.GetChapterPass(), 2);
  EXPECT_EQ(player.GetArenaMode(1, 0).status, chapter::ArenaStatus::Cleared);
}

TEST_F(BattlePanels, TheButtonOpensTheGroupOfTheLastSceneThatHasOne) {
  // The order matters: the first empty scene has no group before it, so neither button shows.
  // After Home, the empty scene still opens Home's group.
  for (const auto& [scene, key] : {std::pair{"Empty", ""}, {"Home", "AddRecipe"}, {"Empty", "AddRecipe"}}) {
    game.Load(scene);
    ui.Tap("ToolsButton");
    ui.Seconds(0.3f);
    for (const std::string one : {"AddRecipe", "KillShip"}) EXPECT_EQ(ui.Sees(one), one == key) << scene;
  }
}

}  // namespace
}  // namespace game::devtools
