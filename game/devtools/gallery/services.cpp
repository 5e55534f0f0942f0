// The page of ads, purchases, languages, analytics and notifications: each is used as a screen would use it.
#include "engine/platform/notifications.h"
#include "engine/platform/store.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

// The buttons' methods each ask one service, and the answers come later: Spin and AwaitPurchase
// store them in spins and purchase. Update writes both into the page on each frame, with the
// energy read fresh from the chapter, so no answer has to touch a label itself. The lists of
// events and notices come from the desktop kinds of these services and have nothing to show where
// another kind runs.
class ServicesPage : public engine::Component {
 public:
  // The store has to know a product before Buy asks for it, so both use kProduct.
  void Start() override { engine::Store::Get().Open({{.id = kProduct, .price = "$0.99"}}); }
  void Update() override {
    const int energy = chapter::ChapterCurrency::Get(chapter::CurrencyType::Energy);
    kit::View(object).SetText(
        "Gains", engine::Format("Spins {0}   ·   Energy {1}   ·   Purchase: {2}", spins, energy, purchase));
    ShowEvents();
  }

  void WatchForSpin() {
    // The spin is counted in the callback and not here, so pressing the button alone gains
    // nothing.
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::Spin, {this, &ServicesPage::Spin});
  }
  void WatchForEnergy() { chapter::ChapterCurrency::WatchVideoForEnergy(); }
  void Buy() { Run(AwaitPurchase()); }
  void ChooseLanguage() { CanvasPopup::instance()->ShowDailogLanguage(); }

  // Goes to the background, lists what is scheduled there, and comes back.
  void GoAway() {
    // The list is read between the two raises, while those who listen to paused still take the
    // game to be in the background.
    engine::App().paused.Raise(true);
    std::string lines;
    if (const auto* desktop = dynamic_cast<engine::DesktopNotifications*>(&engine::Notifications::Get())) {
      for (const auto& [number, notice] : desktop->scheduled) {
        lines += engine::Format("<color=#6FF3FF>{0:HH:mm}{1}</color>  {2}\n", notice.when,
                                notice.every ? ", daily" : "", notice.text);
      }
    }
    // This is outside the test, so without desktop notices the lines are emptied.
    kit::View(object).SetText("Notices/Lines", lines);
    engine::App().paused.Raise(false);
  }

 private:
  static constexpr char kProduct[] = "gem099";

  void Spin() {
    ++spins;
    services::TrackingManager::Instance()->SpinSelect("Video");
  }
  engine::Routine AwaitPurchase() {
    const engine::Answer<engine::Purchase> bought = engine::Store::Get().Buy(kProduct);
    // Without an answer the routine ends here, and purchase keeps its last text.
    if (!co_await bought) co_return;
    // However the purchase ended, its end is shown by name; tracking hears of it only if it was
    // paid.
    purchase = NameOf(bought->end);
    if (bought->end == engine::PurchaseEnd::Paid)
      services::TrackingManager::Instance()->InappSuccess(kProduct);
  }
  void ShowEvents() {
    const auto* desktop = dynamic_cast<engine::DesktopAnalytics*>(&engine::Analytics::Get());
    if (!desktop || desktop->sent.empty()) return;
    constexpr size_t kShown = 8;
    std::string lines;
    // The larger number is taken before subtracting, because size_t can't go below zero. With 3
    // events it is 8 - 8 = 0 and all are shown; with 12 it is 12 - 8 = 4 and the last eight are.
    for (size_t i = std::max(desktop->sent.size(), kShown) - kShown; i < desktop->sent.size(); ++i)
      lines += desktop->sent[i].Text() + "\n";
    kit::View(object).SetText("Events/Lines", lines);
  }

  int spins = 0;
  std::string purchase = "none";
};
DESCRIBE(ServicesPage, WatchForSpin, WatchForEnergy, Buy, ChooseLanguage, GoAway);

}  // namespace game
