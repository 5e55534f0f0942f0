/*
 * Finds something to shoot at by probing the colliders. Both searches go through FirstTarget,
 * which skips what AimPoint rejects or what lies off the screen.
 */
#include "game/battle/field/targets.h"

#include "engine/collision/collisions.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/field/ship_powers.h"
#include "game/core/constants.h"
#include "game/core/play_area.h"

namespace game {
namespace {

// What is aimed at when this collider's object is a target.
SceneObject* AimPoint(SceneObject& object) {
  // A dead enemy ends the check here, even if its object also implements IObjectCanAttack.
  if (auto* enemy = object.GetAbove<IEnemy>()) return enemy->IsDead() ? nullptr : &object;
  auto* other = object.Get<IObjectCanAttack>();
  return other ? other->GetObjectTarget() : nullptr;
}

SceneObject* FirstTarget(const engine::Probe& probe, engine::LayerMask layers) {
  // Takes the first hit that passes, so the result depends on the order in which All returns them.
  for (const engine::Hit& hit : engine::Colliders().All(probe, layers)) {
    SceneObject* target = AimPoint(*hit.collider->object);
    if (target && UIPosToWorld::IsInsideScreen(target->WorldPosition())) return target;
  }
  return nullptr;
}

}  // namespace

bool IsTarget(SceneObject& object) { return object.Awake() && !object.Dying() && AimPoint(object); }

SceneObject* CastLaser5Rays(const SceneObject& from, float maxDist, float radiusPerLevel, float minRadius) {
  const bool isShip = Ship() && &from == &Ship()->Object();
  const Vec2 ahead = (isShip ? from.Up() : from.Right()).XY();
  const float power = static_cast<float>(ShipPowers() ? ShipPowers()->PowerLevel() : 0);
  // With 0.05 and 0.01 per level, power 3 gives a radius of 0.08.
  const float radius = minRadius + radiusPerLevel * power;
  return FirstTarget(
      engine::Probe::Circle(from.WorldPosition().XY() + ahead * radius, radius).Moved(ahead, maxDist),
      Layers::EnemyAndTrapMask());
}

SceneObject* FindNearestTarget(const SceneObject& from, const TargetSearch& search) {
  if (search.aheadFirst) {
    if (SceneObject* target = CastLaser5Rays(from, 13, 0.01f, 0.05f)) return target;
  }
  const Vec2 aside{static_cast<float>(search.side), 0};
  // Unlike the search ahead, this one uses the EnemyPhysic layers alone.
  return FirstTarget(engine::Probe::Circle(from.WorldPosition().XY() + aside, search.radius),
                     Layers::EnemyPhysic());
}

}  // namespace game
