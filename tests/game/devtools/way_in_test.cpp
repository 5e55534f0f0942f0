// A new player's way into the fleet, by touch against the stand-in. The battles are cut short.
#include "engine/file/preferences.h"
#include "game/app/hub.h"
#include "game/app/scene_names.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/core/constants.h"
#include "game/data/currency/currency_data.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/devtools/piloted.h"
#include "tests/game/online.h"

namespace game {
namespace {

using CurrencyDataSystem::Gold;
using enum SceneName;

// Plays a new player's first minutes through touches, from the first battle over the tutorial and
// four stages to the hangar, and checks what the player is shown and paid. Two drivers share one
// game: ui sleeps briefly in each tick so that the server can answer, while alone runs through
// waits at full speed. The helpers each expect the scene in which the one before has ended.
// Further tests leave the first run early, end the tutorial offline, or use an account that was
// already paid.
struct WayIn : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};
  Driver alone{*game};  // for waits that need no server

  // A Driver reads the Screen and Touches with its first look at a control, so both must be added
  // before a test uses ui or alone.
  void SetUp() override {
    game->Add<engine::Screen>(engine::ScreenOptions{});
    game->Add<engine::Collisions>();
    game->Add<engine::Touches>();
    PrepareApp(*game);
  }
  // A failed ASSERT leaves only this helper and the calling test goes on, which is why the longer
  // test asks HasFailure() between its steps.
  void Reach(SceneName scene) {
    ASSERT_TRUE(alone.Until([scene] { return KtSceneSystem::IsScene(scene); }, 10)) << engine::NameOf(scene);
  }
  // Once it has come to rest in view.
  void Press(const std::string& control, const std::string& picture) {
    // The failure is reported at this line whichever control is missing, so the picture's name
    // tells at which step it happened.
    if (!ui.WaitFor(control, 12)) return ui.Picture("way_stuck_" + picture);
    alone.Seconds(0.8f);
    ui.Picture("way_" + picture);
    ui.Tap(control);
  }
  // Ends the battle through the manager's own Win(), once it is ready to play. The eight seconds
  // give the victory time to run before a test looks at its result.
  void WinAtOnce() {
    ASSERT_TRUE(alone.Until([] { return EnemyManager::Instance()->IsReadyToPlay(); }, 15));
    EnemyManager::Instance()->Run(EnemyManager::Instance()->Win());
    alone.Seconds(8);
  }
  // Needs the home scene with ToFleet in reach, and ends on the map, NEW_SelectLevel, with the
  // tutorial won.
  void FlyTheTutorial() {
    Press("ToFleet", "01_chapter_front");
    Reach(NEW_Gameplay);
    alone.Seconds(9);
    ui.Picture("way_02_tutorial");
    ui.Drag({360, 200}, {400, 240});
    WinAtOnce();
    Press("Win/Next", "03_tutorial_won");
    Reach(NEW_SelectLevel);
  }
};

TEST_F(WayIn, PointsToTheFleetAlsoIfThePlayerHasLeftTheFirstRun) {
  game->Load("NEW_Init");
  ASSERT_TRUE(ui.WaitFor("Hints/Advice", 30));
  // The battle isn't ready to play while the steering advice waits; a drag, as a player would
  // steer, lets it begin.
  ui.Drag({360, 900}, {400, 860});
  ASSERT_TRUE(alone.Until([] { return EnemyManager::Instance()->IsReadyToPlay(); }, 10));
  ui.Back();
  ui.Tap("Pause/Panel/Body/Home");
  ui.Tap("Confirm/Panel/Buttons/Leave");
  Reach(Home);
  EXPECT_TRUE(alone.WaitFor("ToFleet/Invitation", 10));
}

TEST_F(WayIn, LeadsFromTheFirstStartThroughStageFourAndTheHangarToTheFleet) {
  game->Load("NEW_Init");
  ASSERT_TRUE(ui.WaitFor("PauseButton", 20));
  EXPECT_EQ(GameManager::Instance()->modePlay, GamePlayMode::Chapter);
  ASSERT_TRUE(ui.WaitFor("Hints/Advice", 10)) << "the first battle shows how to steer";
  ui.Picture("way_00_steering");
  EXPECT_FALSE(EnemyManager::Instance()->IsReadyToPlay());
  EXPECT_TRUE(chapter::ChapterSavingManager::GetPlayingData().HoldsRun()) << "home offers it after a break";
  ui.Drag({360, 900}, {400, 860});
  EXPECT_TRUE(alone.Until([] { return EnemyManager::Instance()->IsReadyToPlay(); }, 10));
  // The comma makes each check hit the ship first, so it is struck again in every tick until
  // GiveUp can be reached. Until() asks once more before it returns, which means one further hit.
  ASSERT_TRUE(alone.Until([] { return Ship()->TakeHit(1e6f), Driver::Sees("GiveUp"); }, 15));
  ui.Tap("GiveUp");
  Press("Next/Button", "00_first_run");
  Reach(Home);
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  EXPECT_GT(chapter::ChapterCurrency::Get(chapter::CurrencyType::Gold), 0);
  ASSERT_TRUE(alone.Until([] { return Driver::Find("DialogLevelReward") != nullptr; }));
  alone.Seconds(4);
  // The reward dialog is still open here, and the invitation must wait until Back has closed it.
  EXPECT_FALSE(ui.Find("ToFleet/Invitation"));
  ui.Back();
  EXPECT_TRUE(alone.WaitFor("ToFleet/Invitation"));
  CanvasPopup::instance()->ShowSettingHome();  // without a touch
  EXPECT_TRUE(alone.Until([] { return !Driver::Find("ToFleet/Invitation"); }, 1)) << "it lies over a dialog";
  ui.Back();
  EXPECT_TRUE(alone.WaitFor("ToFleet/Invitation"));
  // Pretends that a chapter run is waiting to be continued. The invitation has to go while it is
  // there and return once it is cleared.
  chapter::ChapterSavingManager::SetPlayingData({.levelPlaying = 1});
  EXPECT_TRUE(alone.Until([] { return !Driver::Find("ToFleet/Invitation"); }, 1))
      << "the first run still waits";
  chapter::ChapterSavingManager::ClearPlayingData();
  EXPECT_TRUE(alone.WaitFor("ToFleet/Invitation"));
  // Taken before the tutorial, so that its reward can be told from the gold of the first run.
  const int gold = Gold();
  FlyTheTutorial();
  EXPECT_GE(Gold(), gold + 1000);
  EXPECT_EQ(CurrencyDataSystem::Energy(), Const::EnergyMax);

  // HasFailure() ends the loop early, since each missing control would cost another long wait.
  // Pictures are named by stage: the second gives way_12a_map, way_12b_play and way_12c_won.
  for (int stage = 1; stage <= 4 && !HasFailure(); ++stage) {
    const std::string name = "1" + std::to_string(stage);
    alone.Seconds(1);
    ui.Picture("way_" + name + "a_map");
    Press("DialogPlayCampaign/Play", name + "b_play");  // it opens by itself
    Reach(NEW_Gameplay);
    EXPECT_EQ(GameManager::Instance()->modePlay, GamePlayMode::Campaign);
    WinAtOnce();
    EXPECT_EQ(progress::LevelDataRuntime::GetLevelPassNormal(), stage);
    // The fourth victory leads into the hangar lesson instead of back to the map, so its Next
    // button is not pressed.
    if (stage == 4) break;
    EXPECT_FALSE(ui.Find("Win/Home")) << stage;
    Press("Win/Next", name + "c_won");
    Reach(NEW_SelectLevel);
  }
  ASSERT_FALSE(HasFailure());

  int step = 20;
  // The lesson's controls in the order it lights them, each looked for below KtTutCanvas. The
  // counter runs from 20 to 26 and keeps the two pictures of Upgrade apart, as 20 and 24.
  for (const char* lit : {"Upgrade", "UpgradeShip", "InventoryTab", "Item", "Upgrade", "Equip", "Back"}) {
    Press(std::string("KtTutCanvas/") + lit, std::to_string(step++) + "_" + lit);
    ASSERT_FALSE(HasFailure());
  }
  Reach(NEW_SelectLevel);
  EXPECT_EQ(ShipDataManager::GetShipLv({}), 2);
  const auto& items = ships::InventoryRuntimeManager::GetAllItems();
  // An ASSERT, because the lines below read items[0].
  ASSERT_EQ(items.size(), 1u);
  EXPECT_EQ(items[0]->data.level, 2);
  EXPECT_EQ(items[0]->data.shipEquipt, ShipNumber(1));
  ASSERT_TRUE(alone.WaitFor("Boosters/Power"));
  Press("Boosters/Power", "30_stage_five");  // its lesson
  ui.Tap("DialogPlayCampaign/Close");
  EXPECT_FALSE(VelmManager::Instance()->tutorial.isTutorial);

  // Nothing is earned or spent from here on, so after Settle() both the phone and the server must
  // still hold this sum: no reward lost, none paid twice.
  const int earned = Gold();
  Press("TopBar/Back", "31_map");
  Reach(Home);
  alone.Seconds(3);
  EXPECT_EQ(home::FrontInView(), home::Front::Fleet);
  EXPECT_EQ(ui.TextOf("Campaign/Stage"), "STAGE 5");
  Press("Dock/Hangar", "32_fleet");
  Reach(Upgrade);
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Gold(), earned);
  EXPECT_EQ(server.Number("gold"), earned);
}

TEST_F(WayIn, ATutorialThatEndsOfflineIsPaidOnce) {
  game->Load("Empty");
  // Online once first, so the tutorial is then played offline by a player whom the server already
  // knows.
  ASSERT_TRUE(GoOnline());
  GoOffline();
  game->Load("Home");
  const int gold = Gold();
  FlyTheTutorial();
  Press("DialogPlayCampaign/Play", "40_offline");
  Reach(NEW_Gameplay);
  alone.Seconds(3);
  // Read after the stage has begun and taken its energy. Winning the tutorial fills energy up, so
  // a second payment after the reconnection would show as full energy instead of this value.
  const int energy = CurrencyDataSystem::Energy();
  EXPECT_LT(energy, Const::EnergyMax);

  ASSERT_TRUE(GoOnline());
  game->Load("NEW_SelectLevel");
  alone.Seconds(1);
  ui.Tap("TopBar/Back");
  Reach(Home);
  ASSERT_TRUE(ui.WaitFor("ToFleet"));
  ASSERT_TRUE(Settle());
  // Exactly one reward: with 500 gold before, the server must end at 1500, not 2500.
  EXPECT_EQ(server.Number("gold"), gold + 1000);
  EXPECT_EQ(server.Number("energy"), energy);
}

TEST_F(WayIn, AnAccountThatWasPaidOnAnotherPhoneIsNotPaidAgain) {
  game->Load("Empty");
  ASSERT_TRUE(GoOnline());
  // Given on the server before Home loads, as if another phone had done it. Energy of 30 lies
  // below the maximum, so a wrongly repeated refill would be seen.
  server.Give("FTL", 1), server.Give("energy", 30);
  game->Load("Home");
  const int gold = Gold();
  FlyTheTutorial();
  EXPECT_EQ(Gold(), gold);
  EXPECT_LT(CurrencyDataSystem::Energy(), Const::EnergyMax);
  // The tutorial is marked as done on this phone even though it paid nothing.
  EXPECT_EQ(engine::Prefs().Int("Tutorial", 0), 1);
}

}  // namespace
}  // namespace game
