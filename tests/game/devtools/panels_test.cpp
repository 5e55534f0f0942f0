// The developer panels, by touch against the stand-in.
#include "engine/collision/collisions.h"
#include "engine/ui/input_field.h"
#include "game/app/game_manager.h"
#include "game/app/kept.h"
#include "game/app/scene_names.h"
#include "game/battle/player/player.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/finished_plays.h"
#include "game/data/currency/currency_data.h"
#include "game/devtools/panels/data_server_tools.h"
#include "game/devtools/panels/developer_cheat.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/equipment/inventory.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game::devtools {
namespace {

using progress::LevelDataRuntime::GetPassedLevel;

struct Panels : OnlineTest {
  Driver ui{*game};

  void Start(bool atOnce, const char* scene) {
    KeepPanels(*game, atOnce);
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    game->Load(scene);
    ASSERT_TRUE(Settle());
  }
  static void Type(const char* field, const std::string& text) {
    Driver::Find(field)->Get<engine::InputField>()->SetText(text);
  }
  void Press(const std::string& button) {
    ASSERT_TRUE(TickUntil([&] { return Driver::Sees(button); })) << button << " " << Driver::Obstacle(button);
    ui.Tap(button);
    ASSERT_TRUE(Settle());
  }
  void HoldHiddenButton(float seconds) {
    using Kind = engine::InputEvent::Kind;
    const Vec2 place = Driver::PlaceOf(*Driver::Find("HoldForTools"));
    engine::Input::Get().Add({.kind = Kind::Down, .place = place});
    ui.Seconds(seconds);
    engine::Input::Get().Add({.kind = Kind::Up, .place = place});
    ui.Seconds(0.05f);
  }
};

TEST_F(Panels, ShowOnlyForListedAccountsAfterALoginOrALongPress) {
  Start(false, "Empty");
  const std::string id = AccountData::Now().id;
  TheSettings().developerIds = id + "0";
  HoldHiddenButton(7.2f);
  EXPECT_FALSE(ui.Find("ToolsButton"));

  TheSettings().developerIds = "other, " + id;
  HoldHiddenButton(6.9f);
  HoldHiddenButton(0.5f);
  EXPECT_FALSE(ui.Find("ToolsButton"));
  HoldHiddenButton(7.1f);
  EXPECT_TRUE(ui.Find("ToolsButton"));

  GoOffline();
  game->Load("Empty");
  ui.Seconds(0.2f);
  EXPECT_FALSE(ui.Find("ToolsButton"));
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(TickUntil([] { return Driver::Find("ToolsButton") != nullptr; }));
}

TEST_F(Panels, GrantAndUnlockAtHomeInTheHangarAndOnTheMap) {
  Start(true, "Home");
  const int gold = CurrencyDataSystem::Gold();
  const auto cores = chapter::ChapterCurrency::Get(chapter::CurrencyType::TalentCore);
  Press("ToolsButton");
  Press("ChapterButton");
  for (const char* button :
       {"Increase1000G", "Increase10000G", "Increase1000C", "Increase10000C", "Increase100E", "IncreaseStone",
        "AddShipTK", "AddRecipe", "IncreaseBpPoint", "AddTalentCore", "CheatDay", "GachaEvent",
        "PlusTalentCore", "PlusRecipeGlove", "NextDay"})
    Press(std::string("Shown/") + button);
  ui.Picture("tools_home");
  EXPECT_EQ(server.Number("gold"), gold + 101'000);
  EXPECT_EQ(chapter::ChapterCurrency::Get(chapter::CurrencyType::TalentCore), cores + 1);
  EXPECT_EQ(ships::InventoryRuntimeManager::GetAllItems().size(), 10u);
  Type("HomeTools/Heroic", "6");
  Press("UnlockStageHeroic");
  EXPECT_EQ(server.Number("dD"), 7);

  Type("HomeTools/Level", "12x");
  {
    const engine::LogCapture log;
    Press("UnlockToLevel");
  }
  EXPECT_EQ(GetPassedLevel(1), 0);
  Type("HomeTools/Level", "12");
  Press("UnlockToLevel");
  EXPECT_EQ(server.Number("pL12"), 1);
  EXPECT_EQ(GetPassedLevel(13), 0);
  ui.Seconds(2);

  game->Load("Upgrade");
  Press("ToolsButton");
  Press("HangarTools/UpgradeShip0");
  Press("HangarTools/AddDroneFood10");
  ui.Picture("tools_hangar");
  Type("HangarTools/Item", ships::InventoryRuntimeManager::GetAllItems()[0]->data.id);
  Type("HangarTools/Number", "1");
  Press("EquipAllItemInInventory");
  Press("FetchAllItem");
  EXPECT_EQ(ships::InventoryRuntimeManager::GetAllItems()[0]->data.shipEquipt, ShipNumber(1));
  Type("HangarTools/Number", "2");
  Press("UpgradeItem");
  Type("HangarTools/Modifier", "215");
  Press("GetModifier");
  Press("GachaItem");
  EXPECT_EQ(ships::InventoryRuntimeManager::GetAllItems().size(), 12u);
  Press("BurnAllItem");
  Press("FetchAllItem");
  EXPECT_TRUE(ships::InventoryRuntimeManager::GetAllItems().empty());

  game->Load("NEW_SelectLevel");
  Press("ToolsButton");
  Press("UnlockCurrentLevelEvent");
  EXPECT_TRUE(TickUntil([] { return KtSceneSystem::IsScene(SceneName::Home); }));
  EXPECT_EQ(GetPassedLevel(13), 1);
}

TEST_F(Panels, UnlockOfflineByOneDifficultyAndKeepThePlaysForTheServer) {
  StartWholeApp(*game);
  DataManager::SetData("pL1", 3);
  DataManager::SetData("pL3", 1);
  DataServerTools::UnlockToLevel(3);
  EXPECT_EQ((std::array{GetPassedLevel(1), GetPassedLevel(2), GetPassedLevel(3)}), (std::array{3, 1, 2}));
  const auto plays = TotalDataCachedMsg::GetMsgList();
  ASSERT_EQ(plays.size(), 3u);
  EXPECT_EQ(plays[2].timeCreated, plays[0].timeCreated + 2);
  EXPECT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::Home); }));
}

TEST_F(Panels, ProtectFlyAndWinABattle) {
  KeepPanels(*game, true);
  StartWholeApp(*game);
  game->Load("NEW_Gameplay");
  ASSERT_TRUE(ui.WaitFor("PauseButton", 20));
  Player& ship = *Player::Instance();
  ui.Tap("ToolsButton");
  ui.Tap("ChapterButton");
  ui.Tap("BattleTools/Invincible");
  ui.Tap("BattleTools/KillShip");
  EXPECT_FALSE(ship.IsDead());
  ui.Picture("tools_battle");
  ship.object->SetWorldPosition({3, -5.5f});
  ui.Tap("BattleTools/AIShipHandleEvent");
  ui.Seconds(0.5f);
  EXPECT_GT(ship.object->WorldPosition().y, -5.3f);
  ui.Tap("RunTools/CanTakeDamage");
  EXPECT_TRUE(ship.CanTakeDamage());
  for (const char* button :
       {"DropPower", "DropShip", "DropHeal", "ChangeMoveType", "ClearEnemies", "RunTools/Win"})
    ui.Tap(button);
  ui.Seconds(1.6f);
  EXPECT_EQ(chapter::PlayerDataManager::Instance()->GetArenaMode(0, 0).status, chapter::ArenaStatus::Open);
}

TEST_F(Panels, AnArenaBattleHasTheBattlesTools) {
  Start(true, "Empty");
  game->Load("NEW_Gameplay_PvP");
  ui.Tap("ToolsButton");
  EXPECT_TRUE(ui.WaitFor("BattleTools/Invincible"));
}

TEST(AccountRemoval, EndsTheAppOnlyOnceTheServerHasTakenIt) {
  TestServer server{{.deletionWord = "delAccUserGuard"}};
  engine::Game game;
  server.Join();
  TheSettings().deletionWord = "delAccUserGuard";
  KeepPanels(game, true);
  StartWholeApp(game);
  ASSERT_TRUE(GoOnline());
  server.Give("gold", 77);
  const std::string gate = std::exchange(TheSettings().gate, "http://127.0.0.1:1/");
  {
    const engine::LogCapture log;
    const engine::RunningRoutine removal = game.Keep(DataServerTools::CreateForceRemoveAccount());
    ASSERT_TRUE(TickUntil([&] { return !removal.Running(); }));
  }
  EXPECT_FALSE(game.Quits());
  EXPECT_EQ(CurrencyDataSystem::Gold(), 77);

  TheSettings().gate = gate;
  const Form again = KtPostRequestHttp::CreateReloginForm();
  game.Load("Home");
  ASSERT_TRUE(Settle());
  Driver ui(game);
  ui.Tap("ToolsButton");
  ui.Tap("ClearDataEvent");
  ASSERT_TRUE(TickUntil([&] { return game.Quits(); }));
  EXPECT_FALSE(AccountInfomation::HaveLoginData());
  const engine::HttpCall login = PostToGate(again, 0);
  ASSERT_TRUE(TickUntil([&] { return login.Ended(); }));
  EXPECT_EQ(ReadGateReply(*login).status, GateStatus::UserNotFound);
}

}  // namespace
}  // namespace game::devtools
