#include "game/ui/kit/arrivals_shown.h"

#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/ui/kit/claim_flow.h"

namespace game::kit {

engine::Routine ShowArrivals(bool (*isFree)()) {
  constexpr float kUntilOpen = 0.5f;  // real seconds
  co_await engine::Until(isFree);
  const auto [counted, ids] = rewards::Arrivals::TakeAll();
  if (counted.empty() && ids.empty()) co_return;
  ClaimFlow::Show({.rewards = counted, .items = ships::InventoryRuntimeManager::ItemsWithIds(ids)},
                  ClaimFlow::Dialog::Bigger);
  co_await engine::RealSeconds(kUntilOpen);
  co_await engine::Until(isFree);
}

}  // namespace game::kit
