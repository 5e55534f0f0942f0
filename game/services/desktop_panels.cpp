// What a phone's own services would lay over the game, drawn by the game on a desktop: an ad, and the store's
// question. Both lie in assets/templates/services/desktop.json and stay away where a real service is present.
#include <cmath>

#include "engine/input/input.h"
#include "engine/platform/ads.h"
#include "engine/platform/store.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/app/back_system.h"
#include "game/core/ui/ui_extension.h"

namespace game::services {

// Covers the game, and keeps the back key from it.
class DesktopPanel : public engine::Component {
 public:
  engine::Ref<FadeGroup> panel;

 protected:
  void SetShown(bool isShown) {
    if (isShown == static_cast<bool>(backLock)) return;
    backLock = isShown ? BackSystem::Instance()->lock.Ask() : engine::Token();
    isShown ? UIExtension::ShowCanvas(panel.Get(), 0.15f)
            : UIExtension::HideImmedialyCanvas(panel.Get(), true);
  }

 private:
  engine::Token backLock;
};

class DesktopAdPanel : public DesktopPanel {
 public:
  float seconds = 3;  // that an ad lasts
  engine::Ref<Label> count;
  engine::Ref<engine::Image> bar;

  void Created() override {
    ads = dynamic_cast<engine::DesktopAds*>(&engine::Ads::Get());
    if (!ads) return;
    ads->showSeconds = seconds;
    // It goes before anybody else hears that the ad has ended, since what was earned may close a dialog.
    ads->told.Add(this, [this](engine::AdKind, engine::AdNews) { SetShown(!ads->showing.empty()); });
  }
  void LateUpdate() override {
    const bool isShowing = ads && !ads->showing.empty();
    SetShown(isShowing);
    if (!isShowing) return;
    count->SetText(std::to_string(static_cast<int>(std::ceil(ads->SecondsLeft()))));
    bar->SetFilled(ads->SecondsLeft() / ads->showSeconds);
  }
  void BreakOff() { ads->BreakOff(); }

 private:
  engine::Ref<engine::DesktopAds> ads;
};
DESCRIBE(DesktopAdPanel, panel, seconds, count, bar, BreakOff);

class DesktopPurchasePanel : public DesktopPanel {
 public:
  engine::Ref<Label> product, price;

  void Created() override {
    store = dynamic_cast<engine::DesktopStore*>(&engine::Store::Get());
    if (store) store->asksPlayer = true;
  }
  void LateUpdate() override {
    const engine::Product* asked = store ? store->Asked() : nullptr;
    SetShown(asked != nullptr);
    if (!asked) return;
    product->SetText(asked->id);
    price->SetText(asked->price);
    if (engine::Input::Get().BackReleased()) No();
  }
  void Yes() { store->Decide(engine::PurchaseEnd::Paid); }
  void No() { store->Decide(engine::PurchaseEnd::Cancelled); }

 private:
  engine::Ref<engine::DesktopStore> store;
};
DESCRIBE(DesktopPurchasePanel, panel, product, price, Yes, No);

}  // namespace game::services
