// What the server says, and who hears it. A feature names its codes in its own .cpp:
//
//   static const ReplyHandler mails("db", [](const Json& d) { MailManager::Setup(d); });
#pragma once

#include <functional>

#include "engine/value/json.h"

namespace game {

using engine::Json;

struct ServerReply {
  std::string c;  // the code it answers
  int s = 0;      // a ReplyStatus
  std::string t;  // the server's words, if it refuses
  Json d;
};

enum class ReplyStatus {
  Success,
  SystemError,
  LoginRequire,
  UserNotOnline,
  RestrictAction,
  InvalidParam,
  DuplicateTransaction,
  AuthError,
  PermissionDenied,
  RoomFailure,
};

// Replies are handed over on the main thread, in their order.
class ReplyHandler {
 public:
  using Hear = std::function<void(const Json& d)>;
  using Refused = std::function<void(const ServerReply&)>;
  ReplyHandler(std::string code, Hear hear, Refused refused = {});

  static const ReplyHandler* Of(const std::string& code);
  const Hear hear;
  const Refused refused;
};

}  // namespace game
