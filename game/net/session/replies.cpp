/*
 * Collects the handlers that static objects register and runs them on what the server sends. Each
 * payload is first parsed into steps, and the steps run only when the parsing is through. An
 * unreadable part thus throws before any step has run: HearPush logs that, while ApplyReadAll
 * leaves it to its caller.
 */
#include "game/net/session/replies.h"

#include <map>

#include "engine/event/guard.h"
#include "engine/value/log.h"
#include "game/data/account/server_data.h"

namespace game {
namespace {

// Equal keys keep the order in which they were added, and afterLogin sorts by the order of
// LoginRead, whichever static object was built first.
struct ReplyListeners {
  std::multimap<std::string, PayloadReader> pushes, sections;
  std::multimap<LoginRead, std::function<void()>> afterLogin;
};
ReplyListeners& Listeners() {
  static ReplyListeners all;
  return all;
}

void ApplyEach(const std::vector<std::function<void()>>& steps) {
  for (const auto& apply : steps) engine::Guarded(nullptr, "applying what the server said", apply);
}

}  // namespace

void detail::AddPush(const char* code, PayloadReader reader) {
  Listeners().pushes.emplace(code, std::move(reader));
}
void detail::AddSection(const char* key, PayloadReader reader) {
  Listeners().sections.emplace(key, std::move(reader));
}
AfterLogin::AfterLogin(LoginRead place, std::function<void()> read) {
  Listeners().afterLogin.emplace(place, std::move(read));
}

void HearPush(const protocol::ResBase& frame) {
  std::vector<std::function<void()>> steps;
  try {
    for (auto [at, end] = Listeners().pushes.equal_range(frame.c); at != end; ++at)
      steps.push_back(at->second(frame.d));
  } catch (const engine::JsonError& e) {
    return LogUnreadable(frame.c, e);
  }
  ApplyEach(steps);
}

void ApplyReadAll(const Json& all) {
  std::vector<std::function<void()>> steps;
  for (const auto& [key, reader] : Listeners().sections) {
    if (const Json* section = all.Find(key); section) steps.push_back(reader(*section));
  }
  // Comes after the parsing, which may throw, and before the steps, which may read these values.
  ServerData::SetAll(all);
  ApplyEach(steps);
}

void ReadAfterLogin() {
  for (const auto& [place, read] : Listeners().afterLogin)
    engine::Guarded(nullptr, "a read after the login", read);
}

// Nulls in lists stay, so that positions hold: {"a":null,"b":[1,null]} becomes {"b":[1,null]}.
Json WithoutNulls(Json json) {
  if (json.IsList()) {
    for (Json& item : json.Items()) item = WithoutNulls(std::move(item));
  } else if (json.IsMap()) {
    // Takes the members out first, so that only those with a value go back in.
    for (auto& [key, value] : std::exchange(json.Members(), {})) {
      if (!value.IsNull()) json[key] = WithoutNulls(std::move(value));
    }
  }
  return json;
}

void LogUnreadable(const std::string& code, const std::exception& why) {
  engine::LogWarning("The server's message '" + ForLog(code) + "' can't be read: " + ForLog(why.what()));
}

std::string ForLog(std::string_view words) {
  constexpr size_t kLongest = 160;
  std::string line(words.substr(0, kLongest));
  for (char& letter : line) {
    if (letter < ' ' || letter > '~') letter = '?';
  }
  return line;
}

}  // namespace game
