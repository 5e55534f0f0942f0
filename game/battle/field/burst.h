// What the bullets that a gun fires in one tick have taken from the ship. They lie on each other where they
// begin, so a ship that flies in there meets all of them at once: they hurt it, but together they kill no
// healthy one.
//
//   const auto burst = std::make_shared<Burst>();
//   bullet.Get<IGetDamage>()->burst = burst;          for each of them
#pragma once

#include "engine/time/clock.h"

namespace game {

class Burst {
 public:
  const int64_t tick = engine::Time().tick;

  // Whether a bullet that meets the ship hurts it. The first one always does; with the others the burst takes
  // at most a third of the ship's full health.
  bool Add(float damage, float healthMax) {
    if (taken > 0 && taken + damage > healthMax / 3) return false;
    taken += damage;
    return true;
  }

 private:
  float taken = 0;
};

}  // namespace game
