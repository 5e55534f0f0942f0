// Ways to get stronger, which the map suggests after three losses in a row.
#include "game/app/loading.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

// Each way closes this popup before it leads on, so that it doesn't stay open over what comes
// next.
class LoseStreakPopUp : public BasePopupUI {
 public:
  void GoEquipment() {
    CloseByBackSystem();
    CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{});
  }

  void GoUpgradeShip() {
    CloseByBackSystem();
    // Chosen before loading starts, so the tab is already set when the scene comes up.
    ships::UpgradeSceneManager::Get().Tab = ships::Tab::Spaceship;
    WaitScene::Instance()->LoadScene(SceneName::Upgrade);
  }

  void GoDailyChallenge() {
    CloseByBackSystem();
    // Opens nothing itself, it only raises the wish for the tab.
    progress::DailyChallengeManager::TabWanted().Raise();
  }

  void GoBigTipTopBar() {
    CloseByBackSystem();
    // Without a top bar, the popup just closes.
    if (const auto bar = kit::TopBarControl::Instance()) bar->ShowBigTip();
  }
};

DESCRIBE(LoseStreakPopUp, GoEquipment, GoUpgradeShip, GoDailyChallenge, GoBigTipTopBar);

}  // namespace game
