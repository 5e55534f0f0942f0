/*
 * Maps each message code to the Message that answers it; constructors fill the table and Of looks
 * codes up.
 */
#include "standin/server/message.h"

#include <map>

namespace standin {
namespace {
std::map<std::string, const Message*>& All() {
  static std::map<std::string, const Message*> all;
  return all;
}
}  // namespace

Message::Message(std::string code, Answer answer, std::string reply)
    : answer(std::move(answer)), replyCode(reply.empty() ? code : std::move(reply)) {
  // The table keeps this address, so a Message must stay in place as long as it can be asked for.
  if (!All().emplace(code, this).second) throw std::logic_error("'" + code + "' is answered twice");
}

const Message* Message::Of(const std::string& code) {
  const auto found = All().find(code);
  return found == All().end() ? nullptr : found->second;
}

}  // namespace standin
