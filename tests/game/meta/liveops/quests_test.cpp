// The quest window and the newbie event by touch, from the fleet's home against the stand-in.
#include "game/app/game_manager.h"
#include "game/app/scene_names.h"
#include "game/data/currency/currency_data.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/state/liveops/quests/daily_quest_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/ui/kit/widgets/list.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/reports.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/after_stage.h"
#include "tests/game/driver.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"
#include "tests/game/toasts.h"
#include "tests/game/whole_app.h"

namespace game::liveops {
namespace {

// Follows quests from the home to their rewards and to the places their Go buttons lead to. SetUp
// goes online and puts the player after stage 4, but does not enter the home, so that a test can
// first report a stage or move the clock; EnterHome then loads it. Open waits for a row of the
// quest list, and Go searches that list by the quest's name. Windows pile up in BackSystem, whose
// count tells whether a preview or a reward lies over the quest window.
struct QuestScreens : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    server.Give("FPV", 1);
    BeginAfterStage(server, 4);
  }
  // Settles before loading, so the home starts from the server's latest answers, and again after
  // it for the home's own requests. Dialogs that the home opens by itself are closed last, once
  // they have had 2 seconds to appear.
  void EnterHome() {
    ASSERT_TRUE(Settle());
    game->Load("Home");
    if (home::FrontInView() != home::Front::Fleet) ui.Tap("ToFleet");
    ASSERT_TRUE(Settle());
    ui.Seconds(2);
    CloseDialogs(0);
  }
  // Goes back until only the lowest kept windows remain: 0 clears the home, 1 leaves the quest
  // window open. It gives up after 12 tries without failing, so a dialog that will not close shows
  // up in the next check.
  void CloseDialogs(int kept) {
    for (int tries = 0; tries < 12 && BackSystem::Instance()->getPopupAliveCount() > kept; ++tries)
      ui.Seconds(0.5f), ui.Back();
    ui.Seconds(0.3f);
  }
  // The second name has to suit the day: waiting for Row0/Claim demands that something is
  // claimable, while Row0/Name or Row0/Go does not.
  void Open(const char* button, const char* list) {
    ui.Tap(button);
    ASSERT_TRUE(Settle());
    ui.WaitFor(list);
    ui.Seconds(0.6f);
  }
  // Taps go in the row that says this.
  void Go(const std::string& text) {
    kit::List& list = *Driver::Find("Body/Quests")->Get<kit::List>();
    for (int place = 0; place < list.Count(); ++place) {
      const std::string row = "Quests/Row" + std::to_string(place);
      // Jumps there and gives the list one tick before the name is read and the button touched.
      // Names are compared by their beginning, the first match wins, and with no match nothing is
      // tapped, which the caller's next check reveals.
      list.ScrollTo(place, true);
      game->Tick();
      if (ui.TextOf(row + "/Name").starts_with(text)) return ui.Tap(row + "/Go");
    }
  }
  // Accepts either the active scene or an object of that name, so one table can hold scenes and
  // dialogs alike.
  bool Reaches(const std::string& place) {
    return TickUntil([&] { return game->scenes.ActiveName() == place || Driver::Find(place); });
  }
  static int Owned(RewardItem item) { return CurrencyDataSystem::GetCurrency(item); }

  Driver ui{*game};
};

TEST_F(QuestScreens, ClaimsFillTheBarAndOpenAChestOnce) {
  // One campaign stage with 250 kills. It completes the daily quest in Row0 and also counts for
  // the weekly one checked further down.
  Report(protocol::EndCampMode{{.l = 1, .ke = 250}});
  EnterHome();
  EXPECT_TRUE(home::HasBadge(home::Entry::Quests));
  Open("Dock/Quests", "Quests/Row0/Claim");
  // The chest has not been earned yet, so a tap only previews it: two popups are the quest window
  // and the preview.
  ui.Tap("Chests/Chest0");
  EXPECT_TRUE(ui.Until([] { return BackSystem::Instance()->getPopupAliveCount() == 2; }));  // the preview
  CloseDialogs(1);

  const int passPoints = BattlePassManager::Now().point, gold = Owned(RewardItem::Gold);
  EXPECT_EQ(ui.TextOf("Quests/Row1/Name"), "Login");
  ui.Tap("Quests/Row0/Claim");
  EXPECT_TRUE(PreventClick().On());
  ui.Seconds(0.25f);
  ui.Picture("quests_claim");
  // The second claim comes a quarter of a second after the first, while that one is still being
  // shown. The total of 20 and the 400 pass points prove that both counted.
  ui.Tap("Quests/Row1/Claim");
  ui.Seconds(1);
  ASSERT_TRUE(Settle());
  EXPECT_EQ(ui.TextOf("Chests/Total"), "20");
  EXPECT_EQ(BattlePassManager::Now().point, passPoints + 400);
  // The first touch pays 1000 gold. The second must leave the amount alone, so the same sum is
  // expected in both rounds.
  for (int touch = 0; touch < 2; ++touch) {
    ui.Tap("Chests/Chest0");
    ui.Seconds(0.5f);
    CloseDialogs(1);
    EXPECT_EQ(Owned(RewardItem::Gold), gold + 1000);
  }
  EXPECT_FALSE(Driver::Find("Tabs/Daily/Badge"));

  ui.Tap("Tabs/Weekly");
  EXPECT_EQ(ui.TextOf("Quests/Row1/Name"), "Defeat 15,000 Zarn enemies");
  EXPECT_EQ(ui.TextOf("Quests/Row1/Bar"), "250/15,000");
  ui.Tap("Tabs/Daily");
  ui.Seconds(0.7f);
  // The claims were made in Row0 and Row1, yet a claimed quest is looked for in Row15: finished
  // ones move down the list.
  ui.ScrollTo("Quests/Row15/Claimed");
}

TEST_F(QuestScreens, APhoneThatSleptAtHomeShowsTheNewDaysQuestsAndGift) {
  EnterHome();
  // The second round is the real proof: the claim of the first one raised the points, and they
  // must be back at 0 with a new quest to claim.
  for (int day = 0; day < 2; ++day) {
    Open("Dock/Quests", "Quests/Row0/Claim");
    EXPECT_EQ(DailyQuestManager::Get().GetCurrentPoint(DailyQuest::Daily), 0);
    ui.Tap("Quests/Row0/Claim");
    ui.Seconds(1);
    CloseDialogs(0);
    DailyGiftManager::Get().MarkAsReceived();
    EXPECT_FALSE(home::HasBadge(home::Entry::DailyGift));
    ASSERT_TRUE(Settle());
    // The day changes while the game is offline and still at home, so the new quests and the gift
    // have to arrive with the next login, without the home being loaded again.
    GoOffline();
    PassTime(engine::TimeSpan::Days(1));
    ASSERT_TRUE(GoOnline());
    ui.Seconds(1.5f);
    EXPECT_TRUE(home::HasBadge(home::Entry::DailyGift));
  }
}

TEST_F(QuestScreens, NothingIsClaimedOffline) {
  EnterHome();
  Open("Dock/Quests", "Quests/Row0/Claim");
  GoOffline();
  ui.Tap("Quests/Row0/Claim");
  EXPECT_TRUE(ToastSays("Please check your internet connection!"));
  // The refusal must come before anything is counted; points given here would be unknown to the
  // server.
  EXPECT_EQ(DailyQuestManager::Get().GetCurrentPoint(DailyQuest::Daily), 0);
  ui.WaitFor("dailyQuestPopUp/Offline");
}

TEST_F(QuestScreens, OnABadLineTheWindowOpensAllTheSameAndLaterShowsWhatTheLastStageCounted) {
  EnterHome();
  // Reported only after the home was entered, so the quests it has read so far do not include this
  // stage.
  Report(protocol::EndCampMode{{.l = 1, .ke = 250}});
  ASSERT_TRUE(Settle());
  // Leaves each request unanswered except the one with code "b". The home is then loaded anew and
  // cannot get its quests.
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code == "b"}; });
  game->Load("Empty");
  game->Load("Home");
  ui.Tap("ToFleet");
  ui.Seconds(3);
  CloseDialogs(0);
  ui.Tap("Dock/Quests");
  // The window is allowed up to 11 seconds but has to open even without an answer, and with no
  // rows rather than outdated ones.
  EXPECT_TRUE(ui.WaitFor("Body/Quests", 11));
  ui.Seconds(1);
  EXPECT_FALSE(Driver::Find("Quests/Row0")) << "it would still show the stage as not played";
  // An empty guide lifts the restriction. The window stays open and must fill itself, now with the
  // stage counted.
  server.Guide({});
  ui.WaitFor("Quests/Row0/Claim", 20);
  EXPECT_EQ(ui.TextOf("Quests/Row0/Name"), "Play Campaign Mode 1 time(s)");
}

TEST_F(QuestScreens, TheWindowClosesAtMidnightAndOpensOnTheNewDay) {
  EnterHome();
  PassMidnight();
  PassTime(engine::TimeSpan::Seconds(-3));  // the server's day may have begun
  ui.Tap("Dock/Quests");
  ui.WaitFor("Quests/Row0/Claim");
  ui.Seconds(0.6f);
  ui.Tap("Quests/Row0/Claim");
  ui.Seconds(1);
  SetAhead(engine::TimeSpan::Seconds(1.5));
  // Each answer now takes 2.5 seconds, but the window is expected to be gone 1 second after
  // midnight. It therefore cannot wait for the new day's quests before closing.
  server.Guide([](const std::string&) { return standin::Passage{.seconds = 2.5f}; });
  Driver::Find("Body/Quests")->Get<kit::List>()->ScrollTo(15);  // it still moves at midnight
  PassMidnight();
  ui.Seconds(1);
  EXPECT_FALSE(ui.Find("dailyQuestPopUp"));
  Open("Dock/Quests", "Quests/Row0/Claim");
}

TEST_F(QuestScreens, GoButtonsLeadToTheQuestsPlace) {
  // The quest is the beginning of its name, as Go compares it; the place is a scene or an object,
  // as Reaches accepts it. A mode is given only where the button should also choose one.
  const struct {
    const char *button, *quest, *place;
    std::optional<GamePlayMode> mode = {};
  } cases[] = {{"Dock/Quests", "Open chest", "dialogInapp"},
               {"Dock/Quests", "Purchase or watch", "buyEnergy"},
               {"Left/Newbie", "Open chest", "dialogInapp"},
               {"Dock/Quests", "Purchase 1", "dialogInapp"},
               {"Dock/Quests", "Watch daily", "dailyvideo"},
               {"Dock/Quests", "Make any purchase", "dialogInapp"},
               {"Dock/Quests", "Upgrade equipment", "Upgrade"},
               {"Dock/Quests", "Play Heroic", "NEW_SelectLevel", GamePlayMode::Heroic},
               {"Dock/Quests", "Play Boss", "NEW_SelectLevel", GamePlayMode::BossMode},
               {"Dock/Quests", "Defeat 3", "NEW_SelectLevel"},
               {"Dock/Quests", "Upgrade drone", "Upgrade"},
               {"Left/Newbie", "Consume", "NEW_SelectLevel", GamePlayMode::Campaign},
               {"Left/Newbie", "Upgrade ship", "Upgrade"}};
  for (const auto& [button, quest, place, mode] : cases) {
    SCOPED_TRACE(quest);
    // Some buttons only open a dialog over the home, which is closed at the end of the round. The
    // home is loaded again just when the last button led to another scene.
    if (!KtSceneSystem::IsScene(SceneName::Home)) EnterHome();
    Open(button, "Quests/Row0/Claim");
    Go(quest);
    ASSERT_TRUE(Reaches(place));
    // Without a mode in the table value_or compares modePlay with itself, so such a row checks
    // nothing here.
    EXPECT_EQ(GameManager::Instance()->modePlay, mode.value_or(GameManager::Instance()->modePlay));
    ui.Seconds(1);
    CloseDialogs(0);
  }
  EnterHome();
  Open("Dock/Quests", "Quests/Row0/Claim");
  Go("Play Arena");
  EXPECT_TRUE(ToastSays("Please unlock at least 3 ships to play this mode"));
}

TEST_F(QuestScreens, TheNewbiesLaterQuestsLeadToTheirPlace) {
  // Two days on, the event offers later quests than on its first day. The clock is moved before
  // the home is entered.
  PassTime(engine::TimeSpan::Days(2));
  const struct {
    const char *quest, *scene;
    std::optional<GamePlayMode> mode = {};
  } cases[] = {{"Play campaign", "NEW_SelectLevel", GamePlayMode::Campaign},
               {"Play Boss", "NEW_SelectLevel", GamePlayMode::BossMode},
               {"Play Heroic", "NEW_SelectLevel", GamePlayMode::Heroic},
               {"Merge", "Upgrade"}};
  for (const auto& [quest, scene, mode] : cases) {
    SCOPED_TRACE(quest);
    if (!KtSceneSystem::IsScene(SceneName::Home)) EnterHome();
    Open("Left/Newbie", "Quests/Row0/Name");
    Go(quest);
    // Checked before Reaches waits for the scene: the window has to close with the tap and must
    // not travel along.
    EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 0);
    ASSERT_TRUE(Reaches(scene));
    EXPECT_EQ(GameManager::Instance()->modePlay, mode.value_or(GameManager::Instance()->modePlay));
    ui.Seconds(1);
  }
  EnterHome();
  Open("Left/Newbie", "Quests/Row0/Name");
  Go("Open chest");
  EXPECT_TRUE(ui.WaitFor("RareChest/Info"));
  EnterHome();
  Open("Left/Newbie", "Quests/Row0/Name");
  Go("Upgrade talent");
  EXPECT_TRUE(ui.WaitFor("G1/Sub0"));
}

TEST_F(QuestScreens, GoButtonsOpenTheShopAtItsChestsAndItsDailyStore) {
  EnterHome();
  for (const auto& [quest, section] : {std::pair{"Login", "RareChest/Info"},
                                       {"Open chest", "RareChest/Info"},
                                       {"Purchase 1", "DailyStore/Slot0/Buy"}}) {
    SCOPED_TRACE(quest);
    // With empty data no quest is complete, so even Login shows Go instead of Claim. That is also
    // why Open waits for Row0/Go.
    DailyQuestManager::Get().GetData({});  // not even the login is done
    Open("Dock/Quests", "Quests/Row0/Go");
    Go(quest);
    ui.Seconds(1);
    // An empty answer means that nothing covers the section. It would not be enough for the shop
    // to open at its top with the section out of sight.
    EXPECT_EQ(Driver::Obstacle(section), "");
    Driver::Picture("quests_shop");
    CloseDialogs(0);
  }
}

TEST_F(QuestScreens, ANewbieChestBringsItsEquipmentAndItsCurrencies) {
  const Refusals expected;
  EnterHome();
  // Chests count from 0: Chest3 is {500, 1} and Chest4 is {700, 1}, the two opened below, while
  // the three before them carry a 2. The quest's 7 of 5 is what the bar later shows.
  NewbieEventManager::Get().SetupData(
      {.p = 500, .q = {{{.c = 7, .m = 5}}}, .r = {{100, 2}, {200, 2}, {300, 2}, {500, 1}, {700, 1}}});
  CanvasPopup::instance()->Show("ShowNewbieEventPopUp");
  const int gold = Owned(RewardItem::Gold);
  ui.Tap("Chests/Chest3");
  EXPECT_EQ(Owned(RewardItem::Gold), gold + 8000);
  ASSERT_TRUE(Reaches("dialogreward"));
  EXPECT_EQ(server.Kept<standin::Inventory>().items.size(), 1u);
  EXPECT_TRUE(ui.Until([] { return Driver::Find("Chest3/Check"); }));

  CloseDialogs(1);
  EXPECT_EQ(ui.TextOf("Quests/Row0/Bar"), "7/5");  // it counts on beyond the goal
  ui.Tap("Chests/Chest4");
  int kinds = 0;  // the twenty random stones are all of one
  // Adds 1 for each of the eight kinds that is owned. Twenty stones drawn one by one would nearly
  // surely give several kinds; a single draw for the lot gives 1.
  for (int stone = 0; stone < 8; ++stone) kinds += Owned(rewards::ConvertIndexToStone(stone)) > 0;
  EXPECT_EQ(kinds, 1);
}

TEST_F(QuestScreens, ANewbiesQuestsPayGemsAndReachTheFirstChest) {
  // Reports stage 6 as passed before the home is entered, so that the quest in Row1 is complete
  // when the window opens.
  Report(protocol::EndCampMode{{.l = 6, .s = 1}});
  EnterHome();
  EXPECT_TRUE(home::HasBadge(home::Entry::Newbie));
  EXPECT_EQ(ui.TextOf("Left/Newbie/Note"), "7 day(s)");
  Open("Left/Newbie", "Quests/Row0/Claim");
  // Opening the window puts the badge out although nothing has been claimed yet.
  EXPECT_FALSE(home::HasBadge(home::Entry::Newbie));
  ui.Tap("Days/Day5");
  EXPECT_TRUE(ToastSays("Unlock on day 5"));
  for (const char* locked : {"Chests/Chest4", "Chests/Chest7"}) {
    ui.Tap(locked);
    EXPECT_TRUE(ui.Until([] { return BackSystem::Instance()->getPopupAliveCount() == 2; })) << locked;
    CloseDialogs(1);
  }

  const int gems = Owned(RewardItem::Gem), gold = Owned(RewardItem::Gold);
  EXPECT_EQ(ui.TextOf("Quests/Row1/Name"), "Pass Campaign Stage 6");
  // The four claims follow each other without a pause, so they overlap. The total of 110 and the
  // 40 gems show that none was lost or paid twice.
  for (const char* row : {"Row0", "Row1", "Row2", "Row3"}) ui.Tap(std::string("Quests/") + row + "/Claim");
  ui.Seconds(0.3f);
  ui.Picture("newbie_claim");
  ui.Seconds(2);
  EXPECT_EQ(ui.TextOf("Chests/Total"), "110");
  EXPECT_EQ(Owned(RewardItem::Gem), gems + 40);
  for (int touch = 0; touch < 2; ++touch) {
    ui.Tap("Chests/Chest0");
    // The comparison covers both rounds: the toast must be missing on the first touch and present
    // on the second, while the gold stays at 2000 more than before.
    EXPECT_EQ(ToastSays("Already claimed!"), touch == 1);
    ui.Seconds(0.5f);
    CloseDialogs(1);
    EXPECT_EQ(Owned(RewardItem::Gold), gold + 2000);
  }
}

}  // namespace
}  // namespace game::liveops
