/*
 * Decides when a pickup starts to chase the ship and how sharply it turns. Begin resets the state
 * for each launch, Draws latches `flies`, and while it returns true the caller runs Grow and Steer
 * each step, so the turn tightens as the chase goes on.
 */
#include "game/battle/drops/falling_motion.h"

#include "game/battle/field/ship_powers.h"

namespace game {

using engine::Clock;
using engine::Time;

DESCRIBE(Pull, magneticRange, speedFlyToPlayer, initSteering, steeringIncreaseRate, delayMagentic);

void Pull::Begin() {
  flies = false;
  steering = initSteering;
  allowsMagnet = Time().time + delayMagentic;
}

bool Pull::Draws(Vec3 from) {
  if (!Ship() || Ship()->IsDead()) return false;
  if (flies) return true;
  const Vec2 way = ShipPosition().XY() - from.XY();
  const IShipPowers* ship = ShipPowers();
  flies = LengthSquared(way) < magneticRange * magneticRange ||
          (ship && ship->IsMagnetOn() && Time().time > allowsMagnet);
  return flies;
}

Vec2 Pull::Steer(Vec3 from, Vec2 velocity) const {
  return Towards(velocity, Normalized(ShipPosition().XY() - from.XY()) * speedFlyToPlayer);
}

Vec2 Pull::Towards(Vec2 velocity, Vec2 wanted) const {
  // With a steering of 1, one step changes the velocity by at most 50/60, about 0.83.
  return MoveTowards(velocity, wanted, steering * kStepShare);
}

void Pull::Grow() { steering += steeringIncreaseRate * Clock::kTick; }

}  // namespace game
