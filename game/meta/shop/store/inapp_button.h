// A button that sells one product and shows its price: "shop/buy_button".
//
//   "Buy": { "extends": "shop/buy_button", "product": "bosspack1", "onBought": "^Card.Refresh" }
#pragma once

#include "game/state/shop/store/in_app_manager.h"

namespace game::shop {

class InappButton : public engine::Component {
 public:
  ShopID shopID = ShopID::None;
  engine::Ref<engine::Label> coinText;
  engine::Event<> onBought;  // after the grant

  void SetProduct(ShopID product) { shopID = product, SetInfoShop(); }
  void SetInfoShop() { InAppManager::GetPrice(*coinText, shopID); }
  void ClickBuy();

  void Start() override { SetInfoShop(); }

 private:
  void Ended(PurchaseCallBack outcome);
};

}  // namespace game::shop
