// What the server says about the account's data. For the session, and for features whose replies hold new
// balances. The server's values count, with the changes on top that it does not know yet.
#pragma once

#include "engine/value/json.h"

namespace game::ServerData {

using engine::Json;

void SetNumbers(const Json& values);
void SetTexts(const Json& values);
// The answer to a login: "w" and "x" numbers, "y" groups, "z" texts, "zz" the rest. Throws JsonError, and has
// changed nothing, if it can't be read.
void SetAll(const Json& all);

// A change was done, now or before; with the values that the server has since. False if nobody waits for it.
bool Confirm(int64_t tId, const Json& values = {});
// It will never be done. What it changed here must be read from the server again.
bool Refuse(int64_t tId);

}  // namespace game::ServerData
