// The argument of the item detail popup.
#pragma once

#include "game/state/ships/equipment/item.h"

namespace game::ships {

enum class ShowType {
  PREVIEW,  // without buttons
  SLOT,     // from a ship's slot
  CELL      // from the inventory
};
ENUM_NAMES(ShowType, PREVIEW, SLOT, CELL);

struct ItemChoice {
  ItemData item;
  ShowType showType = ShowType::PREVIEW;
  ShipNumber fromShip = kNoShip;
};

}  // namespace game::ships
