/*
 * In the test scene, makes an enemy without a record apply its own numbers, one tick after it is
 * enabled.
 */
#include "game/battle/enemies/entity/enemy_stats_config.h"

#include "engine/object/game.h"
#include "game/battle/enemies/entity/enemy_entity.h"

namespace game {

DESCRIBE(EnemyStatsConfig, getStatsFromConfig, useBrinMove, SetStats);

bool IsTestEnemyScene() { return engine::App().scenes.ActiveName() == "TestEnemy"; }

void EnemyStatsConfig::Enabled() {
  if (IsTestEnemyScene()) Run(SetStatsWithoutRecord());
}

engine::Routine EnemyStatsConfig::SetStatsWithoutRecord() {
  // Leaves a tick for enemyData to be set after the enemy is enabled.
  co_await engine::NextTick();
  const auto* entity = Get<EnemyEntity>();
  if (!entity || !entity->enemyData) SetStats();
}

}  // namespace game
