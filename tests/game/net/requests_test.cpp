// A request from its start to each of its ends, with a feature of its own on both sides: a chest that the
// server fills and the game pays for.
#include "engine/value/log.h"
#include "game/net/session/home_reads.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/chat.h"
#include "standin/server/messages/home.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

namespace requests_test {

using namespace game;
using protocol::Status;

// --- The protocol ---
struct Prize {
  int serial = 0;
  std::optional<int> price = {};
  FIELDS(serial, price);
};
struct OpenChest {
  int price = 0;
  REQUEST("t1", protocol::kFlat, Prize, price);
  // A prize with a price answers only the request that pays it; without one it fits every request.
  // So {"serial":1,"price":6} passes over OpenChest{5} and goes to OpenChest{6}.
  bool AnsweredBy(const Prize& prize) const { return prize.price.value_or(price) == price; }
};
struct PrizeGiven {
  PUSH("t2", Prize);
};

// --- The stand-in ---
struct Chests {
  int opened = 0;
  KEPT("chests", opened);
};
const standin::Answer<OpenChest> open([](standin::Context& c, const OpenChest& asked) {
  // Counted before the price is checked, so a refused request has already changed something that
  // must be undone.
  const Prize prize{++c.Kept<Chests>().opened};
  standin::Require(asked.price > 0);
  return prize;
});
const standin::Section count("chests", [](standin::Context& c) { return c.Kept<Chests>().opened; });

// --- The game ---
engine::Scoped<std::string> story(engine::Scope::Account);
const OnReply<OpenChest> pay([](const OpenChest& asked, const Prize& prize) {
  *story += std::to_string(prize.serial) + " for " + std::to_string(asked.price) + ";";
});
const OnPush<PrizeGiven> take([](const Prize& prize) {
  *story += "given " + std::to_string(prize.serial) + ";";
});
// Sets the story where the other handlers add to it: what the server says at a login replaces what
// earlier replies told. No chests gives an empty story.
const OnSection<int> know("chests",
                          [](int opened) { *story = opened ? "had " + std::to_string(opened) + ";" : ""; });

// Leaves "prize 1" in shown, or the name of the end, such as "TimedOut". shown is written only
// after the wait, so it must outlive the routine.
engine::Routine Buy(int price, std::string* shown) {
  const auto prize = co_await Ask(OpenChest{price}, Overlay::Shown);
  *shown = prize ? "prize " + std::to_string(prize->serial) : engine::NameOf(prize.End());
}

struct Asking : OnlineTest, engine::Referable {
  void SetUp() override {
    ASSERT_TRUE(GoOnline());
    WebSocketManager::Get().waiting.Add(this, [this](bool on) { overlay = on; });
  }
  // Time passes in the game, with the pings that keep the session alive.
  void Wait(int seconds) {
    // 60 frames make a second. The read after them goes to the server and back, so real replies
    // flow between the game's seconds.
    for (int i = 0; i < seconds; ++i) {
      game->Run(60);
      Await(Ask(protocol::ReadVip{}));
    }
  }
  bool Reaches(const char* code, size_t frames) {
    return TickUntil([&] { return server.Heard(code).size() == frames; });
  }
  // Speaks for the server with a hand-written reply. The read that follows is answered later on
  // the same connection, so the payload has been handled when this returns.
  void Answer(const std::string& payload) {
    server.SayToPlayer(R"({"c":"t1","s":0,"t":null,"d":)" + payload + "}");
    Await(Ask(protocol::ReadVip{}));
  }

  bool overlay = false;
  std::string shown;
};

TEST_F(Asking, EndsWithTheReplyOrARefusalThatChangesNothing) {
  game->Keep(Buy(5, &shown));
  EXPECT_TRUE(overlay);
  ASSERT_TRUE(Settle());
  EXPECT_EQ(shown, "prize 1");
  EXPECT_FALSE(overlay);

  const engine::LogCapture log;
  const auto refused = Await(Ask(OpenChest{0}));
  EXPECT_EQ(refused.End(), RequestEnd::Refused);
  EXPECT_EQ(refused.Status(), Status::RestrictAction);
  EXPECT_EQ(server.Kept<Chests>().opened, 1);
  EXPECT_EQ(*story, "1 for 5;");

  GoOffline();
  game->Keep(Buy(5, &shown));
  EXPECT_EQ(shown, "Closed");
  EXPECT_FALSE(overlay);
  EXPECT_FALSE(Report(protocol::JoinChat{})) << "nobody would hear it";
}

TEST_F(Asking, EachOfManyIsAppliedOnceThoughEveryReplyComesTwice) {
  server.Behave({.seconds = 0.001f, .twice = 1});
  std::string expected;
  for (int i = 1; i <= 20; ++i) {
    Ask(OpenChest{i});
    expected += std::to_string(i) + " for " + std::to_string(i) + ";";
  }
  ASSERT_TRUE(Settle());
  EXPECT_EQ(*story, expected);
}

TEST_F(Asking, ALateReplyIsAppliedOnceThoughNobodyWaits) {
  server.Ignore("t1");
  game->Keep(Buy(5, &shown));
  Wait(5);
  EXPECT_TRUE(overlay) << "other replies leave it alone";
  // The limit lies between these checks: after 5 seconds the request is still open, after 11 it
  // has ended.
  Wait(6);
  EXPECT_EQ(shown, "TimedOut");
  EXPECT_FALSE(overlay);

  // The next request gets its own reply, and the copy of that is not taken for the missing one.
  engine::RunningRoutine screen = game->Keep(Buy(6, &shown));
  ASSERT_TRUE(Reaches("t1", 2));
  // Only the screen's routine ends here. The request stays open, and its reply still reaches the
  // OnReply handler.
  screen.Stop();
  // In turn: serial 2 goes to the request for 6, its copy is dropped, serial 1 goes to the missing
  // request for 5, and its copy is dropped too.
  for (const char* payload : {R"({"serial":2})", R"({"serial":2})", R"({"serial":1})", R"({"serial":1})"})
    Answer(payload);
  EXPECT_EQ(*story, "2 for 6;1 for 5;");
}

TEST_F(Asking, AfterAStallEachReplyGoesToItsOwnRequest) {
  for (const char* code : {"t1", "b"}) server.Ignore(code);
  const auto first = Ask(OpenChest{5}), second = Ask(OpenChest{6});
  ASSERT_EQ(Await(first).End(), RequestEnd::TimedOut);
  Wait(2);
  // The second request is still held back two seconds after the first has timed out, so the next
  // reply with this code can belong only to the first.
  EXPECT_EQ(server.Heard("t1").size(), 1u);

  server.SayToPlayer(R"({"c":"b"})");
  server.SayToPlayer(R"({"c":"t1","d":{"serial":7}})");
  server.Ignore("t1", false);
  EXPECT_TRUE(Await(second));
  // 7 is the hand-written reply. The server ignored the first request and never counted it, so the
  // second gets serial 1.
  EXPECT_EQ(*story, "7 for 5;1 for 6;");
}

TEST_F(Asking, ALateReplyThatReadsLikeTheOneBeforeIsNoCopy) {
  server.Ignore("t1");
  Ask(OpenChest{5});
  Answer(R"({"serial":1})");
  // The second request has run out of time before the same text comes again, so that text is its
  // late reply and not a repeat of the first.
  EXPECT_EQ(Await(Ask(OpenChest{6})).End(), RequestEnd::TimedOut);
  Answer(R"({"serial":1})");
  EXPECT_EQ(*story, "1 for 5;1 for 6;");
}

TEST_F(Asking, ALateRefusalDoesNotCostTheNextRequestItsReply) {
  const engine::LogCapture log;
  server.Ignore("t1");
  Ask(OpenChest{5}), Ask(OpenChest{6});
  ASSERT_TRUE(Reaches("t1", 2));
  server.SayToPlayer(R"({"c":"t1","s":4})");
  // The refusal carries no price to match. The prize names 6, so it cannot be taken for the
  // request for 5, and its second copy must not be applied.
  for (int copy = 0; copy < 2; ++copy) Answer(R"({"serial":1,"price":6})");
  EXPECT_EQ(*story, "1 for 6;");
}

TEST_F(Asking, ALogOutWaitsForRequestsThatAreStillQueued) {
  const std::string id = AccountData::Now().id;
  for (int price = 1; price <= 3; ++price) Ask(OpenChest{price});
  Login::Get().CreateForceLogout();
  ASSERT_TRUE(TickUntil([] { return !Login::Get().IsOnline(); }));
  server.As(id, [](standin::Context& c) { EXPECT_EQ(c.Kept<Chests>().opened, 3); });
}

TEST_F(Asking, AReplyThatCannotBeReadIsOneLine) {
  server.Ignore("t1");
  const engine::LogCapture log;
  const auto asked = Ask(OpenChest{5});
  Answer(R"({"serial":"one"})");
  EXPECT_EQ(asked.End(), RequestEnd::Unreadable);
  EXPECT_EQ(log.Count(engine::LogLevel::Warning), 1);
  EXPECT_EQ(*story, "");
}

TEST_F(Asking, WhatALostConnectionLeftOpenIsReadAtTheNextLogin) {
  server.Ignore("t1");
  const auto sent = Ask(OpenChest{5}, Overlay::Shown), waiting = Ask(OpenChest{6});
  // Plays the server that did open the chest while its reply was lost. The next login reads this
  // count, which is where "had 1;" comes from.
  server.AsPlayer([](standin::Context& c) { c.Kept<Chests>().opened = 1; });
  const NetworkTrouble expected;
  server.Cut();
  EXPECT_EQ(Await(sent).End(), RequestEnd::Closed);
  EXPECT_EQ(waiting.End(), RequestEnd::Closed);
  ASSERT_TRUE(GoOnline());
  EXPECT_FALSE(overlay);
  EXPECT_EQ(*story, "had 1;");
}

TEST_F(Asking, NothingReachesTheNextAccount) {
  server.Ignore("t1");
  game->Keep(Buy(5, &shown));
  ASSERT_TRUE(Reaches("t1", 1));
  Login::Get().Left({});
  Login::Get().WithFacebook();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  // This reply was meant for the account that left. It must neither add to the new account's story
  // nor change what the old screen showed.
  Answer(R"({"serial":1})");
  EXPECT_EQ(shown, "Closed");
  EXPECT_EQ(*story, "");
}

TEST_F(Asking, ATrackedRequestIsSentFourTimesAndOnlyItsIdAnswersIt) {
  server.Ignore("~");
  const auto lost = Ask(protocol::PushOneAchievement{}), answered = Ask(protocol::PushOneAchievement{});
  ASSERT_TRUE(Reaches("~", 2));
  // The second frame is the one of the second request. Its id is written back into the reply
  // below, while id 0 matches neither.
  const std::string id = Json::Parse(server.Heard("~")[1]).At("tId").Write();
  server.SayToPlayer(R"({"c":"~","d":{"tId":0}})");
  server.SayToPlayer(R"({"c":"~","d":{"ok":{"i":4},"tId":)" + id + "}}");
  EXPECT_EQ(Await(answered)->ok.i, 4);
  Wait(21);
  EXPECT_EQ(lost.End(), RequestEnd::TimedOut);
  // Four sendings of the lost request and one of the answered one.
  EXPECT_EQ(server.Heard("~").size(), 5u);
}

TEST_F(Asking, PushesArrive) {
  server.AsPlayer([](standin::Context& c) { c.Push<PrizeGiven>(c.account.id, {9}); });
  ASSERT_TRUE(Settle());
  EXPECT_EQ(*story, "given 9;");
}

TEST_F(Asking, EachLoginReadsVipAndConfigurationByTheSharedClock) {
  const auto setChestEnds = [] {
    return protocol::Read<protocol::ServerConfig>(Json::Parse(AccountData::Now().assets["gs"].Text())).gs.tE;
  };
  const int before = setChestEnds();
  server.AsPlayer([](standin::Context& c) { c.Kept<standin::Vip>().data = {.vp = 120, .vip = 2}; });
  ASSERT_TRUE(Await(Ask(protocol::RequestPushProfiler{.a = 7})));
  PassTime(engine::TimeSpan::Days(1));
  Restart();
  ASSERT_TRUE(GoOnline());
  EXPECT_EQ(VipManager::GetVip(), 2);
  // The seconds that are left shrink by the day that passed and about a minute: 86460, give or
  // take 30.
  EXPECT_NEAR(before - setChestEnds(), 24 * 3600 + 60, 30);
  EXPECT_EQ(server.Kept<standin::LoginDays>().count, 2);
  EXPECT_EQ(AccountData::Now().assets["a"], Json(7));
}

TEST(Changes, AreSentAsTheirRecords) {
  const Json gold = Json::Map{{"gold", 5}};
  const std::pair<Change, std::string> cases[] = {
      {{.c = "u", .des = "sd2", .d = gold}, R"({"c":"u","tId":77,"des":"sd2","d":{"gold":5}})"},
      {{.c = "s", .des = "cd2", .d = gold}, R"({"c":"s","tId":77,"des":"cd2","d":{"gold":5}})"},
      {{.c = "v", .des = "sd4", .d = Json::Map{{"k", "x"}}},
       R"({"c":"v","tId":77,"des":"sd4","d":{"k":"x"}})"},
      {{.c = "s", .des = "cg", .t = 4, .d = Json::Map{{"crystal", -3}}},
       R"({"c":"s","t":4,"tId":77,"des":"cg","d":{"crystal":-3}})"},
      {{.c = "as0", .d = Json::List{gold}}, R"({"tId":77,"c":"as0","d":[{"gold":5}]})"},
  };
  for (auto [change, text] : cases) {
    // cases is const, so the id is set on the loop's copy. The texts are compared whole: the order
    // of the keys counts, and an unset field such as t is left out.
    change.tId = 77;
    EXPECT_EQ(change.Message(), text);
  }
}

}  // namespace requests_test
