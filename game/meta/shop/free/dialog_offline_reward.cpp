// The dialog that offers gold for the time away, and its opening at home.
#include "game/meta/shop/free/day_widgets.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/shop/free/offline_reward.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

class DialogOfflineReward : public ShrinkingPopup, public Takes<OfflineReward> {
 public:
  void SetUp(const OfflineReward& offer) override {
    goldReward = offer.Gold();
    const kit::View parts(object);
    parts.SetText("Away", engine::Wording::Key("dialog-offlinereward-txt-total", offer.minuteOffline / 60,
                                               offer.minuteOffline % 60));
    parts.SetText("Gold", engine::Format("{0:N0}", goldReward));
  }
  void Claim() { Pay(1); }
  void Claim3() {
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::OfflineReward,
                                                   {this, [this] { Pay(OfflineReward::kVideoFactor); }});
  }

 private:
  void Pay(int factor) {
    if (goldReward == 0) return;
    const auto taken = [this] {
      goldReward = 0;
      CloseByBackSystem();
      OfflineReward::SaveTime();
    };
    kit::ClaimFlow::Claim({.rewards = {{RewardItem::Gold, goldReward * factor}},
                           .title = engine::Wording::Key("lbl-offline-reward"),
                           .taken = {this, taken}});
  }

  int goldReward = 0;
};
DESCRIBE(DialogOfflineReward, Claim, Claim3);

namespace {

// It comes after the automatic offers, which follow each other within a second.
engine::Routine OfferOfflineReward() {
  constexpr int kCalmChecks = 5;
  for (int calm = 0; calm < kCalmChecks;) {
    co_await engine::RealSeconds(0.2f);
    const bool isFree =
        home::FrontInView() == home::Front::Fleet && BackSystem::Instance()->isBackSystemFree();
    calm = isFree ? calm + 1 : 0;
  }
  if (const int minutes = OfflineReward::MinutesOnOffer())
    CanvasPopup::instance()->Show("ShowDialogOfflineReward", OfflineReward{minutes});
}
const home::AtMoment offlineRewardAtHome(home::Moment::Offers,
                                         [](home::Hub& hub) { hub.Owner().Run(OfferOfflineReward()); });

}  // namespace
}  // namespace game::shop
