// The battle jumps onwards: the sky races past, the ship only holds on. Whoever shows it raises these; the
// ship, its weapons, the sky and the bullets listen.
#pragma once

#include "engine/event/event.h"

namespace game {

struct Warp {
  float enter = 0, hold = 0, exit = 0;  // seconds
  float Length() const { return enter + hold + exit; }
};
engine::Event<Warp>& WarpBegan();
engine::Event<>& WarpEnded();  // once for each that began, or for several that ran into each other

}  // namespace game
