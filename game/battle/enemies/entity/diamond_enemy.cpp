/*
 * Has a killed enemy drop one lucky train box where it died.
 */
#include "game/battle/enemies/entity/diamond_enemy.h"

namespace game {

DESCRIBE(DiamondEnemy);
DESCRIBE(DropItemOnDiamondEnemy);

void DropItemOnDiamondEnemy::Enabled() {
  // Added on each Enabled, because EnemyEntity clears its listeners when disabled.
  Get<EnemyEntity>()->onDieByKillAction.Add(this, &DropItemOnDiamondEnemy::Drop);
}
void DropItemOnDiamondEnemy::Drop() {
  if (DropBonus()) DropBonus()->DropLuckyTrainBox(object->WorldPosition(), 1);
}

}  // namespace game
