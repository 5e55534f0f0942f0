/*
 * Waits until the screen is free, then shows arrivals one after another, with conditions built
 * from the back system, the tutorial and the claim flow.
 */
#include "game/ui/kit/arrivals_shown.h"

#include "game/app/hub.h"
#include "game/ui/kit/still_here.h"

namespace game::kit {

bool IsNothingOpen() {
  return !BackSystem::Instance()->isLock() && BackSystem::Instance()->isBackSystemFree() &&
         !StillHere::IsAwaited();
}
bool IsPlayerFree() {
  return !BackSystem::Instance()->isLock() && !VelmManager::Instance()->tutorial.isTutorial;
}
bool IsMenuFree() { return IsPlayerFree() && IsNothingOpen(); }

engine::Routine ShowArrivals(bool (*isFree)(), bool (*showNext)()) {
  constexpr float kUntilOpen = 0.5f;  // real seconds
  const auto isReady = [=] { return isFree() && !ClaimFlow::IsPending(); };
  co_await engine::Until(isReady);
  while (showNext()) {
    // The pause gives the dialog just asked for time to open; otherwise isReady could still hold
    // and the next would follow at once.
    co_await engine::RealSeconds(kUntilOpen);
    co_await engine::Until(isReady);
  }
}

engine::Routine KeepShowingArrivals(bool (*isFree)()) {
  for (;;) {
    co_await engine::RealSeconds(1);
    co_await ShowArrivals(isFree);
  }
}

engine::Routine StayUntilRead(std::function<void()> unlist) {
  // Held until the routine ends, so the lock also covers unlist.
  const engine::Token backLock = BackSystem::Instance()->lock.Ask();
  co_await engine::RealSeconds(0.5f);
  unlist();
}

}  // namespace game::kit
