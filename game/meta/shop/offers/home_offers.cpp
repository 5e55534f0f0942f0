// The offer buttons of the fleet's home: black market, frozen pack and the first purchase's reward.
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {
namespace {

using home::Entry;
using home::Hub;

void CheckReShowPackInHome(Hub& hub) {
  constexpr int kBlackMarketFrom = 10;
  hub.ShowButton(Entry::BlackMarket, progress::LevelDataRuntime::GetLevelPassNormal() >= kBlackMarketFrom);
  hub.ShowButton(Entry::FrozenPack, InappPackReqManager::Instance()->isFrozenPackBuyAvail());
}

void ShowFirstPurchase(Hub& hub) {
  const InAppManager::FirstPurchase state = InAppManager::FirstPurchaseState();
  const bool isUnclaimed = state == InAppManager::FirstPurchase::Unclaimed;
  hub.ShowButton(Entry::FirstPurchase, state != InAppManager::FirstPurchase::Claimed);
  if (home::HasBadge(Entry::FirstPurchase) != isUnclaimed) home::SetBadge(Entry::FirstPurchase, isUnclaimed);
}

// The frozen pack's button leaves when its time is up.
engine::Routine FollowOffers(Hub& hub) {
  for (;; co_await engine::RealSeconds(1)) {
    const InappPackReqManager& offers = *InappPackReqManager::Instance();
    const TimeSpan left = offers.FrozenPackEnd() - TimeFromToGoogle::Instance()->Now();
    CheckReShowPackInHome(hub);
    ShowFirstPurchase(hub);
    if (offers.isFrozenPackBuyAvail())
      hub.SetNote(Entry::FrozenPack, std::to_string(left.Day()) + "D " + left.Text("hh:mm:ss"));
  }
}

const home::AtMoment offerButtons(home::Moment::Offers, [](Hub& hub) {
  engine::Component& visit = hub.Owner();
  const auto openReward = [&hub] {
    CanvasPopup::instance()->Show("ShowDialogFirstIAPReward",
                                  {.closed = {&hub.Owner(), [&hub] { ShowFirstPurchase(hub); }}});
  };
  hub.OnClick(Entry::FirstPurchase, {&visit, openReward});
  InAppManager::Events().handleBuyPackFrozen.Add(&visit, [&hub](ShopID) { CheckReShowPackInHome(hub); });
  visit.Run(FollowOffers(hub));
});

}  // namespace
}  // namespace game::shop
