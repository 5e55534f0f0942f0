// What the game's two analytics fronts share: events are dropped, not queued, until the service is ready.
#pragma once

#include "engine/platform/analytics.h"
#include "engine/value/format.h"
#include "game/core/singletons.h"

namespace game::services {

template <class T>
class Tracker : public TSingleton<T> {
 public:
  // Asks the service whether it can be used, twice a second until it can.
  void Init() { this->Run(AwaitService()); }
  bool IsReady() const { return ready; }

 protected:
  using Values = engine::Json::Map;

  void Send(std::string event, Values values = {}) const {
    if (ready) SendAlways(std::move(event), std::move(values));
  }
  static void SendAlways(std::string event, Values values) {
    engine::Analytics::Get().Send({.event = std::move(event), .values = std::move(values)});
  }

  // Numbers and enumerations travel as text.
  static Values With(const std::string& name, const engine::FormatArgument& value) {
    return {{name, engine::Format("{0}", value)}};
  }
  static std::string Numbered(const char* name, int number) { return name + std::to_string(number); }

 private:
  engine::Routine AwaitService() {
    while (!ready) {
      const engine::Answer<bool> usable = engine::Analytics::Get().Check();
      ready = co_await usable && *usable;
      if (ready) break;
      engine::LogError("analytics can't be used: its dependencies are unavailable");
      co_await engine::RealSeconds(0.5f);
    }
  }

  bool ready = false;
};

}  // namespace game::services
