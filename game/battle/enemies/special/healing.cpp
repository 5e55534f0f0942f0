/*
 * Heals the enemies within a circle and shows it. CastHealing() shows the circle, which
 * HealsParticleControl sizes, then collects the hits and passes each health to HealTarget(), be it
 * the object's own or one shared by a part.
 */
#include "game/battle/enemies/special/healing.h"

#include "engine/draw/line.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/core/constants.h"

namespace game {

DESCRIBE(HealsParticleControl, par1, par2Bigger);

void HealsParticleControl::Init(float diameter) {
  par1->size = par2Bigger->size = diameter * 100;  // in interface units
  After(0.1f, &HealsParticleControl::PlayFirst);
}

std::vector<engine::Hit> CastCircleAround(const HealingCast& cast) {
  return engine::Colliders().All(engine::Probe::Circle(cast.center.XY(), cast.radius), Layers::EnemyPhysic());
}

void HealTarget(EnemyHealth& health, Vec3 at, const HealingCast& cast) {
  // A share of the full health, not of what is left: 15 percent of 200 gives 30.
  health.IncreaseHp(health.hpMax * cast.percent / 100);
  SceneObject* shown = SpecialEnemyHelper::Show(cast.targetEffect, at);
  // The beam runs from the centre of the cast to the target, in the beam's own coordinates.
  if (auto* beam = shown ? shown->GetBelow<engine::Line>() : nullptr)
    beam->points = {beam->object->ToLocal(cast.center), Vec3{}};
}

std::vector<EnemyHealth*> CastHealing(const HealingCast& cast) {
  if (SceneObject* circle = SpecialEnemyHelper::Show(cast.mainEffect, cast.center))
    circle->Get<HealsParticleControl>()->Init(cast.radius * 2);

  const std::vector<engine::Hit> hits = CastCircleAround(cast);
  std::vector<EnemyHealth*> own;
  for (const engine::Hit& hit : hits) {
    if (auto* health = hit->Get<EnemyHealth>()) own.push_back(health);
  }
  // Filled before the loop, because a part may come earlier among the hits than its body. Parts
  // that share one health heal it once.
  std::vector<EnemyHealth*> taken = own;  // no part heals a boss whose body is in reach too
  for (const engine::Hit& hit : hits) {
    auto* health = hit->Get<EnemyHealth>();
    if (!health) {
      const auto* part = hit->Get<ISharesHealth>();
      health = part ? part->SharedHealth() : nullptr;
      if (!health || std::ranges::find(taken, health) != taken.end()) continue;
      taken.push_back(health);
    }
    HealTarget(*health, hit->WorldPosition(), cast);
  }
  // Without the healths reached only through a part.
  return own;
}

}  // namespace game
