// Daily and weekly quests and the newbie event against the stand-in, which counts them from the game's
// reports.
#include "game/data/currency/currency_data.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/state/liveops/quests/daily_quest_manager.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/state/shop/energy/energy_refill.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/state/shop/store/shop_deeds.h"
#include "protocol/messages/drones.h"
#include "protocol/messages/equipment.h"
#include "protocol/messages/home.h"
#include "protocol/messages/reports.h"
#include "protocol/messages/shop.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

namespace game::liveops {
namespace {
using enum DailyQuest;

// The tests drive the daily, weekly and newbie managers through a real login. Some send the
// protocol messages that the server counts, others raise deeds that the game counts by itself, and
// then they compare the managers with what the server says. SetUp goes online and reads both
// managers once, so a test starts from counts that are already there. After a report a test has to
// call Read before it looks, while a deed shows at once.
struct QuestRules : OnlineTest {
  using Status = ClaimTrack::Status;

  void SetUp() override {
    ASSERT_TRUE(GoOnline());
    Read();
  }
  static DailyQuestManager& Quests() { return DailyQuestManager::Get(); }
  static NewbieEventManager& Newbie() { return NewbieEventManager::Get(); }
  // The first Settle lets reports still under way be counted before the managers ask, the second
  // lets the answers arrive. A failed ASSERT_TRUE in here leaves only this helper, and the calling
  // test runs on.
  void Read() {
    ASSERT_TRUE(Settle());
    DailyQuestManager::Read(), NewbieEventManager::Read();
    ASSERT_TRUE(Settle());
  }
  // The day's login is asked for before the quests are read, so the counts read already belong to
  // the new day.
  void NextDay() {
    PassTime(engine::TimeSpan::Days(1));
    Ask(protocol::GetDayLogin{});
    Read();
  }
};

// Compares whole count vectors, so a quest that moves without being listed in its row fails the
// test just as a listed one that stands still.
TEST_F(QuestRules, EachReportMovesItsOwnQuests) {
  // Lives as long as the loop, because two rows are meant to be refused: the one with 3 chests and
  // the second purchase of the same shop entry.
  const Refusals expected;
  using namespace protocol;
  // Claims a fresh item on each call and waits for its id, which the upgrade and fuse rows need.
  const auto newItem = [] { return Await(Ask(ClaimItem{{.t = 0, .sT = 0, .r = 0}}))->id; };
  const struct {
    std::function<void()> send;
    // Keys are quest indexes. A quest missing from the map is expected to keep its count.
    std::map<int, int> daily, weekly;  // what the counts gain
  } cases[] = {{[] { Report(EndCampMode{{.l = 1, .ke = 250, .kb = 1}}); },
                {{1, 1}, {13, 250}, {14, 1}},
                {{1, 250}, {2, 1}}},
               {[] { Report(AutoPlayCampaign{.l = 1}); }, {{2, 1}}, {}},
               {[] { Ask(OpenChests{.v = 10}); }, {{3, 10}}, {{3, 10}}},
               {[] { Ask(OpenChests{.v = 3}); }, {}, {}},  // refused
               {[] { Ask(DailyVideo{}); }, {{4, 1}}, {{5, 1}}},
               {[] { Await(Ask(GetDailyShop{})), Ask(RequestBuyDailyShop{1}); }, {{5, 1}}, {{4, 1}}},
               {[] { Ask(RequestBuyDailyShop{1}); }, {}, {}},  // sold out
               {[] { Report(TestHeroicMode{}); }, {{6, 1}}, {}},
               {[] { Report(EndBossMode{{.kb = 1}}); }, {{7, 1}, {14, 1}}, {{2, 1}}},
               {&shop::EnergyRefill::GrantForVideo, {{8, 1}}, {}},
               {[] { Report(UpgradeShip{}); }, {{9, 1}}, {}},
               {[this] { server.Give("DRL0", 2), Report(UpgradeDrone{}); }, {{10, 1}}, {}},
               {[&] {
                  // The item is claimed between the two looks at the counts, so this row also
                  // holds that claiming an item moves no quest.
                  Ask(UpgradeItem{newItem(), 2});
                },
                {{11, 1}},
                {}},
               {[&] {
                  // Three claims and one fusion together add just 1, to weekly quest 0.
                  Ask(FuseItems{{newItem(), newItem(), newItem()}});
                },
                {},
                {{0, 1}}},
               {[] { Report(RequestPushBuyIAP{"pack"}); }, {{12, 1}}, {}},
               {[] { Report(PlayArena{.ke = 7}); }, {{15, 1}, {13, 7}}, {{1, 7}}}};
  // The rows share one player and their order matters: the shop entry is sold out only because the
  // row before has bought it.
  for (const auto& [send, dailyGains, weeklyGains] : cases) {
    // Copies taken before sending; the gains are added to them to get the expected counts. For the
    // first row daily[13] grows by 250 and daily[1] by 1.
    std::vector<int> daily = Quests().GetCurrentCount(Daily), weekly = Quests().GetCurrentCount(Weekly);
    for (const auto& [quest, gain] : dailyGains) daily[quest] += gain;
    for (const auto& [quest, gain] : weeklyGains) weekly[quest] += gain;
    send();
    Read();
    EXPECT_EQ(Quests().GetCurrentCount(Daily), daily);
    EXPECT_EQ(Quests().GetCurrentCount(Weekly), weekly);
  }
}

TEST_F(QuestRules, OnlyAPaidPurchaseCompletesThePurchaseQuest) {
  auto& store = static_cast<engine::DesktopStore&>(engine::Store::Get());
  store.seconds = 0;
  // The purchases have to be initialized before the first product is bought, hence the wait on the
  // next line.
  shop::Purchases::Instance();
  ASSERT_TRUE(TickUntil(&shop::Purchases::IsInitialized));
  // Holds for the next purchase only: the first pass of the loop is cancelled and leaves quest 12
  // unmet, the second is paid and completes it.
  store.next = {engine::PurchaseEnd::Cancelled};
  for (const Status status : {Status::NotMet, Status::Claimable}) {
    shop::InAppManager::PurchaseProduct(shop::ShopID::gem099);
    ASSERT_TRUE(Settle());
    EXPECT_EQ(Quests().GetQuestStatus(Daily)[12], status);
  }
}

// A claim made under the fast clock must not use up the following day. Quest 0 is claimed while
// the phone is 3 hours ahead, then the clock is put right and 13 hours pass into the next day,
// where it must be claimable again.
TEST_F(QuestRules, APhoneThatWasAheadHasAllQuestsOnceItsClockIsRight) {
  SetAhead(engine::TimeSpan::Hours(3));
  Restart();
  ASSERT_TRUE(GoOnline());
  Read();
  EXPECT_TRUE(Quests().ClaimQuest(0, Daily));
  ASSERT_TRUE(Settle());
  SetAhead({});
  PassTime(engine::TimeSpan::Hours(13));
  Restart();
  ASSERT_TRUE(GoOnline());
  Read();
  EXPECT_TRUE(Quests().GetQuestStatus(Daily).CanClaim(0));
}

// Starts on day 6 of the week, so that the first NextDay turns only the day and the second turns
// the week as well.
TEST_F(QuestRules, ClaimsHoldUntilTheirDayOrWeekTurns) {
  while (engine::Time().Local().DayOfWeek() != 6) NextDay();
  Report(protocol::EndBossMode{{.kb = 30}});
  Read();
  deeds::Raise(deeds::Purchase{});  // of which the server hears nothing
  // Neither has been earned yet: quest 1 had no report, and without claimed quests there are no
  // points for a chest.
  EXPECT_FALSE(Quests().ClaimQuest(1, Daily) || Quests().ClaimReward(0, Daily));
  EXPECT_TRUE(Quests().ClaimQuest(0, Daily) && Quests().ClaimQuest(12, Daily));
  EXPECT_EQ(Quests().LastDailyPoint, 10);
  // Chest 1 can be claimed while chest 0 is still waiting; chests need not be taken in order.
  EXPECT_TRUE(Quests().ClaimQuest(2, Weekly) && Quests().ClaimReward(1, Daily));
  EXPECT_FALSE(Quests().ClaimQuest(12, Daily) || Quests().ClaimReward(1, Daily));
  // The first pass sees what the claims changed in the game, the second what is left after a Read.
  // The server's answer must not take back the 40 points, although it never heard of the purchase
  // behind quest 12.
  for (int pass = 0; pass < 2; ++pass, Read()) {
    EXPECT_EQ(Quests().GetCurrentPoint(Daily), 40);
    const ClaimTrack& chests = Quests().GetRewardStatus(Daily);
    EXPECT_EQ(std::tuple(chests[0], chests[1], chests[2]),
              std::tuple(Status::Claimable, Status::Claimed, Status::NotMet));
  }

  NextDay();
  // The day's 40 points are gone, the week's 20 stay until the week turns.
  EXPECT_EQ(std::pair(Quests().GetCurrentPoint(Daily), Quests().GetCurrentPoint(Weekly)), std::pair(0, 20));
  EXPECT_EQ(std::pair(Quests().GetQuestStatus(Daily)[0], Quests().GetQuestStatus(Daily)[14]),
            std::pair(Status::Claimable, Status::NotMet));
  NextDay();
  EXPECT_EQ(Quests().GetCurrentPoint(Weekly), 0);
  EXPECT_FALSE(Quests().GetNoti(Weekly));

  GoOffline();
  // Claims need a connection, even for a quest that a new day has made claimable.
  EXPECT_FALSE(Quests().ClaimQuest(0, Daily) || Newbie().ClaimQuest(0, 0));
}

// The quests follow the latest local date the player has reached. Flying west brings back an
// earlier date but not its quests, and a date already used up is not given a second time.
TEST_F(QuestRules, AFlightEndsNoDayAndBringsNoneTwice) {
  const struct {
    // Hours pass since the row before, and zone is the offset from UTC. The clock starts at 12:00
    // UTC on the 5th, so 13 hours later it is 1:00 UTC on the 6th, which is 10:00 at +9.
    double hours, zone;
    Status status;
  } flights[] = {{0, -8, Status::Claimable},   // the 5th, 4:00
                 {13, 9, Status::Claimable},   // the 6th, 10:00; where he was it is still the 5th
                 {1, -8, Status::Claimed},     // the 5th again, 18:00
                 {9, -8, Status::Claimed},     // the 6th, 3:00
                 {20, 9, Status::Claimable}};  // the 7th, 16:00
  for (const auto& [hours, zone, status] : flights) {
    PassTime(engine::TimeSpan::Hours(hours));
    game->clock.manual->zone = engine::TimeSpan::Hours(zone);
    Restart();
    ASSERT_TRUE(GoOnline());
    Read();
    EXPECT_EQ(Quests().GetQuestStatus(Daily)[0], status) << TimeFromToGoogle::Instance()->Now().Text();
    // The result is not checked, since in the rows that expect Claimed there is nothing left to
    // claim.
    Quests().ClaimQuest(0, Daily);
    // Counting must go on even where the local date has gone back, so a report adds 1 whichever
    // day the game takes it for.
    const int played = Quests().GetCurrentCount(Daily)[6];
    Report(protocol::TestHeroicMode{});
    Read();
    EXPECT_EQ(Quests().GetCurrentCount(Daily)[6], played + 1);
  }
}

TEST_F(QuestRules, AQuestOfYesterdayThatIsClaimedRightAfterMidnightLeavesTodaysAlone) {
  PassMidnight();
  PassTime(engine::TimeSpan::Seconds(-1.9));  // the server's day has begun
  deeds::Raise(deeds::Purchase{});
  // The game still accepts the claim, as the deed completed the quest in its own counts.
  EXPECT_TRUE(Quests().ClaimQuest(12, Daily));
  Read();
  // The claim did reach the server, yet quest 12 of the new day is unmet afterwards: it was not
  // booked on today.
  EXPECT_EQ(server.Heard("dqq").size(), 1u);
  EXPECT_EQ(Quests().GetQuestStatus(Daily)[12], Status::NotMet);
}

TEST_F(QuestRules, AClaimThatTheServerNeverHeardCountsOnceWithAllItsPoints) {
  // Quest, daily points and battle pass points are compared together, since a claim sent again
  // could be right in one and counted twice in another.
  const auto standing = [] {
    return std::tuple(Quests().GetQuestStatus(Daily)[0], Quests().GetCurrentPoint(Daily),
                      BattlePassManager::Now().point);
  };
  Report(protocol::EndBossMode{});
  Read();
  // The server still records what it ignores, which the count of heard claims below relies on.
  for (const char* code : {"dqq", "dqr", "d5"}) server.Ignore(code);
  deeds::Raise(deeds::Purchase{});  // of which it hears nothing either
  for (const int quest : {0, 7, 12}) EXPECT_TRUE(Quests().ClaimQuest(quest, Daily));
  EXPECT_TRUE(Quests().ClaimReward(0, Daily));
  // Lets the claims go out unanswered before the restart, so what follows depends on what the game
  // has kept of them.
  ASSERT_TRUE(Settle());
  Restart();
  // Must come before GoOnline, or the claims repeated at login would be ignored again.
  for (const char* code : {"dqq", "dqr", "d5"}) server.Ignore(code, false);
  ASSERT_TRUE(GoOnline());
  // The second Read finds claims that are already settled and must not add their points again.
  for (int reads = 0; reads < 2; ++reads) {
    Read();
    EXPECT_EQ(standing(), std::tuple(Status::Claimed, 50, 1000));
    EXPECT_EQ(Quests().GetRewardStatus(Daily)[0], Status::Claimed);
  }
  EXPECT_FALSE(Quests().ClaimQuest(0, Daily));
  // Three claims sent while the server ignored them and the same three once more after the login;
  // the second Read sends none.
  EXPECT_EQ(server.Heard("dqq").size(), 6u);
  EXPECT_EQ(Await(Ask(protocol::GetBattlePass{}))->p, 1000);
}

// Deeds are counted without a Read in between. The claimed quest 3 must stay claimed when more
// chests are opened.
TEST_F(QuestRules, HomeActionsCountAtOnceAndLeaveClaimedQuestsAlone) {
  const Refusals expected;
  deeds::Raise(deeds::ChestOpened{});
  ASSERT_TRUE(Quests().ClaimQuest(3, Daily));
  deeds::Raise(deeds::ChestOpened{.count = 10});
  deeds::Raise(deeds::DailyStoreUsed{});
  deeds::Raise(deeds::EnergyRefilled{});
  using enum Status;
  // The third video meets the quest, and a fourth changes nothing in its status but still counts
  // for the week.
  for (const Status status : {NotMet, NotMet, Claimable, Claimable}) {
    Await(Ask(protocol::DailyVideo{}));
    EXPECT_EQ(Quests().GetQuestStatus(Daily)[4], status);
  }
  std::vector<int> claimable;
  for (int quest = 0; quest < DailyQuestManager::QuestLength; ++quest) {
    if (Quests().GetQuestStatus(Daily).CanClaim(quest)) claimable.push_back(quest);
  }
  // Quest 0 is there from the login, 4 from the videos, 5 from the store and 8 from the energy.
  // Quest 3 is absent because it was claimed.
  EXPECT_EQ(claimable, (std::vector{0, 4, 5, 8}));
  EXPECT_EQ(Quests().GetQuestStatus(Daily)[3], Claimed);
  // Chests add up to 1 + 10 = 11, with one use of the store and four videos behind them.
  EXPECT_EQ(Quests().GetCurrentCount(Weekly), (std::vector{0, 0, 0, 11, 1, 4}));

  EXPECT_EQ(std::ssize(Quests().GetCurrentCount(Daily)), DailyQuestManager::QuestLength);

  // With the cache empty, a deed must neither fail nor raise a badge.
  Quests().ClearCache();
  deeds::Raise(deeds::ChestOpened{});
  EXPECT_FALSE(Quests().GetNoti(Daily));
  // The value 2 is neither Daily nor Weekly.
  EXPECT_THROW(Quests().GetNoti(DailyQuest(2)), std::invalid_argument);
}

TEST_F(QuestRules, ANewbieReachesEveryChestWithoutTalentsAndCollectsOnTheEighthDay) {
  ASSERT_TRUE(NewbieEventManager::IsOffered());
  for (int play = 0; play < 42; ++play) {
    Report(protocol::EndCampMode{{.l = play, .s = 1, .e = 12}});
    Report(protocol::EndBossMode{}), Report(protocol::TestHeroicMode{}), Report(protocol::UpgradeShip{});
  }
  CurrencyDataSystem::ChangeGem(1500, ConsumeGemPos::NONE);
  for (int times = 0; times < 2; ++times) Ask(protocol::OpenChests{.v = 10});
  // One more day of quests opens with each day, from 1 to 7. The last NextDay leads into the
  // eighth day, on which Day stays at 7.
  for (int day = 0; day < 7; ++day, NextDay()) EXPECT_EQ(std::ssize(Newbie().Quests), day + 1);
  EXPECT_EQ(Newbie().Day, 7);
  EXPECT_EQ(Newbie().GetQuestName(6, 11).Now(), "Obtain a total of 1,500 Gems");
  EXPECT_EQ(Newbie().GetQuestName(3, 0).Now(), "Login day 4");
  // Asking for this index gives an empty text, not an error.
  EXPECT_EQ(Newbie().GetQuestName(5, 12).Now(), "");

  int gems = CurrencyDataSystem::GetCurrency(RewardItem::Gem);
  for (int day = 0; day < 7; ++day) {
    for (int quest = 0; quest < std::ssize(Newbie().Quests[day]); ++quest) {
      // Quests that are not met are skipped here, and the chests must be reachable without them.
      // The second claim must fail in either case.
      if (Newbie().ClaimQuest(day, quest)) gems += Newbie().Quests[day][quest].rewardGem;
      EXPECT_FALSE(Newbie().ClaimQuest(day, quest));
    }
  }
  for (int chest = 0; chest < 8; ++chest) EXPECT_TRUE(Newbie().ClaimReward(chest)) << chest;
  const int points = Newbie().TotalPoint;
  Read();
  EXPECT_EQ(Newbie().TotalPoint, points);
  // Only the quests' gems are summed, so this also holds that claiming a chest through the manager
  // pays no gems by itself.
  EXPECT_EQ(server.Number("crystal"), gems);
  EXPECT_FALSE(Newbie().HaveNoti());

  NextDay();
  EXPECT_EQ(std::pair(Newbie().EventFinish, Newbie().Day), std::pair(1, 7));
}

TEST_F(QuestRules, ShortNewbieRepliesAreTakenAndLaterDaysGetNoBadge) {
  // The reply lists one quest of the first day although the event is at day 3. Claiming in the
  // absent third day must fail without reading past the end.
  Newbie().SetupData({.p = 90, .q = {{{.p = 20, .s = 1}}}, .d = 3});
  EXPECT_FALSE(Newbie().ClaimQuest(2, 0));
  EXPECT_TRUE(Newbie().ClaimQuest(0, 0));
  EXPECT_TRUE(Newbie().RewardStatus.CanClaim(0));
  // Eight chests exist even though the reply named none; the claim opened the first.
  EXPECT_EQ(Newbie().RewardStatus.Count(Status::NotMet), 7);

  // Indexes 0 and 2 lie within the three days begun, 5 does not. Selecting a day clears its mark,
  // so after both are selected the remaining 5 must not show a badge.
  Newbie().SetupNoti({.q = {0, 2, 5}, .d = 3});
  Newbie().SelectDay(0);
  EXPECT_TRUE(Newbie().HaveNoti());
  Newbie().SelectDay(2);
  EXPECT_FALSE(Newbie().HaveNoti());

  EXPECT_TRUE(Newbie().ClaimReward(0));
  Newbie().SetupNoti({.q = {0}, .r = {0}, .d = 3});  // the server has heard of neither claim
  // The quest comes back just as it was before its claim, and the game's own claims must prevail
  // over it.
  Newbie().SetupData({.p = 90, .q = {{{.p = 20, .s = 1}}}, .r = {{100, 1}}, .d = 3});
  EXPECT_FALSE(Newbie().HaveNoti());
}

TEST_F(QuestRules, AGiftIsThereOnceThoughTheLineDropsRightAfterItsClaim) {
  for (int play = 0; play < 2; ++play) {
    Report(protocol::EndCampMode{{.l = 5, .s = 1, .e = 13}});
    Report(protocol::EndBossMode{{.kb = 15}});
  }
  Read();
  EXPECT_TRUE(Quests().ClaimQuest(0, Daily) && Quests().ClaimQuest(1, Daily) &&
              Quests().ClaimQuest(2, Weekly));
  ASSERT_TRUE(Settle());
  // Adds gems only for a claim that succeeded, so a gift given twice would show in the goods.
  const auto pays = [](bool isClaimed) {  // as the claim flow does
    if (isClaimed) CurrencyDataSystem::ChangeGem(7, ConsumeGemPos::NONE);
    return isClaimed;
  };
  // The quest results are ignored: on later calls they are already claimed, and only the chest
  // decides.
  const auto claimNewbie = [&] {  // a chest, and the quests whose points open it
    for (int quest = 0; quest < 5; ++quest) Newbie().ClaimQuest(0, quest);
    return pays(Newbie().ClaimReward(0));
  };
  const auto claimGift = [&] {
    const bool isWaiting = DailyGiftManager::Get().Waiting().has_value();
    if (isWaiting) DailyGiftManager::Get().MarkAsReceived();
    return pays(isWaiting);
  };
  // The report is the code under which the server must have heard the claim. The last claim does
  // not go through pays, so its own goods must show up.
  const struct {
    const char* report;
    std::function<bool()> claim;
  } gifts[] = {{"dqr", [&] { return pays(Quests().ClaimReward(0, Daily)); }},
               {"wqr", [&] { return pays(Quests().ClaimReward(0, Weekly)); }},
               {"d{", claimNewbie},
               {"5", claimGift},
               {"d=", [] { return DailyGiftManager::Get().Claim7DayLogin(1); }}};
  const auto goods = [] {
    return std::pair(CurrencyDataSystem::GetCurrency(RewardItem::Gem),
                     chapter::ChapterCurrency::Get(rewards::CurrencyType::Gold));
  };
  for (const auto& [report, claim] : gifts) {
    SCOPED_TRACE(report);
    const auto before = goods();
    EXPECT_TRUE(claim());
    // Follows the claim with no Settle between, so the line drops while the report may still be
    // unsent. The goods have to arrive all the same.
    GoOffline();
    EXPECT_TRUE(TickUntil([&] { return goods() != before; }));
    const auto after = goods();
    // The first login may repeat the unheard claim, the second shows that nothing is repeated
    // after that.
    for (int logins = 0; logins < 2; ++logins) {
      Restart();
      ASSERT_TRUE(GoOnline());
      Read();
      EXPECT_FALSE(claim());
      Read();
      EXPECT_EQ(goods(), after);
      EXPECT_GE(server.Heard(report).size(), 1u);
    }
  }
}

// Does not log in during SetUp, so the test can watch the very first login.
struct DayLogin : OnlineTest {};
TEST_F(DayLogin, IsAwaitedBehindTheOverlayAtTheFirstLoginOnly) {
  bool overlay = false;
  WebSocketManager::Get().waiting.Add(&*game, [&](bool on) { overlay = on; });
  // Tells whether the overlay was up at some moment while online. The request is ignored so that
  // no answer ends the wait early, and the loop runs until the server has heard a new one; the
  // second login therefore also asks, only without the overlay.
  const auto waitsAtLogin = [&] {
    bool waits = false;
    const size_t asked = server.Heard("d9").size();
    server.Ignore("d9");
    static_cast<engine::DesktopDevice&>(engine::Device::Get()).SetReach(engine::Reach::Carrier);
    EXPECT_TRUE(TickUntil([&] {
      Login::Get().Again();
      const bool isOnline = Login::Get().IsOnline();
      waits |= isOnline && overlay;  // it may give up before the server's thread has read the request
      return isOnline && server.Heard("d9").size() > asked;
    }));
    // Drops the line so that the next call has to log in again.
    GoOffline();
    return waits;
  };
  EXPECT_TRUE(waitsAtLogin());
  EXPECT_FALSE(waitsAtLogin());
}

}  // namespace
}  // namespace game::liveops
