// The whole game on a phone that can be killed, and its server, in lockstep: every few ticks the server's
// clock moves on and all that is due crosses the sockets. So a seed repeats its run however busy the machine
// is, as long as the network has some latency.
#pragma once

#include "engine/input/input.h"
#include "game/state/ships/equipment/inventory.h"
#include "standin/server/messages/equipment.h"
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
  // A line for each number, text and item of which game and server think differently.
  std::string Disagreements() {
    std::map<std::string, std::pair<std::string, std::string>> both;
    const AccountData& data = AccountData::Now();
    for (const auto& [key, value] : data.numbers) both["number " + key].first = Shown(value.Number());
    for (const auto& [key, value] : data.texts) both["text " + key].first = value.Text();
    for (const ships::Item* item : ships::InventoryRuntimeManager::GetAllItems())
      both["item " + item->data.id].first = Shown(item->data);
    standin::Account account;
    server.AsPlayer([&](standin::Context& c) { account = c.account; });
    for (const auto& [key, value] : account.numbers) both["number " + key].second = Shown(value);
    for (const auto& [key, value] : account.texts) both["text " + key].second = value;
    for (const ships::ItemData& item : ships::Convert(server.Kept<standin::Inventory>().items))
      both["item " + item.id].second = Shown(item);

    std::string lines;
    for (const auto& [name, values] : both) {
      if (values.first != values.second)
        lines += name + " is '" + values.first + "' in the game and '" + values.second + "' on the server\n";
    }
    return lines;
  }

 private:
  TestFolder device{"monkey"}, snapshot{"monkey-killed"};

 public:
  TestServer server;
  std::optional<engine::Game> game;

 private:
  static constexpr int kTicksATurn = 4;

  static std::string Shown(double number) { return number == 0 ? "" : engine::Json(number).Write(); }
  static std::string Shown(const ships::ItemData& item) {
    return engine::Format("rarity {0}, tier {1}, level {2}, ship {3}, {4}", static_cast<int>(item.rarity),
                          static_cast<int>(item.tier), item.level, item.shipEquipt.value,
                          protocol::Write(item.modifiers).Write());
  }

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
