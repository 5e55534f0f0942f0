// Shows the goods that no other screen has shown (game/state/rewards/arrivals.h): a ship in a dialog of its
// own, and then all the others in one.
//
//   Run(kit::KeepShowingArrivals());             in each menu, for as long as it is open
//
// A page on which the player may go on buying shows them as well, when nothing lies over it:
//
//   Run(kit::KeepShowingArrivals(&kit::IsFree<DialogMysticShop>));
//
// A menu that opens other dialogs by itself awaits ShowArrivals before them, so that none lies over another.
// The chapter mode's home does so with that mode's list, game/state/chapter/arrivals.h.
#pragma once

#include "engine/time/routine.h"
#include "game/app/back_system.h"
#include "game/ui/kit/claim_flow.h"

namespace game::kit {

bool IsNothingOpen();  // no dialog, and none opens or closes, or is still being read for the player
bool IsPlayerFree();   // nothing is loading, and no tutorial leads him
bool IsMenuFree();     // nor is a dialog open
template <class Page>
bool IsFree() {
  return IsPlayerFree() && dynamic_cast<Page*>(BackSystem::Instance()->Top());
}

// Waits until the menu is free, shows them, and ends when it is free again and none is left.
engine::Routine ShowArrivals(bool (*isFree)() = &IsMenuFree,
                             bool (*showNext)() = &ClaimFlow::ShowNextArrivals);
engine::Routine KeepShowingArrivals(bool (*isFree)() = &IsMenuFree);

// Run by a dialog that shows all its goods at once, perhaps under a finger that was about to touch the menu:
// keeps it open until they can be read, and then calls `unlist`, which removes them from their list.
engine::Routine StayUntilRead(std::function<void()> unlist);

}  // namespace game::kit
