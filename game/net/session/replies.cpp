#include "game/net/session/replies.h"

#include <map>
#include <stdexcept>

namespace game {
namespace {
std::map<std::string, const ReplyHandler*>& Handlers() {
  static std::map<std::string, const ReplyHandler*> all;
  return all;
}
}  // namespace

ReplyHandler::ReplyHandler(std::string code, Hear hear, Refused refused)
    : hear(std::move(hear)), refused(std::move(refused)) {
  if (!Handlers().emplace(code, this).second) throw std::logic_error("'" + code + "' has two handlers");
}

const ReplyHandler* ReplyHandler::Of(const std::string& code) {
  const auto found = Handlers().find(code);
  return found == Handlers().end() ? nullptr : found->second;
}

}  // namespace game
