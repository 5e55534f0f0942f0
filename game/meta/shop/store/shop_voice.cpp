// Kept over all scenes: shows what purchases bring, and opens the shop for the plus buttons of balances.
#include "game/net/login/login.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets/currency_ui.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

using kit::CurrencyType, kit::CurrencyUI;

// Start subscribes to three sources: goods from purchases, the result of a restore, and the
// request for more of a currency.
class ShopVoice : public engine::Component {
 public:
  void Start() override {
    InAppManager::Events().showGoods.Add(this, [](const rewards::Rewards& goods) {
      rewards::Arrivals::Add({goods, {}});
      // Goods that are granted late are still added to Arrivals above, but open no congratulation
      // of their own.
      if (!Purchases::Instance()->IsGrantingLate())
        kit::ClaimFlow::Show({engine::Wording::Key("lbl-congratulation"), goods});
    });
    Purchases::Instance()->restored.Add(this, [](bool isDone) {
      CanvasPopup::instance()->ShowDialogConfirmOK(
          engine::Wording::Key("shop-notice"),
          engine::Wording::Key(isDone ? "shop-restored" : "shop-not-restored"));
    });
    CurrencyUI::OnBuyMore().Add(this, &ShopVoice::OfferMore);
  }

 private:
  void OfferMore(CurrencyType currency) {
    using rewards::ShopChoice;
    // Energy has its own dialog and is handled before the online check, so this dialog opens
    // offline too.
    if (currency == CurrencyType::Energy) return void(CanvasPopup::instance()->Show("ShowDialogBuyEnergy"));
    if (!RequireOnline()) return;
    // Gold opens the shop at its gold choice; whatever else gets this far opens it at the
    // crystals.
    CanvasPopup::instance()->Show(
        "ShowDialogIAP",
        ShopChoice{currency == CurrencyType::Gold ? ShopChoice::kGold : ShopChoice::kCrystals});
  }
};
DESCRIBE(ShopVoice);

}  // namespace game::shop
