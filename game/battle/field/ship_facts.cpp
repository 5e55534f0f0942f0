/*
 * Gives the battle access to its ship, with a fallback place to aim at.
 */
#include "game/battle/field/ship_facts.h"

#include "engine/object/scoped.h"

namespace game {

engine::Ref<IShip>& Ship() {
  static engine::Scoped<engine::Ref<IShip>> ship(engine::Scope::Battle);
  return *ship;
}

Vec3 ShipPosition() { return Ship() ? Ship()->Object().WorldPosition() : Vec3{0, -4}; }

// Needs a ship; the hit lands before listeners hear of it.
void RamShip(float damage) {
  Ship()->TakeHit(damage);
  ShipRammed().Raise();
}

engine::Event<>& ShipRammed() {
  static engine::Scoped<engine::Event<>> rammed(engine::Scope::App);
  return *rammed;
}

}  // namespace game
