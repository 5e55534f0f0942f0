// The chapter shop's store products: assets/config/ChapterProducts.json. What they contain is granted by
// ChapterShopManager.
#pragma once

#include "game/state/chapter/shop/chapter_shop_data.h"
#include "game/state/shop/purchases.h"

namespace game::shop::ChapterInAppManager {

void PurchaseProduct(chapter::ChapterShopID sku, engine::Callback<PurchaseCallBack> ended = {});
std::string GetPrice(chapter::ChapterShopID sku);
// The store's own price, as soon as the store is open; empty if it does not know the product.
engine::Answer<std::string> GetPriceString(chapter::ChapterShopID sku);

}  // namespace game::shop::ChapterInAppManager
