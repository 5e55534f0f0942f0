// The ships that money buys, "unlockship4" to "unlockship8": their prices, and the way to the store.
#pragma once

#include "game/data/ship_id.h"
#include "game/state/shop/purchases.h"

namespace game::shop::ShipProducts {

const std::string& ProcessShipIapShopId(ShipIndex ship);  // empty for a ship that is not sold
std::string GetPrice(ShipIndex ship);
// Nothing happens for a ship that is owned or not sold.
void PurchaseProduct(ShipIndex ship, engine::Callback<PurchaseCallBack> ended);

}  // namespace game::shop::ShipProducts
