// The fleet's home by touch, against the stand-in: its fronts, buttons, ship, service menu and gift codes.
#include "engine/file/preferences.h"
#include "engine/platform/sign_in.h"
#include "engine/skeleton/skeleton.h"
#include "engine/ui/input_field.h"
#include "game/app/game_manager.h"
#include "game/app/menu_hub.h"
#include "game/app/scene_names.h"
#include "game/core/constants.h"
#include "game/data/account/account_information.h"
#include "game/data/account/event_configs.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"
#include "game/home/hub/new_home_controller.h"
#include "game/net/login/social_sign_in.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/social/gift_codes.h"
#include "game/state/social/profile/player_profile.h"
#include "game/ui/notices/toasts.h"
#include "protocol/messages/daily_gift.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/passes.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/quests.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

using namespace game;

namespace {

// Plays the fleet's front through a driver that taps named objects, then checks what appears on
// screen, what the app has stored and what the server holds. SetUp starts the app, brings it
// online and marks the tutorial as done. Pass then writes campaign progress, and Enter loads the
// home anew and taps through to the fleet. Progress is written before the scene it should affect,
// unless a test is about a change under an open hub. Says, Shows and Reaches poll until a thing
// comes true, so checks that something is absent use a plain Find, mostly after a set wait.
struct FleetHome : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    engine::Prefs().Set("Tutorial", 1);
    server.Give("FTL", 1);
  }
  // Writes one flag per stage, and at least the first kBeforeHome of them, so that a lower count
  // takes back earlier progress: Pass(2) sets stages 1 and 2 to 1 and stages 3 and 4 to 0. Flags
  // above that range stay as they were, so Pass(2) after Pass(10) would leave 5 to 10 passed.
  void Pass(int stagesPassed) {
    for (int level = 1; level <= std::max(stagesPassed, kBeforeHome); ++level)
      server.Give("pL" + std::to_string(level), level <= stagesPassed);
    // The highest level is worked out from the flags, so this has to follow the loop.
    progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  }
  static constexpr int kBeforeHome = 4;  // stages, which lead from one to the next
  // Going through Empty leaves the old home first, so a second Enter in the same test gets a newly
  // loaded one. It needs at least kBeforeHome stages: with fewer, ToFleet leads to a stage or the
  // map instead, as two tests below check.
  void Enter(int stagesPassed = kBeforeHome) {
    Pass(stagesPassed);
    game->Load("Empty");
    game->Load("Home");
    ui.Tap("ToFleet");
    ui.WaitFor("Play/Campaign");
  }
  // The whole text must match, not a part of it. It polls because a toast may come some time after
  // the tap that causes it.
  bool Says(const std::string& text) {
    return ui.Until([&] {
      return std::ranges::any_of(engine::Objects().FindAll<ToastObj>(),
                                 [&](ToastObj* toast) { return toast->text->Words() == text; });
    });
  }
  // Asks only that the object exists at this path. Where a test cares whether it can be seen, it
  // uses ui.Sees.
  bool Shows(const std::string& path) {
    return ui.Until([&] { return Driver::Find(path) != nullptr; });
  }
  // A back press during a lock would not reach the dialog, so the lock is waited out first. The
  // pauses before and after give the dialog time to finish opening and closing. It closes one
  // layer, so stacked dialogs need one call apiece.
  void CloseDialog() {
    ui.Until([] { return !BackSystem::Instance()->isLock(); });
    ui.Seconds(0.3f);
    ui.Back();
    ui.Seconds(0.3f);
  }
  bool Reaches(SceneName scene) {
    return ui.Until([=] { return KtSceneSystem::IsScene(scene); }, 10);
  }
  // Find's result is used unchecked, so the popup must be open already; callers wait for its
  // Confirm button first.
  void Redeem(const char* code) {
    Driver::Find("giftCodePopup/Field")->Get<engine::InputField>()->SetText(code);
    ui.Tap("giftCodePopup/Confirm");
  }

  // Takes *game while the fixture is being constructed, so the base class must have it ready
  // before SetUp runs.
  Driver ui{*game, Driver::Pace::WithServer};
  engine::LogCapture log;
};

TEST_F(FleetHome, ThePiggyCountsUpWhatWasEarnedAndTheMarketShowsItsVideo) {
  Enter(10);
  ui.Seconds(2);
  // Raising the event stands for a won stage without playing one. The home is then loaded again to
  // show what the 999 exp brought.
  deeds::Raise(deeds::StageEnded{.won = true, .exp = 999});
  game->Load("Home");
  ASSERT_TRUE(Shows("PiggyBank"));
  // The number counts up, so the label passes through other values before it reads 500; a single
  // look could come too early.
  EXPECT_TRUE(ui.Until([] {
    return std::ranges::count(Driver::Find("PiggyBank")->AllBelow<engine::Label>(), "<sprite=1>500",
                              &engine::Label::Words) > 0;
  }));
  ui.Seconds(1);
  ui.Picture("fleet_piggy_full");
  // The market's badge depends on the connection: it is there online and has to go by itself once
  // the app is offline.
  EXPECT_TRUE(ui.Until([] { return home::HasBadge(home::Entry::BlackMarket); }));
  GoOffline();
  EXPECT_TRUE(ui.Until([] { return !home::HasBadge(home::Entry::BlackMarket); }));
}

TEST_F(FleetHome, IsOpenBeforeTheFirstLoginHasEnded) {
  Pass(10);
  // Progress has to be settled before the app is killed, since the restarted app opens the fleet
  // from what was kept.
  ASSERT_TRUE(Settle());
  Kill();
  StartWholeApp(*game);
  // Replies now take 60 seconds, far longer than the test runs, so the login can't end while the
  // fleet is being opened. The check for LoginType::None confirms this.
  server.Behave({.seconds = 60});
  game->Load("Home");
  ui.Tap("ToFleet");
  EXPECT_TRUE(ui.WaitFor("Play/Campaign"));
  EXPECT_EQ(Login::Get().Type(), LoginType::None);
  ui.Seconds(2);
  ui.Picture("fleet_before_login");
}

TEST_F(FleetHome, ADebtIsForgivenOnlyWhenNothingIsOpen) {
  ASSERT_TRUE(Settle());
  // The three crystals are there to be spent below, which creates a change that the server has not
  // confirmed.
  server.Give("gold", -500), server.Give("crystal", 3);
  GoOffline();
  // Spent after going offline, so the change stays open. The home must then leave the gold at
  // -500; once the app is online again and has settled, the next load of the home sets it to 0.
  CurrencyDataSystem::ChangeGem(-3, ConsumeGemPos::NONE);
  game->Load("Home");
  ui.Seconds(0.1f);
  EXPECT_EQ(CurrencyDataSystem::Gold(), -500);
  ASSERT_TRUE(GoOnline());
  ASSERT_TRUE(Settle());
  game->Load("Home");
  ui.Seconds(0.1f);
  EXPECT_EQ(CurrencyDataSystem::Gold(), 0);
}

TEST_F(FleetHome, ALongAbsenceIsPaidAtHomeAndTheFreeRewardsShow) {
  // Two steps of absence, a minute and then seven hours, with a little running time after both so
  // that the app notices them.
  for (const int minutes : {1, 420}) ui.PassTime(engine::TimeSpan::Minutes(minutes)), ui.Seconds(1.2f);
  Pass(kBeforeHome);
  game->Load("Home");
  ui.Tap("ToFleet");
  ASSERT_TRUE(ui.WaitFor("DialogOfflineReward/Claim", 10));
  // Read with the dialog already open, so the difference of 504 is the claim's alone. It is
  // checked right after the tap, without waiting for the server.
  const int gold = CurrencyDataSystem::GetCurrency(RewardItem::Gold);
  ui.Tap("DialogOfflineReward/Claim");
  EXPECT_EQ(CurrencyDataSystem::GetCurrency(RewardItem::Gold), gold + 504);
  EXPECT_TRUE(ui.Find("OnlineReward/Note"));
  EXPECT_TRUE(ui.Until([] { return home::HasBadge(home::Entry::Video); }));
}

TEST_F(FleetHome, TheChaptersDailyBadgeGoesWithItsReward) {
  game->Load("Home");
  ASSERT_TRUE(Shows("Daily/Badge"));
  ui.Tap("Daily");
  ui.Tap("DailyRewardPopUp/Day1");
  ASSERT_TRUE(Shows("DialogRewardBrin"));
  ui.Seconds(1.5f);
  // Two layers are open: the reward dialog on top and the daily popup below it. The first call
  // closes one, the second the other.
  CloseDialog();
  CloseDialog();
  EXPECT_FALSE(ui.Find("Daily/Badge"));
}

TEST_F(FleetHome, ANewPlayerSeesOneBadgeAtATimeAndLaterAll) {
  // Lists the entries that have a badge, in the order of the enum's values and with a space after
  // each name, which is why the expected texts end in one. It relies on the buttons being named
  // after the enum's values.
  const auto shown = [] {
    std::string names;
    for (const home::Entry entry : engine::AllValues<home::Entry>()) {
      const std::string name = engine::NameOf(entry);
      if (Driver::Find("Safe/" + name + "/Badge")) names += name + " ";
    }
    return names;
  };
  Enter();
  ui.Seconds(3);
  EXPECT_EQ(shown(), "DailyGift ");
  // At four stages one badge is shown at a time, so taking away the first lets SevenDays move up.
  // At seven stages both are shown together.
  home::SetBadge(home::Entry::DailyGift, false);
  EXPECT_EQ(shown(), "SevenDays ");
  Enter(7);
  ui.Seconds(3);
  EXPECT_EQ(shown(), "DailyGift SevenDays ");
  DataManager::SendSetDataAsync(Const::keyFirstIAPReward, 1);  // bought, and its gift not claimed
  Enter(7);
  // Polled because the purchase was stored by an asynchronous call. The claimable gift now comes
  // first and SevenDays is no longer shown.
  EXPECT_TRUE(ui.Until([&] { return shown() == "FirstPurchase DailyGift "; })) << shown();
}

TEST_F(FleetHome, BadgesFollowTheGiftsTheWheelsAndTheTalents) {
  Enter(15);
  for (const char* badge : {"Dock/Spin/Badge", "Dock/DailyGift/Badge", "SevenDays/Badge"})
    EXPECT_TRUE(Shows(badge)) << badge;
  ui.Tap("Dock/DailyGift");
  ui.Tap("dailyGift/Claim");
  EXPECT_FALSE(ui.Find("Dock/DailyGift/Badge"));
  ASSERT_TRUE(Shows("dialogreward"));
  ui.Seconds(1);
  CloseDialog();
  // The event carries true both times while the stored key changes from 0 to 1, so the badge has
  // to follow the key and not the event's argument.
  for (const int isUnlocked : {0, 1}) {
    server.Give("ktlu", isUnlocked);
    VelmOther::Instance()->onHandleShowNotiTalent.Raise({true});
    EXPECT_EQ(home::HasBadge(home::Entry::Talent), isUnlocked);
  }

  PassTime(engine::TimeSpan::Days(7));
  // The gifts are read again after the seven days have passed, so the home loaded next works with
  // the new day's state.
  ASSERT_TRUE(Await(Ask(protocol::ReadDailyGift{})));
  game->Load("Empty");
  game->Load("Home");
  // The front is an optional that stays empty until the home has chosen one. It may open on
  // either, so ToFleet is tapped only if the chapters are in view.
  ASSERT_TRUE(ui.Until([] { return home::FrontInView().has_value(); }));
  if (home::FrontInView() == home::Front::Chapter) ui.Tap("ToFleet");
  EXPECT_TRUE(Shows("Dock/DailyGift/Badge"));
  // After seven days the whole SevenDays button is gone, not just its badge.
  EXPECT_FALSE(ui.Find("SevenDays"));
}

TEST_F(FleetHome, ALateLoginBringsItsButtonsToTheOpenHub) {
  GoOffline();
  Enter();
  // Gives the two buttons time to appear wrongly before their absence is checked. They must then
  // come once the app is online, without the home being loaded again.
  ui.Seconds(3);
  EXPECT_FALSE(ui.Find("BattlePass") || ui.Find("SevenDays"));
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(Shows("BattlePass") && Shows("SevenDays"));
}

TEST_F(FleetHome, AFrontIsMadeOnceAndItsDialogsWaitWhileItIsHidden) {
  game->Load("Home");
  // Loading the home does not make the hub; the first visit to the fleet does.
  EXPECT_FALSE(home::Hub::Now());
  Enter(20);
  // Kept to compare at the end: going to the chapters and back must show this same object, not a
  // new one.
  const engine::Ref<home::Hub> hub = home::Hub::Now();
  EXPECT_TRUE(Shows("pvpNew"));
  // The default of -1 would tell a missing value from a stored one. The 1 records that pvpNew has
  // been shown.
  EXPECT_EQ(DataManager::GetDataInt("FPV", -1), 1);
  CloseDialog();
  ui.Tap("ToChapter");
  // Added while the chapters are in view, so its dialog has to wait. Two seconds later it is still
  // absent, and it opens on the return to the fleet.
  rewards::Arrivals::Add({.counted = {{RewardItem::Gold, 5}}, .items = {}});
  ui.Seconds(2);
  EXPECT_FALSE(ui.Find("dialogRewardBigger"));
  ui.Tap("ToFleet");
  EXPECT_TRUE(Shows("dialogRewardBigger"));
  EXPECT_EQ(home::Hub::Now().Get(), hub.Get());
}

TEST_F(FleetHome, TheFirstStagesOpenByThemselvesAndLeadBackToTheChapters) {
  const auto leaveByArrow = [&] { ui.Tap("TopBar/Back"); };
  const auto leaveByKey = [&] { ui.Back(); };
  const auto closeStageAndLeave = [&] { ui.Tap("DialogPlayCampaign/Close"), ui.Tap("TopBar/Back"); };
  game->Load("Home");
  // The type is spelled out because the lambdas have different types and need std::function to
  // share one list. With no stage passed, one step back is enough; with three, the stage's dialog
  // has to be closed first.
  for (const auto& [passed, leave] : std::initializer_list<std::pair<int, std::function<void()>>>{
           {0, leaveByArrow}, {0, leaveByKey}, {3, closeStageAndLeave}}) {
    Pass(passed);
    ui.Tap("ToFleet");
    ASSERT_TRUE(ui.WaitFor("DialogPlayCampaign/Play", 10));
    EXPECT_EQ(GameManager::Instance()->modePlay, GamePlayMode::Campaign);
    ui.Seconds(1);  // the first stage's lesson has begun
    leave();
    ASSERT_TRUE(Reaches(SceneName::Home));
    EXPECT_EQ(home::FrontInView(), home::Front::Chapter);
    // Leaving must also end the lesson that had begun, or it would go on over the chapters.
    EXPECT_FALSE(VelmManager::Instance()->tutorial.isTutorial);
  }
}

TEST_F(FleetHome, UntilItHasAHomeTheWayToTheFleetEndsOnTheMapAlsoOnANewPhone) {
  for (int passed = 1; passed < kBeforeHome; ++passed) {
    // Saved progress with tutorial 0 is what a new phone has after login, so both values must lead
    // to the map. With one to three stages passed, that makes six cases.
    for (const int tutorial : {0, 1}) {
      SCOPED_TRACE(engine::Format("{0} stages, tutorial {1}", passed, tutorial));
      Pass(passed);
      engine::Prefs().Set("Tutorial", tutorial);
      game->Load("Home");
      ui.Tap("ToFleet");
      EXPECT_TRUE(Reaches(SceneName::NEW_SelectLevel));
      // Set again because the trip just made may have changed it, and the start through LoadStart
      // must see the same value.
      engine::Prefs().Set("Tutorial", tutorial);
      game->Load("LoadStart");
      EXPECT_TRUE(Reaches(SceneName::NEW_SelectLevel));
    }
  }
}

TEST_F(FleetHome, OpensOnTheFleetAfterAMenuSceneAndLeadsANewPlayerToTheTutorial) {
  engine::Prefs().Set("Tutorial", 0);
  Pass(kBeforeHome);
  game->Load("LoadStart");
  ASSERT_TRUE(Reaches(SceneName::Home));
  EXPECT_EQ(home::FrontInView(), home::Front::Fleet);
  ui.Tap("ToChapter");
  // The flag is put back to 0 before both trips below, so that progress alone decides: with four
  // stages passed the fleet opens, with none the tutorial starts.
  engine::Prefs().Set("Tutorial", 0);
  ui.Tap("ToFleet");
  EXPECT_TRUE(ui.WaitFor("Play/Campaign", 10));
  EXPECT_FALSE(progress::IsSuggestSelectLevel()) << "the map would open a stage by itself";
  ui.Tap("ToChapter");
  engine::Prefs().Set("Tutorial", 0);
  Pass(0);
  ui.Tap("ToFleet");
  // With the flag at 1 and no stage passed, the test of the first stages expects Campaign here
  // instead.
  EXPECT_EQ(GameManager::Instance()->modePlay, GamePlayMode::Tutorial);
}

TEST_F(FleetHome, EveryButtonAnswersOnlineAndOffline) {
  // Pairs a button's path with the dialog it opens. The same table serves the online round, the
  // full disk and the offline round.
  const std::pair<const char*, const char*> buttons[] = {
      {"Dock/Shop", "dialogInapp"},    {"Dock/Quests", "dailyQuestPopUp"},  {"Dock/Spin", "spinPopUp"},
      {"Dock/DailyGift", "dailyGift"}, {"Left/Video", "dailyvideo"},        {"OnlineReward", "onlineReward"},
      {"Right/Ranks", "leaderboard"},  {"BlackMarket", "DialogMysticShop"}, {"Bar/Profile", "profilePopUp"},
      {"Bar/Service", "panelService"}};
  // Marks pvpNew as already shown, so that it does not open over the hub and cover the buttons.
  server.Give("FPV", 1);
  Enter(20);
  for (const auto& [button, dialog] : buttons) {
    ui.Tap(button);
    EXPECT_TRUE(Shows(dialog)) << button;
    CloseDialog();
  }
  int refusals = 0;
  // Counts a refusal in either form, the connection text or the NoRoom kind, as one. The handler
  // refers to the local counter, so it has to be removed under the same owner before the test
  // returns.
  Login::Get().told.Add(&server, [&](const LoginNews& news) {
    refusals += news.text == "Please check your internet connection!" || news.kind == LoginNews::Kind::NoRoom;
  });
  // Starts from zero in both rounds and expects exactly one refusal per button, ten in all, with
  // no dialog opened.
  const auto expectRefusals = [&] {
    refusals = 0;
    for (const auto& [button, dialog] : buttons) {
      EXPECT_EQ(Driver::Obstacle(button), "") << "nothing is waited for offline";
      ui.Tap(button);
      EXPECT_FALSE(Driver::Find(dialog)) << button;
    }
    EXPECT_EQ(refusals, std::ssize(buttons));
  };
  {
    // This capture hides the fixture's own one inside the block. It ends there together with the
    // full disk, before the offline round starts.
    const engine::LogCapture log;
    const FullDisk full;
    // Writing a preference to the full disk brings up a note, which has to be tapped away before
    // the buttons can be reached.
    engine::Prefs().Set("music", 1);
    ui.Tap("Note/Ok");
    expectRefusals();
  }
  GoOffline();
  expectRefusals();
  Login::Get().told.RemoveOwner(&server);
}

TEST_F(FleetHome, WhatComesLateOpensOnlyIfThePlayerHasNotGoneOn) {
  // Holds back the replies to the quests and the profile by three seconds and lets others through
  // at once, so there is time to go elsewhere in between.
  server.Guide([](const std::string& code) {
    const bool isSlow = code == protocol::GetDailyQuest::kCode || code == protocol::ReadProfileReq::kCode;
    return standin::Passage{.seconds = isSlow ? 3.f : 0.f};
  });
  // The rows are compared with these pointers by address, not by text, so the table has to use the
  // variables; another "" literal need not be equal to nowhere.
  const char *quests = "Dock/Quests", *profile = "Bar/Profile", *nowhere = "", *empty = "Empty";
  for (const auto& [button, to] : {std::pair{quests, nowhere},
                                   {quests, "ToChapter"},
                                   {quests, profile},  // which is read too
                                   {profile, nowhere},
                                   {profile, "ToChapter"},
                                   {profile, "Bar/Service"},
                                   {profile, empty}}) {
    SCOPED_TRACE(std::string(button) + " and then " + to);
    Enter();
    ui.Tap(button);
    if (to == empty) game->Load(to);
    if (to != empty && to != nowhere && ui.WaitFor(to)) ui.Tap(to);  // the overlay has gone
    // Lets the late reply arrive before the check, which otherwise could not tell a dropped dialog
    // from one still on its way.
    ASSERT_TRUE(Settle());
    ui.Seconds(1);
    // Looks for the dialog of the first button. It must be open only in the two rows that go
    // nowhere else.
    EXPECT_EQ(Driver::Find(button == quests ? "dailyQuestPopUp" : "profilePopUp") != nullptr, to == nowhere);
  }
}

TEST_F(FleetHome, TheQuestsOpenAtOnceIfTheServerRefusesTheirRead) {
  const std::string code = protocol::GetDailyQuest::kCode;
  server.Ignore(code);
  server.Ignore(protocol::GetBattlePass::kCode);  // another read that is lost holds nothing up
  Enter();
  // The real read is ignored, and the refusal is sent by hand before the button is touched. The
  // limit of 1 below then tells opening at once from waiting for a reply that will not come.
  server.SayToPlayer(R"({"c":")" + code + R"(","s":1})");
  ui.Tap("Dock/Quests");
  EXPECT_TRUE(ui.Until([] { return Driver::Find("dailyQuestPopUp") != nullptr; }, 1));
}

TEST_F(FleetHome, ASecondTouchOfAButtonDoesNotPutOffWhatComesLate) {
  Enter();
  server.Behave({.seconds = 3});
  ui.Tap("Bar/Profile");
  ui.Seconds(2.2f);  // the overlay has gone
  ui.Tap("Bar/Profile");
  // About 3.4 seconds after the first tap but only 1.2 after the second. With replies taking 3
  // seconds, the popup can be open now only if the first request still counts.
  ui.Seconds(1.2f);
  EXPECT_TRUE(Driver::Find("profilePopUp"));
  ui.Back();
  // The second reply is due within this time, so it arrives after the popup was closed and must
  // not open it again.
  ui.Seconds(5);
  EXPECT_FALSE(Driver::Find("profilePopUp")) << "the second reply opens it again";
}

TEST_F(FleetHome, LockedButtonsSayWhatUnlocksThem) {
  Enter();
  EXPECT_TRUE(ui.Find("Shop/Locked")) << "from the first moment";
  ui.Tap("Safe/Arena");
  EXPECT_TRUE(Says("Please unlock at least 3 ships to play this mode"));
  // Lowers the progress while the hub stays open; the hangar's button has to judge by the new
  // count when it is tapped.
  Pass(2);
  ui.Tap("Dock/Hangar");
  EXPECT_TRUE(Says("Pass Campaign Stage 3 First"));
  ui.WaitFor("Shop/Locked");
  EXPECT_EQ(ui.TextOf("Shop/Locked"), "Pass Stage 5");
  ui.Picture("fleet_locked");
  Pass(kBeforeHome);
  // One ship is owned from the start, so these two make up the three that the arena asks for.
  for (const int ship : {1, 2}) ShipDataManager::UnlockShip(ShipIndex(ship));
  ui.Tap("Safe/Arena");
  ASSERT_TRUE(ui.WaitFor("Lobby/Mode1v1", 10));
  ui.Tap("Lobby/Close");
  EXPECT_TRUE(Reaches(SceneName::Home));

  // The stages around the thresholds: at 5 the shop is open but chat and market are missing, and
  // at 10 those two are there while the ranks are not.
  Enter(5);
  ui.Seconds(1.7f);
  EXPECT_TRUE(ui.Sees("Dock/Shop") && !ui.Find("Shop/Locked"));
  EXPECT_FALSE(ui.Find("Right/Chat") || ui.Find("BlackMarket"));
  Enter(10);
  EXPECT_TRUE(ui.Find("Right/Chat") && ui.Find("BlackMarket") && !ui.Find("Right/Ranks"));
}

TEST_F(FleetHome, FeaturesBringBadgesTheClockAndTutorials) {
  // Replaces the clock before the hub is made. The minutes do not roll over into hours: 3725
  // seconds are 62 * 60 + 5, shown as 62:05.
  home::SecondsOnlineTime() = [] { return 3725; };
  Enter(15);
  EXPECT_EQ(ui.TextOf("OnlineReward/Note"), "62:05");
  // Mail is reached through the service menu, so its badge has to show on the Service button.
  home::SetBadge(home::Entry::Mail, true);
  home::MenuHomeNotification::UpdateNoti();
  EXPECT_TRUE(ui.Find("Service/Badge"));

  ui.Seconds(2);
  // Calls the hub's handler directly. The campaign button is hidden from then on until the shop
  // has been opened and closed again.
  home::Hub::Now()->onUnlockShop();
  ui.Seconds(0.5f);
  EXPECT_FALSE(ui.Sees("Play/Campaign"));
  ui.Tap("Dock/Shop");
  EXPECT_TRUE(Shows("dialogInapp"));
  CloseDialog();
  EXPECT_TRUE(ui.Sees("Play/Campaign"));

  // Set before Enter, so that the hub finds the lesson waiting when it is made.
  KtEventConfigs::Instance()->tutorialType = KtEventConfigs::TutorialType::Equipment;
  Enter();
  EXPECT_TRUE(Shows("Dark/Pointer"));
  ui.Seconds(0.4f);
  ui.Picture("fleet_tutorial");
}

TEST_F(FleetHome, TheHangarsLessonPointsAtTheCampaignBelowDialogs) {
  KtEventConfigs::Instance()->tutorialType = KtEventConfigs::TutorialType::Equipment;
  Enter();
  ui.Tap("Dock/Spin");
  // The lesson starts although a dialog is opening. The dialog's close button must still be found,
  // and closing it leads on to the lesson's pointer at the campaign.
  EXPECT_TRUE(Shows("Dark/Pointer"));
  EXPECT_TRUE(ui.WaitFor("spinPopUp/Panel/Header/Close"));
  CloseDialog();
  EXPECT_TRUE(ui.WaitFor("KtTutCanvas/Campaign"));
}

TEST_F(FleetHome, ATapChangesToTheNextShipOwned) {
  ShipDataManager::UnlockShip(ShipIndex(3));
  const auto fleet = drones::PlayerDroneDataManager::Instance();
  fleet->UnlockDroneWithoutCondition(std::array{2});
  // The drone goes on ship 3 alone, which gives that ship the third skeleton counted below.
  fleet->SetEquipDroneLeft(ShipIndex(3), 2, false);
  Enter();
  // Ships 0 and 3 are owned, so a tap goes from 0 to 3 and the next from 3 back to 0. If the quick
  // second touch counted as well, the favourite would be 0 again and the check for 3 would fail.
  ui.Tap("Show/Ship");
  ui.TapAt(ui.PlaceOf(*ui.Find("Show/Ship")));  // too soon
  ui.Seconds(1.2f);
  EXPECT_EQ(ShipDataManager::GetFavShipIndex().value, 3);
  EXPECT_TRUE(ui.Find("Ship/Lancer") && !ui.Find("Ship/Azure"));
  EXPECT_EQ(ui.Find("Ship/Lancer")->Parent()->AllBelow<engine::Skeleton>().size(), 3u);  // wing, ship, drone
  ui.Picture("fleet_ship");
  ui.Tap("Show/Ship");
  ui.Seconds(0.6f);
  EXPECT_EQ(ShipDataManager::GetFavShipIndex().value, 0);
  EXPECT_TRUE(ui.Find("Ship/Azure") && !ui.Find("Ship/Lancer"));
}

TEST_F(FleetHome, AShipGainedDuringTheVisitComesByTheEventButNotByATap) {
  Enter();
  // The number in a gift starts at 1 and the ship index at 0, so UnlockShip-4 is the same ship as
  // the 3 raised below.
  social::GetAllRewardHandle({{1, "UnlockShip-4"}});
  ui.Tap("Show/Ship");
  ui.Seconds(1.2f);
  EXPECT_TRUE(ui.Find("Ship/Azure"));
  social::OwnShipShown().Raise(3);
  EXPECT_TRUE(ui.Find("Ship/Lancer") && !ui.Find("Ship/Azure"));
}

TEST_F(FleetHome, TheTalentButtonLeadsToTheChaptersTabOnceStageThreeIsPassed) {
  Enter();
  for (const int passed : {2, 3, kBeforeHome}) {
    Pass(passed);
    // Asked by hand after every Pass, since the progress changes under an open hub. The loop ends
    // on a passing count, which leaves the button usable for the tap below.
    home::NewHomeController::Instance()->CheckTalentButton();
    EXPECT_EQ(home::NewHomeController::Instance()->btnTalent->interactable, passed >= 3);
  }
  ui.Picture("fleet_talents");
  ui.Tap("Safe/Talent");
  EXPECT_TRUE(ui.WaitFor("G1/Sub0"));
  CloseDialog();
  ui.Tap("Safe/ToChapter");
  EXPECT_TRUE(ui.WaitFor("ToFleet")) << "back has led to the fleet, and its button leads to the first tab";
  game->Load("Empty");
  // Asked for from a scene other than the home, so the home has to load before the tab can open;
  // hence the longer limit.
  CanvasPopup::instance()->Show("ShowDialogTalent");
  EXPECT_TRUE(ui.WaitFor("G1/Sub0", 20));
  ui.Seconds(1);
  game->Load("Home");  // as another language does
  // No dialog is open here; the call serves as a back press that waits for the lock first.
  CloseDialog();
  EXPECT_TRUE(Says("Tap back again to quit.")) << "the new home hears the first press";
}

TEST_F(FleetHome, TheServiceMenuShowsOnlyLinksThatHaveAnAddress) {
  Settings& settings = TheSettings();
  settings.supportMail = "help@example.org";
  settings.twitterApp = "https://app.example.org", settings.twitterLink = "https://news.example.org";
  // A reference to the device's own list, so addresses opened later show up in it.
  const auto& opened = static_cast<engine::DesktopDevice&>(engine::Device::Get()).opened;
  Enter();
  ui.Tap("Bar/Service");
  ui.Tap("Links/Feedback");
  ui.Picture("service");
  EXPECT_FALSE(ui.Find("Links/Videos"));
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_TRUE(opened[0].starts_with("mailto:help@example.org?subject=Feedback%20for%20Starveil%20"));
  ui.Tap("Links/News");
  // Tells the game that the player has returned, which means the app's address worked, and the web
  // address must not follow. The second tap raises nothing, so after about a second the link falls
  // back to the web address.
  game->paused.Raise(false);  // the app has taken over, and the player is back
  ui.Seconds(1.1f);
  EXPECT_EQ(opened.back(), settings.twitterApp);
  ui.Tap("Links/News");
  ui.Seconds(1.1f);
  EXPECT_EQ(opened.back(), settings.twitterLink);

  // Pairs an entry's name with a pointer to its setting, which is filled while the menu is open.
  // The menu is closed and opened again because it has to be built anew to show the new link.
  for (const auto& [entry, address] : {std::pair{"Community", &settings.communityLink},
                                       {"Rate", &settings.storePage},
                                       {"Videos", &settings.videoChannel}}) {
    *address = std::string("https://example.org/") + entry;
    CloseDialog();
    ui.Tap("Bar/Service");
    ui.Tap(std::string("Links/") + entry);
    EXPECT_EQ(opened.back(), *address);
  }
  ui.Picture("service_full");
  ui.Tap("Account/Copy");
  EXPECT_TRUE(Says("Copied"));
  ui.Tap("Entries/Mail");
  EXPECT_TRUE(Shows("mailSystemPopUp"));
}

TEST_F(FleetHome, ALinkedAccountIsFoundAgainAndNoOtherCanTakeItsLink) {
  // The first account, which the login with Facebook at the end has to find again after another
  // account was used in between.
  const std::string id = AccountInfomation::CurrentID();
  Enter();
  ui.Tap("Bar/Service");
  ui.Tap("Linking/Facebook");
  EXPECT_TRUE(Says("Synced with facebook"));
  EXPECT_EQ(AccountInfomation::GetConnectStatus(), AccountInfomation::ConnectStatus::Facebook);
  EXPECT_EQ(AccountInfomation::Username(), "Pilot") << "the name at Facebook";
  ui.Tap("LogOut");
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  Login::Get().WithGoogle();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  // The account from Google has no progress of its own, and without these stages the game would
  // not lead it to the home.
  Pass(4);
  ASSERT_TRUE(Reaches(SceneName::Home));
  Enter();
  // Taken before the refused link; neither the login nor the name may change through it.
  const auto before = AccountInfomation::GetLoginData();
  const std::string name = AccountInfomation::Username();
  ui.Tap("Bar/Service");
  ui.Tap("Linking/Facebook");
  EXPECT_TRUE(Says("This Facebook account has been linked to another account"));
  EXPECT_EQ(AccountInfomation::GetLoginData(), before);
  EXPECT_EQ(AccountInfomation::Username(), name);
  ui.Tap("LogOut");
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  Login::Get().WithFacebook();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  EXPECT_EQ(AccountInfomation::CurrentID(), id);
}

TEST_F(FleetHome, TheBarShowsTheAccountThatHasLoggedIn) {
  for (const char* key : {"gold", "crystal", "energy"}) server.Give(key, 80);
  Enter();
  engine::Referable screen;
  Login::Get().Open(screen);
  for (const auto way : {&Login::WithFacebook, &Login::AsGuest, &Login::AsGuest}) {  // he is told first
    (Login::Get().*way)();
    // IsOnline alone could still be true from the login before, so the end of the current one is
    // waited for as well.
    ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy() && Login::Get().IsOnline(); }));
  }
  ui.Seconds(0.5f);
  for (const auto& [what, amount] : {std::pair{"Gold", "80"}, {"Gems", "80"}, {"Energy", "80/100"}})
    EXPECT_EQ(Driver::TextOf(std::string("Bar/") + what + "/Amount"), amount);
}

TEST_F(FleetHome, AnAccountGetsTheMakersNameAndPasswordFromTheServiceMenu) {
  const std::string id = AccountInfomation::CurrentID();
  Enter();
  ui.Tap("Bar/Service");
  ui.WaitFor("Linking/Kovo");
  ui.Seconds(0.5f);
  ui.Picture("service_linking");
  ui.Tap("Linking/Kovo");
  ui.WaitFor("Body/Password");
  Driver::Find("Body/User")->Get<engine::InputField>()->SetText("ada");
  Driver::Find("Body/Password")->Get<engine::InputField>()->SetText("hunter22");
  ui.Seconds(0.5f);
  ui.Picture("service_kovo");
  EXPECT_FALSE(ui.Sees("Buttons/Confirm")) << "a login would change the account under the hub";
  ui.Tap("Buttons/Link");
  EXPECT_TRUE(Says("Synced with kovo"));
  ui.Seconds(0.5f);
  EXPECT_FALSE(ui.Sees("Linking/Kovo")) << "it is linked";
  ui.Tap("LogOut");
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  // Repeats the name and password linked above. It has to lead back to the same account, not make
  // a new one.
  Login::Get().RegisterKovoAccount("ada", "hunter22");
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  EXPECT_EQ(AccountInfomation::CurrentID(), id);
}

TEST_F(FleetHome, ALinkThatFailsChangesNothingAndMayBeTriedAgain) {
  Enter();
  const auto before = AccountInfomation::GetLoginData();
  // Keeps the working gate and puts in an address where no answer is expected, so the link fails.
  // It is put back before the second try.
  const std::string gate = std::exchange(TheSettings().gate, "http://127.0.0.1:1");
  ui.Tap("Bar/Service");
  ui.Tap("Linking/Facebook");
  // The button coming back shows that the failed attempt is over and that it may be tapped again.
  ASSERT_TRUE(ui.WaitFor("Linking/Facebook", 20));
  EXPECT_EQ(AccountInfomation::GetLoginData(), before);
  TheSettings().gate = gate;
  ui.Tap("Linking/Facebook");
  EXPECT_TRUE(Says("Synced with facebook"));
  EXPECT_EQ(AccountInfomation::GetConnectStatus(), AccountInfomation::ConnectStatus::Facebook);
  EXPECT_EQ(ui.TextOf("Account/Id"), "ID: " + AccountInfomation::CurrentID());
}

TEST_F(FleetHome, ALinkThatIsNeverAnsweredDelaysNothingElse) {
  Enter();
  // Far longer than the test runs, so the sign-in stays open while the mailbox has to appear
  // within its limit of 1.
  static_cast<engine::DesktopSignIn&>(engine::SignIn::Get()).seconds = 1e6f;
  ui.Tap("Bar/Service");
  ui.Tap("Linking/Google");
  ui.Seconds(5);
  ui.Tap("Entries/Mail");
  EXPECT_TRUE(ui.WaitFor("mailSystemPopUp/Close", 1));
}

TEST_F(FleetHome, ALateAnswerLinksNoAccountThatWasOpenedMeanwhile) {
  Enter();
  auto& signIn = static_cast<engine::DesktopSignIn&>(engine::SignIn::Get());
  signIn.seconds = 15;
  ui.Tap("Bar/Service");
  ui.Tap("Linking/Google");
  ui.Seconds(5);
  // Later sign-ins answer at once, while the one already started keeps its 15 seconds.
  signIn.seconds = 0;
  ui.Tap("LogOut");
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  Login::Get().RegisterKovoAccount("eve", "hunter22");
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  const auto before = AccountInfomation::GetLoginData();
  // Together with the 5 seconds before, this is past the 15 that the old sign-in takes, so its
  // answer has come by now and must not have touched the new account.
  ui.Seconds(15);
  EXPECT_EQ(AccountInfomation::GetLoginData(), before);
}

TEST_F(FleetHome, TheLoginIsStoredEncryptedAndGoesToNoPlainGate) {
  const std::string login = *AccountInfomation::GetLoginData();
  EXPECT_EQ(engine::Prefs().Text("_loginData").find(AccountInfomation::Token()), std::string::npos);
  // A login stored as plain text must be read as well, and give the same value as the encrypted
  // one.
  engine::Prefs().Set("_loginData", login);
  EXPECT_EQ(AccountInfomation::GetLoginData(), login);

  // Both would reach the stand-in.
  const std::string gate = TheSettings().gate, rest = gate.substr(gate.rfind(':'));
  for (const char* host : {"http://127.1", "http://localhost:1@127.0.0.1"}) {
    TheSettings().gate = host + rest;
    const engine::HttpCall call = PostToGate(KtPostRequestHttp::CreateReloginForm(), 2);
    ASSERT_TRUE(TickUntil([&] { return call.Ended(); }));
    // Zero means that no HTTP status came back although the server is running, so the call was
    // stopped on the app's side.
    EXPECT_EQ(call->code, 0) << host;
  }
}

TEST_F(FleetHome, AGiftCodePaysOnceThoughItsReplyComesTwice) {
  Enter();
  const int gold = CurrencyDataSystem::Gold();
  ui.Tap("Bar/Service");
  ui.Tap("Entries/Code");
  ui.WaitFor("giftCodePopup/Confirm");
  ui.Seconds(0.5f);
  ui.Picture("gift_code");
  // Sends the reply to the code twice. Paying both would add 4000 gold, where the checks at the
  // end allow 2000 in the app and on the server.
  server.Behave({.twice = 1});
  Redeem("STARVEIL");
  // The title is looked up before its text is read, because the dialog may not exist yet while
  // this polls.
  EXPECT_TRUE(ui.Until([] {
    return Driver::Find("dialogreward/Title") && Driver::TextOf("dialogreward/Title") == "Gift Code";
  }));
  server.Behave({});
  ui.Seconds(2.5f);
  ui.Picture("gift_paid");
  ui.Back();
  ASSERT_TRUE(ui.WaitFor("giftCodePopup/Confirm"));
  EXPECT_EQ(ui.Find("giftCodePopup/Field")->Get<engine::InputField>()->text, "");
  Redeem("STARVEIL");
  EXPECT_TRUE(Says("The gift code is incorrect or has expired"));
  ASSERT_TRUE(Settle());
  EXPECT_EQ(CurrencyDataSystem::Gold(), gold + 2000);
  EXPECT_EQ(server.Number("gold"), gold + 2000);
}

TEST_F(FleetHome, AMailboxThatCanNotBeReadSaysSo) {
  Enter();
  ui.Tap("Bar/Service");
  server.Ignore(protocol::Get100Mail::kCode);
  ui.Tap("Entries/Mail");
  // Long enough for the unanswered read to be given up.
  ui.Seconds(9);
  EXPECT_TRUE(Says("Please check your internet connection!"));
}

TEST_F(FleetHome, AGiftCodeThatMayStillPayIsNotCalledWrong) {
  Enter();
  CanvasPopup::instance()->Show("ShowGiftCodePopup");
  ASSERT_TRUE(ui.WaitFor("giftCodePopup/Confirm"));
  // The first reply takes 8 seconds and the code is entered again after 5, so the first request is
  // still open. It may yet pay, so the player is told about the connection and not that the code
  // is wrong.
  server.Guide([](const std::string& code) { return standin::Passage{.seconds = code == "as" ? 8.f : 0.f}; });
  Redeem("STARVEIL");
  ui.Seconds(5);
  Redeem("STARVEIL");
  EXPECT_TRUE(Says("Please check your internet connection!"));
}

TEST_F(FleetHome, AGiftThatComesInABattleOrAsOneLoadsIsShownInTheNextMenu) {
  Enter();
  const auto isShown = [] { return Driver::Find("dialogreward") || Driver::Find("dialogRewardBigger"); };
  // Two different codes, since a code pays once. The first reply arrives behind the loading
  // screen, the second in gameplay.
  for (const auto& [code, isLoading] : {std::pair{"STARVEIL", true}, {"LIFTOFF", false}}) {
    SCOPED_TRACE(code);
    CanvasPopup::instance()->Show("ShowGiftCodePopup");
    ASSERT_TRUE(ui.WaitFor("giftCodePopup/Confirm"));
    server.Behave({.seconds = 1});
    Redeem(code);
    if (isLoading) WaitScene::Instance()->loading->Show();
    game->Load("Empty");
    if (!isLoading) GameManager::GameStateCurrent() = GameState::InGameplay;
    // The reply takes one second, so the gift has arrived by now and is being held back.
    ui.Seconds(3);
    EXPECT_FALSE(isShown());
    WaitScene::Instance()->loading->Hide();
    game->Load("NEW_SelectLevel");
    EXPECT_TRUE(ui.Until(isShown, 10));
    ui.Seconds(1);
    // Closes the gift's dialog, as the next round begins with a check that none is shown.
    ui.Back();
    ui.Seconds(1);
  }
}

TEST_F(FleetHome, GiftsWithABadNumberAreSkippedAndLevelsAreNotListed) {
  // Two entries can be listed, Stone-3 and UnlockShip-2, and LevelShip-2 counts without being
  // listed. The others lack a number, have one out of range or not a number at all, or name
  // nothing known.
  const std::vector<protocol::GiftElementReq> gifts{
      {9, "Stone"},        {9, "Stone-11"},    {2, "Stone-3"},     {1, "UnlockShip-9"}, {1, "UnlockShip-x"},
      {1, "UnlockShip-2"}, {7, "LevelShip-2"}, {9, "LevelShip-0"}, {1, "Cake"},         {1, ""}};
  const int stones = CurrencyDataSystem::GetStone(3);
  social::GetAllRewardHandle(gifts);
  EXPECT_EQ(social::ListedRewards(gifts),
            (rewards::Rewards{{RewardItem::Stone3, 2}, {RewardItem::ship_4, 1}}));
  EXPECT_EQ(CurrencyDataSystem::GetStone(3), stones + 2);
  // The ship owned from the start and the one from UnlockShip-2, which is index 1 and then gets
  // level 7.
  EXPECT_EQ(ShipDataManager::GetTotalShipUnlock(), 2);
  EXPECT_EQ(ShipDataManager::GetShipLv(ShipIndex(1)), 7);
  // LevelShip-0 lies below the first ship, and its 9 must not end up on index 0.
  EXPECT_LT(ShipDataManager::GetShipLv(ShipIndex(0)), 9);

  // These kinds carry no number after a dash; the count alone says how many tickets to add or
  // which stage has been reached.
  social::GetAllRewardHandle({{2, "Spin"}, {6, "LevelCampaign"}});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("SpinTicket"), 2);
  EXPECT_EQ(progress::LevelDataRuntime::GetLevelPassNormal(), 6);
}

}  // namespace
