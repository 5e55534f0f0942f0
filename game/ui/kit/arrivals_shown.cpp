#include "game/ui/kit/arrivals_shown.h"

#include "game/app/hub.h"
#include "game/ui/kit/claim_flow.h"

namespace game::kit {

bool IsMenuFree() {
  const BackSystem& back = *BackSystem::Instance();
  return back.isBackSystemFree() && !back.isLock() && !VelmManager::Instance()->tutorial.isTutorial;
}

engine::Routine ShowArrivals(bool (*isFree)()) {
  constexpr float kUntilOpen = 0.5f;  // real seconds
  co_await engine::Until([=] { return isFree() && !ClaimFlow::IsPending(); });
  if (!ClaimFlow::ShowArrivals()) co_return;
  co_await engine::RealSeconds(kUntilOpen);
  co_await engine::Until(isFree);
}

engine::Routine KeepShowingArrivals(bool (*isFree)()) {
  for (;;) {
    co_await engine::RealSeconds(1);
    co_await ShowArrivals(isFree);
  }
}

}  // namespace game::kit
