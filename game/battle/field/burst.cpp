/*
 * Gathers bullets that begin close together in the same tick under one shared tally, which then
 * decides whether a further one hurts the ship.
 */
#include "game/battle/field/burst.h"

#include "engine/object/scoped.h"
#include "engine/time/clock.h"
#include "game/battle/field/ship_powers.h"

namespace game {

void Burst::Join(engine::Vec2 at) {
  constexpr float kOnePoint = 0.35f;  // a ship touches whatever lies so near to each other
  static engine::Scoped<std::vector<std::shared_ptr<Shared>>> ofTick(engine::Scope::Battle);
  const int64_t tick = engine::Time().tick;
  // Only the list forgets old groups; their bullets still hold them.
  std::erase_if(*ofTick, [&](const auto& burst) { return burst->tick != tick; });
  const auto found =
      std::ranges::find_if(*ofTick, [&](const auto& burst) { return Distance(burst->at, at) < kOnePoint; });
  shared = found != ofTick->end() ? *found : ofTick->emplace_back(std::make_shared<Shared>(at, tick));
}

bool Burst::Hurts(float damage) {
  const auto burst = std::exchange(shared, nullptr);
  if (!burst) return true;
  // With an endurance of 90 and 20 taken, a hit of 10 counts, one of 11 doesn't.
  if (burst->taken > 0 && burst->taken + damage > ShipPowers()->Endurance() / 3) return false;
  burst->taken += damage;
  return true;
}

}  // namespace game
