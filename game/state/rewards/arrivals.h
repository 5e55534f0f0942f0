// Goods that the player has and did not see come yet. The screen that waits for them takes them from here to
// show them. If it is gone by then, or the game was killed, the next menu does.
//
//   rewards::Arrivals::Add({.counted = prize, .items = {item.id}});      in the write that grants them
#pragma once

#include "game/state/rewards/claim.h"

namespace game::rewards::Arrivals {

void Add(const Claimed& goods);
Claimed TakeAll();                    // as one list, which may be empty
std::optional<ShipIndex> TakeShip();  // one of them, which has a dialog of its own
void Remove(const Claimed& shown);    // by a screen that has shown them in its own way

}  // namespace game::rewards::Arrivals
