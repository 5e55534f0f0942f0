// The gate: the forms with which players log in, link their accounts and register.
#pragma once

#include "standin/server/context.h"

namespace standin {

using Form = engine::OrderedMap<std::string, std::string>;
Form ReadForm(const std::string& body);

struct GateFacts {
  const Context::Server& server;
  DateTime now;
  std::string socket;        // the session's address
  std::string deletionWord;  // empty: no account is deleted
};
// {"status": 0, "data": {...}} once all is saved; with any other status nothing has changed.
Json AnswerForm(const Form& form, const GateFacts& facts);

}  // namespace standin
