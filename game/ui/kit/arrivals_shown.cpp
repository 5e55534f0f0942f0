#include "game/ui/kit/arrivals_shown.h"

#include "game/app/hub.h"
#include "game/ui/kit/claim_flow.h"

namespace game::kit {

bool IsPlayerFree() {
  return !BackSystem::Instance()->isLock() && !VelmManager::Instance()->tutorial.isTutorial;
}
bool IsMenuFree() { return IsPlayerFree() && BackSystem::Instance()->isBackSystemFree(); }

engine::Routine ShowArrivals(bool (*isFree)()) {
  constexpr float kUntilOpen = 0.5f;  // real seconds
  const auto isReady = [=] { return isFree() && !ClaimFlow::IsPending(); };
  co_await engine::Until(isReady);
  while (ClaimFlow::ShowNextArrivals()) {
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

}  // namespace game::kit
