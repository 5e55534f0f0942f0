#include "engine/platform/analytics.h"

#include "engine/object/game.h"

namespace engine {

Analytics& Analytics::Get() { return Exists() ? Service::Get() : App().Add<DesktopAnalytics>(); }

Answer<bool> DesktopAnalytics::Check() {
  return Answer<bool>::Later(seconds, this, [this] { return works; });
}

void DesktopAnalytics::Send(Report report) {
  constexpr size_t kKept = 1000;
  sent.push_back(std::move(report));
  if (sent.size() > kKept) sent.pop_front();
}

}  // namespace engine
