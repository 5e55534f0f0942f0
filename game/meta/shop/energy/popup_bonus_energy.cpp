// The dialog that sells energy for the fleet.
#include "engine/draw/properties.h"
#include "engine/ui/image.h"
#include "engine/ui/properties.h"
#include "game/net/login/login.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/shop/energy/energy_refill.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

// Offers two ways to energy, by gems and by video, and both go through EnergyRefill. The dialog
// itself keeps nothing but the price, and reads the state of the video's pause when it opens and
// after a video.
class PopupBonusEnergy : public BasePopupUI {
 public:
  // Used both for the price on the button and for the charge in BuyEnergyByCrystal, so the two
  // can't differ.
  int costCrystal = 50;

  void Opened() override {
    const kit::View parts(object);
    parts.SetText("ByGem/Amount", "+" + std::to_string(EnergyRefill::kByGems));
    parts.SetText("ByVideo/Amount", "+" + std::to_string(EnergyRefill::kByVideo));
    parts.Get<kit::PriceButton>("Buy").SetPrice(RewardItem::Gem, costCrystal);
    ShowVideoPause();
  }

  void BuyEnergyByCrystal() {
    if (!RequireOnline()) return;
    // When the purchase goes through, nothing more happens here and the dialog stays open. When it
    // doesn't, the player is asked whether to go to the shop.
    if (EnergyRefill::BuyWithGems(costCrystal)) return;
    CanvasPopup::instance()->ShowDialogConfirm(engine::Wording::Key("shop-notice"),
                                               engine::Wording::Key("shop-buy-more"),
                                               {this, &PopupBonusEnergy::CallBackCallShop});
  }

  void Watch() {
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::GetEnergy,
                                                   {this, [this] {
                                                      // Energy is granted only in the video's callback.
                                                      // The pause is read after the grant, so the buttons
                                                      // show the state that the grant has left.
                                                      EnergyRefill::GrantForVideo();
                                                      ShowVideoPause();
                                                    }});
  }

  void EventChangeDay() { BackSystem::Instance()->Pop(); }

  void CallBackCallShop() {
    // This dialog closes before the shop is asked for. The shop may open later, as a BeforeShow
    // hook on "ShowDialogIAP" first waits for the daily store.
    ClosePopup();
    CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{});
  }

 private:
  // As it stands now: it does not count down while the dialog is open.
  void ShowVideoPause() {
    // Exactly one of "Watch" and "Pause" shows: 90 seconds give a pause of "01:30", while 0 or
    // less gives the button.
    const int seconds = EnergyRefill::SecondsToVideo();
    const kit::View parts(object);
    parts.Show("Watch", seconds <= 0);
    parts.Show("Pause", seconds > 0);
    const char* icon = EnergyRefill::HasWatchedVideo() ? " <sprite=10>" : "  <sprite=10>";
    parts.SetText("Watch", engine::Texts::Of("kit-watch") + icon);
    if (seconds > 0)
      parts.SetText("Pause", engine::TimeSpan::Seconds(seconds).Text("mm:ss") + "  <sprite=10>");
  }
};
DESCRIBE(PopupBonusEnergy, costCrystal, BuyEnergyByCrystal, Watch, EventChangeDay, CallBackCallShop);

// The dialog's decoration: a bolt and lights that pulse, and cells that float.
class DialogEnergyEff : public engine::Component {
 public:
  Ref<engine::Image> iconBolt;
  std::vector<Ref<engine::Image>> rawLights;  // five
  std::vector<Ref<engine::Frame>> gobEnergy;  // three

  void Created() override {
    Pulse(*iconBolt, 0.7f);
    constexpr float kLightSeconds[] = {1.7f, 1.5f, 1.5f, 1.6f, 1.7f};
    // The number of durations sets the number of lights. With fewer than five lights, at() throws,
    // and lights beyond the fifth stay still.
    for (size_t i = 0; i < std::size(kLightSeconds); ++i) Pulse(*rawLights.at(i), kLightSeconds[i]);
    Float(*gobEnergy.at(0), -15, 1.3f);
    Float(*gobEnergy.at(1), -15, 1.3f);
    Float(*gobEnergy.at(2), -20, 1);
  }

 private:
  // Fades between the image's own alpha and 0.5. Real time keeps it going at the same pace
  // whatever the game's time does.
  static void Pulse(engine::Image& image, float seconds) {
    engine::Tween(image).To(engine::kSpriteAlpha, 0.5f, seconds).BackAndForth().InRealTime();
  }
  // `y` is the position the cell moves to, not a distance from where it stands.
  static void Float(engine::Frame& cell, float y, float seconds) {
    engine::Tween(cell)
        .To(engine::kAnchoredY, y, seconds)
        .Ease(engine::Ease::Flash)
        .BackAndForth()
        .InRealTime();
  }
};
DESCRIBE(DialogEnergyEff, iconBolt, rawLights, gobEnergy);

}  // namespace game::shop
