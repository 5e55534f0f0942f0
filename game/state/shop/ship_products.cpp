#include "game/state/shop/ship_products.h"

#include "game/state/ships/ship_upgrade.h"

namespace game::shop::ShipProducts {
namespace {

std::vector<engine::Product> ShipsOnSale() {
  return {{.id = "unlockship4", .price = "$4.99"},
          {.id = "unlockship5", .price = "$9.99"},
          {.id = "unlockship6", .price = "$14.99"},
          {.id = "unlockship7", .price = "$19.99"},
          {.id = "unlockship8", .price = "$29.99"}};
}

void GrantShip(const std::string& product) {
  for (const ShipIndex ship : kAllShips) {
    if (ProcessShipIapShopId(ship) == product) ships::ShipUpgrades::UnlockShipFree(ship);
  }
}

const Seller shipyard("Ships", &ShipsOnSale, &GrantShip);

}  // namespace

const std::string& ProcessShipIapShopId(ShipIndex ship) { return ships::ShipUpgrades::GetSO(ship).CostIAP; }

std::string GetPrice(ShipIndex ship) { return Purchases::GetPrice(shipyard, ProcessShipIapShopId(ship)); }

void PurchaseProduct(ShipIndex ship, engine::Callback<PurchaseCallBack> ended) {
  const std::string& product = ProcessShipIapShopId(ship);
  if (product.empty() || ShipDataManager::GetShipUnlock(ship)) return;
  Purchases::Instance()->PurchaseProduct(shipyard, product, std::move(ended));
}

}  // namespace game::shop::ShipProducts
