// What a run's kills are worth, and how much each of its levels takes: assets/config/CHAPTERSO.
#pragma once

#include "engine/asset/config.h"
#include "game/battle/field/enemy_facts.h"

namespace game {

struct EnemyExp {
  EnemyType Type = EnemyType::Normal;
  int Exp = 0;
};
struct SO_GameplayExp {
  std::vector<EnemyExp> ExpEnemy;
  std::vector<int> IntArray;  // total experience needed to leave each level; past them every kill brings one

  int GetEnemyExp(EnemyType type) const;
  int Threshold(int level) const;  // of levels from 1; 0 below, and the last one for all beyond
};

}  // namespace game
