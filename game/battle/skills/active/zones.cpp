/*
 * Finds what is inside an area, tells what a zone may move, and lets an object sweep up enemy
 * bullets. OccupantsOf filters its search through IsDying, while BulletSweeper looks for bullets
 * by itself at intervals. A target without an IEnemy is never dying and may always be moved.
 */
#include "game/battle/skills/active/zones.h"

#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/core/constants.h"

namespace game::skills {

DESCRIBE(BulletSweeper, interval);

bool IsDying(const SceneObject& target) {
  const auto* enemy = target.GetAbove<IEnemy>();
  return enemy && enemy->State() == EnemyState::Die;
}

Targets OccupantsOf(engine::Collider& area) {
  Targets inside = TargetsIn(Probe::Of(area), INT_MAX);
  std::erase_if(inside, [](const LifeRef<SceneObject>& one) { return IsDying(*one); });
  return inside;
}

bool YieldsToZones(const SceneObject& target) {
  const auto* enemy = target.GetAbove<IEnemy>();
  return !enemy || enemy->Type() == EnemyType::Normal;
}

void BulletSweeper::Update() {
  if (engine::Time().time < nextSweep) return;
  // Counts from now, so a long tick brings one sweep and not several to catch up.
  nextSweep = engine::Time().time + interval;
  const engine::LayerMask bullets = engine::LayerMask::Of(Layers::EnemyBullet);
  for (engine::Collider* area : object->GetAll<engine::Collider>()) {
    if (!area->On()) continue;
    for (const engine::Hit& hit : engine::Colliders().All(Probe::Of(*area), bullets)) {
      auto* bullet = hit->Get<IAffectedByBoosterBomb>();
      if (bullet && hit->Awake()) bullet->OnBoosterBombExplodeHit();
    }
  }
}

}  // namespace game::skills
