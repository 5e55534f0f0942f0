// Goods that the player owns and has not seen yet. They are here from the write that grants them until a
// dialog has shown them, so that a killed game or a screen that he leaves hides nothing: the next menu shows
// them.
//
//   rewards::Claim(prize, reason, {this, &rewards::Arrivals::Add});
//   kit::ClaimFlow::Show({.rewards = prize});            now or later: its dialog removes them
#pragma once

#include "game/state/rewards/claim.h"

namespace game::rewards::Arrivals {

void Add(const Claimed& goods);    // in the write that grants them
Claimed All();                     // may be empty
Claimed TakeAll();                 // removes them too
std::optional<ShipIndex> Ship();   // one of them, which has a dialog of its own
void Remove(const Claimed& seen);  // by whatever shows them, as soon as they can be read

}  // namespace game::rewards::Arrivals
