/*
 * Offer stores a ship and shows its picture; GiveBonus later plays the change effect and hands
 * that ship to the roster.
 */
#include "game/battle/drops/ship_pickups.h"

#include "game/battle/field/ship_roster.h"

namespace game {

DESCRIBE(BonusItemObjectShip, emblem, pictures);
DESCRIBE(BonusItemObjectChangeShip);
DESCRIBE(BonusItemObjectCallSupportShip);

void BonusItemObjectShip::Offer(ShipIndex ship) {
  // Clamped before it serves as an index; pictures still needs an entry for each ship, or at()
  // throws.
  offered = ship.Clamped();
  emblem->picture = pictures.at(offered.value);
}

void BonusItemObjectShip::ShowChange() const {
  if (IBonusEffects* effects = EffectsOnShip()) effects->PlayChangeShipEffect(offered.Number());
}

bool BonusItemObjectChangeShip::GiveBonus() {
  ShowChange();
  if (IShipRoster* roster = ShipRoster()) roster->ChangeShip(offered);
  return true;
}

bool BonusItemObjectCallSupportShip::GiveBonus() {
  ShowChange();
  if (IShipRoster* roster = ShipRoster()) roster->CallShipSupport(offered.Number());
  return true;
}

}  // namespace game
