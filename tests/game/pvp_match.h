// A match on the stand-in against an opponent whom the test plays. The game must be online.
//
//   Rival rival(server);
//   ASSERT_TRUE(rival.StartMatch());                       the phase is OnGoing; no scene has changed
//   rival.Say({.c = "a", .t = 1, .d = "{PvPCId:2}"});      a command, as another game would send it
//   rival.Say({.c = "d"});                                 and this player has won
//   ASSERT_TRUE(Settle());                                 its pushes have arrived
//
// With the lobby open: press its button, then rival.JoinPublic() or JoinPrivate(id), then AwaitStart(server).
// The opponent's live pushes count only while MatchNews().battle is set: by the HUD, or by a TestBattle.
#pragma once

#include "game/state/pvp/match/pvp_ws_extension.h"
#include "standin/server/arena/rooms.h"
#include "tests/game/online.h"

// Stands in for the battle's HUD.
struct TestBattle : engine::Referable {
  TestBattle() {
    game::pvp::MatchNews().battle = {this, [this](game::pvp::OwnShip& asked) { asked = own; }};
  }
  game::pvp::OwnShip own{.health = 100};
};

inline bool AwaitPhase(protocol::PvP5StateEnum phase) {
  return TickUntil([phase] { return game::pvp::PvPWSExtension::State().stepCurrent == phase; });
}

// Skips the countdown.
inline bool AwaitStart(TestServer& server) {
  const game::pvp::MatchState& state = game::pvp::PvPWSExtension::State();
  using enum protocol::PvP5StateEnum;
  if (!TickUntil([&] { return state.stepCurrent >= WaitingCountdown && state.stepCurrent <= OnGoing; }))
    return false;
  server.PassTime(engine::TimeSpan::Seconds(standin::arena::kCountdown + standin::arena::kReady));
  return AwaitPhase(OnGoing);
}

// The commands with that "c" that the stand-in has heard lately, oldest first.
inline std::vector<protocol::PvPCommand> HeardCommands(TestServer& server, const std::string& c) {
  std::vector<protocol::PvPCommand> all;
  for (const std::string& frame : server.Heard("a5")) {
    const auto command = protocol::FromFrame<protocol::PvPCommand>(engine::Json::Parse(frame));
    if (command.c == c) all.push_back(command);
  }
  return all;
}

// Until the room knows it.
inline bool LosesLine(TestServer& server) {
  GoOffline();
  return TickUntil([&] {
    bool isOnline = true;
    server.AsPlayer([&](standin::Context& c) { isOnline = c.IsOnline(c.account.id); });
    return !isOnline;
  });
}

class Rival {
 public:
  explicit Rival(TestServer& server, const std::string& name = "Rival") : server(server) {
    server.With([&](standin::Accounts& accounts) {
      standin::Account& made = accounts.Make("user " + name);
      made.name = name;
      made.country = "jp";
      id = made.id;
    });
  }

  // In a private room of the game.
  bool StartMatch() {
    game::pvp::PvPWSExtension::CreatePrivateRoomPvP();
    if (!TickUntil([] { return !game::pvp::PvPWSExtension::State().joining; })) return false;
    JoinPrivate(game::pvp::KtPvPConfig::Instance()->roomID);
    return AwaitStart(server);
  }

  void JoinPublic() { Join({}); }
  void JoinPrivate(const std::string& roomId) { Join(roomId); }
  void Say(const protocol::PvPCommand& command) {
    server.As(id, [&](standin::Context& c) { standin::arena::Command(c, command); });
  }
  void LoseConnection() { server.As(id, &standin::arena::LoseConnection); }  // until it says "rc"

  // A push that the stand-in would not pass on.
  template <class Record = protocol::Nothing>
  void Push(protocol::PvPCode code, const Record& record = {}) {
    server.AsPlayer([&](standin::Context& c) {
      c.Push<protocol::PvPPush>(c.account.id, protocol::PvPPayload(code, record));
    });
  }

  std::string id;
  protocol::JoinPvPRoom join{.wD = *game::pvp::PvPData::Load().GenerateLevelData(0),
                             .sp = {4, 2, 7},
                             .hp = {300, 400, 500},
                             .sk = {1, 1, 1}};

 private:
  void Join(std::optional<std::string> roomId) {
    join.r = std::move(roomId);
    server.As(id, [&](standin::Context& c) { standin::arena::Join(c, join); });
  }

  TestServer& server;
};
