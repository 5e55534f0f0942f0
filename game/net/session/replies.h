// Handlers that apply server replies and pushes to the account. A feature registers them in its own .cpp,
// with static objects:
//
//   const OnReply<protocol::RequestBuyDailyShop> pay([](const auto& asked, const auto& reply) {...});
//   const OnPush<protocol::NewMail> mail([](const protocol::Nothing&) {...});
//   const OnSection<std::vector<protocol::ItemRawData>> items("a8", [](const auto& all) {...});
//   const AfterLogin gift(LoginRead::DailyGift, [] { Ask(protocol::ReadDailyGift{}); });
//
// All run on the main thread, in the order of arrival, also in a battle, and only with values that were
// parsed completely.
#pragma once

#include <functional>

#include "protocol/message.h"

namespace game {

using engine::Json;

// Runs once for each request that the server has carried out: also if its reply comes late or twice, or
// nobody waits any more. Never for another account than the one that asked.
template <class Request>
class OnReply {
 public:
  using Apply = std::function<void(const Request&, const typename Request::Reply&)>;
  explicit OnReply(Apply apply) { All().push_back(std::move(apply)); }

  static std::vector<Apply>& All() {
    static std::vector<Apply> all;
    return all;
  }
};

// Reads a payload, or throws JsonError, and gives the call that applies it.
using PayloadReader = std::function<std::function<void()>(const Json&)>;

namespace detail {
template <class T>
PayloadReader ReaderOf(std::function<void(const T&)> apply) {
  return [apply](const Json& json) { return [apply, value = protocol::Read<T>(json)] { apply(value); }; };
}
void AddPush(const char* code, PayloadReader reader);
void AddSection(const char* key, PayloadReader reader);
}  // namespace detail

// Registers a handler for a push: a frame that answers no request.
template <class Push>
struct OnPush {
  explicit OnPush(std::function<void(const typename Push::Payload&)> hear) {
    detail::AddPush(Push::kCode, detail::ReaderOf(std::move(hear)));
  }
};

// Registers a handler for one key of the read-all reply, after the numbers and texts. Not called if the
// server leaves the key out.
template <class T>
struct OnSection {
  OnSection(const char* key, std::function<void(const T&)> apply) {
    detail::AddSection(key, detail::ReaderOf(std::move(apply)));
  }
};

// What features do after each login that has read the account's data, in this order.
enum class LoginRead {
  DayLogin,
  DailyGift,
  Vip,
  Achievements,
  BattlePass,
  Mail,
  PurchaseEvent,
  DayOfWeek,
  Config,
  Others,
};
struct AfterLogin {
  AfterLogin(LoginRead place, std::function<void()> read);
};

// --- For the session ---

void HearPush(const protocol::ResBase& frame);  // an unknown code is dropped
// Throws JsonError, and has changed nothing, if any section can't be read.
void ApplyReadAll(const Json& all);
void ReadAfterLogin();

// Removes null members: the protocol treats null as absent.
Json WithoutNulls(Json json);

// Logs a frame that can't be parsed.
void LogUnreadable(const std::string& code, const std::exception& why);
// Sanitizes text from the server for the log: truncated and without control characters.
std::string ForLog(std::string_view words);

}  // namespace game
