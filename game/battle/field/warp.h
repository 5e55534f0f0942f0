// A warp transition in a battle: the sky races past while the ship waits. Whoever shows it raises these; the
// ship, its weapons, the sky and the bullets listen.
#pragma once

#include "engine/event/event.h"

namespace game {

struct Warp {
  float enter = 0, hold = 0, exit = 0;  // seconds
  float Length() const { return enter + hold + exit; }
};
engine::Event<Warp>& WarpBegan();
engine::Event<>& WarpEnded();  // once for each warp; overlapping ones end together

}  // namespace game
