/*
 * Starts a purchase if the device is online, and turns its outcome into an event or a toast.
 */
#include "game/meta/shop/store/inapp_button.h"

#include "engine/platform/device.h"
#include "game/ui/notices/toasts.h"

namespace game::shop {

void InappButton::ClickBuy() {
  if (engine::Device::Get().Online())
    return InAppManager::PurchaseProduct(shopID, {}, {this, &InappButton::Ended});
  engine::LogInfo("Error. Check internet connection! It is needed to buy " + engine::NameOf(shopID));
  ToastManager::Refuse(engine::Texts::Of("network-needed-to-buy"));
}

void InappButton::Ended(PurchaseCallBack outcome) {
  if (outcome.success) return onBought.Raise();
  // A cancelled purchase ends without a message, since the player ended it; only a real failure is
  // told.
  if (!outcome.cancel) ToastManager::Refuse(engine::Texts::Of("shop-payment-failed"));
}
DESCRIBE(InappButton, shopID, coinText, onBought, ClickBuy);

}  // namespace game::shop
