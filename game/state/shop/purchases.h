// The one way through which real money buys anything, for every shop.
//
//   static const Seller chapterShop("Chapter", &Catalog, &Grant);      at start-up
//   Purchases::Instance()->PurchaseProduct(chapterShop, "gem099", {this, &Tile::Ended});
//
// A paid transaction is granted once, whether or not a screen waits for it. The grant is on the disk before
// the transaction is completed; until then the store delivers it again at every start.
// Shops may sell the same product for different wallets, and several players share a phone. So the store
// keeps with each purchase which shop has sold it and which account has bought it. That account's goods wait
// for it, if somebody else has logged in meanwhile.
#pragma once

#include "engine/event/token.h"
#include "engine/platform/store.h"
#include "engine/value/ordered_map.h"
#include "game/core/singletons.h"

namespace game::shop {

struct PurchaseCallBack {
  bool success = false;
  bool cancel = false;  // it failed because the player broke it off
};

// A shop that sells store products.
class Seller {
 public:
  using Catalogue = std::vector<engine::Product> (*)();  // with their default prices
  // What it changes reaches the disk together with the note that the transaction is granted.
  using Grant = void (*)(const std::string& product);

  // False for a product that it lists but has no goods for. That one is neither sold nor completed.
  using HasGoods = bool (*)(const std::string& product);

  // The account's goods wait for an open account.
  enum class Goods { OfDevice, OfAccount };

  Seller(std::string name, Catalogue catalogue, Grant grant, Goods goods = Goods::OfDevice,
         HasGoods hasGoods = nullptr);
  bool CanGrant(const std::string& product) const { return !hasGoods || hasGoods(product); }
  static std::vector<const Seller*>& All();

  const std::string name;  // the store keeps it
  const Catalogue catalogue;
  const Grant grant;
  const Goods goods;
  const HasGoods hasGoods;
};

struct PurchaseLedger {
  std::vector<std::string> granted;  // receipts

  void Default() {}
};

class Purchases : public TSingleton<Purchases> {
 public:
  engine::Event<> initialized;   // the store's own prices are known now
  engine::Event<bool> restored;  // true: for each purchase that came back; false: this system can't restore

  static bool IsInitialized() { return engine::Store::Get().IsOpen(); }
  // `ended` runs after the grant, or after a failure. It never runs if the purchase can't even start.
  void PurchaseProduct(const Seller& seller, const std::string& product,
                       engine::Callback<PurchaseCallBack> ended = {});
  void RestorePurchases();  // only Apple's systems can
  bool IsBuying() const { return isBuying; }
  // The same for a button that may pay for what is being bought: the player sees that he must wait.
  bool MustAwaitStore() const;
  // What is being granted was paid for earlier: the store delivers it now, whatever the player is doing.
  bool IsGrantingLate() const { return late.On(); }
  // The store's localized price; the shop's default while the store is closed or does not know the product.
  static std::string GetPrice(const Seller& seller, const std::string& product);
  // The store's own price, as soon as the store is open; empty if it does not know the product.
  engine::Answer<std::string> GetPriceString(const std::string& product);

  void Created() override;
  void Start() override { Keep(Connect()); }

 private:
  engine::Routine Connect();
  engine::Routine Buy(std::string product, std::string note, engine::Callback<PurchaseCallBack> ended);
  engine::Routine Restore();
  engine::Routine TellPrice(std::string product, std::function<void(std::string)> tell);
  engine::Routine ProcessPurchase(engine::Purchase purchase);

  PurchaseLedger ledger;
  bool isBuying = false;
  engine::Block late;
};

}  // namespace game::shop
