// Goods that came while nobody waited for them: after a time-out, a restart or in a battle. They are the
// player's already; the next menu shows them.
//
//   if (!order.isAwaited) Arrivals::Add({.counted = prize, .items = {item.id}});
#pragma once

#include "game/state/rewards/claim.h"

namespace game::rewards::Arrivals {

void Add(const Claimed& goods);
Claimed TakeAll();                    // as one list, which may be empty
std::optional<ShipIndex> TakeShip();  // one of them, which has a dialog of its own

}  // namespace game::rewards::Arrivals
