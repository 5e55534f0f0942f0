// Which ship flies, and which one helps it. A component of the ship's object implements it.
#pragma once

#include "game/battle/field/ship_facts.h"
#include "game/data/ship_id.h"

namespace game {

class IShipRoster {
 public:
  virtual ~IShipRoster() = default;
  virtual ShipIndex CurrentShipIndex() const = 0;
  virtual void ChangeShip(ShipIndex ship) = 0;
  virtual void CallShipSupport(ShipNumber ship) = 0;  // replaces a wingman that is out
};

// nullptr without a ship.
inline IShipRoster* ShipRoster() { return Ship() ? Ship()->Object().Get<IShipRoster>() : nullptr; }

}  // namespace game
