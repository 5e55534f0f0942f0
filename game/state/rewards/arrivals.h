// Goods that the player owns and has not been shown yet. The screen that waits for them takes them from here
// and shows them. If it is gone by then, or the game was killed, the next menu does.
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
