// The mystic shop's goods and rules. Its products for money are bought with InAppManager::PurchaseProduct.
#pragma once

#include "game/state/rewards/claim.h"
#include "game/state/shop/free/day_keeper.h"
#include "game/state/shop/mystic/mystic_shop.h"

namespace game::shop {

class MysticShopManager : public DayKeeper<MysticShopManager> {
 public:
  // The video products of the daily, weekly and monthly line.
  static constexpr std::array kVideoProducts{ShopID::ndailysale0, ShopID::nweeklysale0,
                                             ShopID::nmonthlysale0};

  MysticShop mysticShop;
  engine::Event<> changed;

  static bool IsOpen();                                    // from the tenth stage on
  static const rewards::Rewards& GoodsOf(ShopID product);  // as its card shows them, with nothing drawn yet
  bool CanWatch(ShopID videoProduct) const;                // it may be watched now, and a video is loaded

  void WatchVideo(ShopID videoProduct);
  void ClaimProgress(int milestone);  // nothing unless it is unlocked and unclaimed
  void GrantPurchase(ShopID product);
  void AddItem(ShopID product);  // its goods alone, which count as no purchase; nothing for other products
#if STARVEIL_DEV
  void CheatOneDay(int days);
#endif

  void Init() override;
  void InitIfNeeded();  // a late delivery, or a tap, can come before the features are set up
  void UserLogOutEvent() override { mysticShop = {}; }

 private:
  void Watched(ShopID videoProduct);
  void Store();
};

}  // namespace game::shop
