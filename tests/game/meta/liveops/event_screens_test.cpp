// The events' buttons, list and screens by touch, against the stand-in.
#include "engine/platform/store.h"
#include "game/app/game_manager.h"
#include "game/app/menu_hub.h"
#include "game/app/scene_names.h"
#include "game/core/time/network_clock.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/liveops/seasonal/multiple_exchange.h"
#include "game/state/liveops/events/limited_events.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/quests.h"
#include "protocol/messages/reports.h"
#include "tests/game/after_stage.h"
#include "tests/game/driver.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"
#include "tests/game/toasts.h"
#include "tests/game/whole_app.h"

namespace game::liveops {
namespace {

struct EventScreens : OnlineTest, engine::Referable {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    // Give sets the amount and does not add to it. The gem sums in the tests start from these 450.
    server.Give("crystal", 450);
    BeginAfterStage(server, 8);  // after which all events have begun
  }
  void Reach(int level, int stages) {
    server.Give("Level", level);
    server.PassStages(stages);
    // The maxima are refreshed after the server's record has changed, so that the scene loaded
    // next is built for the new progress.
    progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  }
  void EnterHome() {
    ASSERT_TRUE(Settle());
    game->Load("Home");
    ui.Tap("ToFleet");
    // Buttons and list depend on the events having been heard, so no test looks at them before
    // this holds.
    ASSERT_TRUE(TickUntil([] { return EventListManager::Get().CheckHaveHotEvent(); }));
  }
  // Closes what opens by itself, until the path is free.
  void Clear(const std::string& path) {
    ASSERT_TRUE(Settle());
    ui.Seconds(0.4f);
    // Gives up after 30 rounds of half a second without failing by itself; the caller's next step
    // then reports the missing path. Back is pressed only while a popup is counted, otherwise the
    // round just waits.
    for (int tries = 0; tries < 30 && !ui.Sees(path); ++tries) {
      if (BackSystem::Instance()->getPopupAliveCount() > 0) ui.Back();
      ui.Seconds(0.5f);
    }
  }
  void Open(const std::string& button, const std::string& shown) {
    Clear(button);
    ui.Tap(button);
    // Waits until the screen is really visible, not merely present, and names what covers it on
    // failure. A failed ASSERT leaves this helper alone; the test that called it goes on.
    ASSERT_TRUE(TickUntil([&] { return ui.Sees(shown); })) << shown << " " << ui.Obstacle(shown);
    ui.Seconds(0.7f);
  }
  void Buy(const std::string& button) {
    ui.Tap(button);
    ui.Seconds(0.5f);
    // The purchase stays undecided until the test settles it here, after half a second for the tap
    // to reach the store. The cast is unchecked and holds only while the running store is the
    // desktop one.
    static_cast<engine::DesktopStore&>(engine::Store::Get()).Decide(engine::PurchaseEnd::Paid);
    // The buy button going away is the sign that the purchase has reached the screen.
    ASSERT_TRUE(TickUntil([&] { return !ui.Find(button); }));
    ASSERT_TRUE(Settle());
  }
  void Claim(const std::string& button, const std::string& backTo) {
    ui.Tap(button);
    // The event screen is the first popup, so a count above one means that the reward has opened
    // over it. The path in backTo must be hidden by the reward and visible below it, or Clear
    // would stop too early or close the event screen as well.
    ASSERT_TRUE(TickUntil([] { return BackSystem::Instance()->getPopupAliveCount() > 1; }));
    Clear(backTo);
  }
  static int Gems() { return CurrencyDataSystem::Gem(); }

  Driver ui{*game};
};

TEST_F(EventScreens, TheListLeadsToTheStageEventWhoseRowsWaitForThePurchase) {
  Reach(4, 8);
  EnterHome();
  Clear("ticker");
  // Level 4 is too low for the level event, which the test at level 10 does find, and the season
  // running here is Christmas.
  EXPECT_FALSE(ui.Find("Left/UserLevel") || ui.Find("Left/Halloween"));
  EXPECT_TRUE(home::HasBadge(home::Entry::Christmas));
  ui.Picture("home");
  Open("ticker", "Hot/Noel");
  EXPECT_EQ(ui.TextOf("Limited/SpendGem/End"), "End time: 6 day(s)");
  ui.Picture("list");
  ui.ScrollTo("Progress/MainStage");
  EXPECT_EQ(ui.TextOf("Progress/MainStage/End"), "End time: Forever");

  Open("Progress/MainStage", "Milestones/Row0/Get");
  ui.Picture("stages");
  // Progress is not cut off at the goal: eight passed stages stand against a goal of five.
  EXPECT_EQ(ui.TextOf("Row0/Bar"), "8/5");
  ui.Tap("Row0/Get");
  EXPECT_TRUE(ToastSays("Purchase to get the Rewards!!"));
  Buy("eventMainStagePopUp/Buy");
  Claim("Milestones/Row0/Claim", "Row0/Claimed");
  // The first row pays 100 on top of the 450.
  EXPECT_EQ(Gems(), 550);
  ui.Tap("Tabs/Tab2");
  // Buy has waited for this button to vanish on the first tab, so seeing it again shows that the
  // second tab is bought separately.
  EXPECT_TRUE(ui.WaitFor("eventMainStagePopUp/Buy"));
  ui.Tap("Tabs/Tab3");
  ui.ScrollTo("Milestones/Row4");
  EXPECT_EQ(ui.TextOf("Row4/Goal"), "Pass all stages, and 5 on HARD") << "there is no stage 85";
  ui.Back();

  Open("Left/Purchase", "Milestones/Row1/Claim");
  // The purchase made in the stage event counts towards this one too.
  EXPECT_EQ(ui.TextOf("Sum/Total"), "Total: 50 ($5)");
  ui.Picture("purchases");
  Claim("Milestones/Row0/Claim", "Row0/Claimed");
  // 550 from before and 40 from this row.
  EXPECT_EQ(Gems(), 590);
  Open("Sum/Info", "eventPurchaseInfo/Rules");
  Clear("Row2/Go");
  GoOffline();
  ui.Tap("Milestones/Row1/Claim");
  EXPECT_TRUE(ToastSays("Please check your internet connection!"));
  // A refused claim must leave the row claimable, so that the reward is not lost to a missing
  // connection.
  EXPECT_TRUE(EventPurchaseManager::Get().eachStatus.CanClaim(1));
}

TEST_F(EventScreens, LevelsAndSpentGemsPay) {
  Reach(10, 0);
  EnterHome();
  Open("Left/UserLevel", "Levels/Row0/Free");
  Claim("Levels/Row0/Free", "Levels/Row0/Gold");
  // Three different refusals: a gift already taken, a column not bought, and a row for level 13
  // while the player has level 10.
  for (const auto& [cell, refusal] : {std::pair{"Row0/Free", "Reward already claimed!!"},
                                      {"Row0/Silver", "Please activate the package to claim more gems"},
                                      {"Row3/Free", "Reach User Level 13 to claim this reward!"}}) {
    ui.Tap(cell);
    EXPECT_TRUE(ToastSays(refusal)) << cell;
  }
  Buy("Heads/Gold/Buy");
  Claim("Levels/Row2/Gold", "Heads/Gold/Bought");
  // The free gift brought 50 and the gold side 750, which makes 1250.
  EXPECT_EQ(Gems(), 450 + 50 + 750);
  ui.Picture("levels");
  ui.Back();

  EXPECT_FALSE(home::HasBadge(home::Entry::SpendGem));
  // Spending 150 passes the first goal of 100 but not the second, so the badge lights at once and
  // goes out again after one claim.
  CurrencyDataSystem::ChangeGem(-150, ConsumeGemPos::NONE);
  EXPECT_TRUE(home::HasBadge(home::Entry::SpendGem));
  Open("Left/SpendGem", "Milestones/Row0/Claim");
  // Unlike the stage event, this bar stops at its goal: 150 were spent, yet it shows 100.
  EXPECT_EQ(ui.TextOf("Row0/Bar"), "100/100");
  ui.Picture("gems");
  Claim("Milestones/Row0/Claim", "Row0/Claimed");
  EXPECT_FALSE(home::HasBadge(home::Entry::SpendGem));
  ui.Tap("Row1/Go");
  // Both conditions are needed: the shop has to open and the event screen has to close behind it.
  EXPECT_TRUE(ui.Until([&] { return ui.Find("dialogInapp") && !ui.Find("eventSpendGemPopUp"); }));
}

TEST_F(EventScreens, ChristmasIsPlayedThroughItsThreeTabs) {
  Reach(5, 0);
  // These 3000 kills finish the first mission before the season's screen is opened.
  Report(protocol::EndCampMode{{.l = 1, .s = 1, .ke = 3000}});
  rewards::Claim({{RewardItem::NoelSock, 600}}, ConsumeGemPos::NONE);
  EnterHome();
  Open("Left/Christmas", "Days/Row0/Free");
  Claim("Days/Row0/Free", "Days/Row0/Paid");
  // Buys the second day for 100 gems instead of waiting for midnight.
  ui.Tap("Row1/Unlock");
  EXPECT_EQ(ui.TextOf("SignedIn"), "Login day: 2");
  ui.Picture("season_login");
  ui.Tap("Row1/Paid");
  EXPECT_TRUE(ToastSays("Purchase the Mega Reward to claim awesome rewards!!"));
  Buy("Offer/Buy");
  Claim("Days/Row1/Paid", "Tabs/Missions");
  // 450 less 100 for the unlocked day, plus 80 from the gifts, is 430.
  EXPECT_EQ(Gems(), 450 - 100 + 80);

  ui.Tap("Tabs/Missions");
  // The home's badge is already out here, although the finished kill mission is claimed only
  // further down.
  EXPECT_FALSE(home::HasBadge(home::Entry::Christmas));
  ui.Seconds(0.5f);
  EXPECT_EQ(ui.TextOf("Tasks/Row0/Name"), "Kill 3,000 enemies");
  ui.Picture("season_missions");
  ui.Tap("Tasks/Row0/Claim");
  ui.Tap("Tabs/Exchange");
  ui.Seconds(0.5f);
  // The 600 given at the start have grown by 80. The trade below costs 600 and leaves those 80.
  EXPECT_EQ(ui.TextOf("Corner/Points"), "680");
  ui.Picture("season_exchange");
  const size_t items = ships::InventoryRuntimeManager::GetAllItems().size();
  // A trade shows its reward in a popup just as a claim does, so the same helper serves. The item
  // count is taken before it to prove that exactly one was added.
  Claim("Offers/Row1/Trade", "Offers/Row0/Trade");
  EXPECT_EQ(ships::InventoryRuntimeManager::GetAllItems().size(), items + 1);
  EXPECT_EQ(ui.TextOf("Corner/Points"), "80");
  ui.Tap("Offers/Row0/Trade");
  ui.Tap("Yes");
  EXPECT_TRUE(ui.Until([&] { return ui.Find("DialogMysticShop") && !ui.Find("christmasPopUp"); }));
}

TEST_F(EventScreens, TheMissionsMarkGoesOutWithTheSeasonsLastGift) {
  Reach(5, 0);
  EnterHome();
  Open("Left/Christmas", "Tabs/Missions/Badge");
  Claim("Days/Row0/Free", "Days/Row0/Paid");
  // The missions tab is never tapped here; taking the first day's gift is enough to put its mark
  // out.
  EXPECT_TRUE(ui.Until([&] { return !ui.Find("Tabs/Missions/Badge"); }));
}

TEST_F(EventScreens, AnEventThatCanNotBeReadSaysSo) {
  Reach(5, 0);
  EnterHome();
  for (const char* button : {"Left/Purchase", "Left/SpendGem", "Left/Christmas", "Left/Newbie"}) {
    // The path is cleared while the server still answers, because Clear first waits for the app to
    // settle.
    Clear(button);
    server.Guide([](const std::string&) { return standin::Passage{.arrives = false}; });
    ui.Tap(button);
    EXPECT_TRUE(ui.Until([] { return ToastSays(engine::Texts::Of("network-offline")); }, 15)) << button;
    server.Guide({});
    // Lets the toast go, since the next button is expected to raise the same words.
    ui.Seconds(3);
  }
}

TEST_F(EventScreens, ChristmasDoesNotSellTheDayThatMidnightHasBrought) {
  Reach(5, 0);
  EnterHome();
  Open("Left/Christmas", "Row1/Unlock");
  // Holds clicks back as a running payment would, so midnight passes while the screen can't act on
  // it. Once the token ends, the screen must close instead of offering a day that is now free.
  engine::Token paying = PreventClick().Ask();
  PassTime(engine::TimeSpan::Days(1));
  ui.Seconds(1);
  paying.End();
  EXPECT_TRUE(ui.Until([&] { return !ui.Find("christmasPopUp"); }));
  // Before midnight the second row was for sale; now that day has come by itself and the third row
  // is the next one.
  Open("Left/Christmas", "Row2/Unlock");
  EXPECT_EQ(ui.TextOf("SignedIn"), "Login day: 2");
}

TEST_F(EventScreens, WhatWasAskedForBeforeMidnightDoesNotOpenAfterIt) {
  Reach(5, 0);
  EnterHome();
  for (const char* button : {"Left/Christmas", "Left/Newbie"}) {
    Clear(button);
    PassMidnight();
    // Goes back to five seconds before midnight. With an answer that takes six seconds, the tap
    // belongs to the old day and the reply to the new one, so nothing may open.
    PassTime(engine::TimeSpan::Seconds(-5));
    server.Behave({.seconds = 6});
    ui.Tap(button);
    ui.Seconds(8);
    EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 0) << button;
    server.Behave({});
  }
}

TEST_F(EventScreens, WhatIsTappedAtMidnightOpensOnTheNewDay) {
  Reach(5, 0);
  EnterHome();
  PassMidnight();
  // The tap falls three seconds before midnight with no delay set, and the screen is read about
  // one second after it. It must show the second day by then.
  PassTime(engine::TimeSpan::Seconds(-3));
  ui.Tap("Left/Christmas");
  ui.Seconds(4);
  EXPECT_EQ(ui.TextOf("SignedIn"), "Login day: 2");
}

TEST_F(EventScreens, HalloweenHasItsOwnButtonAndItsMissionsLeadToTheMap) {
  Reach(5, 12);
  // Set before the home is loaded, so that its buttons are made for this season.
  HalloweenEventManager::Get().type = HalloweenEventType::Hlw;
  EnterHome();
  EXPECT_FALSE(ui.Find("Left/Christmas"));
  Open("Left/Halloween", "hlwPopUp/Tabs/Missions");
  ui.Picture("halloween");
  for (const auto& [mission, screen] : {std::pair{"Tasks/Row7/Go", "dailyQuestPopUp"},
                                        {"Tasks/Row8/Go", "spinPopUp"},
                                        {"Tasks/Row9/Go", "dialogInapp"},
                                        {"Tasks/Row12/Go", "dialogInapp"}}) {
    ui.Tap("Tabs/Missions");
    ui.Seconds(0.5f);
    ui.ScrollTo(mission);
    ui.Tap(mission);
    // The mission's target must open and the season's screen must close; it is then opened again
    // for the next mission.
    ASSERT_TRUE(TickUntil([&] { return ui.Find(screen) && !ui.Find("hlwPopUp"); })) << screen;
    Open("Left/Halloween", "hlwPopUp/Tabs/Missions");
  }
  ui.Tap("Tabs/Missions");
  ui.Tap("Tasks/Row1/Go");
  // The mode is set by the tap itself, while the scene change takes a while and has to be waited
  // for.
  EXPECT_EQ(GameManager::Instance()->modePlay, GamePlayMode::Campaign);
  ASSERT_TRUE(TickUntil([] { return KtSceneSystem::IsScene(SceneName::NEW_SelectLevel); }));

  ASSERT_TRUE(TickUntil([&] { return ui.Find("MainStageEvent") && ui.Find("NewbieEvent"); }));
  EXPECT_FALSE(ui.Find("MainStageEvent/Badge")) << "who has not bought its rewards can't claim any";
  // Stands for the bought rewards. The map is loaded again afterwards, and the badge that was
  // missing before must now appear.
  server.Give("mainstage499", 1);
  game->Load("NEW_SelectLevel");
  ASSERT_TRUE(TickUntil([&] { return ui.Find("MainStageEvent/Badge") && ui.Find("NewbieEvent"); }));
  Clear("MainStageEvent");
  ui.Seconds(1);
  ui.Picture("map");
  Open("MainStageEvent", "Milestones/Row1/Claim");
  // Opening the screen puts the badge out, even though a row can still be claimed.
  EXPECT_FALSE(ui.Find("MainStageEvent/Badge"));
  Open("NewbieEvent", "newbiePopUp/Close");
}

TEST_F(EventScreens, TheMapTellsHowManyDaysTheNewbieEventStillRuns) {
  Reach(5, 12);
  ASSERT_TRUE(Settle());
  server.Guide([](const std::string& code) {
    // Delays the newbie event's notice by half a second and nothing else, so its button has to
    // appear when that answer comes in.
    return standin::Passage{.seconds = code == protocol::GetNotiNewbie::kCode ? 0.5f : 0.f};
  });
  game->Load("NEW_SelectLevel");
  ASSERT_TRUE(TickUntil([&] { return ui.Find("NewbieEvent"); }));
  EXPECT_EQ(ui.TextOf("NewbieEvent/Note"), "7 day(s)");

  server.Guide({});
  PassMidnight();
  EXPECT_TRUE(TickUntil([&] { return ui.TextOf("NewbieEvent/Note") == "6 day(s)"; }));
  // Six days are left, so seven more take the event past its end and the button must go without a
  // reload.
  PassTime(engine::TimeSpan::Days(7));
  EXPECT_TRUE(TickUntil([&] { return !ui.Find("NewbieEvent"); }));
}

TEST_F(EventScreens, ADayWithoutGemsLeadsToTheShopAndTheHeroicMissionToItsMode) {
  Reach(5, 12);
  // One gem short of the 100 that unlocking a day costs.
  server.Give("crystal", 99);
  // The day counts from zero: seven unlocks give day 7, which is Row7, so Row8 is the next for
  // sale.
  for (int day = 0; day < 7; ++day) Report(protocol::UnlockLevel<HalloweenEventType::Noel>{});
  EnterHome();
  Open("Left/Christmas", "Days/Row6/Free");
  // The list opens scrolled down, with the earlier rows out of sight.
  EXPECT_FALSE(ui.Sees("Days/Row5/Free"));
  Open("Row8/Unlock", "Yes");
  ui.Picture("season_no_gems");
  ui.Tap("Yes");
  ASSERT_TRUE(ui.Until([&] { return ui.Find("dialogInapp") && !ui.Find("christmasPopUp"); }));
  // Going to the shop must neither take gems nor unlock the day.
  EXPECT_EQ(std::pair(Gems(), HalloweenEventManager::Get().day), std::pair(99, 7));

  Open("Left/Christmas", "christmasPopUp/Tabs/Missions");
  ui.Tap("Tabs/Missions");
  ui.Seconds(0.5f);
  ui.ScrollTo("Tasks/Row4/Go");
  ui.Tap("Tasks/Row4/Go");
  EXPECT_EQ(GameManager::Instance()->modePlay, GamePlayMode::Heroic);
  EXPECT_TRUE(TickUntil([] { return KtSceneSystem::IsScene(SceneName::NEW_SelectLevel); }));
}

TEST_F(EventScreens, TheGemListOpensBelowFourClaimedRows) {
  protocol::SpendGemData told{.c = 2500, .e = 7200};
  // The goals run from 625 to 5000 in steps of 625. The fourth is 2500, just the amount spent, so
  // the first four rows are marked as claimed with state 2.
  for (int row = 0; row < 8; ++row) told.r.push_back({row < 4 ? 2 : 0, 625 * (row + 1)});
  EventSpendGemManager::Get().Setup(told);
  CanvasPopup::instance()->Show("ShowEventSpendGem");
  EXPECT_TRUE(ui.WaitFor("Milestones/Row7/Go"));
  EXPECT_FALSE(ui.Sees("Milestones/Row0/Claimed"));
}

TEST_F(EventScreens, ACadetChestStandsOpenWhileItsItemIsStillOnTheWay) {
  protocol::NewbieData told{.p = 1000};
  // A chest is ready, state 1, when the 1000 points reach what it needs; the others stay at 0.
  for (const int need : protocol::kNewbieChestPoints) told.r.push_back({need, need <= told.p ? 1 : 0});
  NewbieEventManager::Get().SetupData(told);
  CanvasPopup::instance()->Show("ShowNewbieEventPopUp");
  EXPECT_TRUE(ui.WaitFor("Chest5/Ready"));
  // No answer arrives from here on, so the fifth chest has to change on the tap alone, while the
  // fourth stays ready.
  server.Guide([](const std::string&) { return standin::Passage{.arrives = false}; });
  ui.Tap("Track/Chest5");
  ui.Seconds(1);
  EXPECT_TRUE(ui.Find("Chest4/Ready"));
  EXPECT_FALSE(ui.Find("Chest5/Ready"));
}

TEST_F(EventScreens, TheTickerWaitsForEventsAndGoesRoundTheirGroups) {
  // Offline, the list holds nothing but what the test raises itself, so the first press finds it
  // empty.
  GoOffline();
  game->Load("Home");
  ui.Tap("ToFleet");
  ASSERT_TRUE(TickUntil([] { return bool(home::Hub::Now()); }));
  engine::SceneObject& ticker = *home::Hub::Now()->Owner().object->Find("Safe/ticker");
  ticker.Get<engine::Button>()->onClick.Raise();
  EXPECT_TRUE(ToastSays("Coming Soon!!"));

  for (const char* event : {"MainStageEvent", "UserLevelEvent", "PurchaseEvent", "NoelEvent"})
    EventListManager::Get().AddToEventList.Raise({EventDetailSO::Load(event), {}, {}});
  // Names change every five seconds. Starting two seconds in puts each look well inside a turn,
  // not at its edge.
  ui.Seconds(2);
  for (const char* name : {"Patron's Bounty", "Frontline Supply", "Growth Fund", "Starlight Christmas"}) {
    EXPECT_EQ(ui.TextOf("ticker/Name"), name);
    ui.Seconds(5);
  }
}

TEST_F(EventScreens, ARowHidesWhenItsEventEnds) {
  EventListManager& list = EventListManager::Get();
  // 3700 seconds are one hour, one minute and 40 seconds; the seconds are dropped from the text.
  list.AddToEventList.Raise({EventDetailSO::Load("PurchaseEvent"), 3700, {}});
  CanvasPopup::instance()->Show("ShowEventListPopUp");
  ASSERT_TRUE(ui.WaitFor("Limited/Purchase"));
  EXPECT_EQ(DataManager::GetDataInt("ktcel"), 1);
  EXPECT_EQ(ui.TextOf("Purchase/End"), "End time: 01h 01m");
  list.AddToEventList.Raise({EventDetailSO::Load("NoelEvent"), 2, {}});
  EXPECT_TRUE(ui.Find("Hot/Noel"));
  ui.Seconds(2.1f);
  EXPECT_FALSE(ui.Find("Hot/Noel"));

  // It counts on while the list is closed.
  BackSystem::Instance()->ClosePopup();
  // With the 2.1 seconds above, about 61 have passed. That leaves some 3639, which is below 3660,
  // so the text drops to 01h 00m.
  ui.Seconds(59);
  CanvasPopup::instance()->Show("ShowEventListPopUp");
  ASSERT_TRUE(ui.WaitFor("Limited/Purchase"));
  EXPECT_EQ(ui.TextOf("Purchase/End"), "End time: 01h 00m");
  EXPECT_FALSE(ui.Find("Hot/Heading")) << "nothing stands below it";
}

TEST_F(EventScreens, WhatWasNotHeardAtFirstIsAskedAgain) {
  Reach(10, 8);
  // Pairs each button or badge with the request whose answer makes it appear.
  const std::map<std::string, const char*> buttons = {{"Left/Purchase", protocol::GetPurchaseEvent::kCode},
                                                      {"Left/SpendGem", protocol::GetSpendGemEvent::kCode},
                                                      {"Left/UserLevel", protocol::GetEventUserLevel::kCode},
                                                      {"Left/Newbie", protocol::GetNotiNewbie::kCode},
                                                      {"Dock/Quests/Badge", protocol::GetDailyQuest::kCode}};
  const NetworkTrouble lost;
  for (const auto& [button, code] : buttons) server.Ignore(code);
  game->Load("Home");
  ui.Tap("ToFleet");
  ui.Seconds(11);
  for (const auto& [button, code] : buttons) {
    EXPECT_FALSE(ui.Find(button)) << button;
    // No time passes inside this loop, so lifting one block can't make a later button appear
    // before it is checked.
    server.Ignore(code, false);
  }
  // The scene is not loaded again: the app has to repeat the lost requests by itself.
  for (const auto& [button, code] : buttons)
    EXPECT_TRUE(TickUntil([&] { return ui.Find(button) != nullptr; })) << button;
}

TEST_F(EventScreens, TwoTouchesDuringASlowReadOpenOneScreen) {
  EnterHome();
  for (const char* button : {"Left/Purchase", "Left/Newbie"}) {
    SCOPED_TRACE(button);
    Clear(button);
    server.Behave({.seconds = 0.5f});
    // The place is taken once, so that the second touch hits the same point whatever covers the
    // button by then. It comes 0.1 seconds after the first, well within the half second of the
    // answer.
    const engine::Vec2 place = Driver::PlaceOf(*ui.Find(button));
    for (int touch = 0; touch < 2; ++touch) ui.TapAt(place), ui.Seconds(0.1f);
    ASSERT_TRUE(Settle());
    ui.Seconds(1);
    EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 1);
    server.Behave({});
  }
}

TEST_F(EventScreens, ASlowReadOpensNothingOnceThePlayerHasGoneOn) {
  EnterHome();
  // The number of dialogs is what the second tap leaves open by itself: one for the service
  // dialog, none for the way to the chapter. One more would be the late event screen.
  const auto goesOn = [this](const std::string& button, const std::string& to, int dialogs) {
    Clear(button);
    server.Behave({.seconds = 4});
    ui.Tap(button);
    EXPECT_TRUE(ServerProcessUI::Instance()->waitingUIState) << button << " looks dead";
    // The second tap has to wait until the waiting sign no longer blocks touches.
    ui.Until([] { return !ServerProcessUI::Instance()->waitingUIState; });
    ui.Tap(to);
    ASSERT_TRUE(Settle());
    ui.Seconds(1);
    EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), dialogs) << button << " opened over " << to;
    server.Behave({});
  };
  for (const char* button : {"Left/Purchase", "Left/Newbie"}) {
    goesOn(button, "Bar/Service", 1);
    goesOn(button, "ToChapter", 0);
    // The last tap led away from the fleet, where the event buttons are.
    ui.Tap("ToFleet");
  }
  game->Load("NEW_SelectLevel");
  goesOn("Events/NewbieEvent", "Points/Level1", 1);
  goesOn("Events/NewbieEvent", "TabBar/Boss", 1);  // which greets the player
}

TEST_F(EventScreens, AnEventRunsOnAndEndsWhileTheHomeStaysOpen) {
  EnterHome();
  Clear("Left/Newbie");
  EXPECT_TRUE(ui.Find("Right/SevenDays"));
  PassTime(engine::TimeSpan::Days(2));
  Clear("Left/Newbie");
  EXPECT_TRUE(ui.Until([this] { return ui.TextOf("Left/Newbie/Note") == "5 day(s)"; }));
  // The day count must go on without the server, from 5 to 4.
  GoOffline();
  PassTime(engine::TimeSpan::Days(1));
  EXPECT_TRUE(ui.Until([this] { return ui.TextOf("Left/Newbie/Note") == "4 day(s)"; }));
  ASSERT_TRUE(GoOnline());
  Clear("Left/Newbie");
  ui.Tap("Left/Newbie");
  ASSERT_TRUE(ui.WaitFor("newbiePopUp/Panel"));
  EXPECT_EQ(ui.TextOf("newbiePopUp/Banner/Text"), "Time left: 4 day(s)");

  EXPECT_EQ(VelmOther::GetAssetInt("e1", 0), 1);
  // Four days are left, so five end the event while its screen is open. The screen must close
  // along with the buttons.
  PassTime(engine::TimeSpan::Days(5));
  for (const char* ended : {"newbiePopUp", "Left/Newbie", "Left/SpendGem", "Right/SevenDays"})
    EXPECT_TRUE(ui.Until([&] { return !ui.Find(ended); })) << ended;
  PassTime(engine::TimeSpan::Days(5));
  SetAhead(engine::TimeSpan::Seconds(1.5));
  PassMidnight();
  // The gem event, which had gone above, is back for a new run, while Christmas is over.
  EXPECT_TRUE(ui.Until([this] { return ui.Find("Left/SpendGem") && !ui.Find("Left/Christmas"); }));
  EXPECT_EQ(VelmOther::GetAssetInt("e1", 0), 0) << "the market sells socks that nobody takes";
}

TEST_F(EventScreens, AMultipleExchangeStaysWithinItsLimit) {
  int chosen = 0;
  const MultipleExchange offer{.limit = 3,
                               .completeExchangeCallback = {this, [&](int count) { chosen = count; }}};
  CanvasPopup::instance()->Show("ShowMultipleExchange", offer);
  for (const char* button : {"Less", "More", "More", "More", "Less", "Confirm"}) ui.Tap(button);
  // The presses of More stop at the limit of 3 at the latest, and the last Less takes one off, so
  // 2 is confirmed.
  EXPECT_EQ(chosen, 2);
}

}  // namespace
}  // namespace game::liveops
