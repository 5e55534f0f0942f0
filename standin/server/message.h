// What the server answers to a message. A feature adds its own in a file of its own:
//
//   static const Message mails("db", [](Account& account, const Json& d) -> Json { ... return mails; });
//
// It gets the account of whoever asked and the message's "d", and gives the reply's. To refuse, it throws
// Refusal. Changes of the account are kept before the reply goes out.
#pragma once

#include <functional>

#include "standin/server/accounts.h"

namespace standin {

// The numbers that the game knows.
struct Refusal {
  int status;
  std::string text;
};

class Message {
 public:
  using Answer = std::function<Json(Account& account, const Json& d)>;
  // The reply has the same code, unless another is given.
  Message(std::string code, Answer answer, std::string replyCode = {});

  static const Message* Of(const std::string& code);
  const Answer answer;
  const std::string replyCode;
};

}  // namespace standin
