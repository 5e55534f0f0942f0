// A shop whose crates come with the server's reply, on a line that breaks at every moment: price and crate
// move together or not at all.
#include "game/net/session/orders.h"
#include "engine/value/log.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask_until_told.h"
#include "protocol/messages/reports.h"
#include "protocol/messages/session.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

namespace orders_test {

using namespace game;
using DataManager::GetDataInt;

// --- The protocol: the same order, with an id and without one ---
struct Crate {
  int number = 0;
  FIELDS(number);
};
// Differs from BuyCrateOnce in having no id. When its request is lost it is given up, while the
// one with an id is still carried out after the next login.
struct BuyCrate {
  int size = 0;
  REQUEST("o1", protocol::kFlat, Crate, size);
};
struct BuyCrateOnce {
  int size = 0;
  REQUEST("o2", protocol::kDataId, Crate, size);
};
struct TakePrize {
  int size = 0;
  REQUEST("o3", protocol::kFlat, Crate, size);
};
struct CountCrates {
  REQUEST("o4", protocol::kFlat, Crate);
};
struct MarkPrize {
  int prize = 0;
  static constexpr bool kIsListed = true;
  REPORT("o5", protocol::kData, prize);
};
struct Marks {
  std::vector<int> prizes;
  FIELDS(prizes);
};
struct ListMarks {
  REQUEST("o6", protocol::kFlat, Marks);
};

// --- The stand-in ---
struct Cellar {
  int crates = 0;
  std::vector<int> marks;
  KEPT("cellar", crates, marks);
};
template <class Message>
struct SellsCrates {
  // Size 0 is how the tests get a refusal. The count rises by one whatever the size, and the reply
  // holds the new total: after 3 crates it says 4.
  standin::Answer<Message> sell{[](standin::Context& c, const Message& asked) {
    standin::Require(asked.size > 0);
    return Crate{++c.Kept<Cellar>().crates};
  }};
};
const SellsCrates<BuyCrate> crates;
const SellsCrates<BuyCrateOnce> cratesOnce;
const SellsCrates<TakePrize> prizes;
const standin::Answer<CountCrates> count([](standin::Context& c, const auto&) {
  return Crate{c.Kept<Cellar>().crates};
});
const standin::Answer<MarkPrize> mark([](standin::Context& c, const MarkPrize& told) {
  c.Kept<Cellar>().marks.push_back(told.prize);
});
const standin::Answer<ListMarks> listMarks([](standin::Context& c, const auto&) {
  return Marks{c.Kept<Cellar>().marks};
});

// --- The game ---
engine::Scoped<int> cratesSeen(engine::Scope::Account);
const OnReply<CountCrates> counted([](const auto&, const Crate& now) { *cratesSeen = now.number; });
const OnReply<ListMarks> marksRead([](const auto&, const Marks& told) {
  // True means that a report is dealt with. A report of round 1 is so at once, and others are when
  // the server's list holds their prize.
  Unlisted<MarkPrize>([&](const MarkPrize& mark, int64_t round) {
    return round == 1 || std::ranges::count(told.prizes, mark.prize) > 0;
  });
});
const ReadIfUnlisted<MarkPrize> unlistedMarks([] { AskUntilTold(ListMarks{}); });

engine::Outcome ReadCrates() { return Ask(CountCrates{}); }
// The trace notes the last count seen, and read asks for it anew, so an order whose reply is lost
// can be judged by the difference: 4 noted and 5 read means one was carried out. As done adds the
// size asked for while the server adds one, both sides agree for size 1 only.
template <class Message>
OrderKind<Message> KindFor(const char* name, OrderFor what = OrderFor::Purchase) {
  return {name,
          {.what = what,
           .done = [](const auto& order) { DataManager::SendChangeDataAsync("crates", order.asked.size); },
           .trace = [](const Message&) { return Json(*cratesSeen); },
           .read = &ReadCrates}};
}
const OrderKind<BuyCrate> buy = KindFor<BuyCrate>("crate");
const OrderKind<BuyCrateOnce> buyOnce = KindFor<BuyCrateOnce>("crateOnce");
const OrderKind<TakePrize> take = KindFor<TakePrize>("prize", OrderFor::Claim);

// Handed to Place, which runs it before it returns when the order can go: the gold drops from 50
// to 20 before any reply.
void Pay() { DataManager::SendChangeDataAsync("gold", -30); }

// The order matters: BuyingOn mutes the reply for whatever stands after ReplyTwice, and for
// ReplyLost.
enum class Mishap { None, RequestLost, ReplyLost, ReplyTwice, LineBreaks, Killed };
ENUM_NAMES(Mishap, None, RequestLost, ReplyLost, ReplyTwice, LineBreaks, Killed);

struct Buying : OnlineTest, engine::Referable {
  void SetUp() override {
    Orders::GivenUp().Add(this, [this] { ++givenUp; });
    ASSERT_TRUE(GoOnline());
    // Enough for one crate at 30 but not for two.
    server.Give("gold", 50);
    ASSERT_TRUE(Settle());
  }
  // Such requests are carried out, but their replies are lost.
  void Mute(const std::string& muted) {
    // Replaces the guide set before, so one code is muted at a time. The name is copied because
    // the server calls the lambda after Mute has returned.
    server.Guide([muted](const std::string& code) { return standin::Passage{.isAnswered = code != muted}; });
  }
  bool IsHeard(const char* code) {
    return TickUntil([&] { return !server.Heard(code).empty(); });
  }
  // Compares both sides, so a price without its crate shows up as well as a crate without its
  // price. One crate bought leaves 20 gold, none leaves 50.
  void Expect(int bought, const std::string& when) {
    EXPECT_EQ(server.Kept<Cellar>().crates, bought) << when;
    EXPECT_EQ(GetDataInt("crates"), bought) << when;
    EXPECT_EQ(GetDataInt("gold"), 50 - 30 * bought) << when;
    EXPECT_EQ(server.Number("gold"), 50 - 30 * bought) << when;
  }

  int givenUp = 0;  // what the player was told
};

// An order with or without an id, the mishap, and whether the server keeps its replies: 2 * 6 * 2
// = 24 runs.
struct BuyingOn : Buying, testing::WithParamInterface<std::tuple<bool, Mishap, bool>> {};

TEST_P(BuyingOn, MovesPriceAndGoodsTogetherOrNotAtAll) {
  const auto [hasId, mishap, keepsReplies] = GetParam();
  const char* code = hasId ? "o2" : "o1";
  server.KeepReplies(keepsReplies);
  if (mishap == Mishap::RequestLost) server.Ignore(code);
  if (mishap == Mishap::ReplyTwice) server.Behave({.twice = 1});
  if (mishap > Mishap::ReplyTwice || mishap == Mishap::ReplyLost) Mute(code);

  // The two orders return different types, so both branches are cast to void.
  hasId ? void(buyOnce.Place({.size = 1}, {}, &Pay)) : void(buy.Place({.size = 1}, {}, &Pay));
  EXPECT_EQ(GetDataInt("gold"), 20);
  EXPECT_FALSE(CurrencyDataSystem::CheckEnoughCurrency(RewardItem::Gold, -30)) << "for a second order";
  ASSERT_TRUE(IsHeard(code));
  if (mishap == Mishap::LineBreaks) GoOffline();
  if (mishap == Mishap::Killed) Kill();
  // While the fate of the order is unknown the price stays paid, as the crate may already have
  // been handed out.
  if (mishap != Mishap::None && mishap != Mishap::ReplyTwice) EXPECT_EQ(GetDataInt("gold"), 20);
  // These two mishaps leave the line up, so it is cut here and the next login has to settle the
  // order.
  if (mishap == Mishap::RequestLost || mishap == Mishap::ReplyLost) GoOffline();
  server.Ignore(code, false), server.Guide({});
  ASSERT_TRUE(GoOnline() && Settle());
  // Only a lost request without an id ends in no purchase. The player is then told once and has
  // the 30 gold back.
  const bool isBought = mishap != Mishap::RequestLost || hasId;
  Expect(isBought, engine::NameOf(mishap));
  EXPECT_EQ(givenUp, isBought ? 0 : 1);
}
INSTANTIATE_TEST_SUITE_P(All, BuyingOn,
                         testing::Combine(testing::Bool(),
                                          testing::Values(Mishap::None, Mishap::RequestLost,
                                                          Mishap::ReplyLost, Mishap::ReplyTwice,
                                                          Mishap::LineBreaks, Mishap::Killed),
                                          testing::Bool()));

TEST_F(Buying, ARefusalGivesThePriceBack) {
  const engine::LogCapture log;
  const auto refused = buy.Place({.size = 0}, {}, &Pay);
  EXPECT_EQ(GetDataInt("gold"), 20);
  EXPECT_EQ(Await(refused).End(), RequestEnd::Refused);
  ASSERT_TRUE(Settle());
  Expect(0, "refused");
  EXPECT_EQ(givenUp, 0) << "whoever waits tells it himself";
  GoOffline();
  // Without a line a purchase is closed at once and the gold stays at 50, whereas a claim such as
  // take is held until the next login.
  EXPECT_EQ(buy.Place({.size = 1}, {}, &Pay).End(), RequestEnd::Closed);
  EXPECT_EQ(GetDataInt("gold"), 50);
}

TEST_F(Buying, WhateverWasAskedForInVainIsTold) {
  server.Ignore("o1");
  // Nobody waits for this outcome and there is no price to return, so the notice is the only sign
  // of the failure.
  buy.Place({.size = 1});  // for no money
  ASSERT_TRUE(IsHeard("o1"));
  GoOffline();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(givenUp, 1);
}

TEST_F(Buying, AButtonThatIsPressedAgainDoesNotPayTwice) {
  // Give sets the amount. After the first price 60 is left, enough for another crate, so the
  // second press is not stopped for lack of gold.
  server.Give("gold", 90);
  ASSERT_TRUE(Settle());
  Mute("o1");
  int shownGold = 0, waits = 0;
  CurrencyDataSystem::OnCurrencyChange().Add(this, [&] { shownGold = GetDataInt("gold"); });
  // Adds 1 when the waiting sign goes on and 0 when it goes off.
  WebSocketManager::Get().waiting.Add(this, [&](bool on) { waits += on; });
  EXPECT_EQ(Await(buy.Place({.size = 1}, {}, &Pay)).End(), RequestEnd::TimedOut);
  EXPECT_EQ(shownGold, 60) << "on an open screen";
  EXPECT_EQ(waits, 1);
  // The same order is still open, so this press is closed without a second price. One of another
  // size gets NotYet instead.
  EXPECT_EQ(buy.Place({.size = 1}, {}, &Pay).End(), RequestEnd::Closed);
  EXPECT_EQ(waits, 2) << "the touch was heard";
  EXPECT_EQ(GetDataInt("gold"), 60);
  EXPECT_EQ(buy.Place({.size = 2}, {}, &Pay).End(), RequestEnd::NotYet) << "another one";
}

TEST_F(Buying, AValueIsSetByItsOwnReplyAndNotByACopyOfAnother) {
  // The server leaves these requests alone, so the replies below are the only ones they get.
  server.Ignore("u");
  DataManager::SendSetDataAsync("look", 3);
  DataManager::SendSetDataSync("level", 2);
  ASSERT_TRUE(TickUntil([&] { return server.Heard("u").size() == 2; }));
  // Builds a reply from the request that holds the key: it echoes the data, puts the request's tId
  // into it and adds the status. Calling it again for one key makes a copy of the same reply.
  const auto answer = [&](const std::string& key, const std::string& status) {
    for (const std::string& frame : server.Heard("u")) {
      Json asked = Json::Parse(frame), told = asked.At("d");
      if (!told.Find(key)) continue;
      told["tId"] = asked.At("tId");
      server.SayToPlayer(R"({"c":"u","t":"","s":)" + status + R"(,"d":)" + told.Write() + "}");
    }
    game->Run(30);
  };
  const Refusals expected;
  // Three replies to one request, the last with another status, may settle that request only. The
  // order for level has to stay open.
  for (const char* status : {"0", "0", "6"}) answer("look", status);
  EXPECT_EQ(AccountData::Now().changes.orders.size(), 1);
  answer("level", "0");
  EXPECT_TRUE(TickUntil([] { return AccountData::Now().changes.orders.empty(); }));
  EXPECT_EQ(GetDataInt("level"), 2);
}

// The price becomes due only now, so it is still to be paid when the first gain has arrived.
TEST_F(Buying, APriceThatIsDueLateHidesNoGain) {
  server.Guide([](const std::string&) { return standin::Passage{.isAnswered = false}; });
  buyOnce.Place({.size = 1}, {}, &Pay);
  DataManager::SendChangeDataAsync("gold", 40);
  // The server counts 50 + 40 and not yet the price, since the purchase has had no reply.
  ASSERT_TRUE(TickUntil([&] { return server.Number("gold") == 90; }));
  DataManager::SendChangeDataAsync("gold", 100);
  GoOffline();
  server.Guide({}), server.Ignore("s");
  ASSERT_TRUE(GoOnline());
  // 50 - 30 + 40 + 100 = 160. The price and the second gain are still missing from the server's
  // 90, and the game has to keep both in its own sum.
  EXPECT_EQ(GetDataInt("gold"), 160) << "though the server does not tell what its 90 hold";
  server.Ignore("s", false);
  GoOffline();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(GetDataInt("gold"), 160);
  EXPECT_EQ(server.Number("gold"), 160);
}

TEST_F(Buying, APrizeThatWasWonOfflineComesOnceThoughTheFirstReplyIsLost) {
  GoOffline();
  take.Place({.size = 1});
  Mute("o3");
  ASSERT_TRUE(GoOnline() && IsHeard("o3"));
  // The claim has been carried out but its reply is lost, so the restarted game has just what was
  // saved to go by. Sending it afresh as a new claim would give two crates.
  Restart();
  server.Guide({});
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(server.Kept<Cellar>().crates, 1);
  EXPECT_EQ(GetDataInt("crates"), 1);
}

TEST_F(Buying, WhatTheServerDidNotTakeForAWhileArrivesWithoutANewLogin) {
  for (const char* code : {"o2", "o3"}) server.Ignore(code);
  buyOnce.Place({.size = 1}, {}, &Pay);
  take.Place({.size = 1});
  // Run counts ticks, 60 to a second, so this is a minute in which neither order gets through.
  game->Run(60 * 60);
  for (const char* code : {"o2", "o3"}) server.Ignore(code, false);
  game->Run(60 * 60);
  EXPECT_TRUE(AccountData::Now().changes.orders.empty());
  // One crate from each order, and no login in between that could have sent them again.
  EXPECT_EQ(GetDataInt("crates"), 2);
}

TEST_F(Buying, APrizeThatTheServerDidNotTakeIsNotMistakenForAPurchaseMadeMeanwhile) {
  for (const int seconds : {5, 25}) {  // into the prize's rest; the second purchase is still open at its end
    const int before = GetDataInt("crates");
    // Brings the count up to date, so that the prize starts from a fresh trace.
    ASSERT_TRUE(Await(Ask(CountCrates{})));
    server.Ignore("o3");
    take.Place({.size = 1});
    game->Run(60 * (32 + seconds));
    Mute("o1");
    // This purchase raises the count while its own reply is lost. If the rise from 0 to 1 were
    // taken for the prize, the prize would not be sent again and the count would stop at 1 instead
    // of 2.
    buy.Place({.size = 1});
    game->Run(60 * 15);
    server.Ignore("o3", false);
    game->Run(60 * 60);
    server.Guide({});
    EXPECT_TRUE(AccountData::Now().changes.orders.empty());
    EXPECT_EQ(server.Kept<Cellar>().crates, before + 2) << seconds;
    EXPECT_EQ(GetDataInt("crates"), before + 2) << seconds;
  }
}

TEST_F(Buying, APrizeWhoseFateCannotBeReadIsNotMistakenForAPurchaseMadeMeanwhile) {
  // With the count unreadable too, the game cannot find out whether the prize was given.
  for (const char* code : {"o3", "o4"}) server.Ignore(code);
  take.Place({.size = 1});
  game->Run(60 * 45);
  Mute("o1");
  buy.Place({.size = 1}, {}, &Pay);
  game->Run(60 * 15);
  for (const char* code : {"o3", "o4"}) server.Ignore(code, false);
  game->Run(60 * 60);
  EXPECT_TRUE(AccountData::Now().changes.orders.empty());
  // The purchase may go through or be given up, and both are right as long as price and crate
  // agree: 20 gold goes with two crates, 50 gold with one.
  const bool isBought = GetDataInt("gold") == 20;
  EXPECT_EQ(server.Kept<Cellar>().crates, 1 + isBought);
  EXPECT_EQ(GetDataInt("crates"), 1 + isBought);
}

TEST_F(Buying, APurchaseWaitsForOneTryOfAnEarlierPrizeAtMost) {
  server.Ignore("o3");
  take.Place({.size = 1});
  game->Run(60 * 9);
  // The prize is still ignored here, so the purchase succeeds only if it stops waiting for it.
  EXPECT_TRUE(Await(buy.Place({.size = 1}, {}, &Pay)));
}

TEST_F(Buying, APurchaseThatCannotGoDoesNotKeepItsPrice) {
  server.Give("gold", 90);
  for (const char* code : {"o1", "o4"}) server.Ignore(code);
  buy.Place({.size = 1}, {}, &Pay);
  buy.Place({.size = 2}, {}, &Pay);
  // Both prices are taken at once: 90 - 30 - 30.
  EXPECT_EQ(GetDataInt("gold"), 30);
  game->Run(60 * 12);
  // The second was not sent, so its 30 comes back. The first was sent and its count cannot be
  // read, so its price stays taken.
  EXPECT_EQ(GetDataInt("gold"), 60) << "the first may have been made";
  EXPECT_EQ(givenUp, 1);
}

TEST_F(Buying, AReportIsRepeatedUntilAReadListsItThoughNoScreenAsksForThat) {
  server.Ignore("o5");
  for (const int prize : {4, 5}) Report(MarkPrize{prize});
  // Sent with round 1, which the predicate in marksRead drops at the first read although no list
  // names it.
  Report(MarkPrize{6}, 1);
  ASSERT_TRUE(Settle());
  Restart();
  server.Ignore("o5", false);
  // Makes the server list prize 4 alone. The read at login then clears 4 as listed and 6 for its
  // round, which leaves 5.
  server.AsPlayer([](standin::Context& c) { c.Kept<Cellar>().marks = {4}; });
  ASSERT_TRUE(GoOnline());
  const auto unlisted = Unlisted<MarkPrize>();
  ASSERT_EQ(unlisted.size(), 1u);
  EXPECT_EQ(unlisted[0].prize, 5);
  ASSERT_TRUE(Settle());
  // Prize 5 was repeated and 4 was not, or it would stand here twice.
  EXPECT_EQ(server.Kept<Cellar>().marks, (std::vector{4, 5}));
  // The repeated report is cleared by the next read that lists it, so another login is needed.
  GoOffline();
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(AccountData::Now().changes.reports.empty());
}

TEST_F(Buying, AReportWithAnIdGoesOutOnceMore) {
  GoOffline();
  Report(protocol::UpgradeShip{2});
  for (int login = 0; login < 3; ++login) {
    ASSERT_TRUE(GoOnline() && Settle());
    GoOffline();
  }
  // Three logins, but two sendings: the first one and a single repeat.
  EXPECT_EQ(server.Heard("as4").size(), 2u);
}

TEST_F(Buying, AReportWithAnIdGoesOutUntilALoginHasSucceeded) {
  std::atomic<int> lost = 0;
  server.Guide([&](const std::string& code) {
    lost += code == "as4";
    // Nothing arrives, the login included, so no line in the loop below counts as a successful
    // login.
    return standin::Passage{.arrives = false};
  });
  Report(protocol::UpgradeShip{2});
  for (int line = 1; line <= 3; ++line) {
    ASSERT_TRUE(TickUntil([&] { return lost == line; }));
    GoOffline();
    // GoOnline would wait for a login that cannot succeed here, so the network is switched back
    // and the login started by hand.
    static_cast<engine::DesktopDevice&>(engine::Device::Get()).SetReach(engine::Reach::Carrier);
    Login::Get().Again();
  }
  server.Guide({});
  ASSERT_TRUE(GoOnline() && Settle());
  // The three lost sendings never reached the server, so it has heard just the one after the login
  // that worked.
  EXPECT_EQ(server.Heard("as4").size(), 1u);
}

TEST_F(Buying, WhoeverClaimsFasterThanTheDiskWritesIsHeardMeanwhile) {
  for (int prize = 1; prize <= 60; ++prize) {
    Report(MarkPrize{prize});
    DataManager::SendChangeDataAsync("gold", 1);
    // Two ticks are too short to settle, so new changes keep coming for 120 ticks. The checks
    // below ask that something got through meanwhile, not everything.
    game->Run(2);
  }
  EXPECT_FALSE(server.Kept<Cellar>().marks.empty());
  EXPECT_GT(server.Number("gold"), 50);
}

TEST_F(Buying, OnAFullDiskTheGameIsOfflineAndNothingGoesOutUntilThereIsRoom) {
  // Optional, so that the disk can be given room again in the middle of the test.
  std::optional<FullDisk> full(std::in_place);
  const engine::LogCapture log;
  int told = 0;
  Login::Get().told.Add(this, [&](const LoginNews& news) { told += news.kind == LoginNews::Kind::NoRoom; });
  Pay();
  Report(MarkPrize{1});
  take.Place({.size = 1});
  const auto early = buyOnce.Place({.size = 1});  // before the game has noticed
  // Ended for the caller, yet the order itself is kept: it is one of the two crates that arrive
  // once there is room.
  ASSERT_TRUE(TickUntil([&] { return !Login::Get().IsOnline() && early.Ended(); }));
  EXPECT_EQ(buyOnce.Place({.size = 1}).End(), RequestEnd::Closed);
  EXPECT_EQ(told, 1);
  Login::Get().SetupWSConnect();
  game->Run(15 * 60);
  EXPECT_FALSE(Login::Get().IsOnline());
  EXPECT_EQ(server.Number("gold"), 50);
  EXPECT_EQ(server.Kept<Cellar>().crates, 0);
  EXPECT_TRUE(server.Kept<Cellar>().marks.empty());

  full.reset();
  engine::Files::Get().Finish();
  // One price of 30 was paid. The two crates are the prize and the early purchase; the order that
  // was closed at once adds none.
  ASSERT_TRUE(TickUntil([&] { return server.Number("gold") == 20 && server.Kept<Cellar>().crates == 2; }));
  EXPECT_EQ(server.Kept<Cellar>().marks, std::vector{1});
}

TEST_F(Buying, WhereOnlySmallFilesStillFitALoginSendsNothingThatIsNotSaved) {
  // With 8000 characters the account no longer fits within the 6000 given to FullDisk below, while
  // smaller files do.
  DataManager::SendSetDataStringAsync("look", std::string(8000, 'x'));
  ASSERT_TRUE(Settle());
  const FullDisk nearly(6000);
  const engine::LogCapture log;
  Report(MarkPrize{1});
  ASSERT_TRUE(TickUntil([] { return engine::Files::Get().IsStuck(); }));
  AccountData::Now().ItemsChanged();
  game->Run(5 * 60);
  EXPECT_TRUE(server.Kept<Cellar>().marks.empty());
}

TEST_F(Buying, AnAccountIsNotOnTheDiskWhileOnlyItsItemsFit) {
  DataManager::SendSetDataStringAsync("look", std::string(8000, 'x'));
  const FullDisk nearly(6000);
  const engine::LogCapture log;
  AccountData& data = AccountData::Now();
  data.Keep();
  data.ItemsChanged();
  std::optional<engine::Outcome> write;
  // The same variable goes into both calls, so the second one asks about the write that the first
  // one began.
  data.IsOnDisk(write);
  game->Run(60);
  EXPECT_FALSE(data.IsOnDisk(write));
}

TEST_F(Buying, ALogOutWaitsForNothingThatAFullDiskHoldsUpWhichIsToldOnceThereIsRoom) {
  std::optional<FullDisk> full(std::in_place);
  const engine::LogCapture log;
  Report(MarkPrize{1});
  ASSERT_TRUE(TickUntil([] { return engine::Files::Get().IsStuck(); }));
  const double start = engine::Time().realTime;
  Login::Get().CreateForceLogout();
  ASSERT_TRUE(TickUntil([] { return Login::Get().Type() == LoginType::None; }));
  // The report still cannot be written at this point, and waiting for it would hold the player in
  // the old account.
  EXPECT_LT(engine::Time().realTime - start, 3);
  Login::Get().AsGuest();
  game->Run(5 * 60);
  full.reset();
  engine::Files::Get().Finish();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  EXPECT_TRUE(TickUntil([&] { return !server.Kept<Cellar>().marks.empty(); }));
}

// --- Progress that was made in two places ---

TEST_F(Buying, WhatOnlyRisesKeepsTheHigherValue) {
  GoOffline();
  DataManager::SendSetDataAsync(Numbers{{"Level", 3}, {"Exp", 40}});
  DataManager::SendSetDataAsync("pL7", 1);
  DataManager::SendSetDataAsync("pL8", 2);
  DataManager::SendSetDataAsync("hat", 1);
  // Changes the account on the server directly, as play on another device would.
  server.AsPlayer([](standin::Context& c) {
    for (const auto& [key, value] : {std::pair{"Level", 15}, {"Exp", 7}, {"pL7", 3}, {"pL8", 1}, {"hat", 9}})
      c.account.numbers[key] = value;
  });
  Restart();
  ASSERT_TRUE(GoOnline() && Settle());
  // Level, pL7 and pL8 take the higher side. Exp goes with the level it belongs to, so 7 comes
  // with level 15 although 40 is more. The plain value hat keeps what was set here.
  for (const auto& [key, value] : {std::pair{"Level", 15}, {"Exp", 7}, {"pL7", 3}, {"pL8", 2}, {"hat", 1}}) {
    EXPECT_EQ(GetDataInt(key), value) << key;
    EXPECT_EQ(server.Number(key), value) << key;
  }
}

TEST_F(Buying, WhatIsOwnedAddsUp) {
  // A list keeps its own order and gets the new entries at its end. A dictionary takes the union
  // of its keys with the higher value for each, so key 11 keeps 90 over 70. A text that cannot be
  // read leaves this side as it is, and hat is not merged at all.
  const struct {
    const char *key, *here, *elsewhere, *both;
  } cases[] = {{"DWO", "3 1", "3 2 4", "3 1 2 4"},  // wings
               {"CED1", R"({"DataDict":{"10":50,"11":90}})", R"({"DataDict":{"11":70,"12":100}})",
                R"({"DataDict":{"10":50,"11":90,"12":100}})"},  // how far stages were cleared
               {"CED2", R"({"DataDict":{"20":50}})", "odd", R"({"DataDict":{"20":50}})"},
               {"hat", "red", "blue", "red"}};
  GoOffline();
  DataManager::SendSetDataAsync("DRP1", 4);  // parts of a drone
  for (const auto& c : cases) DataManager::SendSetDataStringAsync(c.key, c.here);
  server.AsPlayer([&](standin::Context& x) {
    x.account.numbers["DRP1"] = 3;
    for (const auto& c : cases) x.account.texts[c.key] = c.elsewhere;
  });
  ASSERT_TRUE(GoOnline() && Settle());
  // Parts are counted together, 4 here and 3 elsewhere, although they were written with a set and
  // not a change.
  EXPECT_EQ(server.Number("DRP1"), 7);
  for (const auto& c : cases) {
    EXPECT_EQ(DataManager::GetDataString(c.key), c.both);
    server.AsPlayer([&](standin::Context& x) { EXPECT_EQ(x.account.texts[c.key], c.both); });
  }
}

TEST_F(Buying, WhoeverWentOnElsewhereFindsItHereAfterAShortBreak) {
  // Asked once here and not again below, so the new count after the break has to come from the
  // game repeating the question itself.
  AskUntilTold(CountCrates{});
  ASSERT_TRUE(GoOnline() && Settle());
  GoOffline();
  server.AsPlayer([](standin::Context& c) {
    c.account.numbers["pL7"] = 3;
    c.Kept<Cellar>().crates = 4;
  });
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(GetDataInt("pL7"), 3);
  EXPECT_EQ(*cratesSeen, 4) << "what a screen has read before";
}

TEST_F(Buying, WhatIsSpentOfAValueThatWasSetComesAfterIt) {
  GoOffline();
  DataManager::SendSetDataAsync("energy", 100);
  DataManager::SendChangeDataAsync("energy", -5);
  ASSERT_TRUE(GoOnline() && Settle());
  // 100 - 5. Were the change applied before the set, the 5 would be lost and 100 would remain.
  EXPECT_EQ(server.Number("energy"), 95);
  EXPECT_EQ(GetDataInt("energy"), 95);
}

}  // namespace orders_test
