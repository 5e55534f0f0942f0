// The stand-in from outside: what its gate lets strangers do, and what it makes of bad requests and a bad
// disk.
#include <fstream>
#include <set>

#include "engine/net/http.h"
#include "engine/value/log.h"
#include "protocol/messages/session.h"
#include "standin/server/handlers.h"
#include "tests/game/online.h"
#include "tests/sources.h"

namespace stand_in_test {

using namespace game;
using protocol::Status;

struct Served : testing::Test, engine::Referable {
  Served() { server.Join(); }
  static std::string WithKnownIds(const std::string& file) {  // 100001 and so on
    engine::WriteFile(file, R"({"last":100000})");
    return file;
  }

  engine::HttpCall Call(engine::OrderedMap<std::string, std::string> form) {
    const engine::HttpCall call = engine::Send({.url = server.Gate(), .form = std::move(form)});
    bool done = false;
    game.Keep(Wait(call, &done));
    TickUntil([&] { return done; });
    return call;
  }
  // call is held by value, so the routine has its own through the wait; done points into Call,
  // which ticks until it is set.
  static engine::Routine Wait(engine::HttpCall call, bool* done) {
    co_await call;
    *done = true;
  }
  int Post(engine::OrderedMap<std::string, std::string> form) {
    return Json::Parse(Call(std::move(form))->body).At("status").Int();
  }
  // The status with which a frame is refused.
  Status Send(const std::string& frame) {
    // Stays Success unless a refusal comes. The talent request after the frame is answered later
    // on the same connection, so by then the refusal, if any, has been heard. The listener writes
    // to this local and so must go before the return.
    Status status = Status::Success;
    WebSocketManager::Get().refused.Add(this, [&](const protocol::ResBase& reply) { status = reply.s; });
    WebSocketManager::Get().LightSendMessage(frame);
    Await(Ask(protocol::RequestGetTalent{}));
    WebSocketManager::Get().refused.RemoveOwner(this);
    return status;
  }
  void BreakDisk() {
    // A plain file takes the folder's place, so nothing beneath that path can be written.
    std::filesystem::remove_all(disk.path);
    std::ofstream(disk.path) << "no folder";
  }

  // The order counts: members are built from top to bottom, so the folder is there for the file,
  // the file for the server, and all of them before the constructor joins the server.
  TestFolder disk{"server"};
  const std::string file = WithKnownIds(disk.path + "/accounts.json");
  TestServer server{{.accounts = file, .deletionWord = "delAccUserGuard"}};
  engine::Game game;
};

TEST_F(Served, TheGateLinksOnlyWithTheAccountsTokenAndDeletesOnlyWithTheGuard) {
  ASSERT_TRUE(GoOnline());
  const std::string token = AccountInfomation::Token();
  // An id unknown to the server makes a second account, 100002, whose token serves as the wrong
  // one below.
  const Json other = Json::Parse(Call({{"command", "quickPlay"}, {"id", "absent"}})->body);
  const std::string othersToken = other.At("data").At("token").Text();
  const struct {
    engine::OrderedMap<std::string, std::string> form;
    int status;
  } cases[] = {
      {{{"command", "syncFb"}, {"id", "100001"}, {"fbId", "thief"}}, 3},
      {{{"command", "syncGoogle"}, {"id", "100001"}, {"googleId", "thief"}, {"accountToken", othersToken}},
       3},
      {{{"command", "syncFb"}, {"id", "100001"}, {"fbId", "ada"}, {"accountToken", token}}, 0},
      {{{"command", "syncFb"}, {"id", "100001"}, {"fbId", "ada"}}, 3},
      {{{"command", "syncFb"}, {"id", "100002"}, {"fbId", "ada"}, {"accountToken", othersToken}}, 7},
      {{{"command", "reg"}, {"user", "thief"}, {"id", "100002"}, {"token", "guess"}}, 3},
      {{{"command", "quickPlay"}, {"id", "\xff\xfe"}}, 8},
      {{{"command", "delAccUser"}, {"id", "100002"}}, 8},
      {{{"command", "delAccUserGuess"}, {"id", "100002"}}, 8},
      {{{"command", "delAccUserGuard"}, {"id", "100002"}}, 0},
      {{{"command", "delAccUserGuard"}, {"id", "100002"}}, 2},
  };
  // The cases build on each other: "ada" is linked to 100001 in the third, so 100002 gets 7 for it
  // in the fifth; 100002 is deleted in the tenth, so the last finds nobody and gets 2.
  for (const auto& c : cases) EXPECT_EQ(Post(c.form), c.status) << "case " << &c - cases;
  EXPECT_EQ(standin::Accounts(file).All().Size(), 1);
}

TEST_F(Served, RepliesCarryItsDate) {
  server.PassTime(engine::TimeSpan::Days(30));
  const engine::HttpCall call = Call({{"command", "none"}});
  ASSERT_TRUE(call->headers.Has("date"));
  // 30 days after 5 January. The first 20 characters end with the hour, so the minutes that passed
  // do not matter.
  EXPECT_EQ(call->headers.Find("date")->substr(0, 20), "Wed, 04 Feb 2026 12:");
}

TEST_F(Served, ABadRequestIsRefusedWhole) {
  ASSERT_TRUE(GoOnline());
  const engine::LogCapture log;
  // Sent in order to one account. The refused frames with tId 1 do not use the id up, so the
  // eighth still succeeds with it and the ninth is the duplicate.
  const std::pair<const char*, Status> cases[] = {
      {"{", Status::InvalidParam},
      {R"({"c":5})", Status::InvalidParam},
      {R"({"c":"no such code"})", Status::InvalidParam},
      {R"({"c":"s","tId":"1","d":{"Exp":5}})", Status::InvalidParam},
      {R"({"c":"s","tId":1,"d":{"Exp":5,"gold":"5"}})", Status::InvalidParam},
      {R"({"c":"s","tId":1,"d":{"Exp":5,"gold":-5}})", Status::RestrictAction},
      {R"({"c":"d7","d":{}})", Status::InvalidParam},
      {R"({"c":"s","tId":1,"d":{"Exp":2,"gold":null}})", Status::Success},
      {R"({"c":"s","tId":1,"d":{"Exp":2}})", Status::DuplicateTransaction},
  };
  for (const auto& [frame, status] : cases) EXPECT_EQ(Send(frame), status) << frame;
  // 1 at the start and 2 from the one accepted frame. Had a refused one been applied in part, its
  // Exp of 5 would show.
  EXPECT_EQ(*standin::Accounts(file).Find("100001")->numbers.Find("Exp"), 3) << "saved before the reply";
}

TEST_F(Served, WhatCannotBeSavedIsNotDone) {
  ASSERT_TRUE(GoOnline());
  ASSERT_TRUE(Settle());
  const engine::LogCapture log;
  BreakDisk();
  EXPECT_EQ(Send(R"({"c":"s","tId":1,"d":{"gold":5}})"), Status::SystemError);
  EXPECT_EQ(server.Number("gold"), 0);
  EXPECT_EQ(Post({{"command", "quickPlay"}, {"id", "other"}}), 1);
  server.With([](standin::Accounts& accounts) { EXPECT_EQ(accounts.All().Size(), 1); });
}

TEST(Accounts, OutliveADamagedFileAndNeverGiveAnIdTwice) {
  const TestFolder disk("accounts");
  const std::string file = disk.path + "/accounts.json";
  const struct {
    const char* mishap;
    std::function<void()> befalls;
    int left;  // of three accounts, the last of which only the newest file has
  } cases[] = {{"damaged", [&] { std::filesystem::resize_file(file, 100); }, 2},
               {"gone", [&] { std::filesystem::remove(file); }, 2},
               {"gone with the one before", [&] { std::filesystem::remove_all(disk.path); }, 0}};
  std::set<std::string> ids;
  // Counts every id handed out across all rounds. A set drops repeats, so the two sizes differ as
  // soon as an id comes twice.
  size_t given = 0;
  for (const auto& c : cases) {
    std::filesystem::remove_all(disk.path);
    standin::Accounts before(file);
    for (const char* guest : {"one", "two", "three"}) {
      ids.insert(before.Make(guest).id), ++given;
      before.Keep();
    }
    c.befalls();
    standin::Accounts after(file);
    // Each Keep leaves the file before it as a spare. The newest holds three accounts and the
    // spare two, so two are left if only the newest is lost.
    EXPECT_EQ(after.All().Size(), c.left) << c.mishap;
    ids.insert(after.Make("four").id), ++given;
    EXPECT_EQ(ids.size(), given) << c.mishap;
  }
}

// Overhears another feature's message: it changes a second account, and what all accounts share.
struct Tally {
  int saves = 0;
  KEPT("tally", saves);
};
struct Prices {
  struct Row {
    int gold = 0;
    FIELDS(gold);
  };
  std::vector<Row> levels;
  FIELDS(levels);
};
const standin::Overhear<protocol::RequestPushSaveTalent> tally([](standin::Context& c, const auto& saved) {
  // Both counts rise before the check, so a talent list without 1 is refused with changes already
  // made, in the shared data and in another account.
  ++c.Shared<Tally>().saves;
  ++c.Kept<Tally>("100002").saves;
  standin::Require(saved.d.Has(1));
});

TEST_F(Served, AHandlerReachesOthersAllOrNothing) {
  ASSERT_TRUE(GoOnline());
  ASSERT_EQ(Post({{"command", "quickPlay"}, {"id", "other"}}), 0);
  const engine::LogCapture log;
  EXPECT_FALSE(Await(Ask(protocol::RequestPushSaveTalent{{{2, 5}}})));
  EXPECT_EQ(Await(Ask(protocol::RequestPushSaveTalent{{{1, 3}}}))->l, 3);
  EXPECT_EQ(Await(Ask(protocol::RequestGetTalent{}))->Write(), R"({"1":3})");
  const standin::Accounts saved(file);
  // 1 and not 2: the refused message left no trace, neither here, nor in the shared count, nor in
  // the talents.
  EXPECT_EQ(standin::Context::Peek<Tally>(*saved.Find("100002")).saves, 1);
  EXPECT_EQ(saved.shared.Find("tally")->Write(), R"({"saves":1})");
}

TEST(Tables, AreReadAlsoAsColumnsAndRows) {
  const TestFolder assets("assets");
  engine::WriteFile(assets.path + "/config/Prices.json",
                    R"({"class":"Other","levels":{"columns":["gem","gold"],"rows":[[1,20],[2,40]]}})");
  standin::Tables tables(assets.path);
  // Columns are found by name: gold is the second in each row, so index 1, the row [2,40], gives
  // 40. class and gem, which Prices does not declare, are passed over.
  EXPECT_EQ(tables.Get<Prices>("Prices").levels.at(1).gold, 40);
  EXPECT_THROW(tables.Get<Prices>("None"), std::runtime_error);
}

// The game can send only what the protocol declares.
TEST(StandIn, KnowsEveryMessageOfTheProtocol) {
  const auto codes =
      sources::TextsAfter("protocol/messages", {"REQUEST(", "REPORT(", "kCode = ", "(SeasonalCode("});
  // With no codes the loop would check nothing and the test would pass.
  ASSERT_FALSE(codes.empty());
  for (const auto& [file, code] : codes)
    EXPECT_TRUE(code == protocol::LoginReq::kCode || standin::Handlers::All().answers.contains(code))
        << file << ": nothing answers '" << code << "'";
}

}  // namespace stand_in_test
