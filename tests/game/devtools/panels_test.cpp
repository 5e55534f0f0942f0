// The developer panels, by touch against the stand-in.
#include "engine/collision/collisions.h"
#include "engine/ui/input_field.h"
#include "game/app/kept.h"
#include "game/app/scene_names.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/finished_plays.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/devtools/panels/data_server_tools.h"
#include "game/devtools/panels/developer_cheat.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/daily/day_manager.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "standin/server/messages/home.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game::devtools {
namespace {

using progress::LevelDataRuntime::GetPassedLevel;
using ships::InventoryRuntimeManager::GetAllItems;

// A scene's first requests cover it with the waiting overlay.
void AwaitReads(Driver& ui) {
  // Each round lets the scene run for a second before Settle is called, so its objects have had
  // time to ask for something. The second round covers whatever the first one set off.
  for (int round = 0; round < 2; ++round) {
    ui.Seconds(1);
    ASSERT_TRUE(Settle());
  }
}

// An ASSERT inside these helpers returns from the helper alone. The test goes on with its failure
// recorded, so later failures may only be echoes of the first.
struct Panels : OnlineTest {
  Driver ui{*game};

  // KeepPanels goes before the app starts. With atOnce the tools button can be pressed straight
  // away; without it the button has to be earned by a login or a long hold. The test then begins
  // in the empty scene, already online.
  void Start(bool atOnce) {
    KeepPanels(*game, atOnce);
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    game->Load("Empty");
    ASSERT_TRUE(Settle());
  }
  // Writes the text straight into the field without a touch. The field must exist in the present
  // scene, as the result of Find is used unchecked.
  static void Type(const char* field, const std::string& text) {
    Driver::Find(field)->Get<engine::InputField>()->SetText(text);
  }
  // Waits for the button to be seen, since it may still be covered, then taps and settles. The
  // caller can therefore check the effects on the next line.
  void Press(const std::string& button) {
    ASSERT_TRUE(TickUntil([&] { return Driver::Sees(button); })) << button << " " << Driver::Obstacle(button);
    ui.Tap(button);
    ASSERT_TRUE(Settle());
  }
  // The capture has to begin before the press, and exactly one error must be logged: a silent
  // refusal fails here just as a second error does.
  void PressInVain(const std::string& button) {
    const engine::LogCapture log;
    Press(button);
    EXPECT_EQ(log.Count(engine::LogLevel::Error), 1) << button;
  }
  // Leaves the scene with its tools panel open. Another press of ToolsButton closes the panel
  // again, which the drone test uses to reach what lies behind it.
  void Open(const char* scene) {
    game->Load(scene);
    AwaitReads(ui);
    Press("ToolsButton");
  }
  // For tools that end by loading the home scene. Waiting for the scene change first keeps the
  // reads from being awaited in the scene that is about to go.
  void AwaitHome() {
    ASSERT_TRUE(TickUntil([] { return KtSceneSystem::IsScene(SceneName::Home); }));
    AwaitReads(ui);
  }
  // Sends Down and Up itself, so the length of the hold is exact. The last 0.05 s let the release
  // be handled before the caller looks or begins another hold.
  void HoldHiddenButton(float seconds) {
    using Kind = engine::InputEvent::Kind;
    const engine::Vec2 place = Driver::PlaceOf(*Driver::Find("HoldForTools"));
    engine::Input::Get().Add({.kind = Kind::Down, .place = place});
    ui.Seconds(seconds);
    engine::Input::Get().Add({.kind = Kind::Up, .place = place});
    ui.Seconds(0.05f);
  }
};

TEST_F(Panels, ShowOnlyForListedAccountsAfterALoginOrALongPress) {
  Start(false);
  const std::string id = AccountData::Now().id;
  // The listed id merely begins with the player's own, as 120 begins with 12. A search for the id
  // within the text would wrongly find it, so whole entries must be compared.
  TheSettings().developerIds = id + "0";
  HoldHiddenButton(7.2f);
  EXPECT_FALSE(ui.Find("ToolsButton"));

  // The id now stands second, behind a comma and a blank, so the blank must not count as part of
  // the entry.
  TheSettings().developerIds = "other, " + id;
  // Together these holds last 7.4 s, more than the 7.1 s that suffice below. The button must still
  // stay away, because each hold counts from zero.
  HoldHiddenButton(6.9f);
  HoldHiddenButton(0.5f);
  EXPECT_FALSE(ui.Find("ToolsButton"));
  HoldHiddenButton(7.1f);
  EXPECT_TRUE(ui.Find("ToolsButton"));

  GoOffline();
  game->Load("Empty");
  ui.Seconds(0.2f);
  EXPECT_FALSE(ui.Find("ToolsButton"));
  // No hold this time: the login of a listed account is enough to bring the button back.
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(TickUntil([] { return Driver::Find("ToolsButton") != nullptr; }));
}

// A button, and by how much it raises which numbers of the wallets. It leaves all others alone.
using Amounts = std::map<std::string, int>;
struct Grant {
  const char* button;
  // The keys must be ones that Wallets fills in, for the check looks them up with at(), which
  // throws on an unknown key.
  Amounts gives;
};

// Both ends are included: Each("ticket", 2, 7, 10) gives six entries, ticket2 to ticket7, with 10
// each.
Amounts Each(const std::string& what, int first, int last, int amount) {
  Amounts each;
  for (int i = first; i <= last; ++i) each[what + std::to_string(i)] = amount;
  return each;
}

// Takes a snapshot of the numbers a grant could touch, under the keys the tables use. Gold and
// cores are read from the server, so a grant that changed them only in the app would not pass. A
// new kind of currency needs an entry here, or its changes go unnoticed.
Amounts Wallets(TestServer& server) {
  using namespace CurrencyDataSystem;
  using chapter::ChapterCurrency::Get;
  using enum chapter::CurrencyType;
  int cores = 0;
  server.AsPlayer([&](standin::Context& c) {
    const engine::Json& count = c.account.features["talentCores"];
    // A player without this entry counts as having 0 cores, so the first grant can be compared
    // like later ones.
    if (!count.IsNull()) cores = static_cast<int>(count.Number());
  });
  Amounts all{{"gold", static_cast<int>(server.Number("gold"))},
              {"gems", CurrencyDataSystem::Gem()},
              {"energy", CurrencyDataSystem::Energy()},
              {"food", GetCurrency(RewardItem::Zarn_Food)},
              {"gear", GetCurrency(RewardItem::D_Gear)},
              {"pass points", liveops::BattlePassManager::Now().point},
              {"cores", cores},
              {"items", static_cast<int>(GetAllItems().size())},
              {"chapter gold", Get(Gold)},
              {"chapter gems", Get(Crystal)},
              {"chapter energy", Get(Energy)},
              {"chapter cores", Get(TalentCore)}};
  for (int i = 1; i <= 10; ++i) all["stone" + std::to_string(i)] = GetStone(i);
  // Reaches further than the grant does: AddShipTK raises tickets 2 to 7, so 8 to 10 are there to
  // show that they stay as they were.
  for (int i = 2; i <= 10; ++i)
    all["ticket" + std::to_string(i)] = BoosterDataSystem::GetShipTicket(ShipNumber(i));
  for (int i = 1; i <= 5; ++i) all["recipe" + std::to_string(i)] = GetRecipe(static_cast<ItemType>(i));
  for (const ShipIndex ship : kAllShips)
    all["ship" + std::to_string(ship.value)] = ShipDataManager::GetShipLv(ship);
  for (const auto slot : engine::AllValues<chapter::EItemType>())
    all[engine::NameOf(slot)] = chapter::EquipmentManager::Instance()->GetRecipeOwnCount(slot);
  return all;
}

TEST_F(Panels, EveryGrantGivesItsAmountAndNothingElse) {
  // The amounts can't be read off the buttons' names: Increase10000G gives 100'000 gold, while
  // Increase10000C gives 10'000 gems.
  const std::vector<Grant> atHome{{"Increase1000G", {{"gold", 1000}}},
                                  {"Increase10000G", {{"gold", 100'000}}},
                                  {"Increase1000C", {{"gems", 1000}}},
                                  {"Increase10000C", {{"gems", 10'000}}},
                                  {"Increase100E", {{"energy", 100}}},
                                  {"IncreaseStone", Each("stone", 1, 10, 10)},
                                  {"AddShipTK", Each("ticket", 2, 7, 10)},
                                  {"AddRecipe", Each("recipe", 1, 5, 100)},
                                  {"IncreaseBpPoint", {{"pass points", 150}}},
                                  {"AddTalentCore", {{"cores", 1}}},
                                  {"GachaEvent", {{"items", 10}}},
                                  {"PlusGold", {{"chapter gold", 10'000}}},
                                  {"PlusGem", {{"chapter gems", 1000}}},
                                  {"PlusEnergy", {{"chapter energy", 10}}},
                                  {"PlusTalentCore", {{"chapter cores", 1}}},
                                  {"PlusRecipeWeapon", {{"Weapon", 50}}},
                                  {"PlusRecipePowerCore", {{"PowerCore", 50}}},
                                  {"PlusRecipeArmor", {{"Armor", 50}}},
                                  {"PlusRecipeSkate", {{"Skateboard", 50}}},
                                  {"PlusRecipeShoe", {{"Shoe", 50}}},
                                  {"PlusRecipeGlove", {{"Glover", 50}}}};
  const std::vector<Grant> inHangar{{"IncreaseStone", Each("stone", 1, 10, 10)},
                                    {"AddDroneFood10", {{"food", 10}}},
                                    {"AddDroneGear100", {{"gear", 100}}},
                                    {"GachaItem", {{"items", 1}}}};
  // Reads the wallets anew before each press, so earlier grants are part of the starting figures
  // and the rows don't depend on one another's sums.
  const auto expect = [&](const std::string& button, const Amounts& gives) {
    Amounts expected = Wallets(server);
    for (const auto& [what, amount] : gives) expected.at(what) += amount;
    Press("Shown/" + button);
    // Walks through the whole snapshot and not just the numbers in gives. That is how a grant that
    // also raises something else is caught.
    for (const auto& [what, amount] : Wallets(server)) {
      const bool isDrawn = button.starts_with("Gacha") && what != "items";  // each chest holds some of it
      if (!isDrawn) EXPECT_EQ(amount, expected[what]) << button << ": " << what;
    }
  };
  Start(true);
  server.Give("energy", 500);  // above the cap none grows back
  Open("Home");
  Press("ChapterButton");
  for (const auto& [button, gives] : atHome) expect(button, gives);
  ui.Picture("tools_home");
  Press("BurnAll");
  // Asks for the items afresh, so that the empty list is the answer to a new request and not just
  // what the app made of its own copy.
  EXPECT_TRUE(Await(ships::EquipmentWSExtension::CreateFetchItemReq(Overlay::Shown)));
  EXPECT_TRUE(GetAllItems().empty());

  Open("Upgrade");
  for (const auto& [button, gives] : inHangar) expect(button, gives);
  ui.Picture("tools_hangar");
  for (const ShipIndex ship : kAllShips) {
    // Unlocking comes before expect takes its snapshot, so the level it may bring is not mistaken
    // for the upgrade's. The pause is as long as the time in which an upgrade button refuses
    // another press.
    ShipDataManager::UnlockShip(ship);
    ui.Seconds(0.5f);
    expect("UpgradeShip" + std::to_string(ship.value), {{"ship" + std::to_string(ship.value), 1}});
  }
}

TEST_F(Panels, UpgradeAShipOnceInHalfASecondAndCollectTheChosenDronesParts) {
  Start(true);
  DataServerTools::UnlockToLevel(5);  // opens the drones' tab
  AwaitHome();
  Open("Upgrade");
  const int level = ShipDataManager::GetShipLv(ShipIndex(0));
  // The first press counts. The second comes 0.45 s later and is ignored, so the level stays at
  // +1. The third comes 0.1 s after that, 0.55 s after the first, and counts again. A refused
  // press must therefore not start the wait anew.
  for (const auto& [pause, raised] : {std::pair{0.f, 1}, {0.45f, 1}, {0.1f, 2}}) {
    ui.Seconds(pause);
    // Stops the game's time until the end of this round, so that only the pauses in the table
    // count towards the half second.
    const engine::Token still = engine::Time().scale.Ask(0);  // however long the server takes
    Press("UpgradeShip0");
    EXPECT_EQ(ShipDataManager::GetShipLv(ShipIndex(0)), level + raised) << pause;
  }

  const drones::PlayerDroneDataManager& owned = *drones::PlayerDroneDataManager::Instance();
  const int parts = owned.CountAllCollectedParts();
  Press("GetDronePartsOfSelectedDrone");
  EXPECT_EQ(owned.CountAllCollectedParts(), parts) << "none is chosen";
  // The first press closes the panel to reach the tab and the drone. The panel is opened again
  // below, now with drone 2 chosen.
  for (const char* button : {"ToolsButton", "DroneTab", "DroneList/Drone2"}) Press(button);
  ui.Seconds(0.5f);
  Press("ToolsButton");
  Press("GetDronePartsOfSelectedDrone");
  // One press collects what drone 2 lacks: three parts, after which it can be crafted.
  EXPECT_TRUE(owned.CanCraft(2));
  EXPECT_EQ(owned.CountAllCollectedParts(), parts + 3);
}

TEST_F(Panels, MakeEquipUpgradeAndBurnAnItem) {
  Start(true);
  Open("Upgrade");
  // Nothing has been typed yet, so the button has no modifier to go by and must report it.
  PressInVain("GetModifier");
  Type("HangarTools/Modifier", "215");
  Type("HangarTools/SubType", "1");
  Press("GetModifier");
  ASSERT_EQ(GetAllItems().size(), 1u);
  EXPECT_EQ(GetAllItems()[0]->data.modifiers.at(0).id, 215);
  EXPECT_EQ(GetAllItems()[0]->data.tier, static_cast<ItemTier>(0));

  Type("HangarTools/Item", GetAllItems()[0]->data.id);
  // The Number field serves both buttons: 1 makes EquipAllItemInInventory put the item on ship 1,
  // and 2 lets UpgradeItem bring it to level 2.
  Type("HangarTools/Number", "1");
  Press("EquipAllItemInInventory");
  Type("HangarTools/Number", "2");
  Press("UpgradeItem");
  // The list is fetched before it is checked, and the item is looked up in it again instead of
  // being held from before.
  Press("FetchAllItem");
  EXPECT_EQ(GetAllItems()[0]->data.shipEquipt, ShipNumber(1));
  EXPECT_EQ(GetAllItems()[0]->data.level, 2);
  Press("BurnAllItem");
  Press("FetchAllItem");
  EXPECT_TRUE(GetAllItems().empty());
}

TEST_F(Panels, UnlockStagesAndBossesAndPushAProfile) {
  using progress::BossModeManager::GetBossModePlayable;
  Start(true);
  Open("Home");
  Press("ChapterButton");
  Press("NextDay");
  // Both sides are read after the press: the last day on record must lie one day before the
  // present local date.
  EXPECT_EQ(liveops::DayManager::LastDay(),
            (engine::Time().Local() - engine::TimeSpan::Days(1)).Text("yyyy-MM-dd"));
  Type("HomeTools/Heroic", "6");
  Press("UnlockStageHeroic");
  // The server's number is one past the typed stage: 6 gives 7.
  EXPECT_EQ(server.Number("dD"), 7);
  Type("HomeTools/Profile", "33");
  Press("PushProfile");
  EXPECT_EQ(server.Kept<standin::PublicProfile>().pushed->lv, 33);
  EXPECT_FALSE(ui.Sees("PushProfile")) << "the group has closed";

  Press("ToolsButton");
  // A lenient reading would take 12 from this and unlock twelve levels. The text must be refused
  // as a whole, which level 1 shows by staying at 0.
  Type("HomeTools/Level", "12x");
  PressInVain("UnlockToLevel");
  EXPECT_EQ(GetPassedLevel(1), 0);
  Type("HomeTools/Level", "12");
  Press("UnlockToLevel");
  AwaitHome();
  // The typed level is itself included: 12 is passed once and 13 not at all.
  EXPECT_EQ((std::array{server.Number("pL12"), server.Number("pL13")}), (std::array{1., 0.}));
  // Twelve levels open the first boss at difficulty 0, while the second stays at -1, not yet
  // playable.
  EXPECT_EQ((std::array{GetBossModePlayable(1), GetBossModePlayable(2)}), (std::array{0, -1}));

  Open("NEW_SelectLevel");
  ui.Seconds(0.3f);
  ui.Picture("tools_map");
  Press("UnlockCurrentLevelEvent");
  AwaitHome();
  // The map's button passes the level that came next after the twelve, and only then goes home.
  EXPECT_EQ(GetPassedLevel(13), 1);

  // Every press lifts the levels by one difficulty. Level 1 already stands at 1, so it goes to 2
  // and then 3; level 80 starts at 0 and goes to 1 and then 2. Both scenes' buttons must do the
  // same.
  for (const auto& [scene, passed] : {std::pair{"Home", 1}, {"NEW_SelectLevel", 2}}) {
    Open(scene);
    Press("UnlockAllLevelEvent");
    AwaitHome();
    EXPECT_EQ((std::array{GetPassedLevel(1), GetPassedLevel(80)}), (std::array{passed + 1, passed})) << scene;
    EXPECT_EQ(GetBossModePlayable(15), 0);
  }
}

TEST_F(Panels, UnlockOfflineByOneDifficultyAndKeepThePlaysForTheServer) {
  // Neither the panels nor a login are set up here: the unlocking is called directly while the app
  // is offline.
  StartWholeApp(*game);
  DataManager::SetData("pL1", 3);
  DataManager::SetData("pL3", 1);
  DataServerTools::UnlockToLevel(3);
  // Level 1 was at 3 and stays there, level 2 rises from nothing to 1, and level 3 from 1 to 2.
  EXPECT_EQ((std::array{GetPassedLevel(1), GetPassedLevel(2), GetPassedLevel(3)}), (std::array{3, 1, 2}));
  const auto plays = TotalDataCachedMsg::GetMsgList();
  ASSERT_EQ(plays.size(), 3u);
  // The plays are recorded in a single call, yet the third is stamped 2 later than the first.
  EXPECT_EQ(plays[2].timeCreated, plays[0].timeCreated + 2);
  EXPECT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::Home); }));
}

TEST_F(Panels, WithoutADeletionWordNothingIsDeleted) {
  Start(true);
  TheSettings().deletionWord.clear();
  Open("Home");
  // Gives the account ten items first, so that a deletion would have something to take and would
  // be noticed.
  Press("GachaEvent");
  PressInVain("ClearDataEvent");
  EXPECT_EQ(GetAllItems().size(), 10u);
  EXPECT_TRUE(AccountInfomation::HaveLoginData());
}

TEST_F(Panels, AnArenaBattleHasTheBattlesTools) {
  Start(true);
  game->Load("NEW_Gameplay_PvP");
  ui.Tap("ToolsButton");
  EXPECT_TRUE(ui.WaitFor("BattleTools/Invincible"));
}

struct AccountRemoval : testing::TestWithParam<std::pair<const char*, const char*>> {};  // scene, button
// Each case is named after its scene. The two scenes spell their button differently, and the names
// here must match them letter by letter.
INSTANTIATE_TEST_SUITE_P(From, AccountRemoval,
                         testing::Values(std::pair{"Home", "ClearDataEvent"},
                                         std::pair{"NEW_SelectLevel", "ClearaDataEvent"}),
                         [](const auto& one) { return one.param.first; });

// First tries a removal that cannot reach the server, then a real one by the panel's button. It
// builds its own server, because that one has to be given the deletion word.
TEST_P(AccountRemoval, EndsTheAppOnlyOnceTheServerHasTakenIt) {
  TestServer server{{.deletionWord = "delAccUserGuard"}};
  engine::Game game;
  server.Join();
  TheSettings().deletionWord = "delAccUserGuard";
  KeepPanels(game, true);
  StartWholeApp(game);
  ASSERT_TRUE(GoOnline());
  server.Give("gold", 77);
  // Sends the app's requests where no server of the test answers, and keeps the true gate for the
  // second half.
  const std::string gate = std::exchange(TheSettings().gate, "http://127.0.0.1:1/");
  {
    const engine::LogCapture log;
    const engine::RunningRoutine removal = game.Keep(DataServerTools::CreateForceRemoveAccount());
    ASSERT_TRUE(TickUntil([&] { return !removal.Running(); }));
  }
  // After the failed attempt the app must go on, with the player's gold untouched.
  EXPECT_FALSE(game.Quits());
  EXPECT_EQ(CurrencyDataSystem::Gold(), 77);

  TheSettings().gate = gate;
  // Has to be made now: the removal wipes the login data, and the form is needed afterwards to try
  // the old login.
  const Form again = KtPostRequestHttp::CreateReloginForm();
  game.Load(GetParam().first);
  Driver ui(game);
  AwaitReads(ui);
  ui.Tap("ToolsButton");
  ui.Tap(GetParam().second);
  ASSERT_TRUE(TickUntil([&] { return game.Quits(); }));
  EXPECT_FALSE(AccountInfomation::HaveLoginData());
  // Posts the old login once more. Only the server's UserNotFound proves that the account is gone
  // there and not just forgotten by the app.
  const engine::HttpCall login = PostToGate(again, 0);
  ASSERT_TRUE(TickUntil([&] { return login.Ended(); }));
  EXPECT_EQ(ReadGateReply(*login).status, GateStatus::UserNotFound);
}

}  // namespace
}  // namespace game::devtools
