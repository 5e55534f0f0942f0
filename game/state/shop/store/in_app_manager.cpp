/*
 * Sells the fleet's products through Purchases and hands each delivery to the feature that grants
 * it. Features register a ProductGrant for their products, and fleetShop looks it up both to
 * decide whether a product can be sold and to deliver it. The callbacks of the latest request wait
 * in lastPurchase, where DeliverFleetProduct picks them up if the product matches; other
 * deliveries are granted without them. A failure goes straight back to the caller, while a success
 * is told only by the delivery.
 */
#include "game/state/shop/store/in_app_manager.h"

#include "engine/platform/listings.h"
#include "game/app/hub.h"
#include "game/data/account/data_manager.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/data/keys.h"
#include "game/net/login/login.h"
#include "game/net/session/reports.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/shop/price_list.h"
#include "game/state/shop/store/shop_deeds.h"
#include "protocol/messages/shop.h"

namespace game::shop {

namespace {

std::map<ShopID, const ProductGrant*>& ProductGrants() {
  // Made at first use, because grants in other source files register themselves during start-up.
  static std::map<ShopID, const ProductGrant*> all;
  return all;
}

struct LastPurchase {
  ShopID sku = ShopID::None;
  engine::Callback<ShopID, PurchaseCallBack> inAppCallbackBeforeAdd;
  engine::Callback<PurchaseCallBack> inAppCallback;
};
engine::Scoped<LastPurchase> lastPurchase(engine::Scope::Account);

std::vector<engine::Product> FleetCatalogue() { return CatalogueOf<ShopID>("FleetProducts"); }

bool HasFleetGoods(const std::string& product) {
  return ProductGrant::Of(engine::FromName<ShopID>(product).value_or(ShopID::None)) != nullptr;
}

void DeliverFleetProduct(const std::string& product) {
  // Purchases asks HasFleetGoods before it delivers, so the name is known here and the grant below
  // is not null.
  const ShopID sku = engine::FromName<ShopID>(product).value();
  deeds::Raise(deeds::Purchase{product});
  if (lastPurchase->sku == sku)
    std::exchange(lastPurchase->inAppCallbackBeforeAdd, {})(sku, {.success = true});

  const ProductGrant& goods = *ProductGrant::Of(sku);
  goods.grant(sku);
  // Listeners run between the two steps: the goods are there, but what `finish` changes is not.
  // For a piggy product they still see the old tier.
  InAppManager::Events().handleBuyPack.Raise(sku);
  if (goods.finish) goods.finish(sku);
  if (lastPurchase->sku == sku) lastPurchase->inAppCallback({.success = true});
  // Only the first purchase moves the state, from 0 to 1, which is Unclaimed. Later ones leave it,
  // so a claimed reward doesn't come back.
  if (InAppManager::FirstPurchaseState() == InAppManager::FirstPurchase::NotMade) {
    DataManager::SendSetDataAsync(Const::keyFirstIAPReward, 1);
    home::SetBadge(home::Entry::FirstPurchase, true);
  }
  Report(protocol::RequestPushBuyIAP{product});
}

const Seller fleetShop("Fleet", &FleetCatalogue, &DeliverFleetProduct, Seller::Goods::OfAccount,
                       &HasFleetGoods);

}  // namespace

// Keeps a label's price the store's. A label keeps its text if the product is not for sale.
class StorePriceLabel : public engine::Component {
 public:
  ShopID sku = ShopID::None;

  // A label that is already on screen shows the default price until the store opens, and is then
  // written again.
  void Created() override { Purchases::Instance()->initialized.Add(this, &StorePriceLabel::Write); }
  void Enabled() override { Write(); }
  void Write() {
    if (const std::string price = InAppManager::GetPrice(sku); !price.empty())
      object->Get<engine::Label>()->SetText(price);
  }
};
DESCRIBE(StorePriceLabel, sku);

ProductGrant::ProductGrant(const std::vector<ShopID>& products, Step grant, Step finish)
    : grant(std::move(grant)), finish(std::move(finish)) {
  for (const ShopID product : products) {
    // The address is kept, so a grant must be a lasting object. Two grants for one product stop
    // the game at start-up instead of leaving it to chance which of them pays.
    if (!ProductGrants().emplace(product, this).second)
      throw std::logic_error(engine::NameOf(product) + " is granted by two features");
  }
}

const ProductGrant* ProductGrant::Of(ShopID product) {
  const auto found = ProductGrants().find(product);
  return found == ProductGrants().end() ? nullptr : found->second;
}

namespace InAppManager {

PurchaseEvents& Events() {
  static engine::Scoped<PurchaseEvents> events(engine::Scope::App);
  return *events;
}

FirstPurchase FirstPurchaseState() {
  const int state = DataManager::GetDataInt(Const::keyFirstIAPReward);
  // Any number other than 0 and 1 counts as claimed, so an unexpected value pays nothing.
  return state == 0 ? FirstPurchase::NotMade : state == 1 ? FirstPurchase::Unclaimed : FirstPurchase::Claimed;
}

void PurchaseProduct(ShopID sku, engine::Callback<ShopID, PurchaseCallBack> callbackBeforeAdd,
                     engine::Callback<PurchaseCallBack> callback) {
  if (!RequireOnline()) return;
  Purchases& purchases = *Purchases::Instance();
  // A running purchase keeps its own callbacks. If a second button were to replace them, the first
  // one's delivery would find the wrong product and tell nobody.
  if (!purchases.IsBuying()) *lastPurchase = {sku, std::move(callbackBeforeAdd), callback};
  // A success is told with the delivery.
  purchases.PurchaseProduct(fleetShop, engine::NameOf(sku),
                            {callback.Owner(), [callback](PurchaseCallBack end) {
                               // Passing a success on here would run the callback twice, as the
                               // delivery already runs it.
                               if (!end.success) callback(end);
                             }});
}

std::string GetPrice(ShopID sku) { return Purchases::GetPrice(fleetShop, engine::NameOf(sku)); }

void GetPrice(engine::Label& label, ShopID sku) {
  StorePriceLabel* price = label.object->Get<StorePriceLabel>();
  // One component for each label: a label reused for another product gets the new sku and is
  // written at once.
  if (!price) price = &label.object->Add<StorePriceLabel>();
  price->sku = sku;
  price->Write();
}

engine::Answer<std::string> GetPriceString(ShopID sku) {
  return Purchases::Instance()->GetPriceString(engine::NameOf(sku));
}

std::string GetDescription(const std::string& product) {
  const engine::Listing* listing = engine::Listings::Find(product);
  // Without a listing from the store, as before it has answered, a fixed text is returned; the
  // currency below does the same.
  return listing ? listing->description : "UnKnow";
}

std::string GetCurrencyCode(const std::string& product) {
  const engine::Listing* listing = engine::Listings::Find(product);
  return listing ? listing->currencyCode : "USD";
}

#if STARVEIL_DEV
void TestPurchaseSuccess() {
  DecodeData::Set(GAMESTATE::FIRST_BUY_INAPP, 1);
  // Runs the callback of the last request as if it had succeeded, without granting any goods.
  lastPurchase->inAppCallback(PurchaseCallBack{.success = true});
}
#endif

}  // namespace InAppManager
}  // namespace game::shop
