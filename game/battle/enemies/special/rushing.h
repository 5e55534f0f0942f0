// Rushing enemies of both generations stop for each other.
#pragma once

#include "engine/collision/collisions.h"
#include "game/core/constants.h"

namespace game {

// Whether another rusher lies within `reach` below the attack's object. What the ray begins in does
// not count, so that two who overlap can still part.
inline bool IsRusherAhead(const engine::SceneObject& attack, float reach) {
  const auto ray = engine::Probe::Ray(attack.WorldPosition().XY(), -attack.Up().XY(), reach);
  return std::ranges::any_of(
      engine::Colliders().All(ray, Layers::EnemyPhysic()), [&](const engine::Hit& hit) {
        return hit.distance > 0 && hit->tag == "SpecialEnemyRushIn" && !hit->IsBelow(*attack.Parent());
      });
}

}  // namespace game
