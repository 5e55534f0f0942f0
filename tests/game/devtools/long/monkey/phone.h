// The whole game on a phone that can be killed, and its server, in lockstep: every few ticks the server's
// clock moves on and all that is due crosses the sockets. So a seed repeats its run however busy the machine
// is, as long as the network has some latency.
#pragma once

#include "engine/input/input.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game::monkey {

class Phone {
 public:
  explicit Phone(uint64_t seed) : server({.seed = seed}), seed(seed) {
    server.Behave({.seconds = 0.02f});
    Start({});
  }

  void Tick() {
    game->Tick();
    AwaitConnection();
    if (++ticks % kTicksATurn != 0) return;
    CarryFrames();
    server.SetTime(game->clock.Utc());
    CarryFrames();
  }
  double Seconds() const { return static_cast<double>(ticks) / 60; }  // played, over all starts

  void Sleep(engine::TimeSpan span) {
    engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Pause});
    CarryFrames();
    server.PassTime(span);
    engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Resume});
  }
  // The program ends in order, and is started again.
  void Restart() { Start(End()); }
  // Nothing that the game would write or say at its end counts.
  void Kill() {
    game->files.Finish();
    std::filesystem::copy(device.path, snapshot.path, std::filesystem::copy_options::recursive);
    server.Cut();
    const engine::Clock::Manual clock = End();
    std::filesystem::remove_all(device.path);
    std::filesystem::rename(snapshot.path, device.path);
    Start(clock);
  }
  void SetReach(engine::Reach now) {
    static_cast<engine::DesktopDevice&>(engine::Device::Get()).SetReach(reach = now);
  }

  static bool IsAllSaid() {
    return Login::Get().IsOnline() && Requests::Get().Idle() && AccountData::Now().changes.Empty();
  }

 private:
  TestFolder device{"monkey"}, snapshot{"monkey-killed"};

 public:
  TestServer server;
  std::optional<engine::Game> game;

 private:
  static constexpr int kTicksATurn = 4;

  void Start(engine::Clock::Manual clock) {
    std::filesystem::create_directories(device.path);
    game.emplace(engine::GameOptions{.data = device.path, .seed = seed++, .manualClock = clock});
    TheSettings().gate = server.Gate();
    server.SetTime(game->clock.Utc());
    SetReach(reach);
    StartWholeApp(*game, Prompts::On);
    game->scenes.Load("NEW_Init");
  }
  engine::Clock::Manual End() {
    engine::Clock::Manual clock = *game->clock.manual;
    clock.utc = game->clock.Utc() + engine::TimeSpan::Seconds(5);
    game.reset();
    return clock;
  }

  void CarryFrames() {
    engine::Traffic::LetSocketsWork();
    server.With([](standin::Accounts&) {});
  }
  // A form and a handshake take several turns of threads that nobody can wait for. If this wait is too short
  // they end a tick later: another run, but as good a one.
  static void AwaitConnection() {
    if (Login::Get().StepCurrent() == LoginStep::LoginHttpRequest ||
        WebSocketManager::Get().Now() == WebSocketManager::Stage::Connecting)
      std::this_thread::sleep_for(std::chrono::milliseconds(40));
  }

  uint64_t seed;
  int64_t ticks = 0;
  engine::Reach reach = engine::Reach::Local;
};

}  // namespace game::monkey
