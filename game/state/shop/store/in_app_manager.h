// Sells the fleet's products for real money. Their default prices: assets/config/FleetProducts.json.
//
//   InAppManager::PurchaseProduct(ShopID::bosspack1, {}, {this, &Card::Refresh});
//   const ProductGrant pass({ShopID::battlepass}, [](ShopID) { MarkAsPaid(); });      in its feature's .cpp
//
// A paid product is granted by its ProductGrant, once, whenever it arrives; a screen's callbacks only
// refresh it. A grant must keep its goods in the account's data (DataManager), which is saved with the
// receipt. A product without a grant can't be bought, and its delivery stays open in the store.
#pragma once

#include "engine/ui/label.h"
#include "game/state/rewards/reward_bonus.h"
#include "game/state/shop/purchases.h"
#include "game/state/shop/store/shop_id.h"

namespace game::shop {

class ProductGrant {
 public:
  using Step = std::function<void(ShopID)>;
  // `finish` runs after handleBuyPack, for what its listeners must still see as it was.
  ProductGrant(const std::vector<ShopID>& products, Step grant, Step finish = {});
  static const ProductGrant* Of(ShopID product);

  const Step grant, finish;
};

namespace InAppManager {

struct PurchaseEvents {
  engine::Event<ShopID>
      recordPack;  // before the goods of a starter, newbie, boss or daily pack: offers note it
  engine::Event<const rewards::Rewards&> showGoods;  // a grant raises it for the reward dialog
  engine::Event<ShopID> handleBuyPackFrozen;         // the frozen pack, or stonepack1 to 3
  engine::Event<ShopID> handleBuyPack;               // after every grant
};
PurchaseEvents& Events();
inline void ShowPopupRewardAsync(RewardItem rewardItem, int num) {
  Events().showGoods.Raise({{rewardItem, num}});
}

// The account's first purchase earns a reward, whose state is the account's number "kfir".
enum class FirstPurchase { NotMade, Unclaimed, Claimed };
FirstPurchase FirstPurchaseState();

// Offline it only tells the player so. No callback runs for a purchase that can't start.
void PurchaseProduct(ShopID sku, engine::Callback<ShopID, PurchaseCallBack> callbackBeforeAdd = {},
                     engine::Callback<PurchaseCallBack> callback = {});

// The store's, or the default while that is not known; empty if the product is not for sale.
std::string GetPrice(ShopID sku);
void GetPrice(engine::Label& label, ShopID sku);  // writes it now, and again when the store has answered
engine::Answer<std::string> GetPriceString(ShopID sku);
// The store's own; "UnKnow" and "USD" while it is closed or does not know the product.
std::string GetDescription(const std::string& product);
std::string GetCurrencyCode(const std::string& product);

#if STARVEIL_DEV
void TestPurchaseSuccess();  // tells the last purchase's callback of a success, and grants nothing
#endif

}  // namespace InAppManager
}  // namespace game::shop
