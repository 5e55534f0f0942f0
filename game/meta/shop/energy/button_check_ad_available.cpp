// Keeps a video's button off while no ad is loaded. Meanwhile a clear cover takes its taps and says why.
#include "engine/ui/button.h"
#include "game/services/ads/ads_manager.h"
#include "game/ui/notices/toasts.h"

namespace game::shop {

class ButtonCheckAdAvailable : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> preventGob;

  void SayLoading() { ToastManager::Refuse(engine::Texts::Of("shop-ads-loading")); }

  void Created() override {
    services::AdsManager::Instance()->handleVideoAvail.Add(this, &ButtonCheckAdAvailable::Follow);
  }
  void Enabled() override { Follow(); }

 private:
  void Follow() {
    const bool hasAd = services::AdsManager::Instance()->IsRewardVideoAvailable();
    Get<engine::Button>()->interactable = hasAd;
    preventGob->SetActive(!hasAd);
  }
};
DESCRIBE(ButtonCheckAdAvailable, preventGob, SayLoading);

}  // namespace game::shop
