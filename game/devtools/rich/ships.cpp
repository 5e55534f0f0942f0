#include "game/devtools/rich/rich_account.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

static const RichShare allShips([] {
  for (const ShipIndex ship : kAllShips) {
    if (!ShipDataManager::GetShipUnlock(ship)) ShipDataManager::UnlockShip(ship);
    if (ShipDataManager::GetShipLv(ship) < 30) ShipDataManager::SetShipLv(ship, 30, true);
  }
});

}  // namespace game
