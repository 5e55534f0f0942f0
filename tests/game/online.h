// A game and a stand-in server on one clock, for the tests of every room above game/net.
//
//   struct Shop : OnlineTest {};
//   TEST_F(Shop, SellsASlot) {
//     ASSERT_TRUE(GoOnline());
//     server.Give("gold", 500);                                     on both sides
//     EXPECT_TRUE(Await(Ask(protocol::RequestBuyDailyShop{.i = 2})));
//     ASSERT_TRUE(Settle());                                        all is said and confirmed
//     EXPECT_EQ(server.Number("gold"), 200);
//     PassTime(engine::TimeSpan::Days(1));
//     Restart();                                                    on the same device, offline
//   }
//
// A test that makes its own Game needs only a TestServer, its Join, and TickUntil.
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/net/traffic.h"
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/server_data.h"
#include "game/data/settings.h"
#include "game/net/login/login.h"
#include "game/net/session/ask.h"
#include "game/net/session/web_socket_manager.h"
#include "protocol/messages/talents.h"
#include "standin/server/stand_in.h"

// A folder that is gone after the test.
struct TestFolder {
  explicit TestFolder(const std::string& name)
      : path(std::filesystem::temp_directory_path() / ("starveil-" + std::to_string(getpid()) + "-" + name)) {
    std::filesystem::remove_all(path);
  }
  ~TestFolder() { std::filesystem::remove_all(path); }

  const std::string path;
};

// Ticks until it is so; false after some twenty seconds. Sockets take real time, so the longer it lasts the
// slower it ticks, lest the game's time-outs overtake a busy machine.
template <class Condition>
bool TickUntil(Condition condition) {
  for (int tick = 0; tick < 4000; ++tick) {
    if (condition()) return true;
    engine::App().Tick();
    std::this_thread::sleep_for(std::chrono::microseconds(std::min(200 + 50 * tick, 5000)));
  }
  return false;
}

// After a log-out the restart closes the account. A game without scenes has none.
inline void CloseAccountAtLogOut() {
  game::Login::Get().restart.Add(&engine::App(), [](const std::string&) {
    if (engine::App().scenes.ActiveName().empty()) game::AccountData::Close();
  });
}

// The stand-in, with short ways to the account of the running game.
class TestServer : public standin::StandIn, public engine::Referable {
 public:
  explicit TestServer(Options options = {}) : StandIn(std::move(options)) {}

  // The running game logs in here, and its clock is this server's.
  void Join() {
    game::TheSettings().gate = Gate();
    FollowClock();
    engine::App().On(engine::Phase::Touches, {this, &TestServer::KeepStep});
    CloseAccountAtLogOut();
  }
  // The calendar jumps, on both sides. Nothing times out.
  void PassTime(engine::TimeSpan span) {
    engine::Time().manual->utc = engine::Time().manual->utc + span;
    FollowClock();
  }

  void AsPlayer(const std::function<void(standin::Context&)>& call) { As(game::AccountData::Now().id, call); }
  void SayToPlayer(const std::string& frame) { Say(game::AccountData::Now().id, frame); }
  double Number(const std::string& key) {
    double value = 0;
    AsPlayer([&](standin::Context& c) {
      if (const double* found = c.account.numbers.Find(key)) value = *found;
    });
    return value;
  }
  template <class T>
  T Kept() {
    T kept;
    AsPlayer([&](standin::Context& c) { kept = c.Peek<T>(c.account); });
    return kept;
  }
  // Sets a number here and in the game.
  void Give(const std::string& key, double value) {
    AsPlayer([&](standin::Context& c) { c.account.numbers[key] = value; });
    game::ServerData::SetNumbers(engine::Json::Map{{key, value}});
  }
  void PassStages(int last, int stars = 1) {
    for (int stage = 1; stage <= last; ++stage) Give("pL" + std::to_string(stage), stars);
  }

 private:
  void FollowClock() { SetTime(engine::Time().Utc() - engine::Time().manual->set); }
  // While an answer is due, each tick gives both ends of the line a turn. So a round trip takes a few ticks
  // however busy the machine is.
  void KeepStep() {
    FollowClock();
    if (!engine::Traffic::IsAnswerDue()) return;
    engine::Traffic::LetSocketsWork();
    With([](standin::Accounts&) {});
  }
};

inline bool GoOnline() {
  static_cast<engine::DesktopDevice&>(engine::Device::Get()).SetReach(engine::Reach::Carrier);
  return TickUntil([] {
    game::Login::Get().Again();
    return game::Login::Get().IsOnline() && game::Requests::Get().Idle();
  });
}
// The device loses its network, and the game goes on with what it has.
inline void GoOffline() {
  static_cast<engine::DesktopDevice&>(engine::Device::Get()).SetReach(engine::Reach::None);
  game::Login::Get().PlayOffline();
}

template <class Request>
game::Asked<Request> Await(game::Asked<Request> asked) {
  TickUntil([&] { return asked.Ended(); });
  return asked;
}

inline bool Await(const engine::RunningRoutine& routine) {
  return TickUntil([&] { return !routine.Running(); });
}

// Until every request has ended, every change is confirmed, and the server has heard every report.
inline bool Settle() {
  const auto quiet = [] { return game::Requests::Get().Idle() && game::AccountData::Now().changes.Empty(); };
  engine::App().Tick();
  const engine::Outcome kept = game::AccountData::Now().Keep();
  TickUntil([&] { return kept.Ended(); });
  engine::App().Tick();  // claims are reported once they are on the disk
  return TickUntil(quiet) && Await(game::Ask(protocol::RequestGetTalent{})) &&
         TickUntil(quiet);  // a round trip
}

struct OnlineTest : testing::Test {
  OnlineTest() { Start({}); }

  // The program ends and begins again a minute later, not logged in.
  void Restart() {
    const engine::Clock::Manual clock = AMinuteLater();
    game.reset();
    Start(clock);
  }
  // The same without a farewell: only what was on the disk is there again.
  void Kill() {
    game->files.Finish();
    const TestFolder left("left");
    std::filesystem::copy(device.path, left.path, std::filesystem::copy_options::recursive);
    const engine::Clock::Manual clock = AMinuteLater();
    game.reset();
    std::filesystem::remove_all(device.path);
    std::filesystem::copy(left.path, device.path, std::filesystem::copy_options::recursive);
    Start(clock);
  }
  void PassTime(engine::TimeSpan span) { server.PassTime(span); }
  // The phone's clock differs from the server's.
  void SetAhead(engine::TimeSpan span) { game->clock.manual->set = span; }
  void PassMidnight() {
    const game::TimeFromToGoogle& clock = *game::TimeFromToGoogle::Instance();
    PassTime(clock.Today() + engine::TimeSpan::Days(1) - clock.Now());
  }

  TestFolder device{"device"};
  TestServer server;
  std::optional<engine::Game> game;

 private:
  engine::Clock::Manual AMinuteLater() {
    engine::Clock::Manual clock = *game->clock.manual;
    clock.utc = game->clock.Utc() - clock.set + engine::TimeSpan::Minutes(1);
    return clock;
  }
  void Start(engine::Clock::Manual clock) {
    game.emplace(engine::GameOptions{.data = device.path, .manualClock = clock});
    server.Join();
  }
};
