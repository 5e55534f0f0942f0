// A device in tests: a folder for its files, and the game on it, started and ended at will.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/object/game.h"
#include "game/data/account/account_data.h"
#include "game/data/settings.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"

struct Folder {
  std::string path;
  explicit Folder(const std::string& name)
      : path(std::filesystem::temp_directory_path() / ("starveil-" + std::to_string(getpid()) + "-" + name)) {
    std::filesystem::remove_all(path);
  }
  ~Folder() { std::filesystem::remove_all(path); }
};

struct Player {
  // The gate is none where there is no server.
  Player(const std::string& folder, const std::string& gate, int hour = 0) : game(Options(folder, hour)) {
    game::TheSettings().gate = gate;
  }

  // Ticks until it is so, for at most ten seconds.
  template <class Condition>
  bool Until(Condition condition) {
    for (int i = 0; i < 5000; ++i) {
      if (condition()) return true;
      game.Tick();
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return false;
  }
  bool GoOnline() {
    game::Login::Get().Again();
    return Until([] { return game::Login::Get().IsOnline(); });
  }
  bool Settled() {
    return Until([] { return game::AccountData::Now().changes.Empty(); });
  }

  engine::Game game;

 private:
  // Later games of a test live later, as they would.
  static engine::GameOptions Options(const std::string& folder, int hour) {
    engine::GameOptions options{.data = folder};
    options.manualClock->utc = options.manualClock->utc + engine::TimeSpan::Hours(hour);
    return options;
  }
};
