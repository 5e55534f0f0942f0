// The campaign map and its dialogs, by touch.
#include "engine/asset/downloads.h"
#include "engine/file/preferences.h"
#include "engine/platform/ads.h"
#include "game/app/hub.h"
#include "game/app/kept.h"
#include "game/app/new_day.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/event_configs.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/map/chapter_ui.h"
#include "game/meta/campaign/prepare/prepare_parts.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/patrol.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/state/progress/campaign/star_chests.h"
#include "game/state/progress/campaign/sweep.h"
#include "game/state/progress/clear_enemy_data_runtime.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/progress/reward_bonus_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/durability.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/online.h"
#include "tests/game/screen_faults.h"
#include "tests/game/toasts.h"

using namespace game;
using namespace game::progress;
using namespace CurrencyDataSystem;

namespace {

// Runs the campaign map and its dialogs by touch on a game that starts without a server; tests
// that need one join their own. Progress is written straight into the player's data, the map is
// loaded afresh to show it, and the choices are then read back from the battle's settings. Fifty
// energy at the start makes each price visible as a difference: 5 for a normal stage, 6 for a hard
// one. Help that greets a new player is marked as seen wherever it would cover the control under
// test.
struct CampaignMap : testing::Test {
  engine::Game game;
  Driver ui{game};

  CampaignMap() {
    game.Add<engine::Screen>(engine::ScreenOptions{});
    game.Add<engine::Touches>();
    MakeKeptServices();
    engine::Prefs().Set("israte", 1);  // else the map asks for a rating at level 6
    ui.Seconds(0.2f);
    SetEnergy(50);
  }
  // Writes pL1 up to the given level and leaves higher ones as they are, so a smaller count does
  // not take progress back. Zero stars make the named levels unpassed again.
  static void Pass(int levels, int stars = 1) {
    for (int level = 1; level <= levels; ++level) DataManager::SetData("pL" + std::to_string(level), stars);
  }
  // Loads the scene anew each time, so progress written since the last visit is shown.
  void Open() {
    game.Load("NEW_SelectLevel");
    ui.Seconds(1);
  }
  // Pressing back waits until the lock is gone, and the pauses let popups and rewards finish on
  // both sides of it.
  void Dismiss() {
    ui.Seconds(0.5f);
    ASSERT_TRUE(ui.Until([] { return !BackSystem::Instance()->isLock(); }));
    ui.Back();
    ui.Seconds(1.5f);
  }
  void Picture(const std::string& name) { ui.Seconds(0.6f), ui.Picture("campaign_" + name); }
  static GameManager& Battle() { return *GameManager::Instance(); }
};

TEST_F(CampaignMap, TheVideoButtonComesWithTheTenthStageAndNeedsTheServer) {
  Pass(9);
  Open();
  EXPECT_FALSE(ui.Find("DailyVideo/Videos"));
  // Joined after the first check, so that nine stages are looked at without a server and ten with
  // one.
  TestServer server;
  server.Join();
  ASSERT_TRUE(GoOnline());
  Pass(10);
  Open();
  ui.Tap("DailyVideo/Videos");
  EXPECT_TRUE(ui.WaitFor("dailyvideo/Close"));
  Dismiss();
  Pass(15);
  Open();
  EXPECT_TRUE(ui.Sees("BossPack/Pack") && ui.Sees("DailyVideo/Videos")) << "they stand side by side";
  Picture("offers");
  // The button is still on the map when the line breaks, so the tap itself has to refuse.
  GoOffline();
  ui.Tap("DailyVideo/Videos");
  ui.Seconds(0.5f);
  EXPECT_FALSE(ui.Find("dailyvideo"));
}

TEST_F(CampaignMap, DronesArePickedBeforeABattle) {
  drones::PlayerDroneDataManager& owned = *drones::PlayerDroneDataManager::Instance();
  const auto pair = [&] { return owned.GetDronesUsingOfShip({}); };
  owned.UnlockDroneWithoutCondition(std::vector{0, 3});
  // At level 7 the ship takes a drone on the left. The tap on the right slot must not get in the
  // way; that slot is used after level 10 below.
  ShipDataManager::SetShipLv({}, 7);
  Pass(1);
  Open();
  ui.Tap("Level2");
  ui.Tap("RightSlot");
  ui.Tap("LeftSlot");
  ASSERT_TRUE(ui.WaitFor("Choice/DroneName"));
  EXPECT_EQ(ui.TextOf("Choice/DroneName"), "Hornet") << "the first that could fly here";
  ui.Tap("NoDrone");
  EXPECT_TRUE(ui.WaitFor("Choice/Empty"));
  ui.Tap("Drone1");
  EXPECT_TRUE(ui.Sees("Uncrafted"));
  ui.Tap("Drone3");
  ui.Tap("Select");
  EXPECT_EQ(ui.TextOf("LeftSlot/Name"), "Ripsaw");
  Picture("drone_slots");

  // A new visit's dialog: the picker is kept, and must follow it.
  ShipDataManager::SetShipLv({}, 10);
  Open();
  ui.Tap("Level2");
  ui.Tap("RightSlot");
  ui.Tap("Drone3");
  Picture("drone_picker");
  ui.Tap("Select");
  // The drone sat on the left and is now picked for the right. There is one of it, so it has to
  // move and leave the left slot empty.
  EXPECT_EQ(pair(), drones::DroneUsingOnShip(drones::kNoDrone, 3));
  ui.Tap("RightSlot");
  ui.Tap("NoDrone");
  ui.Tap("Select");
  EXPECT_EQ(pair(), drones::DroneUsingOnShip());
  EXPECT_FALSE(ui.Find("Drone3/ShipMark"));
}

TEST_F(CampaignMap, OpensOnTheNextLevelAndTurnsItsPages) {
  Pass(12);
  ShipDataManager::UnlockShip(ShipIndex(2));
  // The stored ship counts from 1 while ShipIndex counts from 0: index 2, unlocked above, is ship
  // 3.
  DataManager::SetData("shse", 3);
  Open();
  EXPECT_EQ(Battle().ShipUsing().value, 3);
  // Twelve passed levels make 13 the next one, so 14 is locked and its tap must open nothing.
  ui.Tap("Level14");
  ui.Seconds(0.5f);
  EXPECT_TRUE(BackSystem::Instance()->isBackSystemFree());
  Picture("next");

  // The second swipe comes while the first page is still being drawn.
  ui.Drag({600, 700}, {200, 700});
  ui.Drag({600, 700}, {200, 700});
  // The map opened on levels 11 to 20, so two swipes must end on the page of 31 to 40, with the
  // page between them gone.
  EXPECT_TRUE(ui.WaitFor("Level31"));
  EXPECT_FALSE(ui.Find("Level21"));
  const auto areaOf = [](const std::string& path) {
    return Driver::Find(path)->Get<engine::Frame>()->WorldArea();
  };
  const char* events[] = {"MainStageEvent", "NewbieEvent"};
  // Both event buttons are switched on by hand, so that each page is checked against the fullest
  // layout.
  for (const char* event : events) ui.Find("Events")->Find(event)->SetActive(true);
  for (int slide = 0; slide < 8; ++slide) {
    ui.Tap("Dot" + std::to_string(slide));
    ui.Seconds(1.1f);
    // Not each page has a station. Without this check the area of a missing object would be read.
    const bool hasStation = ui.Find("Station/Stars");
    const auto isUnderStars = [&](const std::string& path) {
      return hasStation && areaOf("Station/Stars").Overlaps(areaOf(path));
    };
    EXPECT_FALSE(isUnderStars("NewbieEvent/Band")) << slide;
    for (int i = 1; i <= kLevelsOnPage; ++i) {
      // Pages count from 0 and levels from 1: the first level of slide 7 is Level71.
      const std::string level = "Level" + std::to_string(slide * 10 + i);
      EXPECT_EQ(ui.Obstacle(level), "");
      EXPECT_FALSE(isUnderStars(level)) << level;
      for (const char* event : events) EXPECT_FALSE(areaOf(level).Overlaps(areaOf(event))) << level;
    }
    ui.Picture("campaign_page" + std::to_string(slide));
  }
}

TEST_F(CampaignMap, OpensWithItsNameAndDotsAndThenFadesItsStagesIn) {
  Pass(12);
  // Loaded without Open, whose pause of a second would skip the fading that is counted here.
  game.Load("NEW_SelectLevel");
  int faded = 0;
  for (int tick = 0; tick < 60; ++tick) {
    ui.Seconds(1 / 60.f);
    EXPECT_EQ(ui.TextOf("Heading/Name"), "Ringfall");
    EXPECT_TRUE(ui.Sees("Dots/Dot7"));
    const float alpha = ui.Find("CampaignGroup/Page")->Get<engine::FadeGroup>()->alpha;
    // Counts the ticks at which the page is half faded. Fewer than 15 of the 60 means the fade
    // takes under a quarter of a second.
    faded += alpha > 0 && alpha < 1;
  }
  EXPECT_TRUE(ui.Sees("Level13"));
  EXPECT_LT(faded, 15);
}

TEST_F(CampaignMap, QuickTapsOnTheTabsNeverTearTheirPagesApart) {
  Pass(10);
  // Marked as greeted, or a greeting would cover the tabs between two quick taps.
  for (const char* greeted : {"FVBM", "FVH"}) engine::Prefs().Set(greeted, 1);
  Open();
  const auto pages = ui.Find("Layer")->Children();
  std::map<std::string, float> before;
  for (const auto& [tab, ticks] :
       {std::pair("Heroic", 9), {"Campaign", 5}, {"DailyChallenge", 4}, {"Boss", 30}}) {
    // The next tap follows after 9, 5 and 4 ticks, while the pages may still be sliding; the last
    // tab gets 30 to come to rest.
    ui.TapAt(Driver::PlaceOf(*ui.Find(std::string("TabBar/") + tab)));
    for (int tick = 0; tick < ticks; ++tick) {
      ui.Seconds(1 / 60.f);
      std::map<std::string, float> now;  // the left edges of those on the screen
      float covered = 0;
      for (engine::SceneObject* page : pages) {
        // The frame's left edge plus half the screen's width of 7.2, so a page that fills the
        // screen has x = 0.
        const float x = page->Get<engine::Frame>()->WorldArea().x + 3.6f;
        if (!page->IsActive() || std::abs(x) >= 7.2f) continue;
        now[page->name.Text()] = x;
        // A page at x shows 7.2 - |x| of itself. Two neighbours at -1.8 and 5.4 show 5.4 and 1.8,
        // which together fill the screen; a gap or an overlap would change the sum.
        covered += 7.2f - std::abs(x);
        // A page seen in the tick before may not jump by half a screen or more. One that has just
        // come in has no earlier place to compare.
        if (before.contains(page->name.Text())) EXPECT_LT(std::abs(x - before[page->name.Text()]), 3.6f);
      }
      EXPECT_NEAR(covered, 7.2f, 0.01f) << tab << tick;
      before = now;
    }
  }
  EXPECT_EQ(before.size(), 1u);
  EXPECT_TRUE(ui.Sees("BossGroup/Fight"));
}

TEST_F(CampaignMap, SuggestsTheNextLevelUnlessAnOfferIsDue) {
  for (const auto& [passed, opens] : {std::pair(8, true), {10, false}}) {
    Pass(passed);
    // Leaving for an empty scene first makes the next load a real arrival, as after a battle.
    game.Load("Empty");
    ui.Seconds(0.1f);
    // The last passed level and the flag together stand for a battle just won. After level 10 an
    // offer takes precedence, so no dialog may open.
    LevelDataRuntime::LastPastData() = {passed};
    IsSuggestSelectLevel() = true;
    Open();
    ui.Seconds(1);
    EXPECT_EQ(ui.Sees("DialogPlayCampaign/Play"), opens) << passed;
  }
}

TEST_F(CampaignMap, SuggestsNoLevelIfAllHaveBeenPassedOnAnotherPhone) {
  Pass(3);
  Battle().modePlay = GamePlayMode::Campaign;
  IsSuggestSelectLevel() = true;
  game.Load("NEW_SelectLevel");
  // The flag goes down before the dialog is up. The progress from elsewhere is put into just that
  // gap, when no next level is left to suggest.
  ASSERT_TRUE(ui.Until([] { return !IsSuggestSelectLevel(); }));
  Pass(KtCommonDatas::MAX_LEVEL_CLAIM);
  ui.Seconds(2);
  EXPECT_FALSE(ui.Find("DialogPlayCampaign"));
}

TEST_F(CampaignMap, SuggestsNoLevelToWhoeverGoesOnToAnotherTab) {
  TestServer server;
  server.Join();
  ASSERT_TRUE(GoOnline());
  engine::Prefs().Set("FVBM", 1);  // the boss tab has greeted
  // The last one goes while the map is about to suggest a level.
  for (const auto& [passed, after, latency] : {std::tuple(7, 0.5f, 1.5f), {12, 0.5f, 1.5f}, {12, 1.f, 0.f}}) {
    // With answers 1.5 s late, the tab is tapped at 0.5 s, before they come. Without delay it is
    // tapped at 1 s, close to the moment of the suggestion.
    for (const std::string tab : {"Boss", "DailyChallenge"}) {
      SCOPED_TRACE(tab + " after level " + std::to_string(passed));
      Pass(passed);
      game.Load("Empty");
      ui.Seconds(0.1f);
      Battle().modePlay = GamePlayMode::Campaign;
      LevelDataRuntime::LastPastData() = {passed};
      IsSuggestSelectLevel() = true;
      server.Behave({.seconds = latency});
      game.Load("NEW_SelectLevel");
      ui.Seconds(after);
      ui.Tap("TabBar/" + tab);
      // Longer than the slowest answer, so a late suggestion would have shown itself by now.
      ui.Seconds(3);
      EXPECT_TRUE(ui.Sees(tab + "Group"));
      EXPECT_FALSE(ui.Find("DialogPlayCampaign"));
    }
  }
}

TEST_F(CampaignMap, PlayTakesItsPriceOnceAndHandsOverTheChoices) {
  Pass(3);
  ShipDataManager::UnlockShip(ShipIndex(1));
  ships::ShipDamageManager::SetShipDamaged(ShipIndex(1), 80);
  ChangeCurrency(RewardItem::RepairTool, 1);
  // Leaves exactly the price of one bomb, so that the purchase brings the gems to 0.
  ChangeCurrency(RewardItem::Gem, BoosterData(BoosterType::Bomb).pricex1 - Gem());
  BoosterDataSystem::SetBoosterNumber(BoosterType::Bomb, 0);
  Open();
  ui.Tap("Level2");
  // One star opens Hard but not Crazy, so this Play must neither start the battle nor take energy.
  ui.Tap("Modes/Crazy");
  ui.Tap("Buttons/Play");
  EXPECT_EQ(Energy(), 50);
  ui.Tap("Modes/Hard");

  ui.Tap("Boosters/Bomb");
  Picture("buy");
  ui.Tap("DialogBuyBooster/Buy");
  // The first tap opened the shop because there was no bomb; this one chooses the bomb just
  // bought.
  ui.Tap("Boosters/Bomb");
  EXPECT_EQ(Gem(), 0);

  ui.Tap("Fleet/Ship");
  ui.Tap("Ships/Ship2");
  // A damaged ship cannot be selected: the button comes back once the single repair tool has been
  // spent.
  EXPECT_FALSE(ui.Find("DialogSelectShip/Select"));
  EXPECT_EQ(ui.TextOf("DialogSelectShip/Cost"), "<color=#FFFFFF>6</color>");
  Picture("ship");
  ui.Tap("Repair");
  ui.Tap("DialogSelectShip/Select");
  Picture("play");
  ui.Tap("Buttons/Play");
  // 50 - 6, the cost of Hard, taken once.
  EXPECT_EQ(Energy(), 44);
  EXPECT_EQ(RepairTool(), 0);
  EXPECT_EQ(Battle().LevelPlay, 2);
  EXPECT_EQ(Battle().modePlay, GamePlayMode::Campaign);
  EXPECT_EQ(Battle().trialModePlay, TrialModePlay::HARD);
  EXPECT_EQ(Battle().ShipUsing().value, 2);
  EXPECT_EQ(Battle().boosterUsingList, std::vector{BoosterType::Bomb});
  // Choosing a booster hands it over to the battle but does not use it up yet, so the count is
  // still 1.
  EXPECT_EQ(BoosterDataSystem::BombNumber(), 1);
}

TEST_F(CampaignMap, LateGoodsWaitForTheNextMenuWhenABattleBegins) {
  Pass(3);
  Open();
  ui.Tap("Level2");
  // Comes in while the dialog is open. If it were unpacked when the battle begins, nobody would
  // see it, so it must still be waiting afterwards.
  rewards::Arrivals::Add({.counted = {{RewardItem::Gold, 5}}, .items = {}});
  ui.Seconds(1.5f);
  ui.Tap("Buttons/Play");
  ui.Seconds(0.1f);
  EXPECT_FALSE(rewards::Arrivals::TakeAll().counted.empty());
}

TEST_F(CampaignMap, LessonsHoldThePlayerUntilTheirControlIsUsed) {
  BoosterDataSystem::SetBoosterNumber(BoosterType::Power, 1);
  for (const auto& [level, control, key] :
       {std::tuple(5, "Boosters/Power", "ulboosterpower"), {1, "Buttons/Play", "isplaylevel0"}}) {
    // The flag serves as the star count: 1 for the lesson at level 5, and 0 for the one at level
    // 1, which needs a player who has passed nothing.
    Pass(4, level > 1);
    Open();
    ui.Tap("Level" + std::to_string(level));
    ui.Seconds(1);
    // Back is pressed in the middle of the lesson and must not close the dialog, or the control
    // below could not be tapped.
    if (level > 1) ui.Back();
    ui.Tap(control);
    EXPECT_EQ(DataManager::GetDataInt(key), 1);
    EXPECT_FALSE(VelmManager::Instance()->tutorial.isTutorial);
  }
  // 50 - 5: the booster lesson costs nothing, and the first Play is paid once.
  EXPECT_EQ(Energy(), 45);
}

TEST_F(CampaignMap, TheFirstRewardsBringWhatTheShipLessonNeeds) {
  // The rewards are claimed as they come instead of unlocking a ship by hand, so the test fails if
  // they stop bringing what the lesson needs.
  for (int level = 1; level <= 5; ++level)
    rewards::Claim(RewardBonusManager::GetBonusRewardCampaign(level, TrialModePlay::NORMAL, false), {});
  Pass(5);
  Open();
  ui.Tap("Level6");
  for (const char* control : {"Fleet/Ship", "Ships/Ship2", "DialogSelectShip/Select"}) {
    ui.Seconds(1.3f);
    // While the lesson runs there must be no way past the control it points to.
    EXPECT_FALSE(ui.Sees("Close")) << control;
    ui.Tap(control);
  }
  EXPECT_EQ(Battle().ShipUsing().value, 2);
  EXPECT_TRUE(ui.WaitFor("Buttons/Play"));

  ShipDataManager::SetFavShip(ShipIndex(0));
  ui.Tap("DialogPlayCampaign/Panel/Close");
  ui.Tap("Level6");
  ui.Seconds(1.3f);
  EXPECT_TRUE(ui.Sees("Buttons/Play")) << "who prefers his first ship is taught again at each try";
}

TEST_F(CampaignMap, ASweepIsPaidForAndPaysEvenWhenLeftByTheBackKey) {
  Pass(2, 2);
  const int gold = Gold();
  Open();
  // One sweep without a video is left, so after it the button has to turn into the one with a
  // video.
  DataManager::SetData("ATPR", 1);
  ui.Tap("Level1");
  ui.Tap("Modes/Hard");
  Picture("replay");
  ui.Tap("AutoPlay");
  Picture("raid");
  ui.Tap("Skip");
  Picture("sweep");
  // The back key comes while the result is still showing. The 12 energy must be gone and the gold
  // paid all the same, within the range a hard sweep can give.
  ui.Back();
  EXPECT_EQ(Energy(), 38);
  EXPECT_GE(Gold() - gold, 130);
  EXPECT_LE(Gold() - gold, 193);
  Dismiss();
  EXPECT_TRUE(ui.WaitFor("AutoPlayVideo", 1));

  // A sweep by video takes no energy; it lowers the count of videos to 4 instead.
  Sweep::Make(1, TrialModePlay::CRAZY);
  EXPECT_EQ(Energy(), 38);
  EXPECT_EQ(Sweep::RemainingAutoPlayAd(), 4);
  NewDay().Raise();
  // The new day refills both counts, which then make 10 together.
  EXPECT_EQ(Sweep::RemainingAutoPlay() + Sweep::RemainingAutoPlayAd(), 10);
}

TEST_F(CampaignMap, OnlineAVideoSweepAndTheClearedShareComeThrough) {
  TestServer server;
  server.Join();
  ASSERT_TRUE(GoOnline() && Settle());
  server.Give("pL1", 3);
  server.Give("ATPR", 0);
  server.Give("ATAPR", 3);
  ClearEnemyDataRuntime::SetProcess(1, TrialModePlay::CRAZY, 70);
  // With no energy at all, the sweep below can start only because the video pays for it.
  SetEnergy(0);
  Open();
  ui.Tap("Level1");
  Picture("online");
  // The cleared share comes from the server, so it may appear a moment after the dialog.
  ui.Seconds(1);
  EXPECT_NE(ui.TextOf("ClearEnemies/Bar").find("70"), std::string::npos);
  Dismiss();
  GoOffline();
  ui.Tap("Level2");
  ui.Seconds(1);
  EXPECT_FALSE(ui.Sees("ClearEnemies")) << "the share of the stage seen before";
  Dismiss();
  ASSERT_TRUE(GoOnline());
  ui.Tap("Level1");
  ui.Tap("AutoPlayVideo");
  EXPECT_TRUE(ui.WaitFor("selectPlayOptionPopUp/Claim", 40));
  // The server held 3 video sweeps; the one used has to be taken off there as well.
  EXPECT_TRUE(TickUntil([&] { return server.Number("ATAPR") == 2; }));
}

TEST_F(CampaignMap, VideosGiveABoosterARepairAndTheSweepsBonusOnce) {
  Pass(1, 3);
  BoosterDataSystem::SetBoosterNumber(BoosterType::Bomb, 0);
  ships::ShipDamageManager::SetShipDamaged(ShipIndex(0), 80);
  // Takes away all repair tools, so that the repair below has to come from the video.
  ChangeCurrency(RewardItem::RepairTool, -RepairTool());
  Open();
  ui.Tap("Level1");
  // Waits until the next video is ready, since one has just been shown, and then lets it play to
  // its end.
  const auto watch = [&](const char* button) {
    ASSERT_TRUE(ui.Until([] { return services::AdsManager::Instance()->IsRewardVideoAvailable(); }));
    ui.Tap(button);
    ui.Seconds(4);
  };

  ui.Tap("Boosters/Bomb");
  watch("Video/Watch");
  EXPECT_EQ(BoosterDataSystem::BombNumber(), 1);
  CanvasPopup::instance()->Show(
      "ShowBuyPopup", campaign::PrepareOffer{BoosterType::Bomb, BoosterData(BoosterType::Bomb).sprite});
  Picture("video_used");
  EXPECT_TRUE(ui.Find("Video/Again") && !ui.Find("Video/Watch"));
  // The video for a booster is given once a day. The popup stays open over the change of day and
  // has to offer it again by itself.
  ui.PassTime(engine::TimeSpan::Days(1));
  EXPECT_TRUE(ui.WaitFor("Video/Watch"));
  Dismiss();

  ui.Tap("Buttons/Play");
  EXPECT_TRUE(ui.Sees("Buttons/Play")) << "a worn ship does not start";
  ui.Tap("Fleet/Ship");
  watch("Repair");
  EXPECT_EQ(ships::ShipDamageManager::GetShipDurability(ShipIndex(0)), 100);
  ui.Tap("DialogSelectShip/Select");

  const int gold = Gold();
  ui.Tap("AutoPlay");
  ASSERT_TRUE(ui.WaitFor("Bonus"));
  EXPECT_TRUE(ui.TextOf("Bonus/Text").starts_with("+1,500 "))
      << "the least bonus is more than the gold times 5";
  watch("Bonus");
  EXPECT_TRUE(ui.Until([&] { return !ui.Find("selectPlayOptionPopUp"); }));
  // A normal sweep pays 160 to 238 gold. Five times 238 is 1,190, below the least bonus of 1,500,
  // so the bonus is the same whatever the sweep brought.
  EXPECT_GE(Gold() - gold, 1500 + 160);
  EXPECT_LE(Gold() - gold, 1500 + 238);
}

TEST_F(CampaignMap, BothBoosterShopsSayThatAVideoIsMissing) {
  static_cast<engine::DesktopAds&>(engine::Ads::Get()).works = false;
  Pass(1);
  BoosterDataSystem::SetBoosterNumber(BoosterType::Bomb, 0);
  Open();
  ui.Tap("Level1");
  ui.Tap("Boosters/Bomb");
  ui.Tap("Video/Watch");
  EXPECT_EQ(engine::Objects().FindFirst<ToastObj>()->text->Words(), "Video not available. Try again");
  // Lets the first toast go away, or the search below could find that one instead of the second
  // shop's.
  ui.Seconds(2);
  Dismiss();
  CanvasPopup::instance()->Show(
      "ShowBuyPopup", campaign::PrepareOffer{BoosterType::Bomb, BoosterData(BoosterType::Bomb).sprite});
  ui.Tap("BuyPopup/Video/Watch");
  const auto* toast = engine::Objects().FindFirst<ToastObj>();
  ASSERT_TRUE(toast);
  EXPECT_EQ(toast->text->Words(), "Video not available. Try again");
}

TEST_F(CampaignMap, AMissingWorldIsDownloadedOnceOnline) {
  // The next level is 45, whose page belongs to a chapter that is not on the device yet.
  Pass(44);
  Open();
  ui.Tap("Download/Get");
  Picture("download");
  // Offline the tap must leave the download pending; the same tap succeeds once a server is there.
  EXPECT_GT(engine::PendingBytes("Chapter3"), 0);

  TestServer server;
  server.Join();
  ASSERT_TRUE(GoOnline());
  Open();
  ui.Tap("Download/Get");
  EXPECT_TRUE(ui.Until([&] { return !ui.Find("Download/Get"); }, 10));
  EXPECT_EQ(engine::PendingBytes("Chapter3"), 0);
}

TEST_F(CampaignMap, ItGreetsByWhereThePlayerComesFrom) {
  Pass(11);
  engine::Prefs().Set("FVBM", 1);
  // The last battle was a boss fight lost for the third time, so the map has to open on the boss
  // tab with its advice and reset the streak.
  Battle().modePlay = GamePlayMode::BossMode;
  Battle().trialModePlay = TrialModePlay::HARD;
  Battle().LoseStreak = 3;
  Open();
  EXPECT_TRUE(ui.WaitFor("loseStreakPopUp/Equipment"));
  EXPECT_EQ(Battle().LoseStreak, 0);
  Dismiss();
  EXPECT_TRUE(ui.Find("BossGroup"));

  // The map's first drawing ends the equipment tutorial, and offers the next level.
  KtEventConfigs::Instance()->tutorialType = KtEventConfigs::TutorialType::Equipment;
  VelmManager::Instance()->tutorial.isTutorial = true;
  LevelDataRuntime::LastPastData() = {11};
  ui.Tap("TabBar/Campaign");
  EXPECT_TRUE(ui.WaitFor("DialogPlayCampaign/Play"));
  // Level 11 was the last one passed, so 12 is offered and becomes the level to play.
  EXPECT_EQ(Battle().LevelPlay, 12);
  EXPECT_FALSE(VelmManager::Instance()->tutorial.isTutorial);
}

TEST_F(CampaignMap, StarChestsOpenInOrderAndOnlyWithEnoughStars) {
  Pass(9, 3);
  Open();
  const int gold = Gold();
  // Nine levels with three stars make 27. The chest at 10 pays 2,000 gold and the one at 20
  // another 4,000; the third tap pays nothing, as 27 is short of 30.
  for (const auto& [count, earned] : {std::pair("27/20", 2000), {"27/30", 6000}, {"27/30", 6000}}) {
    ui.Tap("StarChest");
    Dismiss();
    EXPECT_EQ(ui.TextOf("StarChest/Tally"), count);
    EXPECT_EQ(Gold() - gold, earned);
  }
}

TEST_F(CampaignMap, AStarChestOnAnotherPageIsPointedToUntilItIsTaken) {
  Pass(10);
  Open();
  // Ten stars have earned the first page's chest, but the map opens on the second page with level
  // 11. The dot of the first page has to point back to it.
  EXPECT_TRUE(ui.Find("Dot0/Badge") && !ui.Find("Dot1/Badge"));
  Picture("chest_behind");
  ui.Tap("Dot0");
  ui.Seconds(1.5f);
  EXPECT_FALSE(ui.Find("Dot0/Badge")) << "the chest itself has one";
  ui.Tap("StarChest");
  Dismiss();
  // Away from the chest's page again: the dot stays bare now because the chest has been taken.
  ui.Tap("Dot1");
  ui.Seconds(1.5f);
  EXPECT_FALSE(ui.Find("Dot0/Badge"));
}

TEST_F(CampaignMap, TheBossTabGreetsOnceAndTheHeroicOneStaysLocked) {
  Pass(5);
  Open();
  ui.Tap("TabBar/Heroic");
  EXPECT_TRUE(ToastSays("You need to pass Stage 10 of the Normal Campaign to unlock Heroic Mode!"));
  EXPECT_TRUE(ui.Find("CampaignGroup"));
  ui.Tap("TabBar/Boss");
  ui.Tap("dialogconfirm/Ok");
  Dismiss();
  ui.Tap("TabBar/Campaign");
  EXPECT_TRUE(ui.WaitFor("Level6"));
  ui.Tap("TabBar/Boss");
  ui.Seconds(1);
  EXPECT_TRUE(BackSystem::Instance()->isBackSystemFree());
  // The greeting added 20 to the 50 at the start, and the second visit added nothing.
  EXPECT_EQ(Energy(), 70);
}

TEST_F(CampaignMap, WhoIsSentToALockedModeIsToldWhyHeSeesTheCampaign) {
  Pass(5);
  Battle().modePlay = GamePlayMode::Heroic;  // as a quest's button does
  Open();
  EXPECT_TRUE(ui.Until(
      [] { return ToastSays("You need to pass Stage 10 of the Normal Campaign to unlock Heroic Mode!"); }));
  EXPECT_TRUE(ui.Find("CampaignGroup"));
  // The mode is set back too, or the next battle would start in the locked one.
  EXPECT_EQ(Battle().modePlay, GamePlayMode::Campaign);
}

TEST_F(CampaignMap, ThePreparePopupAsksForStarsAndTakesATicket) {
  Pass(2);
  BoosterDataSystem::SetShipTicket(ShipNumber(2), 1);
  BoosterDataSystem::SetBoosterNumber(BoosterType::Power, 0);
  ChangeCurrency(RewardItem::Gem, 80);
  Open();
  CanvasPopup::instance()->Show("ShowPrepareToPlayLevel", LevelChoice{2});
  for (const char* hinted : {"Fleet/Ship", "Ships/Ship2"}) {
    ui.Seconds(1.3f);
    // Back is locked while a hint points at its control, so the player cannot leave in the middle.
    EXPECT_TRUE(BackSystem::Instance()->isLock());
    Picture(std::string("hint") + hinted[0]);
    ui.Tap(hinted);
  }
  ui.Tap("Boosters/Power");
  ui.Tap("BuyFive/Price");
  ui.Tap("Harder");
  EXPECT_TRUE(ui.Find("Captions/HardText") && ui.Find("Hard/Chosen"));
  EXPECT_TRUE(ui.Find("Steps/Star1") && !ui.Find("Steps/Star2"));
  // Five were bought and one of them is chosen at once, so the label says four. The stored count
  // stays at 5, as the last check shows.
  EXPECT_EQ(ui.TextOf("Boosters/Power/Amount"), "x4");
  Picture("prepare");
  // The harder mode asks for more stars than this level has, so Play must take no energy until
  // Normal is chosen again.
  ui.Tap("Buttons/Play");
  EXPECT_EQ(Energy(), 50);
  ui.Tap("Modes/Normal");
  ui.Tap("Buttons/Play");
  EXPECT_EQ(Energy(), 45);
  EXPECT_EQ(Battle().ShipUsing().value, 2);
  // The ship is not owned, so the battle uses up its one ticket.
  EXPECT_EQ(BoosterDataSystem::GetShipTicket(ShipNumber(2)), 0);
  EXPECT_EQ(BoosterDataSystem::PowerNumber(), 5);
}

TEST_F(CampaignMap, ATicketCostsItsShipsPriceInGold) {
  ChangeCurrency(RewardItem::Gold, 4500 - Gold());
  Open();
  CanvasPopup::instance()->Show("ShowSelectShipPopup", campaign::ShipTicketChoice{});
  ui.Tap("Ship4/Price");
  // Five tickets are too dear for 4,500 gold and nothing may change. One costs 4,000, which leaves
  // 500.
  ui.Tap("BuyFive/Price");
  ui.Tap("BuyOne/Price");
  EXPECT_EQ(Gold(), 500);
  EXPECT_EQ(ui.TextOf("Ships/Ship4/Amount"), "x1");
}

TEST_F(CampaignMap, ThePatrolPaysItsStoredTimeOnce) {
  using chapter::ChapterCurrency::Get;
  // 90 × 60 seconds are the 01h : 30m on the popup. They pay 810 gold, 9 for each minute, and the
  // second Claim must add nothing.
  engine::Prefs().Set("PatrolTimer", 90 * 60);
  const int gold = Get(rewards::CurrencyType::Gold);
  CanvasPopup::instance()->Show("ShowPatrolPopUp");
  Picture("patrol");
  EXPECT_EQ(ui.TextOf("PatrolPopUp/Time"), "Patrol Time: 01h : 30m");
  EXPECT_FALSE(ui.Sees("QuickEarn"));
  ui.Tap("Claim");
  Dismiss();
  ui.Tap("Claim");
  EXPECT_EQ(Get(rewards::CurrencyType::Gold) - gold, 810);

  chapter::PatrolManager::ResetTimer();
  chapter::PatrolManager::Instance()->StartTimer();
  // Steps fall at 0, 10, 20 and 30 seconds, so 35 seconds make four of them, or 40.
  ui.Seconds(35);
  EXPECT_EQ(chapter::PatrolManager::Timer(), 40) << "steps of 10 s, the first at once";
}

}  // namespace
