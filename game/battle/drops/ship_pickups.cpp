#include "game/battle/drops/ship_pickups.h"

#include "engine/object/pool.h"
#include "engine/particles/effect.h"
#include "game/battle/field/ship_roster.h"

namespace game {

DESCRIBE(BonusItemObjectShip, emblem, pictures, shipThemeColors, prefabChangeShipEffect);
DESCRIBE(BonusItemObjectChangeShip);
DESCRIBE(BonusItemObjectCallSupportShip);

void BonusItemObjectShip::Offer(ShipIndex ship) {
  offered = ship.Clamped();
  emblem->picture = pictures.at(offered.value);
}

void BonusItemObjectShip::PlayChangeShipEffect() const {
  SceneObject& effect =
      Spawn(*prefabChangeShipEffect, {.parent = &Ship()->Object(), .position = Vec3{0, 0, -1}});
  const bool themed = offered.value < static_cast<int>(shipThemeColors.size());
  effect.Get<engine::Effect>()->SetColor(themed ? shipThemeColors[offered.value] : engine::Color());
}

bool BonusItemObjectChangeShip::ApplyBonusToPlayer() {
  PlayChangeShipEffect();
  if (IShipRoster* roster = ShipRoster()) roster->ChangeShip(offered);
  return true;
}

bool BonusItemObjectCallSupportShip::ApplyBonusToPlayer() {
  PlayChangeShipEffect();
  if (IShipRoster* roster = ShipRoster()) roster->CallShipSupport(offered.Number());
  return true;
}

}  // namespace game
