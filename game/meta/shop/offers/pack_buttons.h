// The cards of the offer packs, "offers/card". Each shows its pack's goods and price, and buys it.
#pragma once

#include "engine/ui/fade_group.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/view.h"

namespace game::shop {

// Fills the parts "Goods", "Buy" and "Was" (crossed out; hidden for None) of a card or dialog.
void ShowPackOn(kit::View parts, ShopID pack, ShopID crossedOut);

class BaseInappPackButton : public engine::Component {
 public:
  ShopID shopReal = ShopID::None;
  ShopID shopFake = ShopID::None;  // its price is shown crossed out
  bool isBuyAvail = false;

  virtual void SetInfoShop(bool isBuyAvail);
  virtual void ClickBuy() = 0;
  virtual void onOutForQuitTab();

 protected:
  engine::FadeGroup& cvg() const { return *Get<engine::FadeGroup>(); }
  static bool HasInternet();  // else the player is told
  void Purchase(ShopID product);
  virtual void Paid() = 0;  // before the grant
  void CountPurchase() const { InappPackReqManager::Instance()->inappPackData.BuyPack(shopReal); }
  void RecheckCarousel() const;
  void ShrinkAway(float seconds);
  void FadeAway();
};

class InappStonePackButton : public BaseInappPackButton {
 public:
  bool isPackLoss = false;  // the shop was opened on this pack

  void SetInfoShop(bool isBuyAvail) override;
  void ClickBuy() override;
  void ShowSale();

 protected:
  void Paid() override;

 private:
  bool isFlashSale = false;
};

}  // namespace game::shop
