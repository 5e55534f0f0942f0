// Applies the server's values to the account's data, for the session and for features whose replies hold new
// balances. The server's values win; unconfirmed local changes are applied on top.
#pragma once

#include "engine/event/event.h"
#include "engine/value/json.h"
#include "game/data/account/orders.h"

namespace game::ServerData {

void SetNumbers(const Json& values);
void SetTexts(const Json& values);
// Named groups of numbers, a list of maps with the name under "aN". Groups that it does not name stay.
void SetDataGroup(const Json& groups);
// The answer to a login: "w" and "x" numbers, "y" groups, "z" texts, "zz" the rest. Throws JsonError, and has
// changed nothing, if it can't be read.
void SetAll(const Json& all);
// Raised then: at each login, and again if an answer had been lost, as the server may know better.
engine::Event<>& AllTold();

// Confirms a change that the server has applied, now or earlier, with its resulting values. False if no such
// change is pending.
bool Confirm(int64_t tId, const Json& values = {});
// Drops a change that the server has rejected. The values that it changed locally must be read from the
// server again.
bool Refuse(int64_t tId);

// Takes an order from the list: its price is paid, or given back. Nothing if it has ended before.
std::optional<Order> EndOrder(int64_t id, bool isPaid);

}  // namespace game::ServerData
