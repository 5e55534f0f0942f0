// The instant for which the battle stands when a drone lands a heavy blow.
#pragma once

#include "engine/time/clock.h"
#include "engine/time/routine.h"

namespace game::drones {

// Not quite 0: that is a pause, which would take the ship from the player's finger.
inline engine::Routine HitStop(float realSeconds) {
  if (realSeconds <= 0) co_return;
  const engine::Token stands = engine::Time().scale.Ask(0.01f);
  co_await engine::RealSeconds(realSeconds);
}

}  // namespace game::drones
