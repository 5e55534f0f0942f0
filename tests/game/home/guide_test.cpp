// What the home and the map open by themselves, and the tutorials that lead through them, by touch.
#include "game/app/game_manager.h"
#include "game/app/hub.h"
#include "game/app/scene_names.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace guide_test {
using namespace game;
using shop::ShopID;

// Starts the whole app with its prompts on, plants progress and gifts on the test server, opens
// the home or the map, and reads which dialog has come to the top of the back stack. A test first
// sets the progress with Pass, then enters a scene, then alternates NextDialog or Shows with
// CloseDialog, so the order of the dialogs is what gets checked. Tutorials builds on the same
// steps and breaks a guided path off at a chosen tap, to see that the player is left free to go
// on.
struct Guide : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game, Prompts::On);
    ASSERT_TRUE(GoOnline());
    engine::Prefs().Set("Tutorial", 1);
    server.Give("FTL", 1);
    // With FPV given, the pvpNew dialog stays away. The first test takes it back with -1 because
    // it wants to see that dialog.
    server.Give("FPV", 1);
  }
  void Pass(int stages) {
    server.PassStages(stages);
    // The stages are planted on the server's side, so the game's own highest level and star total
    // are worked out again before a scene reads them.
    progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  }
  void Load(const char* scene) {
    game->Load(scene);
    ui.Seconds(0.2f);
  }
  void EnterHome() {
    // Passing through Empty leaves the present scene, so Home starts its sequence of dialogs from
    // the beginning even if it was already open.
    Load("Empty");
    Load("Home");
    // The home may open on the chapter's front, where the fleet's dialogs hold back until the
    // player goes over to the fleet.
    if (home::FrontInView() == home::Front::Chapter) ui.Tap("ToFleet");
  }
  void EnterMap() {
    Load("Empty");
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    progress::IsSuggestSelectLevel() = true;
    Load("NEW_SelectLevel");
  }
  // Starts again without the gifts and preferences of SetUp, so what a test finds afterwards has
  // outlived the restart on the device or on the server.
  void Kill() {
    Restart();
    StartWholeApp(*game, Prompts::On);
    ASSERT_TRUE(GoOnline());
  }
  // Null both when nothing is open and when the top entry is not a BasePopupUI, which lets it
  // serve as the condition of a wait.
  static BasePopupUI* Top() { return dynamic_cast<BasePopupUI*>(BackSystem::Instance()->Top()); }
  // The key of the dialog on top, as soon as there is one.
  std::string NextDialog(float seconds = 10) {
    // An empty string means that no dialog came in time. Tests that expect silence compare with it
    // and mostly pass a short wait.
    return ui.Until(&Top, seconds) ? std::string(Top()->object->name.Text()) : "";
  }
  // Unlike NextDialog this passes over other dialogs until the wanted one is on top, so it does
  // not prove that the wanted one came first.
  bool Shows(const std::string& key) {
    return ui.Until([&] { return Top() && Top()->object->name.Text() == key; }, 10);
  }
  void CloseDialog() {
    // A back press during the lock could be lost, so the lock is waited out first. The result is
    // not checked: after a time-out the key is pressed all the same.
    ui.Until([] { return !BackSystem::Instance()->isLock(); });
    ui.Back();
  }
  static bool IsTutorial() { return VelmManager::Instance()->tutorial.isTutorial; }
  static shop::InappPackList& Packs() { return shop::InappPackReqManager::Instance()->inappPackData; }

  Driver ui{*game, Driver::Pace::WithServer};
};

TEST_F(Guide, TheFirstVisitOffersPacksThenTheOfflineRewardThenThePassThenTheArena) {
  Pass(30);
  server.Give("FPV", -1);
  shop::InappPackReqManager::Instance()->CheckInappFrozenPack();
  // The mark is cleared by hand and then watched: it has to stay false while the chapter's front
  // hides the fleet, and be true once the bosspack2 page has been shown.
  Packs().dictInappPackDynamicData[ShopID::bosspack2].iSHD = false;
  // Seven hours and a minute away are what the offline reward pays for. The ticks after each jump
  // let the game notice the new time. Without such a jump, as in ATickedOfferIsTheLastOne, no
  // offline reward comes.
  for (const int minutes : {1, 420}) ui.PassTime(engine::TimeSpan::Minutes(minutes)), ui.Seconds(1.2f);
  Load("Home");
  EXPECT_EQ(NextDialog(1), "") << "the fleet's front is hidden";
  EXPECT_FALSE(Packs().RecordOf(ShopID::bosspack2).iSHD);
  ui.Tap("ToFleet");
  // Both offers come in a dialog of the same key, so the page inside it tells them apart.
  for (const char* page : {"showpackinhome/bosspack2", "showpackinhome/ShipPack"}) {
    ASSERT_EQ(NextDialog(), "showpackinhome");
    ui.Seconds(1);
    EXPECT_TRUE(ui.Find(page) && ui.Sees("NotAgain/Box")) << page;
    CloseDialog();
  }
  EXPECT_TRUE(Packs().RecordOf(ShopID::bosspack2).iSHD);
  ASSERT_EQ(NextDialog(), "DialogOfflineReward");
  CloseDialog();
  ASSERT_EQ(NextDialog(), "DialogBattlePassUnlocking");
  // The pass notice is not closed by hand. After two waits of 0.75 s it has half a second left to
  // go by itself, and the arena's dialog may not exist before that.
  for (const char* moment : {"guide_pass1", "guide_pass2"}) {
    ui.Seconds(0.75f);
    ui.Picture(moment);
    EXPECT_FALSE(ui.Find("pvpNew"));
  }
  EXPECT_TRUE(ui.Until([] { return !Top(); }, 0.5f));
  ASSERT_EQ(NextDialog(), "pvpNew");

  EnterHome();
  // Packs, pass and arena have had their turn, but closing the offline reward with the back key
  // did not use it up, so it comes again.
  ASSERT_EQ(NextDialog(), "DialogOfflineReward");
  EnterHome();  // while the sequence waits
  ASSERT_EQ(NextDialog(), "DialogOfflineReward");
  CloseDialog();
  EXPECT_EQ(NextDialog(2), "");
}

TEST_F(Guide, AnotherLanguageOffersNothingAgain) {
  Pass(30);
  // With battleUnlock set the pass notice does not come, which leaves the offline reward as the
  // sole dialog of this visit.
  engine::Prefs().Set("kidhg", 1), engine::Prefs().Set("battleUnlock", 1);
  for (const int minutes : {1, 420}) ui.PassTime(engine::TimeSpan::Minutes(minutes)), ui.Seconds(1.2f);
  EnterHome();
  ASSERT_EQ(NextDialog(), "DialogOfflineReward");
  CloseDialog();
  // The last two taps close the language list and the settings, so a dialog found afterwards must
  // have been opened by the new home.
  for (const char* control : {"Bar/Service", "panelService/Settings", "Language/Choose", "List/French",
                              "DialogLanguage/Panel/Close", "settingPanel/Panel/Close"})
    ui.Tap(control);
  ui.Seconds(1);  // the home is made anew
  EXPECT_EQ(NextDialog(), "");
}

TEST_F(Guide, LateRewardsAreShownBeforeOtherDialogsOrOnceNoneIsOpen) {
  const auto arrive = [](int gold) {
    rewards::Arrivals::Add({.counted = {{RewardItem::Gold, gold}}, .items = {}});
  };
  Pass(30);
  // The ship is added last but shown first, and both sums of gold share one dialog: a single
  // CloseDialog has to be enough to reach the pass notice.
  arrive(70), arrive(7);
  rewards::Arrivals::Add({.counted = {{RewardItem::ship_2, 1}}});
  EnterHome();
  ASSERT_EQ(NextDialog(), "unlockedNewShipEndGame");
  ui.Seconds(1.5f);
  CloseDialog();
  ASSERT_TRUE(Shows("dialogRewardBigger"));
  ui.Seconds(1);
  ui.Picture("guide_arrivals");
  CloseDialog();
  ASSERT_TRUE(Shows("DialogBattlePassUnlocking"));
  // This reward arrives while the pass notice is open and has to wait until that is closed.
  arrive(5);
  CloseDialog();
  ASSERT_EQ(NextDialog(), "dialogRewardBigger");

  arrive(5);
  EnterMap();
  EXPECT_EQ(NextDialog(), "dialogRewardBigger");
  for (const char* menu : {"Upgrade", "PvP_Room"}) {
    CloseDialog();
    arrive(5);
    Load(menu);
    EXPECT_TRUE(Shows("dialogRewardBigger")) << menu;
  }
}

TEST_F(Guide, ANoticeClosesOnlyItselfAndTheEventListsIgnoresTheBackKey) {
  CanvasPopup::instance()->Show("ShowDialogBattlePassUnlocking");
  ASSERT_EQ(NextDialog(), "DialogBattlePassUnlocking");
  CanvasPopup::instance()->ShowSettingHome();
  ui.Seconds(2);
  // The notice has run out underneath the settings. A count of one, with settingPanel on top,
  // shows that it removed its own entry and not the top one.
  EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 1);
  ASSERT_EQ(NextDialog(), "settingPanel");
  CloseDialog();

  CanvasPopup::instance()->Show("ShowDialogEventUnlocking");
  ASSERT_EQ(NextDialog(), "DialogEventListUnlocking");
  // Three presses spread over 1.5 s leave the notice standing. Half a second later it has gone by
  // itself and has released the lock too.
  for (int press = 0; press < 3; ++press) ui.Seconds(0.5f), ui.Back();
  EXPECT_TRUE(Top());
  ui.Seconds(0.5f);
  EXPECT_FALSE(Top() || BackSystem::Instance()->isLock());
}

TEST_F(Guide, TheTalentTutorialEndsWithItsTapOrAKill) {
  engine::Prefs().Set("battleUnlock", 1);
  Pass(4);
  for (const bool isKilled : {true, false}) {
    EnterHome();
    ui.WaitFor("Play/Campaign");
    ui.Seconds(0.5f);
    CanvasPopup::instance()->Show("ShowDialogTalentUnlocking");
    ASSERT_EQ(NextDialog(), "DialogTalentUnlocking");
    // In the killed round the notice runs out by itself, in the other the back key closes it. Both
    // ways have to start the tutorial.
    if (!isKilled) CloseDialog();
    ASSERT_TRUE(ui.Until([] { return Driver::Find("HomeTap"); }));
    EXPECT_TRUE(IsTutorial() && !ui.Sees("Play/Campaign"));
    if (isKilled) {
      Kill();
      EnterHome();
    } else {
      ui.Tap("Safe/Talent");
      EXPECT_TRUE(ui.WaitFor("G1/Sub0"));
    }
    EXPECT_TRUE(ui.Until([] { return !IsTutorial(); }, 20));
  }
}

TEST_F(Guide, ATickedOfferIsTheLastOne) {
  Pass(30);
  shop::InappPackReqManager::Instance()->CheckInappFrozenPack();
  EnterHome();
  ASSERT_EQ(NextDialog(), "showpackinhome");
  ui.Tap("NotAgain/Box");
  ui.Seconds(0.5f);
  ui.Picture("guide_offer");
  CloseDialog();
  ASSERT_EQ(NextDialog(), "DialogBattlePassUnlocking");
  EXPECT_FALSE(ui.Find("NotAgain"));
  // The restart shows that the tick is kept. The pass notice has been seen as well, so nothing at
  // all opens.
  Kill();
  EnterHome();
  EXPECT_EQ(NextDialog(2), "");
}

TEST_F(Guide, AChaptersResultStaysShownWhileSwitchedOff) {
  for (const char* key : {"DialogWinChapter", "DialogLoseChapter"}) {
    BasePopupUI& result =
        *engine::Clone(*engine::TemplateRef(std::string("home/guide/chapter_result#") + key))
             .Get<BasePopupUI>();
    result.OpenPopup();
    ui.Seconds(0.5f);
    // This switches the object off without closing the popup, so IsShow has to answer from the
    // popup's own state and not from the object's.
    result.object->SetActive(false);
    EXPECT_TRUE(result.IsShow()) << key;
  }
}

TEST_F(Guide, TheMapServesOneOfferAtEachLoad) {
  const auto win = [](int level) { progress::LevelDataRuntime::eventPassLevelFirstTime().Raise(level); };
  const auto offered = [this] {
    EnterMap();
    if (NextDialog(1) != "showpackinhome") return "";
    return ui.Find("showpackinhome/bosspack3") ? "boss" : "ship";
  };
  Pass(30);
  Packs().BuyPack(ShopID::newbiepack);
  win(10), win(30);
  GoOffline();
  // A map opened without a connection shows no offer and uses none up: boss and ship both still
  // follow, one at a load, and then nothing.
  EXPECT_STREQ(offered(), "");
  ASSERT_TRUE(GoOnline());
  for (const char* expected : {"boss", "ship", ""}) EXPECT_STREQ(offered(), expected);

  Packs().BuyPack(ShopID::starterpack2);
  ShipDataManager::UnlockShip(ShipIndex(5));
  win(20), win(35);
  EXPECT_STREQ(offered(), "");
}

TEST_F(Guide, AStarterOfferWithoutPackDataIsAWarning) {
  Packs() = {};
  engine::LogCapture log;
  progress::LevelDataRuntime::eventPassLevelFirstTime().Raise(10);
  EXPECT_TRUE(log.Has("not avail then not connect"));
  EnterMap();
  EXPECT_NE(NextDialog(1), "showpackinhome");
}

// --- Tutorials that are cut short ---

enum class Mishap { None, Killed, Offline, Back };
ENUM_NAMES(Mishap, None, Killed, Offline, Back);

// The number in the parameter is the index, from zero, of the step that the mishap precedes. With
// None it has no effect.
struct Tutorials : Guide, testing::WithParamInterface<std::pair<Mishap, int>> {
  // Taps through the steps, each of which must be the only way on. True if a mishap came before one.
  bool IsCutShort(std::vector<const char*> steps, const char* covered) {
    const auto [mishap, before] = GetParam();
    for (int index = 0; index < std::ssize(steps); ++index) {
      EXPECT_TRUE(ui.Until([] { return Driver::Find("HomeTap") || Driver::Find("Tap"); }, 10))
          << steps[index];
      ui.WaitFor(steps[index]);
      EXPECT_TRUE(IsTutorial() && !ui.Sees(covered)) << steps[index];
      if (mishap == Mishap::None)
        ui.Seconds(0.3f), ui.Picture("guide_step_" + engine::Split(steps[index], "/").back());
      if (index == before && mishap == Mishap::Killed) return Kill(), true;
      if (index == before && mishap == Mishap::Back) return CloseDialog(), true;
      if (index == before && mishap == Mishap::Offline) GoOffline();
      ui.Tap(steps[index]);
      // A tutorial that ends after the last tap is finished, but one that ends earlier has given
      // up. With three steps, an end after index 1 is cut short because 1 + 1 < 3.
      if (!IsTutorial() && index + 1 < std::ssize(steps)) return true;
    }
    return false;
  }
  static std::string NameOf(const testing::TestParamInfo<ParamType>& info) {
    return engine::NameOf(info.param.first) + std::to_string(info.param.second);
  }
};

struct ShopTutorial : Tutorials {};
TEST_P(ShopTutorial, LeavesAWayOn) {
  Pass(5);
  server.Give(ships::ChestManager::CHEST_RARE, 1);
  EnterHome();
  ASSERT_EQ(NextDialog(), "DialogShopUnlocking");
  ui.Seconds(0.7f);
  ui.Picture("guide_shop_notice");
  // This parameter presses the back key twice: here on the notice, and again inside the shop at
  // step 1.
  if (GetParam().first == Mishap::Back) CloseDialog();
  // The result is ignored, because the tutorial has to be over whether it was finished or broken
  // off.
  IsCutShort({"Dock/Shop", "dialogInapp/RareChest/Key"}, "Play/Campaign");
  EXPECT_FALSE(IsTutorial());
  if (GetParam().first == Mishap::None) {
    EXPECT_TRUE(Shows("chestOpen"));
    ui.Tap("Skip");
  }

  ASSERT_TRUE(GoOnline());
  EnterHome();
  // The shop's notice does not come a second time. The pass notice has taken its place, and the
  // shop now opens without a guide.
  EXPECT_EQ(NextDialog(), "DialogBattlePassUnlocking");
  ui.WaitFor("Play/Campaign");
  ui.Seconds(0.5f);
  ui.Tap("Dock/Shop");
  EXPECT_TRUE(Shows("dialogInapp"));
  EXPECT_FALSE(IsTutorial());
}
INSTANTIATE_TEST_SUITE_P(Guide, ShopTutorial,
                         testing::Values(std::pair(Mishap::None, 0), std::pair(Mishap::Killed, 0),
                                         std::pair(Mishap::Killed, 1), std::pair(Mishap::Offline, 0),
                                         std::pair(Mishap::Offline, 1), std::pair(Mishap::Back, 1)),
                         Tutorials::NameOf);

struct ShipTutorial : Tutorials {};
TEST_P(ShipTutorial, ComesAfterTheRatingAndAgainUntilItIsDone) {
  const std::vector<const char*> steps = {"DialogPlayCampaign/Ship", "DialogSelectShip/Ship2",
                                          "DialogSelectShip/Select"};
  Pass(5);
  ShipDataManager::UnlockShip(ShipIndex(1));
  EnterMap();
  ASSERT_EQ(NextDialog(), "dialograte");
  CloseDialog();
  ASSERT_EQ(NextDialog(), "DialogPlayCampaign");
  const bool isCutShort = IsCutShort(steps, "DialogPlayCampaign/Close");
  EXPECT_FALSE(IsTutorial());
  // ShipIndex counts from zero and ShipUsing from one: the ship unlocked as index 1 is number 2,
  // and a broken tutorial leaves number 1 in use.
  EXPECT_EQ(GameManager::ShipUsing().value, isCutShort ? 1 : 2);

  EnterMap();
  ASSERT_EQ(NextDialog(), "DialogPlayCampaign");
  // The tutorial starts again exactly when it was cut short. After a finished one, 1.5 s have to
  // pass without it.
  EXPECT_EQ(ui.Until(&IsTutorial, 1.5f), isCutShort);
}
INSTANTIATE_TEST_SUITE_P(Guide, ShipTutorial,
                         testing::Values(std::pair(Mishap::None, 0), std::pair(Mishap::Killed, 2),
                                         std::pair(Mishap::Offline, 1), std::pair(Mishap::Back, 0),
                                         std::pair(Mishap::Back, 2)),
                         Tutorials::NameOf);

}  // namespace guide_test
