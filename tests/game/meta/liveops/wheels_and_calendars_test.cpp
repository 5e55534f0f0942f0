// The wheels, the daily gift, the seven-day login and the chapter's daily rewards, by touch.
#include "game/data/currency/currency_data.h"
#include "game/meta/liveops/spin/spin_base.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/liveops/daily/daily_reward_manager.h"
#include "game/state/liveops/spin/end_game_spin.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/popups/canvas_popup.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/rewards.h"
#include "tests/game/videos.h"
#include "tests/game/whole_app.h"

namespace game::liveops {
namespace {

// Turns the wheels and walks through the gift calendars by touch, checking what is paid, from
// which button and how often. SetUp brings the player online and settles; each test then gives
// tickets or gems, moves the clock or writes the saved state before it opens a window. A prize
// belongs to the player before its show is over, so the tests read the managers as well as the
// labels and use TakeReward to end the show. Several of them go back, lose the line or change the
// day while a window is busy.
struct WheelsAndCalendars : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    ASSERT_TRUE(Settle());
  }
  void Open(const char* row) {
    CanvasPopup::instance()->Show(row);
    ui.Seconds(0.8f);
  }
  static int Popups() { return BackSystem::Instance()->getPopupAliveCount(); }
  // The one that lies highest is under the pointer.
  static bool PointsAt(const std::string& wheel, int slot) {
    const auto place = [&](const std::string& part) {
      return Driver::PlaceOf(*Driver::Find(wheel + "/" + part));
    };
    const engine::Vec2 way = place("Pointer") - place("Slot" + std::to_string(slot));
    return std::abs(way.x) < 5 && way.y < 150;
  }
  // The chapter has a wallet of its own; CurrencyDataSystem::Gold would not show what the
  // calendars pay into it.
  static int ChapterGold() { return chapter::ChapterCurrency::Get(rewards::CurrencyType::Gold); }

  Driver ui{*game};
};

TEST_F(WheelsAndCalendars, TheNormalWheelIsPaidInEveryWay) {
  server.Give("SpinTicket", 1);
  Open("ShowSpinPopUp");
  Driver::Picture("spin_normal");
  ui.Tap("NormalPage/Free");
  ui.Seconds(2);
  // Going back in the middle of a spin must neither close the window nor cost the prize: the wheel
  // still comes to rest at slot 4.
  ui.Back();
  ui.Seconds(3.2f);
  Driver::Picture("spin_won");
  EXPECT_TRUE(PointsAt("NormalPage", 4));
  TakeReward(ui);
  // A ticket is held, so neither the free spin nor the gem price is offered now; the ticket has to
  // go first.
  EXPECT_FALSE(ui.Find("NormalPage/Free"));
  EXPECT_FALSE(ui.Find("NormalPage/Gems"));

  ui.Tap("NormalPage/Ticket");
  EXPECT_EQ(CurrencyDataSystem::Gem(), 100);  // already the player's, but not shown
  EXPECT_EQ(ui.TextOf("Corner/Balance"), "0");
  TakeReward(ui);
  EXPECT_TRUE(PointsAt("NormalPage", 0));
  EXPECT_EQ(ui.TextOf("Corner/Balance"), "100");

  WatchVideo(ui, "NormalPage/Video");
  TakeReward(ui);
  // Only the leading part of the countdown is compared, since the rest runs on while the test
  // does.
  EXPECT_TRUE(ui.TextOf("NormalPage/Video").starts_with("14 : "));
  Driver::Picture("spin_waiting");
  const int gold = CurrencyDataSystem::Gold();
  // The extra reward is tapped twice, and the 1500 gold may be added only once.
  ui.Tap("NormalPage/First/Reward");
  TakeReward(ui, "dialogRewardBigger");
  ui.Tap("NormalPage/First/Reward");
  EXPECT_EQ(CurrencyDataSystem::Gold(), gold + 1500);

  ASSERT_TRUE(Settle());
  server.Give("crystal", 19);
  ui.Tap("NormalPage/Gems");
  ui.Tap("dialogconfirm/Yes");
  // Confirming leads to GoldExchange instead of a spin. Going back from there returns to the
  // wheel, where the next taps go.
  EXPECT_TRUE(ui.WaitFor("GoldExchange/Free"));
  ui.Seconds(0.5f);
  ui.Back();
  ui.Tap("NormalPage/Slot0");
  EXPECT_TRUE(ui.Until([] { return Popups() == 2; }));
  ui.Back();
  ui.Tap("NormalPage/Info");
  EXPECT_EQ(ui.TextOf("NormalOdds/Percent"), "2.41%");
  ui.Seconds(0.5f);
  Driver::Picture("spin_odds");
  ui.Back();
  ui.Tap("Tabs/Mythic");
  EXPECT_TRUE(ui.WaitFor("MythPage/Locked"));
  EXPECT_FALSE(ui.Sees("MythPage/Ten"));
  // The three taps fall into a single slide, so the pages change direction while moving. The last
  // tap decides which page stays.
  for (const char* tab : {"Tabs/Normal", "Tabs/Mythic", "Tabs/Normal"}) ui.Tap(tab);  // within one slide
  ui.Seconds(0.6f);
  EXPECT_TRUE(ui.Sees("NormalPage/Gems"));
}

TEST_F(WheelsAndCalendars, AMissingVideoChangesNothingAndWhoeverBoughtNoAdsNeedsNone) {
  static_cast<engine::DesktopAds&>(engine::Ads::Get()).works = false;
  // Uses up the free spin beforehand, so that the wheel offers the video button.
  SpinManager::StampFreeSpin();
  Open("ShowSpinPopUp");
  ui.Tap("NormalPage/Video");
  // No cool-down may start for a video that was never shown, or the player would wait for nothing.
  EXPECT_EQ(SpinManager::CdAdBtn(), 0);
  // The ads are still broken from here on, so the reward can only come without a video.
  server.Give("NoAds", 1);
  ui.Tap("NormalPage/Video");
  TakeReward(ui);
  ui.Back();
  Open("ShowDailyGiftPopUp");
  ui.Tap("Double/Watch");
  TakeReward(ui);
  EXPECT_TRUE(DailyGiftManager::Get().isReceived);
}

TEST_F(WheelsAndCalendars, TenMythicSpinsFillTheRowAndKeepTouchesOff) {
  // The mythic page is locked for a new player, as the test above shows; with levels 1 to 10
  // passed it opens.
  for (int level = 1; level <= 10; ++level)
    progress::LevelDataRuntime::SetPassLevelData(level, TrialModePlay::NORMAL);
  server.Give("crystal", 280);
  Open("ShowSpinPopUp");
  // Shortens each turn to 1.2 seconds. Ten turns then take about 12, which fits into the 25
  // seconds allowed below.
  Driver::Find("spinPopUp")->Get<SpinBase>()->duration = 1.2f;
  ui.Tap("Tabs/Mythic");
  ui.Seconds(0.6f);
  ui.Tap("MythPage/Ten");
  ASSERT_TRUE(Settle());
  // Places count from 0, so Place8 is the ninth prize. At this moment the tenth spin is still to
  // end, which is why the total reads 9 and touches are kept off.
  ASSERT_TRUE(ui.Until([] { return Driver::Find("Combo/Place8") != nullptr; }, 25));
  ui.Seconds(0.5f);
  Driver::Picture("spin_ten");
  EXPECT_TRUE(PreventClick().On());
  EXPECT_EQ(ui.TextOf("MythPage/Total/Count"), "9");
  TakeReward(ui);
  EXPECT_FALSE(ui.Find("Combo/Place0"));
  EXPECT_EQ(ui.TextOf("MythPage/Note"), "Remaining Today: 0");

  // Gems buy no more today; a ticket and a video still spin.
  server.Give("crystal", 30);
  server.Give("MST", 1);
  ui.Tap("MythPage/Gems");
  // The 30 gems must still be there, as the day's ten spins are used up. Ticket and video are
  // outside that limit and bring the total from 10 to 12.
  EXPECT_EQ(CurrencyDataSystem::Gem(), 30);
  ui.Tap("MythPage/Ticket");
  TakeReward(ui);
  WatchVideo(ui, "MythPage/Video");
  TakeReward(ui);
  EXPECT_EQ(ui.TextOf("MythPage/Total/Count"), "12");
  EXPECT_TRUE(ui.TextOf("MythPage/Video").starts_with("29 : "));
  ui.Tap("Tabs/Normal");
  EXPECT_TRUE(ui.WaitFor("NormalPage/Free"));
}

TEST_F(WheelsAndCalendars, TheFirstEndOfMatchSpinIsFreeAndLaterOnesCostAVideo) {
  // Asks for the stone wheel unless told otherwise. The very first offer still shows the normal
  // wheel, so its prize is looked up among the Normal gifts.
  const auto offer = [&](SpinEndGameType type = SpinEndGameType::Stone) {
    CanvasPopup::instance()->Show("ShowSpinEndGame", SpinEndGameChoice{type});
    ui.Seconds(1);
  };
  offer();
  EXPECT_FALSE(ui.Find("Skip") || ui.Find("Watch") || ui.Find("Stones"));
  Driver::Picture("spin_end");
  ui.Tap("Free");
  ui.Back();
  ui.Seconds(4.8f);
  EXPECT_TRUE(PointsAt("Bonus", 3));
  TakeReward(ui);
  EXPECT_EQ(CurrencyDataSystem::Gold(), EndGameSpin::Gifts(SpinEndGameType::Normal)[3].amount);

  offer();
  EXPECT_EQ(ui.TextOf("Remaining"), "Remaining today: 9");
  ASSERT_TRUE(ui.WaitFor("Skip"));
  Driver::Picture("spin_stones");
  WatchVideo(ui, "Watch");
  TakeReward(ui);
  offer();
  // Skipping uses up nothing: 9 became 8 through the video, and 8 it stays.
  ui.Tap("Skip");
  EXPECT_EQ(Popups(), 0);
  EXPECT_EQ(SpinManager::SpinEndGameRemain(), 8);

  offer(SpinEndGameType::Equipment);
  Driver::Picture("spin_equipment");
  ui.Tap("Watch");
  // The equipment wheel takes a spin at once, from 8 to 7, without a video being on screen.
  EXPECT_FALSE(services::AdsManager::Instance()->ShowingAd());
  EXPECT_EQ(SpinManager::SpinEndGameRemain(), 7);
}

TEST_F(WheelsAndCalendars, TheGiftIsDoubledByAVideoAndRefusedOffline) {
  Open("ShowDailyGiftPopUp");
  Driver::Picture("gift_first");
  EXPECT_FALSE(ui.Find("dailyGift/Close"));
  WatchVideo(ui, "Double/Watch");
  TakeReward(ui);
  // With the video the first gift is 2000 gold, both halves together, and the window closes by
  // itself.
  EXPECT_EQ(CurrencyDataSystem::Gold(), 2000);
  EXPECT_EQ(Popups(), 0);
  Open("ShowDailyGiftPopUp");
  EXPECT_TRUE(ui.Find("Day1/Claimed") && ui.Find("NextDay") && !ui.Find("Claim"));
  // The window stays open over the change of day and has to turn to Day2 without being opened
  // again.
  PassTime(engine::TimeSpan::Days(1));
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Day2/Rays") && ui.Find("Claim") && !ui.Find("NextDay"); }));
  ui.Tap("Double/Watch");
  GoOffline();
  TakeReward(ui);
  EXPECT_TRUE(DailyGiftManager::Get().isReceived) << "the line was lost during the video";

  // The line is still down from above. Day 14 is on a later page, so Day1 is not shown, and its
  // gift cannot be doubled.
  DailyGiftManager::Get().GetData({.i = 14, .r = {}});
  Open("ShowDailyGiftPopUp");
  Driver::Picture("gift_later");
  EXPECT_TRUE(ui.Sees("Day14") && !ui.Sees("Day1") && !ui.Find("Double"));
  ui.Tap("Claim");
  // Offline the gift is not marked as received, so it can be claimed later, yet the window has to
  // close, as the player has no other way out.
  EXPECT_FALSE(DailyGiftManager::Get().isReceived);
  EXPECT_EQ(Popups(), 0) << "without a close button";
}

TEST_F(WheelsAndCalendars, AGiftOfEquipmentComesFromTheServerAndIsNotDoubled) {
  DailyGiftManager::Get().GetData({.i = 7, .r = {}});
  Open("ShowDailyGiftPopUp");
  EXPECT_FALSE(ui.Find("Double"));
  ui.Tap("Claim");
  TakeReward(ui);
  EXPECT_EQ(server.Kept<standin::Inventory>().items.size(), 1u);
}

TEST_F(WheelsAndCalendars, LoginDaysPayIntoTheChaptersWallet) {
  // Two days on, Day3 is the current day, and the missed Day1 and Day2 can only be had for a
  // video. The request brings the client up to date before the window opens.
  PassTime(engine::TimeSpan::Days(2));
  ASSERT_TRUE(Await(Ask(protocol::ReadDailyGift{})));
  const int gold = ChapterGold();
  Open("Show7DayLoginPopUp");
  WatchVideo(ui, "Day1/Watch");
  Driver::Picture("seven_days");
  ui.Tap("Day3/Claim");
  // The gold was read before Day1 was watched, so the 6000 are what Day1 and Day3 bring together.
  EXPECT_TRUE(ui.Until([&] { return ChapterGold() == gold + 6000; }));
  EXPECT_TRUE(ui.Find("Day3/Claimed") && ui.Find("Day2/Watch") && ui.Find("Day4/Locked"));
  PassTime(engine::TimeSpan::Days(1));
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Day4/Claim"); }));
  ui.Tap("Day2/Watch");
  GoOffline();
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Day2/Claimed"); }, 20)) << "the line was lost during the video";
}

TEST_F(WheelsAndCalendars, TheChaptersDaysAndChestsPayOnce) {
  // The calendar's state is written to the prefs and must be there before the window opens. Of the
  // 30 chest entries only number 21 is set to 1.
  engine::Prefs().Set("DC", 23);
  engine::Prefs().Set("DailyRewardStatus", "1 1 2 0 0 0 0");
  std::vector<int> chests(30);
  chests[21] = 1;
  engine::Prefs().Set("DailyChestStatus", BrinUtil::ConvertIntArrToString(chests));
  const int gold = ChapterGold();
  Open("ShowDailyRewardPopUp");
  ui.Tap("Chest5");
  ui.Seconds(0.3f);
  EXPECT_TRUE(ui.Find("Chest5/Bubble"));
  EXPECT_EQ(ui.TextOf("Chest5/Day"), "30");
  Driver::Picture("daily_reward");
  // Day1 and Chest1 are tapped twice. The 3000 gold expected at the end is the sum for single
  // claims, so a repeated tap must pay nothing.
  for (const char* cell : {"Day1", "Day1", "Chest1", "Chest1", "Day7"}) {
    ui.Tap(cell);
    ui.Seconds(1.5f);
    // Goes back only when something lies over the calendar; otherwise Back would close the
    // calendar itself.
    if (Popups() > 1) ui.Back(), ui.Seconds(0.5f);
  }
  EXPECT_EQ(ChapterGold(), gold + 3000);
  Driver::Picture("daily_reward_claimed");
}

}  // namespace
}  // namespace game::liveops
