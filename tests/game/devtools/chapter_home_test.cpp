// The chapter mode's home, played by touches.
#include <regex>
#include <valarray>

#include "engine/collision/collisions.h"
#include "engine/platform/store.h"
#include "game/app/game_manager.h"
#include "game/app/hub.h"
#include "game/app/kept.h"
#include "game/data/account/data_manager.h"
#include "game/data/files/account_file.h"
#include "game/meta/chapter/talents/talent_scroll.h"
#include "game/net/login/login.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/missions/mission_manager.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/run_result.h"
#include "game/state/chapter/shop/chapter_shop_manager.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/materials.h"
#include "tests/game/screen_faults.h"

namespace game::chapter {
namespace {

// Each test gets a fresh offline game that already stands in the home. The driver holds on to the
// game, so it is declared after it. Referable lets a test pass itself as the owner of an event
// listener.
struct ChapterHome : testing::Test, engine::Referable {
  engine::Game game{{.offline = true}};
  Driver ui{game};

  ChapterHome() {
    game.Add<engine::Screen>(engine::ScreenOptions{.window = false});
    game.Add<engine::Collisions>();
    game.Add<engine::Touches>();
    PrepareApp(game);
    Enter();
  }
  // Also used to come back to the home after a test has changed the player's data behind its back,
  // since the card and the waiting dialogs are worked out anew when the scene loads.
  void Enter() {
    game.Load("Home");
    ui.Seconds(1.5f);
  }
  void OpenTab(const std::string& name) {
    ui.Tap(name + "Tab");
    ui.Seconds(0.7f);
  }
  // Changes only the data. A home that is already open needs Enter before it shows the second
  // chapter or the opened trials.
  void PassFirstChapter() {
    SettleRun({.chapter = 1, .won = true});
    Player().MarkPassTold();  // else the home tells of it
  }
  void CloseDialog(const std::string& picture) {
    ui.Seconds(2);
    ui.Picture(picture);
    ui.Back();
    ui.Seconds(0.5f);
  }
  // The language list opens over the settings, so it is closed first and the settings after it;
  // the home is free again at the end.
  void ChooseLanguage(const std::string& name) {
    ui.Tap("TopBar/Settings");
    ui.Tap("Language/Choose");
    ui.Tap("List/" + name);
    ui.Tap("DialogLanguage/Panel/Close");
    ui.Tap("settingPanel/Panel/Close");
  }
  static PlayerDataManager& Player() { return *PlayerDataManager::Instance(); }
  static int Has(CurrencyType type) { return ChapterCurrency::Get(type); }
  // Goes through Change, which takes a difference: with 30 energy owned, Set(Energy, 4) changes it
  // by -26.
  static void Set(CurrencyType type, int to) { ChapterCurrency::Change(type, to - Has(type)); }
};

TEST_F(ChapterHome, TabsSlideAndOnlyTheOneWhereThePlayerLandsIsAnnounced) {
  std::vector<int> announced;
  ChapterVelmOther::Hubs().evtChangeTabHome.Add(this, [&](int tab) { announced.push_back(tab); });
  ui.Picture("home");
  OpenTab("Trials");
  EXPECT_TRUE(ui.Sees("Play/Button")) << "trials are locked";
  // No wait follows this tap, so the next one comes while the tabs still slide. Gear is passed
  // through and must be missing from the announced tabs, as must the locked trials.
  ui.Tap("GearTab");
  OpenTab("Talents");
  EXPECT_TRUE(ui.Sees("TopBar/Cores") && !ui.Find("TopBar/Energy") && !ui.Sees("Play/Button"));
  ui.Tap("TopBar/Gems");
  ui.Seconds(0.5f);
  OpenTab("Home");
  EXPECT_TRUE(ui.Sees("TopBar/Energy") && ui.Sees("Play/Button"));
  EXPECT_EQ(announced, (std::vector<int>{kTalentsTab, kShopTab, kHomeTab}));
}

TEST_F(ChapterHome, TheCardTellsTheLongestSurvival) {
  // The format changes just above two minutes: 120 is still told in seconds, while 121 becomes 2
  // minutes and 1 second. A time of 0 means that no attempt is recorded, and gives the invitation.
  for (const auto& [seconds, text] :
       {std::pair(0, "Ready to surf!"), {120, "Longest survival: 120s"}, {121, "Longest survival: 02m01s"}}) {
    Player().SetChapterLongest(1, seconds);
    Enter();
    EXPECT_EQ(ui.TextOf("Card/Best"), text);
  }
}

TEST_F(ChapterHome, PlayStartsTheChapterOnTheCardIfThereIsEnergy) {
  PassFirstChapter();
  Enter();
  EXPECT_TRUE(ui.TextOf("Card/Name").starts_with("2."));
  ui.Tap("HomePanel/Planets");
  ui.Seconds(0.5f);
  ui.Picture("select");
  // The card of chapter 2 stands at 384, one page in. The finger moves 340, less than a page, so
  // only the snap can bring the carousel to exactly 2 * 384 = 768.
  ui.Drag({600, 700}, {260, 700});
  ui.Seconds(1);
  ui.Picture("select_locked");
  EXPECT_NEAR(ui.Find("Carousel")->Get<engine::ScrollView>()->Scrolled().x, 2 * 384, 1) << "it snaps";
  EXPECT_EQ(ui.TextOf("NotOpen"), "Coming soon...");
  // Two presses lead from the third page back to the first; the third press checks that the
  // carousel stops there.
  for (int press = 0; press < 3; ++press) ui.Tap("Previous");
  ui.Tap("Select");
  ui.Seconds(0.5f);
  EXPECT_EQ(ui.TextOf("Card/Name") + " " + ui.TextOf("Card/Best"), "1. Moberth Clear");

  // No chapter has the number 0, so a value that is still 0 after the tap proves that no run was
  // started.
  GameManager::Instance()->LevelPlay = 0;
  // A start costs 5, so 4 is the highest amount that is too little.
  Set(CurrencyType::Energy, 4);
  ui.Seconds(0.5f);  // after a payment nothing can be pressed for a moment
  ui.Tap("Play/Button");
  ui.Seconds(1);
  ui.Picture("home_tired");
  EXPECT_EQ(GameManager::Instance()->LevelPlay, 0);
  EXPECT_TRUE(ui.Sees("ByVideo/Watch")) << "more energy is offered";
  ui.Back();
  ui.Seconds(0.5f);
  Set(CurrencyType::Energy, 10);
  engine::Touches& touches = engine::Touches::Get();
  const engine::Vec2 button = ui.PlaceOf(*ui.Find("Play/Button"));
  // Both fingers are down before either is lifted, so the button gets two complete presses in one
  // frame. Only one may pay: 10 - 5 leaves 5, where a double start would leave 0.
  for (const int finger : {1, 2}) touches.Down(finger, button);
  for (const int finger : {1, 2}) touches.Up(finger, button);
  EXPECT_EQ(GameManager::Instance()->LevelPlay, 1);
  EXPECT_EQ(Has(CurrencyType::Energy), 5);
}

TEST_F(ChapterHome, PlayAsksAboutAnUnfinishedRunAndAPaidStartIsANewOne) {
  for (const bool goesOn : {true, false}) {
    // The run is saved after the home has opened. A home that finds it while loading would ask by
    // itself, and the tap on Play would not be what is tested.
    ChapterSavingManager::SetPlayingData({.levelPlaying = 2, .playingTurnIndex = 4});
    Set(CurrencyType::Energy, 4);
    ui.Tap("Play/Button");
    ui.WaitFor("ContinuePlayingPopUp/Confirm");
    EXPECT_FALSE(ui.Sees("ContinuePlayingPopUp/Decline")) << "no new run could begin";
    ui.Back();
    Set(CurrencyType::Energy, 30);
    ui.Tap("Play/Button");
    ui.WaitFor("ContinuePlayingPopUp/Confirm");
    EXPECT_EQ(Has(CurrencyType::Energy), 30);
    ui.Tap(goesOn ? "ContinuePlayingPopUp/Confirm" : "ContinuePlayingPopUp/Decline");
    ui.Seconds(0.1f);
    // Going on is free and keeps chapter 2 at turn 4. Declining pays 5 of the 30 and starts
    // chapter 1, the one on the card, at turn 0; the new run replaces the old save within the 0.1
    // seconds.
    EXPECT_EQ(Has(CurrencyType::Energy), goesOn ? 30 : 25);
    EXPECT_TRUE(ChapterSavingManager::GetPlayingData().HoldsRun()) << "a game that ends now goes on with it";
    EXPECT_EQ(ChapterSavingManager::GetPlayingData().playingTurnIndex, goesOn ? 4 : 0);
    EXPECT_EQ(GameManager::Instance()->LevelPlay, goesOn ? 2 : 1);
    ui.WaitFor("PauseButton", 15);
    // The battle leaves a saved run behind. Without this the next home would ask about it before
    // the second round has set up its own.
    ChapterSavingManager::ClearPlayingData();
    Enter();
  }
}

TEST_F(ChapterHome, ATrialAsksAboutAnUnfinishedRunToo) {
  PassFirstChapter();
  for (const bool goesOn : {true, false}) {
    Enter();
    ChapterSavingManager::SetPlayingData({.levelPlaying = 2, .playingTurnIndex = 4});
    Set(CurrencyType::Energy, 30);
    OpenTab("Trials");
    ui.Tap("Row0/Survival");
    ui.Seconds(0.5f);
    ui.Tap("ArenaPlay/Start");
    ui.WaitFor("ContinuePlayingPopUp/Confirm");
    ui.Tap(goesOn ? "ContinuePlayingPopUp/Confirm" : "ContinuePlayingPopUp/Decline");
    ui.WaitFor("PauseButton", 15);
    // Confirming leads to the saved chapter run although a trial was chosen, so the mode has to
    // follow the save and not the button.
    EXPECT_EQ(GameManager::Instance()->modePlay, goesOn ? GamePlayMode::Chapter : GamePlayMode::Trial);
    EXPECT_EQ(GameManager::Instance()->LevelPlay, goesOn ? 2 : 1);
    EXPECT_EQ(Has(CurrencyType::Energy), goesOn ? 30 : 25);
    ChapterSavingManager::ClearPlayingData();
  }
}

TEST_F(ChapterHome, OnlyTheLatestLevelIsRewardedAndOnlyOnce) {
  Player().AddExp(2300);  // level 4
  // The experience skips levels 2 and 3, and only the reward of level 4 is paid. The second visit
  // expects the same total, so it must not pay again.
  for (int visit = 0; visit < 2; ++visit) {
    Enter();
    EXPECT_EQ(Has(CurrencyType::Crystal), Player().GetLevelRewardByIndex(4).gem);
  }
}

TEST_F(ChapterHome, ALevelIsRewardedAlsoToWhoeverPlaysOnAtOnce) {
  int gems = 0;
  for (const int level : {2, 3}) {
    while (Player().GetLevelAndExp().level < level) Player().AddExp(100);
    gems += Player().GetLevelRewardByIndex(level).gem;
    // Half a second at home is shorter than a player needs to close a dialog. The reward has to be
    // in the account all the same, and the sum of both levels shows that neither was skipped.
    game.Load("Home");
    ui.Seconds(0.5f);
    game.Load("Empty");
  }
  EXPECT_EQ(Has(CurrencyType::Crystal), gems);
}

TEST_F(ChapterHome, ALevelThatThePatrolReachesIsShownAndRewardedAtOnce) {
  OpenTab("Talents");
  OpenTab("Home");
  // Six hours of patrol, 21600 seconds, bring enough experience for level 2.
  engine::Prefs().Set("PatrolTimer", 6 * 3600);
  ui.Tap("Patrol");
  ui.Seconds(0.7f);
  ui.Tap("PatrolPopUp/Claim");
  EXPECT_TRUE(ui.WaitFor("DialogLevelReward/Close"));
  EXPECT_EQ(Player().GetLevelRewarded(), 2);
  EXPECT_EQ(ui.TextOf("Profile/Level"), "Lv.2");
  EXPECT_EQ(ui.TextOf("Limit/Level"), "Lv.2");
}

TEST_F(ChapterHome, ALevelsRewardWaitsUntilNoDialogIsOpen) {
  Player().AddExp(2300);
  // Loads without the wait in Enter, so the missions open before the reward's dialog has had time
  // to appear.
  game.Load("Home");
  ui.Tap("Missions");
  ui.Seconds(2);
  EXPECT_FALSE(ui.Find("DialogLevelReward"));
  ui.Back();
  EXPECT_TRUE(ui.WaitFor("DialogLevelReward/Close"));
}

TEST_F(ChapterHome, WhatAChapterHasOpenedIsToldAfterTheLevelsReward) {
  Player().AddExp(2300);
  SettleRun({.chapter = 1, .won = true});
  Enter();
  ui.WaitFor("DialogLevelReward/Close");
  ui.Seconds(0.5f);
  // Both dialogs are due at this home. The second must not exist yet, not even beneath the first;
  // closing the level's reward brings it.
  EXPECT_FALSE(ui.Find("ChapterUnlocked"));
  ui.Back();
  EXPECT_TRUE(ui.WaitFor("ChapterUnlocked/Ok"));
}

TEST_F(ChapterHome, APassedChapterTellsWhatItOpenedUntilThatWasRead) {
  for (const int chapter : {1, 2}) {
    SettleRun({.chapter = chapter, .won = true});
    // Visit 1 leaves without reading, so visit 2 shows the dialog again and closes it with Ok.
    // Visit 3 must then find nothing, which is the condition visit < 3.
    for (const int visit : {1, 2, 3}) {  // the first ends while the dialog is open
      Enter();
      EXPECT_EQ(ui.Find("ChapterUnlocked") != nullptr, visit < 3) << chapter << ", visit " << visit;
      if (visit != 2) continue;
      ui.Seconds(1);
      ui.Picture("unlocked" + std::to_string(chapter));
      EXPECT_EQ(ui.TextOf("Trials/Name"), chapter == 1 ? "Trials: Moberth" : "Trials: Frozen Reef");
      ui.Tap("ChapterUnlocked/Ok");
      ui.Seconds(0.5f);
    }
  }
}

TEST_F(ChapterHome, WhatTheStoreDeliversLateIsShownOnceTheHomeIsFree) {
  VelmManager::Instance()->tutorial.isTutorial = true;  // a lesson of the fleet waits for the player's return
  OpenTab("Shop");
  ui.Tap("TopBar/Energy");
  ui.Seconds(0.5f);
  // The energy dialog is already counted here. An equal count a second after the purchase shows
  // that the delivery waits behind it instead of opening on top.
  const int dialogs = BackSystem::Instance()->getPopupAliveCount();
  engine::Store::Get().ended.Raise({"NewbiePack", engine::PurchaseEnd::Paid, "of yesterday"});
  ui.Seconds(1);
  EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), dialogs);
  ui.Back();
  EXPECT_TRUE(ui.WaitFor("Line0"));
}

TEST_F(ChapterHome, AGiftIsShownAgainByTheNextHomeOnlyIfItCouldNotBeRead) {
  const auto tap = [this](const char* page, const char* claim) {
    ui.Tap(page);
    ui.Seconds(0.7f);
    ui.Tap(claim);
  };
  PassFirstChapter();
  // Each case below is claimed twice, and a trial or a chest pays once. So two trials are won
  // here, and the 40 points are enough for two chests; the second round takes the other one.
  SettleRun({.chapter = 1, .won = true, .isTrial = true});
  Player().SetChapterArenaPlay(0, 1);
  SettleRun({.chapter = 1, .won = true, .isTrial = true});
  ChapterMissionManager::Instance()->AddPoint(MissionPeriod::Daily, 40);
  Set(CurrencyType::Crystal, 1000);
  // Each case brings a gift to the screen: claim does it, told whether this is the second round,
  // and shown names the object that proves it has appeared. That is the first line of a reward,
  // except for the crate, which has its own show.
  const struct {
    const char* from;
    std::function<void(bool isSecond)> claim;
    const char* shown = "Line0";
  } cases[] = {
      {"a late purchase",
       [this](bool) {
         // The purchase is granted while no home is loaded, so nothing can show it until the next
         // one opens.
         game.Load("Empty");
         ChapterShopManager::Instance()->GrantProduct(ChapterShopID::gem099);
         game.Load("Home");
       }},
      {"a mission", [&](bool second) { tap("Missions", second ? "Boxes/Chest1" : "Boxes/Chest0"); }},
      {"a trial", [&](bool second) { tap("TrialsTab", second ? "Row0/Conquer" : "Row0/Survival"); }},
      {"energy", [&](bool) { tap("TopBar/Energy", "ByGem/Buy"); }},
      {"a crate",
       [&](bool) {
         OpenTab("Shop");
         ui.ScrollTo("Supplies/Stall/BuyOne");
         ui.Tap("Supplies/Stall/BuyOne");
       },
       "CrateOpening"},
      {"the patrol",
       [&](bool) {
         // The patrol needs some time before there is anything to claim, in the second round too.
         ui.Seconds(60);
         tap("Patrol", "PatrolPopUp/Claim");
       }},
      {"a level",
       [this](bool) {
         Player().AddExp(2300);
         game.Load("Home");
       }},
      {"a decided run",
       [this](bool) {
         ChapterSavingManager::SetPlayingData({.levelPlaying = 1});
         ChapterSavingManager::SetOutcome(RunResult{.collected = {{rewards::NewCurrency::Gold, 40}}}, false);
         game.Load("Home");
       }},
  };
  for (const auto& c : cases) {
    // The unread round leaves as soon as the gift is seen, so the next home has to show it again.
    // The read round stays 3 seconds longer, and the next home stays empty. An unread crate also
    // comes back as a plain reward line, without its opening.
    for (const bool isRead : {false, true}) {
      SCOPED_TRACE(c.from + std::string(isRead ? ", read" : ", unread"));
      Enter();
      c.claim(isRead);
      EXPECT_TRUE(ui.Until([&] { return Driver::Find(c.shown); }));
      if (isRead) ui.Seconds(3);
      Enter();
      EXPECT_EQ(ui.Find("Line0") != nullptr, !isRead);
      ui.Seconds(0.5f);
    }
  }
}

TEST_F(ChapterHome, AWonTrialPaysOnceAndOpensTheNext) {
  PassFirstChapter();
  SettleRun({.chapter = 1, .won = true, .isTrial = true});
  Enter();
  OpenTab("Trials");
  ui.Picture("trials");
  EXPECT_EQ(ui.TextOf("Row0/Name"), "Planet 1: Moberth");
  ui.Tap("Row0/Survival");
  CloseDialog("trial_reward");
  // The same button has two meanings: the first tap took the reward, this one opens the start of
  // the trial. The 200 gems below are the reward paid a single time.
  ui.Tap("Row0/Survival");
  ui.WaitFor("ArenaPlay/Start");
  EXPECT_FALSE(ui.Find("ArenaPlay/Reward"));
  EXPECT_EQ(Has(CurrencyType::Crystal), 200);
  ui.Back();

  // The hardest trial is tapped while the one before it is not yet won, so it must not open; the
  // tap on Conquer right after it has to work.
  ui.Tap("Row0/Apex");
  ui.Tap("Row0/Conquer");
  ui.Seconds(0.6f);
  ui.Picture("trial_start");
  ui.Tap("ArenaPlay/Start");
  const GameManager& next = *GameManager::Instance();
  EXPECT_TRUE(next.modePlay == GamePlayMode::Trial && next.trialModePlay == TrialModePlay::HARD);
  EXPECT_EQ(Has(CurrencyType::Energy), 25);
}

TEST_F(ChapterHome, TalentsUnlockInOrderAsFarAsTheLevelReaches) {
  const TalentDynamicData& progress = TalentManager::Instance()->Data();
  const auto unlock = [this](const std::string& node) {
    ui.ScrollTo(node + "/Face");
    ui.Tap(node + "/Face");
    ui.Seconds(0.3f);
    ui.Picture("talent_dialog");
    // The button is missing where the talent is owned, out of order or above the player's level.
    // Back then closes the dialog, so each call ends with a free tree.
    ui.Find("Upgrade/Unlock") ? ui.Tap("Upgrade/Unlock") : ui.Back();
    ui.Seconds(0.6f);
  };
  const float damage = KtFormulas::GetDamageShipByLevelPower(ShipIndex(0), 0, 0),
              hp = KtFormulas::GetShipHPMax(ShipNumber(1));
  OpenTab("Talents");
  unlock("G1/Sub0");
  EXPECT_EQ(progress.dS, 0) << "without gold";
  Set(CurrencyType::Gold, 50'000);
  // Six tries give three talents. The first Sub1 comes before Sub0, the second Sub0 is already
  // owned, and G2 needs a higher level; Sub0, Sub1 and Sub2 of G1 remain, in that order.
  for (const char* node : {"G1/Sub1", "G1/Sub0", "G1/Sub0", "G1/Sub1", "G1/Sub2", "G2/Sub0"}) unlock(node);
  EXPECT_EQ(progress.dS, 3);
  EXPECT_FLOAT_EQ(KtFormulas::GetDamageShipByLevelPower(ShipIndex(0), 0, 0), damage + 0.4f);
  EXPECT_FLOAT_EQ(KtFormulas::GetShipHPMax(ShipNumber(1)), hp + 5);
  ui.Picture("talents");

  Player().AddExp(1300);  // level 3
  // Settles the reward of level 3 beforehand, else its dialog would open in the next home and
  // catch the touches meant for the tree.
  Player().UpdateLevelRewarded();
  Set(CurrencyType::TalentCore, 1);
  Enter();
  OpenTab("Talents");
  // The three talents of G2 and the first of G3 come before the main one, which is paid with the
  // single core.
  for (const char* node : {"G2/Sub0", "G2/Sub1", "G2/Sub2", "G3/Sub0", "G3/Main"}) unlock(node);
  ui.Picture("talents_main");
  EXPECT_EQ(progress.dM, 1);
  EXPECT_EQ(Has(CurrencyType::TalentCore), 0);
}

TEST_F(ChapterHome, TheTalentTreeOpensWhereTheNextTalentIs) {
  // A group holds three small talents, so the next one follows by division: 30 / 3 = 10 full
  // groups lead to G11/Sub0, and 146 = 48 * 3 + 2 leads to G49/Sub2.
  for (const auto& [unlocked, next] : {std::pair{0, "G1/Sub0/Face"},
                                       {30, "G11/Sub0/Face"},
                                       {146, "G49/Sub2/Face"},
                                       {147, "G50/Sub0/Face"}}) {
    // The order matters: the manager first lets go of its data, then the file is written, and Init
    // reads it back. Written before the log-out, the file might be replaced by the old progress.
    TalentManager::Instance()->UserLogOutEvent();
    QFile::SaveLocal(TalentDynamicData{.dS = unlocked});
    TalentManager::Instance()->Init();
    Enter();
    OpenTab("Talents");
    EXPECT_TRUE(ui.Sees(next)) << next;
  }
}

TEST_F(ChapterHome, ALogOutPutsTalentsAsideUntilTheNextLogin) {
  TalentManager& talents = *TalentManager::Instance();
  Set(CurrencyType::Gold, 50'000);
  talents.CreateRequestUnlockTalent(TalentType::PowerUp, 0);
  talents.CreateRequestUnlockTalent(TalentType::FullEnergy, 1);
  VelmManager::Instance()->UserLogOutEvent();
  EXPECT_EQ(talents.GetTalentValue(TalentType::PowerUp), 0);
  EXPECT_FALSE(talents.CreateRequestUnlockTalent(TalentType::PowerUp, 0)) << "it would overwrite the save";
  // The end of the login brings the saved talents back: the two that were unlocked, without the
  // attempt made in between.
  Login::Get().ended.Raise(false);
  EXPECT_EQ(talents.GetTotalSubTalentUnlockLevel(), 2);
}

TEST_F(ChapterHome, TheTreesOwnScrollerGlidesAfterAFlickAndStaysInBounds) {
  OpenTab("Talents");
  TalentScroll& scroll = *ui.Find("TalentsPanel/Tree")->Get<TalentScroll>();
  scroll.ActiveMove(true);
  const auto placeAfterFlick = [&](float way) {
    engine::Touches& touches = engine::Touches::Get();
    // The places are given for a screen 720 wide, but touches count real pixels. On a screen 1440
    // wide the factor is 2, and 600 becomes 1200.
    const float pixels = engine::Screen::Get().Width() / 720.f;
    touches.Down(1, engine::Vec2{600, 600} * pixels);
    // Each move gets a frame of its own, so that the scroller can measure a speed. Moved all at
    // once, the finger would leave no flick to glide on.
    for (int step = 1; step <= 4; ++step) {
      touches.Move(1, engine::Vec2{600, 600 + way * step} * pixels);
      game.Tick();
    }
    touches.Up(1, engine::Vec2{600, 600 + way * 4} * pixels);
    ui.Seconds(4);
    return scroll.rectContent->AnchoredPosition().y;
  };
  // The finger covers only 200, so a place beyond -1000 can only come from the glide. The flick
  // back is faster and would overshoot the start, but has to end at 0.
  EXPECT_LT(placeAfterFlick(-50), -1000);
  EXPECT_NEAR(placeAfterFlick(100), 0, 2);
}

TEST_F(ChapterHome, TheGemsButtonLeadsToTheGemsAlsoAsTheHomeOpens) {
  game.Load("Home");
  ui.Tap("TopBar/Gems");
  ui.WaitFor("gem099/Buy", 2);
}

TEST_F(ChapterHome, WhatTheShopSellsIsShownAtOnce) {
  Set(CurrencyType::Gold, 50'000);
  OpenTab("Shop");
  for (const char* offer : {"Slot0/Free", "Slot1/Buy"}) {
    ui.Tap(offer);
    // The limit of 0.2 seconds is the point of the test: the dialog may not wait for anything
    // slower than the next few frames.
    EXPECT_TRUE(ui.Until([] { return Driver::Find("DialogReward/Line0"); }, 0.2f)) << offer;
    CloseDialog("shop_sold");
  }
}

TEST_F(ChapterHome, TheOpenDailyStoreIsFilledAnewOnADayThatAnotherPhoneHasBegun) {
  OpenTab("Shop");
  ui.Tap("Slot0/Free");
  CloseDialog("shop_free");
  EXPECT_FALSE(ui.Find("Slot0/Free"));
  const engine::TimeSpan day = engine::TimeSpan::Days(1);
  // The new day is recorded before the clock reaches it, so this game finds the day already begun.
  // The open shop has to notice the change all the same and offer the free slot again.
  DataManager::SendSetDataDateTimeAsync(DBF::LAST_DAY, TimeFromToGoogle::Instance()->Now() + day);
  game.clock.manual->utc = game.clock.manual->utc + day;
  ui.Seconds(0.1f);
  EXPECT_TRUE(ui.Find("Slot0/Free"));
}

TEST_F(ChapterHome, MissionsFillABoxAndLeadToWhereTheyAreDone) {
  // One event counts for both periods: the daily mission can be claimed, and the weekly one
  // further below stands at 2 of 15.
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::PlayChapter, 2);
  ui.Tap("HomePanel/Missions");
  ui.Tap("Row0/Claim");
  ui.Seconds(0.6f);
  ui.Picture("missions");
  ui.Tap("Row1/Claim");
  EXPECT_EQ(ui.TextOf("Row1/Bar") + " " + ui.TextOf("Row2/Bar"), "1/1 2/3");
  ui.Tap("Chest0");
  CloseDialog("mission_box");
  // The box is already empty, so this second tap must add nothing to the 500 gold.
  ui.Tap("Chest0");
  EXPECT_EQ(Has(CurrencyType::Gold), 500);

  ui.Tap("Tabs/Weekly");
  EXPECT_EQ(ui.TextOf("Row0/Bar"), "2/15");
  ui.Tap("Row3/Go");
  ui.Seconds(0.6f);
  EXPECT_TRUE(ui.Find("GearTab/Selected") && !ui.Find("DialogMission"));
}

TEST_F(ChapterHome, EveryMissionBoxPaysWhatItHolds) {
  ChapterMissionManager& missions = *ChapterMissionManager::Instance();
  const auto belongings = [] {
    EquipmentManager& gear = *EquipmentManager::Instance();
    int recipes = 0;
    for (int type = 1; type <= 6; ++type) recipes += gear.GetRecipeOwnCount(static_cast<EItemType>(type));
    // A valarray, because it subtracts element by element: what the boxes paid is the later state
    // minus the earlier. The expected numbers at the end follow this order: gold, gems, recipes of
    // all six types, rare keys, myth keys and revive items.
    return std::valarray{Has(CurrencyType::Gold),
                         Has(CurrencyType::Crystal),
                         recipes,
                         gear.GetKeyOwnCount(EMaterialType::RareKey),
                         gear.GetKeyOwnCount(EMaterialType::MythKey),
                         ships::BrinMaterialData::GetMaterial(rewards::OtherMaterial::ReviveItem)};
  };
  const std::valarray before = belongings();
  ui.Tap("HomePanel/Missions");
  for (const MissionPeriod period : {MissionPeriod::Daily, MissionPeriod::Weekly}) {
    for (const ChapterMission& mission : missions.GetChapterMissions(period)) {
      // Pushing a mission by its whole target completes it whatever its count was. Claiming them
      // all fills the bar far enough for every box, and only the boxes are opened by touch.
      missions.PushMission(mission.missionType, mission.target);
      missions.Claim(mission);
    }
    for (int box = 0; box < ChapterMissionManager::kBoxes; ++box) {
      ui.Tap("Chest" + std::to_string(box));
      CloseDialog("mission_box" + std::to_string(box));
    }
    ui.Tap("Tabs/Weekly");
  }
  const std::valarray<int> gained = belongings() - before;
  EXPECT_EQ(std::vector(std::begin(gained), std::end(gained)), (std::vector{5500, 430, 12, 3, 1, 3}));
}

TEST_F(ChapterHome, EveryTabCanBeReadAndReachedInALongLanguage) {
  // The trials would otherwise be locked, and their tab could not be checked.
  PassFirstChapter();
  engine::Texts::Get().SetLanguage("de");
  Enter();
  for (const std::string tab : {"Shop", "Gear", "Trials", "Talents", "Home"}) {
    OpenTab(tab);
    ui.Picture("de_" + tab);
    for (const std::string& fault : ScreenFaults::Of(*ui.Find(tab + "Panel"))) ADD_FAILURE() << fault;
  }
}

// Numbers give away what was written before: English has a comma where French has a space.
TEST_F(ChapterHome, AnotherLanguageLeavesNothingInTheOldOne) {
  Set(CurrencyType::Crystal, 98'760);
  // The shop and the energy dialog are opened once in English, so that their labels are already
  // written when the language changes. Labels built only afterwards would prove nothing.
  OpenTab("Shop");
  ui.Tap("TopBar/Energy");
  ui.Tap("DialogBuyEnergy/Panel/Close");
  ChooseLanguage("French");
  ui.Seconds(1);
  OpenTab("Shop");
  ui.Tap("TopBar/Energy");
  ui.Seconds(0.5f);
  int numbers = 0;
  for (const engine::Label* label : engine::Objects().FindAll<engine::Label>()) {
    numbers += label->Words().find("98\u00a0760") != std::string::npos;
    // Looks for a digit, a comma and three digits, which finds the English 98,760 in any longer
    // text. The no-break space counted above is how French writes the same number.
    EXPECT_FALSE(std::regex_search(label->Words(), std::regex(R"(\d,\d{3})")))
        << Driver::PathOf(*label->object) << ": " << label->Words();
  }
  EXPECT_GE(numbers, 2) << "the gems of the bar and of the dialog";
}

TEST_F(ChapterHome, AnotherLanguageDoesNotAskAgainAboutTheUnfinishedRun) {
  ChapterSavingManager::SetPlayingData({.levelPlaying = 2, .playingTurnIndex = 4});
  for (const char* language : {"French", "Japanese"}) {
    // The empty scene in between makes this a new visit, which has to ask. Choosing a language
    // afterwards must not count as another one.
    game.Load("Empty");
    Enter();
    ASSERT_TRUE(ui.WaitFor("ContinuePlayingPopUp/Confirm")) << "each visit asks once";
    ui.Back();
    ChooseLanguage(language);
    ui.Seconds(3);
    EXPECT_FALSE(ui.Find("ContinuePlayingPopUp"));
  }
}

}  // namespace
}  // namespace game::chapter
