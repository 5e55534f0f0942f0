// The seasonal, purchase, gem, stage and level events against the stand-in.
#include "game/app/menu_hub.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/liveops/events/limited_events.h"
#include "game/state/liveops/events/progress_events.h"
#include "game/state/liveops/mail/mail_manager.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "protocol/messages/reports.h"
#include "protocol/messages/shop.h"
#include "standin/server/messages/home.h"
#include "standin/server/messages/liveops/mail.h"
#include "tests/game/online.h"

namespace game::liveops {
namespace {

struct LiveEvents : OnlineTest {
  using Status = ClaimTrack::Status;
  using Events = std::set<std::string>;

  void SetUp() override {
    ASSERT_TRUE(GoOnline());
    server.Give("crystal", 5000);
    for (const char* stage : {"pL6", "pL8"}) server.Give(stage, 1);  // after which all events have begun
  }
  static HalloweenEventManager& Season() { return HalloweenEventManager::Get(); }
  // Runs the product's grant directly, with no store in between, so a test can deliver a payment
  // at a moment of its own choice, even offline or after the event.
  static void Deliver(shop::ShopID product) { shop::ProductGrant::Of(product)->grant(product); }
  // Reaches the first rows of every event.
  static void Spend() {
    // The read before the spending makes the events known to the phone; the one at the end fetches
    // what the server has counted.
    ReadAll();
    CurrencyDataSystem::ChangeGem(-300, ConsumeGemPos::NONE);
    Report(protocol::RequestPushBuyIAP{"gem499"});
    Deliver(shop::ShopID::signinevent999);
    ReadAll();
  }
  // Returns the events that have sent leftovers, as a set: two mails of one event look like one
  // here, so a test that has to notice a double payment must add up the gifts instead.
  static Events MailedEvents() {
    EXPECT_TRUE(Await(Ask(protocol::Get100Mail{})));
    Events events;
    for (const protocol::MailData& mail : MailManager::Mails()) {
      // The title of such a mail is the event's name, a line break and "mail-leftovers";
      // "event-spend\nmail-leftovers" gives "event-spend". Mails with other titles are passed
      // over.
      const size_t end = mail.t.find("\nmail-leftovers");
      if (end != std::string::npos) events.insert(mail.t.substr(0, end));
    }
    return events;
  }
  static void ReadAll() {
    // Lets reports that are still under way arrive first, or the replies could show the state from
    // before them. An ASSERT in here ends this helper, not the test that called it.
    ASSERT_TRUE(Settle());
    Ask(protocol::GetPurchaseEvent{}), Ask(protocol::GetSpendGemEvent{});
    Ask(protocol::GetMainStageEvent{}), Ask(protocol::GetEventUserLevel{});
    Season().Read();
    // The requests above are not awaited one by one, so their replies are in the managers only
    // after this.
    ASSERT_TRUE(Settle());
  }
};

// Counting from the start as day 0, gems run on days 0 to 6 and begin again on day 10, purchases
// run on days 0 to 9 and begin again on day 14, and Christmas is over from day 14 on.
TEST_F(LiveEvents, AnEventCountsWhileItRunsAndFromZeroInItsNextRound) {
  EventSpendGemManager& gems = EventSpendGemManager::Get();
  EventPurchaseManager& purchases = EventPurchaseManager::Get();
  ReadAll();
  bool hasBadge = false;
  gems.SetNoti.Add(&gems, [&](bool on) { hasBadge = on; });
  // A gain must not count as spending. The badge stays off at 99 spent gems and is on at 99 + 201
  // = 300, which reaches two rows at once.
  CurrencyDataSystem::ChangeGem(900, ConsumeGemPos::IN_GAMEPLAY);
  CurrencyDataSystem::ChangeGem(-99, ConsumeGemPos::NONE);
  EXPECT_FALSE(hasBadge);
  CurrencyDataSystem::ChangeGem(-201, ConsumeGemPos::NONE);
  EXPECT_TRUE(hasBadge);
  EXPECT_EQ(gems.rewardStatus.Count(Status::Claimable), 2);
  Report(protocol::RequestPushBuyIAP{"gem499"});
  ASSERT_TRUE(Settle());
  gems.ClaimReward(0);
  ReadAll();
  // The claim has to survive a fresh read: row 0 stays claimed while row 1 is still open, and the
  // counter keeps its 300.
  EXPECT_EQ(std::tuple(gems.counterGem, gems.rewardStatus[0], gems.rewardStatus[1]),
            std::tuple(300, Status::Claimed, Status::Claimable));
  // The purchase of gem499 counts as 5, which is enough for the first two rows.
  EXPECT_EQ(std::pair(purchases.totalPurchase, purchases.eachStatus.Count(Status::Claimable)),
            std::pair(5, 2));
  // Claimed in the first round, so that the check at the end can tell whether the next round
  // forgets it.
  purchases.ClaimEvent(1);

  // The days are steps, not dates: 6, 1, 3, 4 and 7 lead to days 6, 7, 10, 14 and 21. In the other
  // columns 0 means running and 1 means over.
  const std::array<int, 4> laterOn[] = {{6, 0, 0, 0}, {1, 0, 1, 0}, {3, 1, 0, 0}, {4, 0, 0, 1}, {7, 0, 0, 1}};
  for (const auto& [days, purchase, gem, season] : laterOn) {
    // The claim made just before must be through before the clock jumps, so that it belongs to the
    // round in which it was made.
    ASSERT_TRUE(Settle());
    PassTime(engine::TimeSpan::Days(days));
    ReadAll();
    EXPECT_EQ(std::tuple(purchases.eventStatus, gems.eventStatus, Season().eventStatus),
              std::tuple(purchase, gem, season));
  }
  // Day 21 lies in the third round of gems and the second of purchases, so nothing of the 300 gems
  // or the 5 dollars may be left.
  EXPECT_EQ(std::pair(purchases.totalPurchase, gems.counterGem), std::pair(0, 0));
  EXPECT_EQ(purchases.eachStatus[1], Status::NotMet);
  EXPECT_FALSE(hasBadge);
}

TEST_F(LiveEvents, WhatAPlayerHasNotClaimedInAnEventComesByMail) {
  Spend();
  EventSpendGemManager::Get().ClaimReward(0);
  EventPurchaseManager::Get().ClaimEvent(0);
  // After the first 14 days the first round of all three events is over and its leftovers are due.
  // The second pass would double the sums below if they were sent again.
  for (int day = 0; day < 2; ++day) {
    ASSERT_TRUE(Settle());
    PassTime(engine::TimeSpan::Days(14));
    ReadAll();  // the day's message was lost at first
    ASSERT_TRUE(Await(Ask(protocol::GetDayLogin{})) && Settle());
  }
  using Gifts = std::map<std::string, int>;
  std::map<std::string, Gifts> mailed;
  for (const protocol::MailData& mail : MailManager::Mails()) {
    // Adds up the gifts per event over all mails, with the first line of the title as the key.
    for (const protocol::Gift& gift : mail.g) mailed[mail.t.substr(0, mail.t.find('\n'))][gift.n] += gift.v;
  }
  // Row 0 was claimed by hand in both events, so these are the gifts of row 1 alone.
  EXPECT_EQ(mailed["event-spend"], (Gifts{{"SpinTicket", 2}, {"Gold", 8000}}));
  EXPECT_EQ(mailed["event-purchase"], (Gifts{{"KeyRare", 2}, {"Gold", 15000}}));
  EXPECT_EQ(mailed["event-christmas"]["Gem"], 2040) << "of both lines";
}

// The claims are lost, and the game is not opened again before the next round of everything. If another phone
// has begun one, the server can't know what they belong to.
TEST_F(LiveEvents, WhatWasClaimedUnheardIsNotPaidAgainAndTakesNothingFromTheNextRound) {
  using namespace protocol;
  constexpr const char* kUnheard[] = {ClaimSpendGemEvent::kCode,
                                      ClaimPurchaseEvent::kCode,
                                      ClaimLoginHalloween<HalloweenEventType::Noel>::kCode,
                                      SaveBattlePass::kCode,
                                      ClaimDailyGift::kCode,
                                      RequestPushBuyIAP::kCode};
  // Both rows that the first 5 dollars reach get claimed, so what purchases still owe comes from
  // the second purchase, made after those claims. Of the gem event nothing is left.
  const Events unclaimed{"event-purchase", "event-christmas"};
  const struct {
    int daysAway;
    bool isBegunElsewhere;
    int giftsHeard;
    // The cases run on one clock. Counted from 5 January, the first ends after 330 days on 1
    // December and the second on 10 January, when Christmas is over; therefore the third has no
    // Christmas mail.
    Events mailed;
  } cases[] = {{330, false, 1, unclaimed},
               {40, false, 1, unclaimed},
               {40, true, 0, {"event-purchase", "event-spend", "fleet-pass"}}};
  for (const auto& [daysAway, isBegunElsewhere, giftsHeard, mailed] : cases) {
    Spend();
    for (const char* code : kUnheard) server.Ignore(code);
    for (const int row : {0, 1}) {
      EventSpendGemManager::Get().ClaimReward(row);
      EventPurchaseManager::Get().ClaimEvent(row);
    }
    Report(RequestPushBuyIAP{"gem499"});
    Season().ClaimFreeLogin(0), Season().ClaimPaidLogin(0);
    BattlePassManager::ClaimFreeReward(1);
    DailyGiftManager::Get().MarkAsReceived();
    ASSERT_TRUE(Settle());
    // Read after the gift was taken, so the claim itself does not move the number. It grows by one
    // when the server accepts the late claim, and stays if another phone has begun the day.
    const int gift = DailyGiftManager::Get().daysLoginAfterDailyGift;
    // The game dies while its reports are still ignored, so the phone's own record is all that can
    // bring them to the server later.
    Kill();
    for (const char* code : kUnheard) server.Ignore(code, false);

    PassTime(engine::TimeSpan::Days(daysAway));
    server.AsPlayer([=, elsewhere = isBegunElsewhere](standin::Context& c) {
      // Empties the mailbox so that mails of an earlier case don't count, then lets the server
      // begin the day before this phone can hand in its old claims.
      c.Kept<standin::Mailbox>().mails.clear();
      if (elsewhere) standin::BeginDay(c);
    });
    ASSERT_TRUE(GoOnline());
    ReadAll();
    EXPECT_EQ(MailedEvents(), mailed);
    EXPECT_EQ(DailyGiftManager::Get().daysLoginAfterDailyGift, gift + giftsHeard);
    EXPECT_TRUE(DailyGiftManager::Get().Waiting());
    // Level 1 of the pass can be claimed again, because both 40 and 330 days lead into a later
    // season. The old claim must not be booked there.
    EXPECT_TRUE(BattlePassManager::CanClaim(1, BattlePassManager::Track::Free));
    EXPECT_EQ(EventSpendGemManager::Get().rewardStatus.Count(Status::Claimed), 0);
    EXPECT_EQ(EventPurchaseManager::Get().eachStatus.Count(Status::Claimed), 0);
    EXPECT_EQ(Season().loginFreeReward.Count(Status::Claimed), 0);
  }
}

TEST_F(LiveEvents, WhoeverHasPaidUnheardAndComesBackAfterChristmasGetsAllOfIt) {
  constexpr const char* kBought = protocol::BuyHalloween<HalloweenEventType::Noel>::kCode;
  ReadAll();
  server.Ignore(kBought);
  Deliver(shop::ShopID::signinevent999);
  // The phone shows the purchase at once, before the server knows of it.
  EXPECT_TRUE(Season().active);
  ASSERT_TRUE(Settle());
  Kill();
  server.Ignore(kBought, false);
  // Day 20 is past the 14 days of Christmas, so there is no running event left to claim from and
  // the mail is the only way.
  PassTime(engine::TimeSpan::Days(20));
  ASSERT_TRUE(GoOnline());
  ReadAll();
  EXPECT_EQ(MailedEvents(), Events{"event-christmas"});
}

TEST_F(LiveEvents, ChristmasThatTheServerHearsOfTooLateStillComesByMail) {
  constexpr const char* kBought = protocol::BuyHalloween<HalloweenEventType::Noel>::kCode;
  ReadAll();
  server.Ignore(kBought);
  Deliver(shop::ShopID::signinevent999);
  PassTime(engine::TimeSpan::Days(1));
  ASSERT_TRUE(GoOnline());  // from here on the server might count it for another round
  ReadAll();
  server.Ignore(kBought, false);
  // The first return is on day 1 + 20 = 21, after the event's end, and the second a day later.
  for (const int days : {20, 1}) {
    Kill();
    PassTime(engine::TimeSpan::Days(days));
    ASSERT_TRUE(GoOnline());
    ReadAll();
  }
  EXPECT_EQ(MailedEvents(), Events{"event-christmas"});
}

TEST_F(LiveEvents, ChristmasThatTheStoreDeliversAfterItsEndComesByMailAndLeavesTheNextOneUnpaid) {
  ReadAll();
  PassTime(engine::TimeSpan::Days(20));
  ReadAll();
  // Nothing was paid while Christmas ran, so this payment is for the one that has just ended and
  // is used up by its mail.
  Deliver(shop::ShopID::signinevent999);
  ASSERT_TRUE(Settle());
  ASSERT_TRUE(Await(Ask(protocol::GetDayLogin{})) && Settle());
  EXPECT_EQ(MailedEvents(), Events{"event-christmas"});
  // Day 20 + 330 = 350 is in the next December, when a new Christmas runs.
  PassTime(engine::TimeSpan::Days(330));
  ReadAll();
  EXPECT_FALSE(Season().active);
}

TEST_F(LiveEvents, EachPaymentBuysAChristmasWhenEverTheStoreDeliversIt) {
  const struct {
    bool isEventRead;
    int delivered, daysBetween;
  } cases[] = {{false, 2, 0}, {false, 3, 0}, {true, 3, 0}, {true, 2, 20}};
  for (const auto& [isEventRead, delivered, daysBetween] : cases) {
    // The years below are measured from this moment, so the 20 days between two deliveries don't
    // shift the later visits.
    const engine::DateTime first = engine::Time().Utc();
    if (isEventRead) ReadAll();
    for (int i = 0; i < delivered; ++i) {
      if (i > 0) PassTime(engine::TimeSpan::Days(daysBetween));
      if (daysBetween > 0) ReadAll();
      Deliver(shop::ShopID::signinevent999);
    }
    ReadAll();
    // Counts each visit that finds Christmas paid. Three payments on one day make four visits, of
    // which the first three are active and the last is not.
    int bought = Season().active;
    for (int year = 1; year <= delivered; ++year) {
      PassTime(first + engine::TimeSpan::Days(365 * year) - engine::Time().Utc());
      ReadAll();
      bought += Season().active;
    }
    EXPECT_EQ(bought, delivered) << isEventRead << daysBetween;
    EXPECT_FALSE(Season().active);
    // Moves on to a season for which nothing is paid, so that the next case begins without a
    // purchase left over.
    PassTime(engine::TimeSpan::Days(365));
    Restart();
    ASSERT_TRUE(GoOnline());
  }
}

TEST_F(LiveEvents, ChristmasIsPaidOnAnotherPhoneTooThoughTheServerHasNotHeardOfIt) {
  constexpr const char* kBought = protocol::BuyHalloween<HalloweenEventType::Noel>::kCode;
  ReadAll();
  server.Ignore(kBought);
  Deliver(shop::ShopID::signinevent999);
  ASSERT_TRUE(Settle());
  server.Ignore(kBought, false);
  AccountData::Now().changes.reports.clear();  // the other phone has none
  // With no report left to send, the purchase has to be found in what the account itself keeps, or
  // this read would switch it off.
  ReadAll();
  EXPECT_TRUE(Season().active);
}

TEST_F(LiveEvents, APaidGiftOfChristmasCanBeClaimedTheMomentItIsPaidFor) {
  ReadAll();
  Deliver(shop::ShopID::signinevent999);
  // There is no Settle between payment and claim: the server must hear of the payment first, or it
  // refuses the claim.
  Season().ClaimPaidLogin(0);
  ASSERT_TRUE(Settle());
  ReadAll();
  EXPECT_EQ(Season().loginPaidReward[0], Status::Claimed);
  EXPECT_TRUE(Unlisted<protocol::ClaimLoginHalloween<HalloweenEventType::Noel>>().empty())
      << "the server has refused it";
}

// He has got a new account meanwhile, for which none has begun yet.
TEST_F(LiveEvents, ChristmasThatIsDeliveredToANewAccountInSummerComesByMailWithItsFirstOne) {
  // From 5 January this is early June, outside the season. The further 215 days make 365 and lead
  // back into January.
  PassTime(engine::TimeSpan::Days(150));
  server.AsPlayer([](standin::Context& c) { c.account.features.Remove("seasonal"); });
  Deliver(shop::ShopID::signinevent999);
  ReadAll();
  EXPECT_EQ(MailedEvents(), Events());
  PassTime(engine::TimeSpan::Days(215));
  ReadAll();
  EXPECT_EQ(MailedEvents(), Events{"event-christmas"});
}

TEST_F(LiveEvents, TwoPaymentsBuyTwoChristmasesThoughTheServerHasNotHeardOfTheFirst) {
  constexpr const char* kBought = protocol::BuyHalloween<HalloweenEventType::Noel>::kCode;
  ReadAll();
  server.Ignore(kBought);
  Deliver(shop::ShopID::signinevent999);
  Deliver(shop::ShopID::signinevent999);
  ASSERT_TRUE(Settle());
  Kill();
  server.Ignore(kBought, false);
  for (const int days : {20, 1}) {
    PassTime(engine::TimeSpan::Days(days));
    ASSERT_TRUE(GoOnline());
    ReadAll();
  }
  // The first payment is for the Christmas that went by unheard and comes by mail. The second must
  // wait for the next one, on day 20 + 1 + 330 = 351.
  EXPECT_EQ(MailedEvents(), Events{"event-christmas"});
  PassTime(engine::TimeSpan::Days(330));
  ReadAll();
  EXPECT_TRUE(Season().active);
}

TEST_F(LiveEvents, AClaimThatIsLostInAnEventsLastMinuteIsNotPaidAgainByMail) {
  Spend();
  // Stops just before the end of the gem round, which the minute added below then crosses.
  PassTime(engine::TimeSpan::Days(6.5) - engine::TimeSpan::Seconds(40));
  ReadAll();
  server.Ignore(protocol::ClaimSpendGemEvent::kCode);
  // These are the two rows that the 300 gems of Spend reach, so a mail could only hold something
  // that was already paid.
  for (const int row : {0, 1}) EventSpendGemManager::Get().ClaimReward(row);
  ASSERT_TRUE(Settle());
  server.Ignore(protocol::ClaimSpendGemEvent::kCode, false);
  GoOffline();
  ASSERT_TRUE(GoOnline());
  ReadAll();
  PassTime(engine::TimeSpan::Minutes(1));
  ReadAll();
  EXPECT_EQ(EventSpendGemManager::Get().eventStatus, kEventOver);
  EXPECT_EQ(MailedEvents(), Events());
}

// Several days' spending reaches the server in one login and has to be sorted by the day on which
// it was done, not by the day of its arrival.
TEST_F(LiveEvents, WhatIsSpentUnheardCountsForTheRoundOfThatDay) {
  EventSpendGemManager& gems = EventSpendGemManager::Get();
  EventPurchaseManager& purchases = EventPurchaseManager::Get();
  ReadAll();
  PassTime(engine::TimeSpan::Days(5));
  GoOffline();
  CurrencyDataSystem::ChangeGem(-50, ConsumeGemPos::NONE);
  PassTime(engine::TimeSpan::Days(1));  // the last one for gems
  CurrencyDataSystem::ChangeGem(-50, ConsumeGemPos::NONE);
  gems.ClaimReward(0);
  PassTime(engine::TimeSpan::Days(4));  // the first one of the next round
  CurrencyDataSystem::ChangeGem(-70, ConsumeGemPos::NONE);
  ASSERT_TRUE(GoOnline());
  ReadAll();
  // The two times 50 gems and the claim belong to the round that ended after day 6. Day 5 + 1 + 4
  // = 10 begins the next one, where the 70 stand alone.
  EXPECT_EQ(std::pair(gems.counterGem, gems.rewardStatus[0]), std::pair(70, Status::NotMet));

  PassTime(engine::TimeSpan::Days(4));  // the first one of the next round for purchases
  server.Ignore(protocol::RequestPushBuyIAP::kCode);
  Report(protocol::RequestPushBuyIAP{"gem499"});
  ASSERT_TRUE(Settle());
  server.Ignore(protocol::RequestPushBuyIAP::kCode, false);
  GoOffline();
  ASSERT_TRUE(GoOnline());
  ReadAll();
  // The report was lost once and sent again after the login; it counts once, and for the round
  // that began on day 14.
  EXPECT_EQ(purchases.totalPurchase, 5);
  EXPECT_EQ(MailedEvents(), Events());
}

TEST_F(LiveEvents, TheServerHearsOfAnOfflinePurchaseBeforeItBeginsTheNextDay) {
  ReadAll();
  PassTime(engine::TimeSpan::Days(9));  // the last one for purchases
  GoOffline();
  Report(protocol::RequestPushBuyIAP{"gem499"});
  PassTime(engine::TimeSpan::Days(1));
  ASSERT_TRUE(GoOnline());
  ReadAll();
  // Had the server begun day 10 first, the round would have ended without this purchase and there
  // would be nothing to mail.
  EXPECT_EQ(MailedEvents(), Events{"event-purchase"});
}

TEST_F(LiveEvents, WhatAnOlderServerCountedInTheRunningRoundStillCounts) {
  const EventPurchaseManager& purchases = EventPurchaseManager::Get();
  ReadAll();
  // Writes the sum and the claimed rows straight into the account's record. The new purchase must
  // add to them, 5 + 5 = 10, and the next round must still start at 0.
  server.AsPlayer([](standin::Context& c) {
    engine::Json& record = c.account.features["purchaseEvent"];
    record["dollars"] = 5;
    record["claimed"].Add(0);
  });
  Report(protocol::RequestPushBuyIAP{"gem499"});
  ReadAll();
  EXPECT_EQ(purchases.totalPurchase, 10);
  EXPECT_EQ(purchases.eachStatus[0], Status::Claimed);
  PassTime(engine::TimeSpan::Days(14));
  ReadAll();
  EXPECT_EQ(purchases.totalPurchase, 0);
}

TEST_F(LiveEvents, AnEventThatShouldHaveEndedAgesAgoHasNoTimeLeft) {
  EventPurchaseManager& purchases = EventPurchaseManager::Get();
  // The smallest 64-bit number would overflow if the present time were subtracted from it, so the
  // time left has to stop at 0.
  purchases.Setup({.e = INT64_MIN});
  EXPECT_EQ(purchases.endTime, 0);
}

TEST_F(LiveEvents, ChristmasBeginsOnceAYearInItsSeasonAndLastsFourteenDaysForEveryone) {
  struct Later {
    int days, status, day;
  };
  // The days are steps from one entry to the next: 0, 13, 14, 329 and 330 days after the start.
  // The day index runs from 0 to 13 and keeps its 13 after the end.
  constexpr Later kJanuary5{0, kEventRunning, 0}, kJanuary18{13, kEventRunning, 13},
      kJanuary19{1, kEventOver, 13}, kNovember30{315, kEventOver, 13}, kDecember1{1, kEventRunning, 0};
  for (const Later& later : {kJanuary5, kJanuary18, kJanuary19, kNovember30, kDecember1}) {
    PassTime(engine::TimeSpan::Days(later.days));
    ReadAll();
    EXPECT_EQ(std::pair(Season().eventStatus, Season().day), std::pair(later.status, later.day));
  }
}

TEST_F(LiveEvents, GoldThatWasSpentOfflineCountsThoughMoreWasEarned) {
  constexpr int kSpendGold = 11;
  GoOffline();
  for (const int change : {900, -400, 700, -100, 50}) CurrencyDataSystem::ChangeGold(change);
  ASSERT_TRUE(GoOnline());
  ReadAll();
  // Spent are 400 + 100 = 500, while the balance grew by 1150. A report of the difference alone
  // would hide the spending.
  EXPECT_EQ(Season().questData.at(kSpendGold).c, 500);
}

TEST_F(LiveEvents, AClaimThatTheServerMissedIsNotOfferedAgain) {
  using enum EventUserLevelType;
  server.Give("Level", 12);
  ReadAll();
  EXPECT_EQ(EventUserLevelManager::Get().GetLevelIndex(), 2);
  // This claim must come to nothing: the line is still claimable at the end, and the server hears
  // of one claim in all, the free one made offline.
  EventUserLevelManager::Get().ClaimReward(Active999, 0);  // not bought
  GoOffline();
  EventUserLevelManager::Get().ClaimReward(Free, 1);
  Restart();
  ASSERT_TRUE(GoOnline());
  for (int reads = 0; reads < 2; ++reads) {
    ReadAll();
    EXPECT_EQ(EventUserLevelManager::Get().RewardStatus(Free)[1], Status::Claimed);
    EXPECT_EQ(server.Heard("e#").size(), 1u);
  }
  EXPECT_EQ(EventUserLevelManager::Get().RewardStatus(Active999)[0], Status::Claimable);
}

TEST_F(LiveEvents, SeasonalStepsCountOnceWhetherTheyAreLostOrCrossARead) {
  Report(protocol::EndCampMode{{.l = 1, .s = 1, .e = 300, .ke = 3000, .kb = 10}});
  ReadAll();
  const auto standing = [] {
    return std::tuple(Season().eventPoint, Season().exchangeData[6].c, Season().day,
                      Season().loginFreeReward[1]);
  };
  Season().ClaimQuest(2);
  // The read is sent while the quest's claim is still under way, so its reply may show the points
  // from before it.
  Season().Read();
  Season().ExchangeGift(6);
  ASSERT_TRUE(Settle());
  // An exchange of offer 6 costs 40 points, so the quest has paid 80, and 9 exchanges are left.
  EXPECT_EQ(standing(), std::tuple(40, 9, 0, Status::NotMet));

  GoOffline();
  Season().ClaimQuest(3);
  Season().ExchangeGift(6), Season().ExchangeGift(6);
  Season().UnlockDay();
  Season().ClaimFreeLogin(1);
  ASSERT_TRUE(GoOnline());
  Season().Read();
  for (int reads = 0; reads < 2; ++reads) {
    ReadAll();
    // Offline the points go from 40 to 40 + 80 - 2 * 40 = 40 and the exchanges from 9 to 7. The
    // second read shows that nothing is applied twice.
    EXPECT_EQ(standing(), std::tuple(40, 7, 1, Status::Claimed));
    EXPECT_EQ(std::pair(server.Heard("e5").size(), server.Heard("e6").size()), std::pair(3ul, 1ul));
  }
}

TEST_F(LiveEvents, SpendingAsksForTheSeasonsBadgeBeforeAnyScreenHasReadIt) {
  ASSERT_TRUE(Settle());
  const size_t before = server.Heard("e7").size();
  // Two rewards in one claim lead to one request for the badge, not to two.
  rewards::Claim({{RewardItem::Gem, 5}, {RewardItem::Gold, 5}}, ConsumeGemPos::NONE);
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Heard("e7").size(), before + 1);
}

TEST_F(LiveEvents, OnlyTheRunningSeasonsCoinsArePoints) {
  // The points are not reset between the seasons: the first pass counts the 3 pumpkin coins, the
  // second adds the 20 socks to them.
  for (const auto& [type, points] :
       {std::pair{HalloweenEventType::Hlw, 3}, {HalloweenEventType::Noel, 3 + 20}}) {
    Season().type = type;
    rewards::Claim({{RewardItem::PumpkinCoin, 3}, {RewardItem::NoelSock, 20}}, ConsumeGemPos::NONE);
    EXPECT_EQ(Season().eventPoint, points);
  }
}

TEST_F(LiveEvents, WhatIsDeliveredOfflineStaysAndTheLoginLineLastsForOneRound) {
  using shop::ShopID;
  GoOffline();
  for (const ShopID product : {ShopID::mainstage999, ShopID::reachlv1999, ShopID::signinevent999})
    Deliver(product);
  // An empty reply must not take back a tab that was bought here and that the server has yet to
  // hear of.
  EventMainStageManager::Get().Setup({});  // a reply from before the purchase, and without its lists
  EXPECT_TRUE(EventMainStageManager::Get().Active(PopUpMainStageTab::Tab2));
  EXPECT_FALSE(EventMainStageManager::Get().Active(PopUpMainStageTab::Tab1));
  ASSERT_TRUE(GoOnline());
  PassTime(engine::TimeSpan::Days(3));
  ReadAll();
  EXPECT_TRUE(Await(Ask(protocol::GetEventUserLevel{}))->p2);
  // Three days on, days 0 to 3 are open. Unlocking one more day makes number 4 claimable too.
  EXPECT_EQ(Season().loginPaidReward.Count(Status::Claimable), 4);

  Season().ClaimPaidLogin(0);
  Season().UnlockDay();
  ReadAll();
  EXPECT_EQ(std::tuple(Season().day, Season().loginPaidReward[0], Season().loginPaidReward[4]),
            std::tuple(4, Status::Claimed, Status::Claimable));
  EXPECT_EQ(server.Number("crystal"), 4900);

  PassTime(engine::TimeSpan::Days(330));  // the next Christmas
  ReadAll();
  EXPECT_FALSE(Season().active);
  EXPECT_EQ(server.Heard("e2").size(), 1u);
}

TEST_F(LiveEvents, ChristmasKeepsItsFirstDayOnAFlightWest) {
  ReadAll();
  PassTime(engine::TimeSpan::Days(-1));
  ReadAll();
  // A day before the first one would give the index -1; it stays at 0 and its gift stays open.
  EXPECT_EQ(std::pair(Season().day, Season().loginFreeReward[0]), std::pair(0, Status::Claimable));
}

TEST_F(LiveEvents, GivenSocksCountOnceWhenEverTheServerHearsOfThem) {
  EXPECT_EQ(VelmOther::GetAssetInt("e1", 0), 1);
  ReadAll();
  Season().Read();  // it crosses their report
  rewards::Claim({{RewardItem::NoelSock, 550}}, ConsumeGemPos::NONE);
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Season().eventPoint, 550);
  GoOffline();
  rewards::Claim({{RewardItem::NoelSock, 100}}, ConsumeGemPos::NONE);
  ASSERT_TRUE(GoOnline());
  rewards::Claim({{RewardItem::NoelSock, 7}}, ConsumeGemPos::NONE);  // of a battle
  ReadAll();
  ReadAll();
  // The 657 are 550 + 100 + 7: one gain that crossed a read, one made offline and one right after
  // the login.
  EXPECT_EQ(std::pair(Season().eventPoint, Season().pointCounterInOneDay), std::pair(657, 53));

  // A report that is lost goes out again after the next login, and no other.
  server.Ignore("e8");
  rewards::Claim({{RewardItem::NoelSock, 9}}, ConsumeGemPos::NONE);
  ASSERT_TRUE(Settle());
  server.Ignore("e8", false);
  Season().ExchangeGift(6);
  for (int logins = 0; logins < 3; ++logins) {
    ReadAll();
    EXPECT_EQ(Season().eventPoint, 657 + 9 - 40);
    GoOffline();
    ASSERT_TRUE(GoOnline());
  }
  // Ignored messages are counted as heard too: the four gains of 550, 100, 7 and 9, and the 9 once
  // more. The later logins add none.
  EXPECT_EQ(server.Heard("e8").size(), 5u);
}

TEST_F(LiveEvents, SocksGainedOfflineComeOnTopOfThoseFromAnotherPhone) {
  ReadAll();
  GoOffline();
  rewards::Claim({{RewardItem::NoelSock, 20}}, ConsumeGemPos::NONE);
  server.AsPlayer([](standin::Context& c) { c.account.features["seasonal"]["christmas"]["points"] = 300; });
  const engine::Outcome kept = AccountData::Now().Keep();
  // The 20 socks exist on the phone alone, so they must be saved before the restart.
  ASSERT_TRUE(TickUntil([&] { return kept.Ended(); }));
  Restart();
  server.Behave({.seconds = 1});
  ASSERT_TRUE(GoOnline());
  ReadAll();
  ReadAll();
  // The 300 from the other phone plus the 20 from this one. The second read must neither add the
  // 20 again nor replace them.
  EXPECT_EQ(Season().eventPoint, 320);
}

TEST_F(LiveEvents, TheSeasonsBadgeIsRightAfterALoginAndAfterTheLastClaim) {
  Report(protocol::EndCampMode{{.l = 1, .s = 1, .e = 300, .ke = 3000}});
  ReadAll();
  // Switches the badge off on the phone, so that the login has to bring it back.
  Season().ChangeNotiData(false);
  GoOffline();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_TRUE(Season().haveNoti);
  Season().ClaimFreeLogin(0);
  ASSERT_TRUE(Settle());
  EXPECT_TRUE(Season().haveNoti) << "missions are due";
  for (const int mission : {1, 2, 3, 6}) Season().ClaimQuest(mission);
  ASSERT_TRUE(Settle());
  EXPECT_FALSE(Season().haveNoti);
}

TEST_F(LiveEvents, BothSeasonsPayMissionsAndTradeWithinTheirLimits) {
  Report(protocol::EndCampMode{{.l = 1, .s = 1, .e = 300, .ke = 3000, .kb = 10}});
  for (const HalloweenEventType type : {HalloweenEventType::Hlw, HalloweenEventType::Noel}) {
    Season().type = type;
    ReadAll();
    Season().ChangeNotiData(false);
    ships::ChestManager::Get().onChestRevealed.Raise();
    // Mission 2 is claimed twice but paid once; the four different missions make 240 points.
    for (const int mission : {2, 2, 3, 6, 1}) Season().ClaimQuest(mission);
    EXPECT_EQ(Season().eventPoint, 240);
    for (const int offer : {0, 4, 4, 4}) Season().ExchangeGift(offer);
    ReadAll();
    EXPECT_TRUE(Season().haveNoti);
    // The trades together take 200 of the 240 points, however often offer 4 is asked for.
    EXPECT_EQ(std::pair(Season().eventPoint, Season().exchangeData[4].c), std::pair(40, 1));
  }
  EXPECT_EQ(server.Heard("d(").size(), 2u);
}

}  // namespace
}  // namespace game::liveops
