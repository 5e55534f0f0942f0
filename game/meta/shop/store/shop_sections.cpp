// The shop's own sections: gem bundles, the gold exchange and the no-ads banner.
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/shop/store/gold_exchange.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/state/shop/store/products.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

using GoldStep = GoldExchange::Step;

// Sells the gem bundle that shopID names. Show fills the whole button from the bundle's row, so it
// can run at any time and as often as needed.
class ButtonGemIAP : public engine::Component {
 public:
  ShopID shopID = ShopID::gem099;

  void Buy() { InAppManager::PurchaseProduct(shopID); }

  // After a purchase the button may be on screen already, where Enabled does not run again. This
  // event redraws it, so that "Double" follows isFirstBuy.
  void Created() override { InAppManager::Events().handleBuyPack.Add(this, &ButtonGemIAP::Show); }
  void Enabled() override { Show(); }

 private:
  void Show() {
    // shopID has to be listed in configGemIAPs, because the row that is found is used directly.
    const ConfigGemIAP& bundle = *std::ranges::find(configGemIAPs(), shopID, &ConfigGemIAP::shopID);
    const kit::View parts(object);
    parts.Show("Double", bundle.isFirstBuy());
    parts.SetText("Double/Text", engine::Format("+{0:N0}<sprite=1>", bundle.gemValue));
    parts.SetText("Name", engine::Wording::Key("shop-gem-count", bundle.gemValue));
    InAppManager::GetPrice(parts.Get<engine::Label>("Buy"), shopID);
  }
};
DESCRIBE(ButtonGemIAP, shopID, Buy);

class NoAdsBanner : public engine::Component {
 public:
  void BuyPackNoAds() { InAppManager::PurchaseProduct(ShopID::skipads); }

  // Covers a purchase made while the banner is visible; the call in Enabled covers one made
  // before.
  void Created() override { InAppManager::Events().handleBuyPack.Add(this, &NoAdsBanner::HideIfBought); }
  void Enabled() override {
    InAppManager::GetPrice(kit::View(object).Get<engine::Label>("Buy"), ShopID::skipads);
    HideIfBought();
  }

 private:
  // This only ever hides. A banner that was switched off is not switched on again here.
  void HideIfBought() {
    if (HasNoAds()) object->SetActive(false);
  }
};
DESCRIBE(NoAdsBanner, BuyPackNoAds);

// Gives gold by the current step of GoldExchange: free, for a video or for gems. Each way to pay
// ends in Take, which draws the button for the step that follows.
class ButtonGoldExchange : public engine::Component {
 public:
  int gemCost = 0;

  void Buy() {
    if (!RequireOnline()) return;
    // One callback serves all three steps: it runs at once, is handed to the video ad, or is
    // handed to the confirm dialog.
    const engine::Callback<> take(this, &ButtonGoldExchange::Take);
    switch (GoldExchange::CurrentStep()) {
      case GoldStep::Free:
        return take();
      case GoldStep::Video:
        return services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::ShopGold, take);
      case GoldStep::Gems:
        // Asked before the dialog opens, so that nobody confirms a price that he can't pay.
        if (!CurrencyDataSystem::isBuyAvailbleByCrystal(gemCost)) return SayLacking();
        return CanvasPopup::instance()->ShowDialogConfirm(engine::Wording::Key("shop-notice"),
                                                          engine::Wording::Key("shop-confirm"), take);
    }
  }

  void Created() override {
    services::AdsManager::Instance()->handleVideoAvail.Add(this, &ButtonGoldExchange::SetButtonWatch);
  }
  void Enabled() override {
    // Has to come before ChooseBuyType, which draws whatever step is current by then.
    GoldExchange::StartOverOnNewDay();
    ChooseBuyType();
    SetButtonWatch();
  }

  void SetButtonWatch() {
    const bool hasVideo = services::AdsManager::Instance()->IsRewardVideoAvailable();
    // Without a video the button is only dimmed to 0.6; Buy does not look at this and still asks
    // for the ad.
    kit::View(object).Get<engine::FadeGroup>("Watch").alpha = hasVideo ? 1 : 0.6f;
  }
  void ChooseBuyType() {
    const GoldStep step = GoldExchange::CurrentStep();
    const kit::View parts(object);
    parts.Show("Free", step == GoldStep::Free);
    parts.Show("Watch", step == GoldStep::Video);
    parts.Show("Buy", step == GoldStep::Gems);
    if (step == GoldStep::Gems) parts.Get<kit::PriceButton>("Buy").SetPrice(RewardItem::Gem, gemCost);
    // Steps count from 0 and pictures from 1, so the step with value 0 shows "fleet_shop/gold1".
    parts.SetPicture("Hero", "fleet_shop/gold" + std::to_string(static_cast<int>(step) + 1));
    parts.SetText("Headline", engine::Wording::Key("shop-gold-count",
                                                   engine::Format("{0:N0}", GoldExchange::GoldReward())));
  }

 private:
  static void SayLacking() { ToastManager::Refuse(engine::Texts::Of("shop-lacks-gems")); }
  void Take() {
    // The exchange can still refuse here, after the check in Buy has passed. The button is redrawn
    // either way, since the step may have changed.
    if (!GoldExchange::Take(gemCost)) SayLacking();
    ChooseBuyType();
  }
};
DESCRIBE(ButtonGoldExchange, gemCost, Buy, ChooseBuyType, SetButtonWatch);

}  // namespace game::shop
