/*
 * Keeps the run's stat modifiers in battle scope and applies them to hits on bosses.
 */
#include "game/battle/field/run_stats.h"

#include "engine/object/scoped.h"
#include "game/battle/field/enemy_facts.h"

namespace game {

engine::Ref<IRunStats>& RunStats() {
  static engine::Scoped<engine::Ref<IRunStats>> stats(engine::Scope::Battle);
  return *stats;
}

float DamageAgainst(const SceneObject& target, float damage) {
  const IEnemy* enemy = target.GetAbove<IEnemy>();
  // Without a run, or against anything but a boss, the damage stays as it is.
  return enemy && IsBoss(enemy->Type()) && RunStats() ? RunStats()->DamageToBoss(damage) : damage;
}

}  // namespace game
