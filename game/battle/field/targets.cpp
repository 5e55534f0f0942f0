#include "game/battle/field/targets.h"

#include "engine/collision/collisions.h"
#include "game/core/constants.h"
#include "game/core/util/geometry.h"

namespace game {
namespace {

// What is aimed at when this collider's object is a target.
SceneObject* AimPoint(SceneObject& object) {
  if (auto* enemy = object.GetAbove<IEnemy>()) return enemy->IsDead() ? nullptr : &object;
  auto* other = object.Get<IObjectCanAttack>();
  return other ? other->GetObjectTarget() : nullptr;
}

}  // namespace

bool IsTarget(SceneObject& object) { return object.Awake() && !object.Dying() && AimPoint(object); }

SceneObject* FindNearestTarget(const SceneObject& from, const TargetSearch& search) {
  const Vec2 center = from.WorldPosition().XY() + Vec2{static_cast<float>(search.side), 0};
  const engine::LayerMask layers = Layers::EnemyAndTrapMask();
  const auto nearest = [&](const std::vector<engine::Hit>& hits) -> SceneObject* {
    for (const engine::Hit& hit : hits) {
      SceneObject* target = AimPoint(*hit.collider->object);
      if (!target) continue;
      const Vec2 at = target->WorldPosition().XY();
      if (at.y >= search.lowest && !VelmUtil::isOutScreen(at)) return target;
    }
    return nullptr;
  };
  if (search.aheadFirst) {
    const Vec2 ahead = from.Up().XY();
    if (SceneObject* target = nearest(engine::Colliders().All(
            engine::Probe::Ray(from.WorldPosition().XY(), ahead, search.radius), layers))) {
      return target;
    }
  }
  return nearest(engine::Colliders().All(engine::Probe::Circle(center, search.radius), layers));
}

}  // namespace game
