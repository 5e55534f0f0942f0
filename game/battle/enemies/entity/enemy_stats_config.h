// The numbers that a level gives an enemy beyond hit points and damage, and what a template has for each
// difficulty.
#pragma once

#include "game/battle/enemies/level/chapter_data.h"

namespace game {

// Keeps the `extendDatas` of an enemy's record. A derived configuration hands them to whoever reads them.
class EnemyStatsConfig : public Component {
 public:
  Floats getStatsFromConfig;  // until a record comes, the template's
  int useBrinMove = 0;        // stored only

  virtual void SetDataFromConfig(const Floats& stats) { getStatsFromConfig = stats; }
  virtual void SetStats() {}
  virtual void InvokeMainAction() {}

  // In the scene "TestEnemy" an enemy that was placed by hand uses its template's numbers.
  void Enabled() override;

 private:
  engine::Routine SetStatsWithoutRecord();
};

struct DifficultyConfig {
  float cooldown = 10;         // seconds between two attacks
  float timeBetweenShots = 1;  // of the plain shots in between
};

bool IsTestEnemyScene();

}  // namespace game
