// The whole game on a phone that can be killed, with its server. Both can be put back to how they were, so
// that each mishap meets the same account.
#pragma once

#include "engine/platform/store.h"
#include "game/state/shop/purchases.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/devtools/audit.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game::deals {

class Phone {
 private:
  TestFolder device{"phone"}, kept{"phone-kept"}, killed{"phone-killed"}, other{"phone-other"};

 public:
  TestServer server;
  std::optional<engine::Game> game;
  std::optional<FullDisk> full;

  Phone() { Start({}); }

  bool LogIn() { return GoOnline() && TickUntil(&shop::Purchases::IsInitialized) && Settle(); }
  // Ends the game in order.
  void Keep() {
    clock = End();
    Copy(device, kept);
    server.With([this](standin::Accounts& accounts) { account = accounts; });
  }
  // Another phone of the player is used meanwhile: at first as this one was when it was kept.
  void Elsewhere(const std::function<void()>& use) {
    engine::Clock::Manual now = End();
    Copy(device, killed);
    Copy(other, device);
    now.utc = now.utc + engine::TimeSpan::Minutes(2);  // no two phones number their requests alike
    Start(now);
    use();
    now = End();
    Copy(device, other);
    Copy(killed, device);
    Start(now);
  }
  void PutBack() {
    if (game) End();
    Copy(kept, device);
    Copy(kept, other);
    server.With([this](standin::Accounts& accounts) { accounts = account; });
    Start(clock);
  }
  void MakeRoom() {
    full.reset();
    game->files.Finish();
  }
  // Nothing that the program would write or say at its end counts.
  void Kill() {
    game->files.Finish();
    full.reset();
    Copy(device, killed);
    server.Cut();
    const engine::Clock::Manual now = End();
    Copy(killed, device);
    Start(now);
  }

 private:
  static void Copy(const TestFolder& from, const TestFolder& to) {
    std::filesystem::remove_all(to.path);
    std::filesystem::copy(from.path, to.path, std::filesystem::copy_options::recursive);
  }
  void Start(engine::Clock::Manual now) {
    std::filesystem::create_directories(device.path);
    game.emplace(engine::GameOptions{.data = device.path, .manualClock = now});
    server.Join();
    StartWholeApp(*game);
    auto& store = static_cast<engine::DesktopStore&>(engine::Store::Get());
    store.asksPlayer = false;
    store.seconds = 0;
  }
  engine::Clock::Manual End() {
    engine::Clock::Manual now = *game->clock.manual;
    now.utc = game->clock.Utc() + engine::TimeSpan::Seconds(5);
    game.reset();
    return now;
  }

  engine::Clock::Manual clock;  // when the phone was kept
  standin::Accounts account;
};

}  // namespace game::deals
