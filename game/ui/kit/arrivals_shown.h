// Shows what came while nobody waited for it (game/state/rewards/arrivals.h), all in one reward dialog. The
// routine that opens a menu's automatic dialogs awaits it, so that it lies over none of them.
//
//   co_await kit::ShowArrivals(&IsMapFree);
#pragma once

#include "engine/time/routine.h"

namespace game::kit {

// From when the menu is free until it is free again.
engine::Routine ShowArrivals(bool (*isFree)());

}  // namespace game::kit
