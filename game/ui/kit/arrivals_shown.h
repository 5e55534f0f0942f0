// Shows what came while nobody waited for it (game/state/rewards/arrivals.h), all in one reward dialog.
//
//   Run(kit::KeepShowingArrivals());             in each menu, for as long as it is open
//
// A menu that opens other dialogs by itself awaits ShowArrivals before them, so that none lies over another.
#pragma once

#include "engine/time/routine.h"

namespace game::kit {

bool IsMenuFree();  // no dialog is open, nothing is loading, and no tutorial leads the player

// Waits until the menu is free, shows them, and ends when the menu is free again.
engine::Routine ShowArrivals(bool (*isFree)() = &IsMenuFree);
engine::Routine KeepShowingArrivals(bool (*isFree)() = &IsMenuFree);

}  // namespace game::kit
