/*
 * Finds the store product named in a ship's upgrade data and hands its price and purchase to
 * InAppManager, with None standing for a ship without a known product.
 */
#include "game/state/shop/ship_products.h"

#include "game/state/ships/ship_upgrade.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::shop::ShipProducts {
namespace {

ShopID ProductOf(ShipIndex ship) {
  return engine::FromName<ShopID>(ProcessShipIapShopId(ship)).value_or(ShopID::None);
}

}  // namespace

const std::string& ProcessShipIapShopId(ShipIndex ship) { return ships::ShipUpgrades::GetSO(ship).CostIAP; }

std::string GetPrice(ShipIndex ship) { return InAppManager::GetPrice(ProductOf(ship)); }

void PurchaseProduct(ShipIndex ship, engine::Callback<PurchaseCallBack> ended) {
  if (ProductOf(ship) == ShopID::None || ShipDataManager::GetShipUnlock(ship)) return;
  // The empty second argument is the callback before the grant. `ended` is told of a success only
  // after the grant, when the ship is already there.
  InAppManager::PurchaseProduct(ProductOf(ship), {}, std::move(ended));
}

}  // namespace game::shop::ShipProducts
