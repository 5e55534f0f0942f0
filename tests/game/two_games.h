// Two games, a process each, on one stand-in. Both games and the server's clock tick in step, so a game that
// is slow holds up the others and nothing times out because of it.
//
//   PlayTwoGames([](OneOfTwo& one) {            runs in both processes; a failure in either fails the test
//     ASSERT_TRUE(GoOnline());
//     const std::string otherId = one.Meet(AccountData::Now().id);
//     if (one.isFirst) SendInvite(otherId);
//   });
#pragma once

#include <sys/socket.h>
#include <sys/wait.h>

#include "engine/value/log.h"
#include "tests/game/online.h"

// What a game says before each of its ticks. It is answered with the other game's.
struct GameStep {
  engine::DateTime now = {};
  bool isRunning = false, isMeeting = false;
  char note[1000] = {};

  void SendTo(int line) const { send(line, this, sizeof *this, MSG_NOSIGNAL); }
  static GameStep From(int line) {
    GameStep step;
    return recv(line, &step, sizeof step, 0) == sizeof step ? step : GameStep();
  }
};

class OneOfTwo : public engine::Referable {
 public:
  // With one seed both would be the same guest.
  OneOfTwo(bool isFirst, const std::string& folder, int line)
      : isFirst(isFirst), game({.data = folder, .seed = isFirst ? 1u : 2u}), line(line) {
    game::TheSettings().gate = GameStep::From(line).note;
    game.On(engine::Phase::Touches, {this, &OneOfTwo::KeepStep});
  }

  // Ticks until the other game has come to its Meet too, and gives its note.
  std::string Meet(const std::string& note = {}) {
    own.isMeeting = true;
    note.copy(own.note, sizeof own.note - 1);
    do {
      game.Tick();
    } while (other.isRunning && !other.isMeeting);
    own = {.isRunning = true};
    EXPECT_TRUE(other.isRunning) << "the other game has ended";
    return other.note;
  }

  const bool isFirst;
  engine::Game game;

 private:
  void KeepStep() {
    own.now = engine::Time().Utc();
    engine::Traffic::LetSocketsWork();
    own.SendTo(line);
    other = GameStep::From(line);
    engine::Traffic::LetSocketsWork();
  }

  const int line;
  GameStep own{.isRunning = true}, other;
};

// Between two ticks of the games the server has its turn. A game that has ended is not waited for.
inline void ServeInStep(const std::array<int, 2>& lines) {
  standin::StandIn server({});
  server.SetTime(engine::Clock::Manual().utc);
  GameStep greeting;
  server.Gate().copy(greeting.note, sizeof greeting.note - 1);
  for (const int line : lines) greeting.SendTo(line);
  while (true) {
    const GameStep first = GameStep::From(lines[0]), second = GameStep::From(lines[1]);
    if (!first.isRunning && !second.isRunning) return;
    server.SetTime(first.isRunning ? first.now : second.now);
    server.With([](standin::Accounts&) {});
    second.SendTo(lines[0]);
    first.SendTo(lines[1]);
  }
}

// A game ends where `play` returns, as if its phone had been switched off.
inline void PlayTwoGames(const std::function<void(OneOfTwo&)>& play) {
  const TestFolder folders[] = {TestFolder("first"), TestFolder("second")};
  std::array<pid_t, 2> games{};
  std::array<int, 2> lines{};
  for (const int i : {0, 1}) {
    int ends[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends), 0);
    std::fflush(stdout);
    games[i] = fork();  // before the server has a thread
    if (games[i] == 0) {
      close(ends[0]);
      const int errors = engine::LoggedErrors();
      OneOfTwo one(i == 0, folders[i].path, ends[1]);
      SCOPED_TRACE(one.isFirst ? "in the first game" : "in the second game");
      EXPECT_NO_THROW(play(one));
      EXPECT_EQ(engine::LoggedErrors(), errors);
      std::fflush(stdout);
      _exit(testing::Test::HasFailure());
    }
    close(ends[1]);
    lines[i] = ends[0];
  }
  ServeInStep(lines);
  for (const int i : {0, 1}) {
    close(lines[i]);
    int status = -1;
    waitpid(games[i], &status, 0);
    EXPECT_EQ(status, 0);
  }
}
