#include "game/state/shop/chapter_in_app_manager.h"

#include "engine/asset/config.h"
#include "game/state/chapter/shop/chapter_shop_manager.h"

namespace game::shop::ChapterInAppManager {

using chapter::ChapterShopID;

struct PriceIAP {
  ChapterShopID shopID = ChapterShopID::NewbiePack;
  std::string priceDefault;  // shown until the store has told its own
};
DESCRIBE(PriceIAP, shopID, priceDefault);

struct ChapterProducts {
  std::vector<PriceIAP> skuListAndroid;
};
DESCRIBE(ChapterProducts, skuListAndroid);

namespace {

std::vector<engine::Product> Catalogue() {
  std::vector<engine::Product> products;
  for (const PriceIAP& entry : engine::Config<ChapterProducts>().skuListAndroid)
    products.push_back({.id = engine::NameOf(entry.shopID), .price = entry.priceDefault});
  return products;
}

void Grant(const std::string& product) {
  chapter::ChapterShopManager::Instance()->GrantProduct(engine::FromName<ChapterShopID>(product).value());
}

const Seller chapterShop("Chapter", &Catalogue, &Grant);

}  // namespace

void PurchaseProduct(ChapterShopID sku, engine::Callback<PurchaseCallBack> ended) {
  Purchases::Instance()->PurchaseProduct(chapterShop, engine::NameOf(sku), std::move(ended));
}

std::string GetPrice(ChapterShopID sku) { return Purchases::GetPrice(chapterShop, engine::NameOf(sku)); }

}  // namespace game::shop::ChapterInAppManager
