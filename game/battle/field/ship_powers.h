// What pickups, the run's screens and the HUD ask of the ship, beyond ship_facts.h. A component of the
// ship's object, or below it, implements it:
//
//   if (IShipPowers* ship = ShipPowers()) ship->StartSuperMode();
#pragma once

#include "game/battle/field/ship_facts.h"

namespace game {

class IShipPowers {
 public:
  virtual ~IShipPowers() = default;
  virtual float HealthCurrent() const = 0;
  virtual float HealthMax() const = 0;
  virtual float Endurance() const = 0;  // the damage that takes all of it from a ship with this armor
  virtual void ChangeHealthCurrent(float by) = 0;  // below 0 it hurts
  // In whole points: too small a share gives none.
  virtual void ChangeHealthCurrentByRatio(float shareOfMax) = 0;
  virtual void Revival(float shareOfMax) = 0;  // a dead ship comes back, shielded for a while

  virtual bool HasGuns() const { return true; }  // the character of a run has none
  virtual int PowerLevel() const = 0;            // of its guns
  virtual int MaxPowerLevel() const = 0;
  virtual void LevelBullUp(int up) = 0;
  virtual void StartSuperMode() = 0;
  virtual float SuperTime() const = 0;  // seconds of the present or latest one

  virtual void ActivateMagnet(float seconds) = 0;
  virtual bool IsMagnetOn() const = 0;  // drops fly to it from everywhere
  virtual void ShowBombFX() = 0;
};

// nullptr without a ship, or if the ship does not implement IShipPowers.
inline IShipPowers* ShipPowers() { return Ship() ? Ship()->Object().GetBelow<IShipPowers>() : nullptr; }

}  // namespace game
