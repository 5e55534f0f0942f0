/*
 * Connects the chapter shop's products with the common purchase code. A Seller joins the catalogue
 * to the function that grants a bought product, and products are known by their enumerator's name
 * in both directions.
 */
#include "game/state/shop/chapter_in_app_manager.h"

#include "game/state/chapter/shop/chapter_shop_manager.h"
#include "game/state/shop/price_list.h"

namespace game::shop::ChapterInAppManager {

using chapter::ChapterShopID;

namespace {

std::vector<engine::Product> Catalogue() { return CatalogueOf<ChapterShopID>("ChapterProducts"); }

void Grant(const std::string& product) {
  // A name that is no ChapterShopID makes value() throw std::bad_optional_access, so nothing is
  // granted.
  chapter::ChapterShopManager::Instance()->GrantProduct(engine::FromName<ChapterShopID>(product).value());
}

const Seller chapterShop("Chapter", &Catalogue, &Grant);

}  // namespace

void PurchaseProduct(ChapterShopID sku, engine::Callback<PurchaseCallBack> ended) {
  Purchases::Instance()->PurchaseProduct(chapterShop, engine::NameOf(sku), std::move(ended));
}

std::string GetPrice(ChapterShopID sku) { return Purchases::GetPrice(chapterShop, engine::NameOf(sku)); }
engine::Answer<std::string> GetPriceString(ChapterShopID sku) {
  return Purchases::Instance()->GetPriceString(engine::NameOf(sku));
}

}  // namespace game::shop::ChapterInAppManager
