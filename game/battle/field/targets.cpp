#include "game/battle/field/targets.h"

#include "engine/collision/collisions.h"
#include "game/battle/field/ship_powers.h"
#include "game/core/constants.h"
#include "game/core/play_area.h"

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
  const auto first = [](const engine::Probe& probe, engine::LayerMask layers) -> SceneObject* {
    for (const engine::Hit& hit : engine::Colliders().All(probe, layers)) {
      SceneObject* target = AimPoint(*hit.collider->object);
      if (target && UIPosToWorld::IsInsideScreen(target->WorldPosition())) return target;
    }
    return nullptr;
  };
  const Vec2 at = from.WorldPosition().XY();
  if (search.aheadFirst) {
    constexpr float kReach = 13;
    const Vec2 ahead = from.Up().XY();
    const float width = 0.05f + 0.01f * static_cast<float>(ShipPowers() ? ShipPowers()->PowerLevel() : 0);
    const auto lane = engine::Probe::Circle(at + ahead * width, width).Moved(ahead, kReach);
    if (SceneObject* target = first(lane, Layers::EnemyAndTrapMask())) return target;
  }
  const Vec2 aside{static_cast<float>(search.side), 0};
  return first(engine::Probe::Circle(at + aside, search.radius), Layers::EnemyPhysic());
}

}  // namespace game
