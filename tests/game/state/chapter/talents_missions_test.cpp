/*
 * Checks that bought talents and mission progress come through restarts, kills, lost connections
 * and wrong dates without being lost or counted twice. The tests act on the manager singletons and
 * the chapter wallet, then move the clock, restart or go online, and read the result from the
 * managers or from what the server heard. The tests that restart ask for the instance anew on use,
 * while those that keep one game running hold a reference.
 */
#include "game/data/currency/currency_data.h"
#include "game/net/session/orders.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/missions/mission_manager.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

namespace game::chapter {
namespace {

using Talents = OnlineTest;

// Ten prices of gold and five cores leave plenty after one purchase, so the refusals in the second
// round can't come from an empty wallet. The 9 * cost and 4 cores at the end show that PowerUp
// took gold and DroneDamage one core, once each.
TEST_F(Talents, EachIsBoughtOnceAndKept) {
  // Looked up on each call, so that no pointer from before Restart is used after it.
  const auto talents = [] { return TalentManager::Instance(); };
  const int cost = talents()->Config().GetSubTalentConfig(0).cost;
  ChapterCurrency::Change(CurrencyType::Gold, 10 * cost);
  ChapterCurrency::Change(CurrencyType::TalentCore, 5);
  EXPECT_FALSE(talents()->CreateRequestUnlockTalent(TalentType::DroneDamage, 0)) << "below its level";
  // The core for DroneDamage was already there when it was refused; only the level changes here,
  // and the same call passes in the loop below.
  PlayerDataManager::Instance()->AddExp(20'000);
  for (const bool isFirst : {true, false}) {
    EXPECT_EQ(talents()->CreateRequestUnlockTalent(TalentType::PowerUp, 0), isFirst);
    EXPECT_EQ(talents()->CreateRequestUnlockTalent(TalentType::DroneDamage, 0), isFirst);
  }
  Restart();
  EXPECT_EQ(ChapterCurrency::Get(CurrencyType::Gold), 9 * cost);
  EXPECT_EQ(ChapterCurrency::Get(CurrencyType::TalentCore), 4);
  EXPECT_EQ(talents()->GetTalentValue(TalentType::PowerUp), 4);
  EXPECT_EQ(talents()->GetTalentValue(TalentType::DroneDamage), -1);
  EXPECT_EQ(talents()->GetTalentAmount(TalentType::DroneDamage), 10);
  for (const TalentType locked : {TalentType::FullEnergy, TalentType::PerfectStart, TalentType::Seeker})
    EXPECT_EQ(talents()->GetTalentValue(locked), 0);
}

// Three talents are unlocked offline and the game is killed with no tick in between, so the orders
// must already be stored by then. The next login has to deliver them.
TEST_F(Talents, AreToldThoughTheGameIsKilledBeforeTheAccountIsSaved) {
  const auto told = [&] { return Await(Ask(protocol::RequestGetTalent{}))->Write(); };
  // The && asks for the manager before the login starts, so it exists when the server's answers
  // arrive.
  const auto logIn = [] { return TalentManager::Instance() && GoOnline() && Settle(); };
  ASSERT_TRUE(logIn());
  PlayerDataManager::Instance()->AddExp(20'000);
  ChapterCurrency::Change(CurrencyType::Gold, 100'000);
  ChapterCurrency::Change(CurrencyType::TalentCore, 1);
  GoOffline();
  for (int index = 0; index < 3; ++index) {
    const auto type = TalentManager::Instance()->Config().GetSubTalentConfig(index).talentType;
    EXPECT_TRUE(TalentManager::Instance()->CreateRequestUnlockTalent(type, index));
  }
  Kill();
  ASSERT_TRUE(logIn());
  const std::string unlocked = told();
  // One d7 for each offline unlock: none is dropped and none is sent twice.
  EXPECT_EQ(server.Heard("d7").size(), 3u) << unlocked;
  EXPECT_TRUE(TalentManager::Instance()->CreateRequestUnlockTalent(TalentType::DroneDamage, 0));
  ASSERT_TRUE(Settle());
  Restart();
  ASSERT_TRUE(logIn());
  // Three from before and the one for DroneDamage. A fifth would mean that an order already
  // answered was sent again after the restart.
  EXPECT_EQ(server.Heard("d7").size(), 4u);
  EXPECT_NE(told(), unlocked);
}

// The reverse of a lost order: if the talent can't be saved, the server must not hear of it.
// Otherwise it would note a talent that the device does not have and whose price is still in the
// wallet.
TEST_F(Talents, AreNotToldBeforeTheyAreSaved) {
  ASSERT_TRUE(GoOnline());
  const int cost = TalentManager::Instance()->Config().GetSubTalentConfig(0).cost;
  ChapterCurrency::Change(CurrencyType::Gold, cost);
  ASSERT_TRUE(Settle());
  // A directory under the name of the save's ".new" file keeps a file from being written there. It
  // stays empty, so the plain remove below can take it away.
  const std::string obstacle = "/" + engine::Save("", {}).FileOf("TalentDynamicData") + ".new";
  std::filesystem::create_directories(device.path + obstacle);
  EXPECT_TRUE(TalentManager::Instance()->CreateRequestUnlockTalent(TalentType::PowerUp, 0));
  game->Run(60);
  Kill();
  std::filesystem::remove(device.path + obstacle);
  ASSERT_TRUE(GoOnline() && Settle());
  // The gold was exactly one price, so the full amount here means that the whole purchase is gone,
  // not only the talent.
  EXPECT_EQ(ChapterCurrency::Get(CurrencyType::Gold), cost);
  EXPECT_TRUE(server.Heard("d7").empty());
}

// A purchase holds on the device even while the server keeps silent. The order is repeated, and a
// late answer must clear it without GivenUp being raised.
TEST_F(Talents, ThatOnlyTheServerDoesNotNoteHaveNotFailed) {
  const Refusals expected;
  int failures = 0;
  Orders::GivenUp().Add(&server, [&] { ++failures; });
  ASSERT_TRUE(GoOnline() && Settle());
  ChapterCurrency::Change(CurrencyType::Gold, 100'000);
  server.Ignore("d7");
  EXPECT_TRUE(TalentManager::Instance()->CreateRequestUnlockTalent(TalentType::PowerUp, 0));
  game->Run(11 * 60);  // it is sent again
  // The first d7 and one repeat, both unanswered. Only then is the answer pushed by hand, so it
  // comes after the repeat.
  ASSERT_TRUE(TickUntil([&] { return server.Heard("d7").size() == 2; }));
  server.SayToPlayer(R"({"c": "d7", "s": 1})");
  EXPECT_TRUE(TickUntil([] { return AccountData::Now().changes.orders.empty(); }));
  EXPECT_EQ(failures, 0);
}

// A balance check on the game's data: the cores to be won in the playable chapters must cover the
// cost of all main talents. Three chapters with a milestone of 1 core each, for example, would
// give 3 * (2 + 1) = 9, and the talents could cost 9 at most.
TEST_F(Talents, PlayableChaptersBringTheCoresForAllMainTalents) {
  // Written by hand and not read from the data, so it has to follow when the trials' reward
  // changes.
  constexpr int kFromTrials = 2;
  int cores = 0;
  for (int index = 0; index < kPlayableChapters; ++index) {
    cores += kFromTrials;
    for (const ChapterReward& milestone : PlayerDataManager::Planets().Planet(index).chapterRewards)
      cores +=
          milestone.giftData.currencyType == CurrencyType::TalentCore ? milestone.giftData.currencyNum : 0;
  }
  for (const MainTalentConfig& talent : TalentManager::Instance()->Config().talentConfigsMain)
    cores -= talent.cost;
  EXPECT_GE(cores, 0);
}

using Missions = OnlineTest;

TEST_F(Missions, BeginAnewWithTheirDayOrWeek) {
  using enum MissionPeriod;
  ChapterMissionManager& missions = *ChapterMissionManager::Instance();
  // Midday keeps the date well away from midnight. The one tick lets the manager see the new date
  // before anything is asked of it.
  const auto goTo = [&](engine::DateTime day) {
    engine::Time().manual->utc = day + engine::TimeSpan::Hours(12);
    game->Run(1);
  };
  // Copies, not references, so they stay usable after the missions have begun anew.
  const ChapterMission daily = missions.GetChapterMissions(Daily)[1],
                       weekly = missions.GetChapterMissions(Weekly)[0];
  // Expected progress after the jump from January 8. A claimed daily stays at -1 although one more
  // chapter is played, and the weekly counts 14 + 1 = 15. One day back keeps both, two days back
  // begins both anew, and the same day a year later must not pass for the same date.
  const struct {
    int years, day, daily, weekly;
  } cases[] = {{0, 8, -1, 15}, {0, 9, 0, 15},  {0, 14, 0, 0},
               {1, 8, 0, 0},   {0, 7, -1, 15},  // after a flight west
               {0, 6, 0, 0}};                   // a wrong date
  int year = 2031;
  for (const auto& after : cases) {
    // Steps of two years put each start later than the end of the case before, which is one year
    // on at most. So progress of an earlier case can't leak in.
    goTo(engine::DateTime::Of(year += 2, 1, 8));
    ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::PlayChapter, 14);
    // The second tap must pay nothing: the points below are checked against a single daily.poin.
    for (int tap = 0; tap < 2; ++tap) missions.Claim(daily), missions.Claim(weekly);
    ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::PlayChapter, 1);
    goTo(engine::DateTime::Of(year + after.years, 1, after.day));
    EXPECT_EQ(missions.GetMissionNumberData(daily), after.daily) << after.day;
    EXPECT_EQ(missions.GetPoint(Daily), after.daily == 0 ? 0 : daily.poin) << after.day;
    EXPECT_EQ(missions.GetMissionNumberData(weekly), after.weekly) << after.day;
  }
}

// What is pushed under a wrong date is dropped at login, while the 14 from the right date stay.
// Each round would show 15 if the extra chapter were counted and 0 or 1 if the week had begun
// anew.
TEST_F(Missions, AreNotLostToAWrongDateOnceTheRightOneIsKnown) {
  const auto missions = [] { return ChapterMissionManager::Instance(); };
  const auto logIn = [&] { return missions() && GoOnline() && Settle(); };
  PassTime(engine::TimeSpan::Days(1));  // the week's last day
  ASSERT_TRUE(logIn());
  missions()->PushMission(MissionType::PlayChapter, 14);
  for (const int ahead : {180, 1, -180, 2}) {
    SCOPED_TRACE(ahead);
    Restart();
    SetAhead(engine::TimeSpan::Days(ahead));
    missions()->PushMission(MissionType::PlayChapter, 1);
    GoOffline();
    ASSERT_TRUE(logIn());
    EXPECT_EQ(missions()->GetMissionNumberData(missions()->GetChapterMissions(MissionPeriod::Weekly)[0]), 14);
    EXPECT_EQ(missions()->EndOf(MissionPeriod::Daily),
              TimeFromToGoogle::Instance()->Today() + engine::TimeSpan::Days(1));
  }
  PassMidnight();  // into the week of the last wrong date
  game->Run(1);
  // The phone has already shown this date once, when it was wrong. That must not keep the real day
  // from starting.
  EXPECT_EQ(missions()->EndOf(MissionPeriod::Daily),
            TimeFromToGoogle::Instance()->Today() + engine::TimeSpan::Days(1));
}

TEST_F(Missions, KeepTheirWeekWhateverDatesAreSetOffline) {
  ChapterMissionManager& missions = *ChapterMissionManager::Instance();
  const auto goOn = [&](int days) { PassTime(engine::TimeSpan::Days(days)), game->Run(1); };
  goOn(7);
  missions.PushMission(MissionType::PlayChapter, 13);
  // The jumps add up to 0, so the chapter pushed next falls on the day of the first 13. The tick
  // after each jump gives the manager the chance to clear the week, which it must not take.
  for (const int days : {180, -150, -30}) goOn(days);
  missions.PushMission(MissionType::PlayChapter, 1);
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(missions.GetMissionNumberData(missions.GetChapterMissions(MissionPeriod::Weekly)[0]), 14);
}

TEST_F(Missions, CountForTheirDayWhatIsDoneBeforeItsLoginHasEnded) {
  const auto missions = [] { return ChapterMissionManager::Instance(); };
  const auto progress = [&](MissionPeriod period, int index) {
    return missions()->GetMissionNumberData(missions()->GetChapterMissions(period)[index]);
  };
  missions()->PushMission(MissionType::PlayChapter, 2);
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(progress(MissionPeriod::Daily, 1), 2) << "on a new phone";
  PassTime(engine::TimeSpan::Days(1));
  Restart();
  EXPECT_EQ(progress(MissionPeriod::Daily, 1), 0) << "yesterday's";
  missions()->PushMission(MissionType::PlayChapter, 1);
  // No tick lies between the push and the kill, so the progress must be stored by the push itself.
  Kill();
  ASSERT_TRUE(missions() && GoOnline() && Settle());
  EXPECT_TRUE(missions()->CanClaim(missions()->GetChapterMissions(MissionPeriod::Daily)[0])) << "the login";
  EXPECT_EQ(progress(MissionPeriod::Daily, 1), 1);
  // Two chapters from yesterday and one from today, as the week has not changed.
  EXPECT_EQ(progress(MissionPeriod::Weekly, 0), 3);
}

TEST_F(Missions, KeepTheirWeekIfASlowClockIsSetRightJustAfterMidnight) {
  ChapterMissionManager& missions = *ChapterMissionManager::Instance();
  missions.PushMission(MissionType::PlayChapter, 2);
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  SetAhead(engine::TimeSpan::Minutes(-10));
  // Moves the game's clock to 23:55 of its own day, whatever the hour: from 10:00 it passes 13
  // hours 55 minutes. As the phone is 10 minutes slow, the true time is then 00:05, and going
  // online crosses midnight at once.
  PassTime(clock.Today() + engine::TimeSpan::Minutes(24 * 60 - 5) - clock.Now());
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(missions.GetMissionNumberData(missions.GetChapterMissions(MissionPeriod::Daily)[1]), 0);
  EXPECT_EQ(missions.GetMissionNumberData(missions.GetChapterMissions(MissionPeriod::Weekly)[0]), 2);
}

TEST_F(Missions, PayAWeeksBoxOnceOnAPhoneSetToTheLastDayPlayed) {
  const auto missions = [] { return ChapterMissionManager::Instance(); };
  PassTime(engine::TimeSpan::Days(3));  // the week goes on for some days
  missions()->AddPoint(MissionPeriod::Weekly, 20);
  Restart();
  PassTime(engine::TimeSpan::Days(2));
  // Undoes the two days on the phone's clock, so offline the box looks as if it were still the day
  // of the points.
  SetAhead(engine::TimeSpan::Days(-2));
  EXPECT_FALSE(missions()->ClaimBoxLine(MissionPeriod::Weekly, 0).empty());
  ASSERT_TRUE(GoOnline() && Settle());
  // The box was already paid offline, so the corrected date must not open it a second time.
  EXPECT_TRUE(missions()->ClaimBoxLine(MissionPeriod::Weekly, 0).empty());
}

}  // namespace
}  // namespace game::chapter
