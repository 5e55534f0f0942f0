// The three calendars: the device's days with their rewards, and the server's gift and seven-day login.
#include "engine/file/preferences.h"
#include "game/data/account/account_information.h"
#include "game/data/currency/currency_data.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/liveops/daily/daily_reward_manager.h"
#include "game/state/liveops/daily/day_manager.h"
#include "tests/game/online.h"

namespace game::liveops {
namespace {

// Both helpers move the clock and restart, because the calendars look at the date when the game
// starts or logs in. LaunchAfter stays offline and adds the reward component by hand; LogInAfter
// goes on to the server. The manager it returns belongs to that start of the game and must not be
// used after the next one.
struct Calendars : OnlineTest {
  void LaunchAfter(int days) {
    PassTime(engine::TimeSpan::Days(days));
    Restart();
    engine::MakeObject("Daily").Add<DailyRewardManager>();
    // The component is new after the restart and needs a tick before its day is counted.
    game->Tick();
  }
  const DailyGiftManager& LogInAfter(int days) {
    PassTime(engine::TimeSpan::Days(days));
    Restart();
    // EXPECT and not ASSERT, as the latter can't be used in a function that returns a value.
    EXPECT_TRUE(GoOnline() && Settle());
    return DailyGiftManager::Get();
  }
  static std::string Week() { return engine::Prefs().Text("DailyRewardStatus"); }
};

TEST_F(Calendars, EachLaunchOnALaterDateCountsOneDay) {
  // Days passed and the count expected then. Five days away count as one. After a step back, the
  // return to the last date counts nothing, and only the day after it gives 4.
  for (const auto& [days, count] : {std::pair{0, 1}, {0, 1}, {1, 2}, {5, 3}, {-1, 3}, {1, 3}, {1, 4}}) {
    LaunchAfter(days);
    EXPECT_EQ(DayManager::DayCount(), count);
  }
  // A stored date that can't be read counts no day but is replaced with today's; an earlier one
  // that can be read counts one.
  for (const auto& [stored, count] : {std::pair{"soon", 4}, {"1/2/2026", 5}}) {
    engine::Prefs().Set("LD", stored);
    LaunchAfter(0);
    EXPECT_EQ(DayManager::DayCount(), count) << stored;
    EXPECT_EQ(DayManager::LastDay(), DayManager::Today());
  }
  DayManager::NextDay();
  LaunchAfter(0);
  EXPECT_EQ(DayManager::DayCount(), 6);
}

TEST_F(Calendars, TheWeekBeginsAnewAndChestsEndWithDayThirty) {
  LaunchAfter(0);
  // Only day 1 is open, so the claim of day 2 must do nothing. The week below proves it: 2 stands
  // for claimed, 1 for open and 0 for still to come, and day 2 is open.
  for (const int day : {1, 2}) DailyRewardManager::ClaimDailyReward(day);
  EXPECT_FALSE(DailyRewardManager::GetNoti());
  LaunchAfter(1);
  EXPECT_EQ(Week(), "2 1 0 0 0 0 0");
  DailyRewardManager::ClaimDailyReward(2);
  DailyRewardManager::IncreaseDay();
  EXPECT_EQ(Week(), "2 2 0 0 0 0 0") << "a claimed day can't be claimed again";
  EXPECT_TRUE(DailyRewardManager::GetNoti());  // the chest
  LaunchAfter(1);
  DailyRewardManager::ClaimDailyReward(3);
  EXPECT_FALSE(DailyRewardManager::GetNoti());  // yesterday's chest does not count

  // Puts the calendar past day 30 and at the end of its week. The next launch must open a new week
  // but leave the chests as they were.
  engine::Prefs().Set("DC", 31);
  engine::Prefs().Set("DailyWrap", 7);
  const std::string chests = engine::Prefs().Text("DailyChestStatus");
  LaunchAfter(1);
  EXPECT_EQ(Week(), "1 0 0 0 0 0 0");
  EXPECT_EQ(engine::Prefs().Text("DailyChestStatus"), chests);
}

// Two calendars run side by side. The gift moves on only when it is claimed, so after two days
// away the second one is waiting, while the seven days follow the date: day 1 claimed, day 2
// missed, day 3 today.
TEST_F(Calendars, TheGiftWaitsForItsClaimWhileTheSevenDaysPass) {
  using enum DailyGiftManager::LoginDay;
  EXPECT_EQ(DailyGiftManager::Get().StateOf(1), Locked);
  EXPECT_EQ(LogInAfter(0).Waiting(), DailyGiftManager::Gifts()[0]);
  for (int phone = 0; phone < 2; ++phone) DailyGiftManager::Get().MarkAsReceived();  // each without the other
  EXPECT_TRUE(DailyGiftManager::Get().Claim7DayLogin(1));
  // Day 1 is refused because it is claimed, day 2 because it has not come.
  for (const int day : {1, 2}) EXPECT_FALSE(DailyGiftManager::Get().Claim7DayLogin(day));
  ASSERT_TRUE(Settle());
  EXPECT_EQ(LogInAfter(0).Waiting(), std::nullopt);
  EXPECT_EQ(DailyGiftManager::Get().daysLoginAfterDailyGift, 1);

  const DailyGiftManager& third = LogInAfter(2);
  EXPECT_EQ(third.Waiting(), DailyGiftManager::Gifts()[1]);
  for (int day = 1; const auto state : {Claimed, Missed, Today, Locked})
    EXPECT_EQ(third.StateOf(day++), state);

  // The day changes without a login, so the game still holds yesterday's gift. Its claim must not
  // use up the new day's, and the third gift is waiting afterwards.
  PassTime(engine::TimeSpan::Days(1));
  DailyGiftManager::Get().MarkAsReceived();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(LogInAfter(0).Waiting(), DailyGiftManager::Gifts()[2])
      << "after midnight, before the server told the new day, the player claimed yesterday's";
}

TEST_F(Calendars, AGiftThatTheServerMissedStillCountsForItsDayAfterALoginAtMidnight) {
  // The server's midnight comes first. At 1.9 seconds before the game's midnight the server is 0.1
  // seconds into the new day; at 2.5 it has 0.5 seconds to go. At 4.5 it has 2.5 seconds to go,
  // and the slow reply brings the login closer to midnight.
  const struct {
    double beforeMidnight;  // the game's, 2 seconds after the server's
    float reply;            // seconds
  } logins[] = {{1.9, 0}, {2.5, 0}, {4.5, 1.5}};
  for (size_t day = 0; const auto& [beforeMidnight, reply] : logins) {
    LogInAfter(0);
    EXPECT_EQ(DailyGiftManager::Get().Waiting(), DailyGiftManager::Gifts()[day++]);
    PassMidnight();
    // A negative step, from midnight back to just before it.
    PassTime(engine::TimeSpan::Seconds(-beforeMidnight));
    server.Ignore("5");
    const size_t heard = server.Heard("5").size();
    DailyGiftManager::Get().MarkAsReceived();
    // The server must have heard the claim, though it ignores it, before the connection is cut.
    // The order is then still open and goes out again with the login.
    ASSERT_TRUE(TickUntil([&] { return server.Heard("5").size() > heard; }));
    server.Ignore("5", false);
    server.Guide([reply = reply](const std::string& code) {
      return standin::Passage{.seconds = code == "3" ? reply : 0.f};
    });
    GoOffline();
    ASSERT_TRUE(GoOnline() && Settle());
    server.Guide({});
    game->Run(60 * 5);
    // day was raised above, so this is the gift after the claimed one. The same gift again would
    // mean that the claim was lost.
    EXPECT_EQ(LogInAfter(0).Waiting(), DailyGiftManager::Gifts()[day]) << beforeMidnight;
  }
}

TEST_F(Calendars, AGiftPaysOnceThoughTheServersDayBeginsFirst) {
  LogInAfter(0);
  DailyGiftManager::Get().MarkAsReceived();
  ASSERT_TRUE(Settle());
  PassMidnight();
  // The server is 0.1 seconds into the new day while the game is still in the old one, so the
  // second gift can be had before the game's own midnight.
  PassTime(engine::TimeSpan::Seconds(-1.9));
  Login::Get().PlayOffline();
  // Logs in again on every tick until the server offers the new day's gift.
  ASSERT_TRUE(TickUntil([] {
    Login::Get().Again();
    return DailyGiftManager::Get().Waiting().has_value();
  }));
  server.Ignore("5");
  DailyGiftManager::Get().MarkAsReceived();
  ASSERT_TRUE(Settle());
  GoOffline();
  server.Ignore("5", false);
  // The claim was ignored at first and is sent again here. It must count for the server's day, or
  // the same gift would be offered once more.
  EXPECT_EQ(LogInAfter(0).Waiting(), std::nullopt);
}

// They go into the device's wallet, which is saved apart from the account.
TEST_F(Calendars, TheSevenDaysAndCoresPayEachAccountOnceThoughTheGameIsKilled) {
  // Adds a core by hand only if the day could be claimed, so the core and the day's reward must be
  // kept or lost together.
  const auto win = [](int day) {
    if (!DailyGiftManager::Get().Claim7DayLogin(day)) return false;
    CurrencyDataSystem::ChangeCurrency(RewardItem::TalentCore, 1);
    return true;
  };
  const auto wallet = [] {
    using enum chapter::CurrencyType;
    using chapter::ChapterCurrency::Get;
    return std::array{Get(Gold), Get(Crystal), Get(TalentCore)};
  };
  chapter::ChapterCurrency::Create();
  // Killed at once, the claim is gone and can be made again; after one tick it is kept and a
  // second claim is refused. Either way the wallet ends with a single payment: 2000 gold for day
  // 1, 50 crystals for day 2, 4000 gold and a core for day 3, and one core from win each time.
  const struct {
    int ticks;  // from the claim to the kill
    bool isKept;
    std::array<int, 3> wallet;
  } cases[] = {{0, false, {2000, 0, 1}}, {1, true, {2000, 50, 2}}, {30, true, {6000, 50, 4}}};
  for (int day = 1; const auto& killed : cases) {
    LogInAfter(1);
    const auto before = wallet();
    EXPECT_TRUE(win(day));
    game->Run(killed.ticks);
    Kill();
    chapter::ChapterCurrency::Create();
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(wallet() != before, killed.isKept) << day;
    EXPECT_EQ(win(day), !killed.isKept) << day;
    ASSERT_TRUE(Settle());
    EXPECT_EQ(wallet(), killed.wallet) << day;
    ++day;
  }

  Login::Get().CreateForceLogout();
  ASSERT_TRUE(TickUntil([] { return !AccountInfomation::HaveLoginData(); }));
  Login::Get().WithFacebook();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }) && Settle());
  EXPECT_TRUE(win(1));
  ASSERT_TRUE(Settle());
  // Another account may claim day 1 again, and the wallet stays with the device: 6000 + 2000 gold
  // and 4 + 1 cores.
  EXPECT_EQ(wallet(), (std::array{8000, 50, 5}));
}

}  // namespace
}  // namespace game::liveops
