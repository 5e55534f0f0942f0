// The map's button for the daily videos. Its screen is lit while one can be watched.
#include "engine/skeleton/skeleton.h"
#include "game/net/login/login.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/shop/free/daily_video_manager.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {

class VelmSelectLevelCampaign : public engine::Component {
 public:
  Ref<engine::SceneObject> btnDailyVideo;
  Ref<engine::Skeleton> skeletonDailyVideo;

  // Subscribes to changes of availability. Enabled also asks for the present state, because the
  // event tells nothing of what held before it was raised.
  void Created() override {
    shop::DailyVideoManager::Instance()->handleDailyVideoWatchAvail.Add(this,
                                                                        &VelmSelectLevelCampaign::ShowBadge);
  }
  void Enabled() override {
    // Hidden at level 9, shown from 10 on. The level is read at each enabling and not while the
    // map stays up.
    btnDailyVideo->SetActive(progress::LevelDataRuntime::GetLevelPassNormal() > 9);
    ShowBadge(shop::DailyVideoManager::Instance()->isGetWatchAvail());
  }
  // Asks only for a connection. The popup also opens while the button's screen is dark.
  void ClickVideoReward() {
    if (!RequireOnline()) return;
    CanvasPopup::instance()->Show("ShowDialogRewardVideo");
  }

 private:
  void ShowBadge(bool canWatch) { skeletonDailyVideo->Play(canWatch ? "idle" : "idle-off", {.loop = true}); }
};
DESCRIBE(VelmSelectLevelCampaign, btnDailyVideo, skeletonDailyVideo, ClickVideoReward);

}  // namespace game::campaign
