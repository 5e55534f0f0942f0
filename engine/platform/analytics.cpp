/*
 * Turns reports into log lines and keeps the newest 1000 in `sent`, where the oldest leave first.
 */
#include "engine/platform/analytics.h"

#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

std::string Report::Text() const {
  std::string text = event;
  for (const auto& [name, value] : values)
    text += " " + name + "=" + (value.IsText() ? value.Text() : value.Write());
  return text;
}

Analytics& Analytics::Get() { return Exists() ? Service::Get() : App().Add<DesktopAnalytics>(); }

Answer<bool> DesktopAnalytics::Check() {
  // `works` is read when the answer falls due, so it can still be changed after the call.
  return Answer<bool>::Later(seconds, this, [this] { return works; });
}

void DesktopAnalytics::Send(Report report) {
  constexpr size_t kKept = 1000;
  // Logged first, since the move below takes the report's contents.
  LogInfo((report.attribution ? "attribution: " : "analytics: ") + report.Text());
  sent.push_back(std::move(report));
  if (sent.size() > kKept) sent.pop_front();
}

}  // namespace engine
