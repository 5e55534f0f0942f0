/*
 * Looks up experience in the config's tables, where an enemy type without a row is worth 0.
 */
#include "game/battle/survivor/run/gameplay_exp.h"

namespace game {

DESCRIBE(EnemyExp, Type, Exp);
DESCRIBE(SO_GameplayExp, ExpEnemy, IntArray);

int SO_GameplayExp::GetEnemyExp(EnemyType type) const {
  for (const EnemyExp& row : ExpEnemy) {
    if (row.Type == type) return row.Exp;
  }
  return 0;
}

int SO_GameplayExp::Threshold(int level) const {
  // An empty table has to leave here, or the - 1 below would wrap. With three entries, level 2
  // reads the second and level 7 the third.
  if (level < 1 || IntArray.empty()) return 0;
  return IntArray[std::min(static_cast<size_t>(level), IntArray.size()) - 1];
}

}  // namespace game
