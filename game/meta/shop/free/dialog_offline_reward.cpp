// The dialog that offers gold for the time away.
#include "game/meta/shop/free/day_widgets.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/shop/free/offline_reward.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

// SetUp receives the offer and fixes the gold. Claim pays it as it is and Claim3 pays it times
// kVideoFactor after a video, both through Pay.
class DialogOfflineReward : public BasePopupUI, public Takes<OfflineReward> {
 public:
  void SetUp(const OfflineReward& offer) override {
    goldReward = offer.Gold();
    const kit::View parts(object);
    // Splits the minutes into hours and minutes: 135 become 2 and 15.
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
    // Zero means there is nothing to pay, or that it has been taken already: `taken` clears the
    // amount, so a later call ends here. SaveTime runs in `taken` as well, so closing the dialog
    // without a claim does not save the time here.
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

}  // namespace game::shop
