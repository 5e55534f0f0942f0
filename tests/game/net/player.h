// A device in tests: a folder for its files, and the game on it, started and ended at will.
#pragma once

#include "tests/game/online.h"

struct Player {
  // The gate is none where there is no server.
  Player(const std::string& folder, const std::string& gate, int hour = 0, uint64_t seed = 1)
      : game(Options(folder, hour, seed)) {
    game::TheSettings().gate = gate;
    CloseAccountAtLogOut();
  }

  bool GoOnline() {
    game::Login::Get().Again();
    return TickUntil([] { return game::Login::Get().IsOnline(); });
  }
  bool Settled() {
    return TickUntil([] { return game::AccountData::Now().changes.Empty(); });
  }

  engine::Game game;

 private:
  // Later games of a test live later, as they would.
  static engine::GameOptions Options(const std::string& folder, int hour, uint64_t seed) {
    engine::GameOptions options{.data = folder, .seed = seed};
    options.manualClock->utc = options.manualClock->utc + engine::TimeSpan::Hours(hour);
    return options;
  }
};
