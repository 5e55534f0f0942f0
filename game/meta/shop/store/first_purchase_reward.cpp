// What the account's first purchase earns, whichever product it was.
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/shop/store/first_purchase.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

// The purchase state decides what can be pressed: Claim while the reward is unclaimed, GoToShop
// while no purchase was made, and neither in any other state. The goods are listed in each case.
class DialogFirstIAPReward : public BasePopupUI {
 public:
  void Opened() override {
    const InAppManager::FirstPurchase state = InAppManager::FirstPurchaseState();
    const kit::View parts(object);
    parts.Show("Claim", state == InAppManager::FirstPurchase::Unclaimed);
    parts.Show("GoToShop", state == InAppManager::FirstPurchase::NotMade);
    parts.Get<kit::RewardRow>().Show(FirstPurchaseReward::Goods());
  }

  void GoToShop() {
    ClosePopup();
    CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{});
  }
  void Claim() { Run(ClaimAndShow()); }

 private:
  engine::Routine ClaimAndShow() {
    // The buttons show what was true in Opened, so the state is read anew before anything is
    // granted.
    if (InAppManager::FirstPurchaseState() != InAppManager::FirstPurchase::Unclaimed) co_return;
    // Without a token nothing is claimed. The routine holds the token until it ends, so through
    // the reward's display and the closing of the popup.
    const engine::Token claim = kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear);
    if (!claim) co_return;
    const auto armor = FirstPurchaseReward::Claim();
    // Where no hub exists there is no button to hide, and the claim goes on.
    if (const Ref<home::Hub>& hub = home::Hub::Now()) hub->ShowButton(home::Entry::FirstPurchase, false);
    co_await kit::ClaimFlow::ShowWhatComes(armor);
    ClosePopup();
  }
};
DESCRIBE(DialogFirstIAPReward, GoToShop, Claim);

}  // namespace game::shop
