// What a shop sells for real money, with the prices that it shows until the store has told its own.
#pragma once

#include "engine/asset/config.h"
#include "game/state/shop/purchases.h"

namespace game::shop {

struct PriceIAP {
  std::string shopID, priceDefault;
};

struct PriceList {
  std::vector<PriceIAP> skuListAndroid;
};

// Reads assets/config/NAME.json. Throws for a product that `Id` does not name.
template <class Id>
std::vector<engine::Product> CatalogueOf(const std::string& name) {
  std::vector<engine::Product> products;
  for (const PriceIAP& entry : engine::Config<PriceList>(name).skuListAndroid) {
    if (!engine::FromName<Id>(entry.shopID)) throw std::invalid_argument(name + " has no " + entry.shopID);
    products.push_back({.id = entry.shopID, .price = entry.priceDefault});
  }
  return products;
}

}  // namespace game::shop
