// Plays a stage on the enemy manager's pools, lists and spawning: the file that GameManager's mode and level
// name, each turn once and in order, then the win. Boss mode plays the boss turn alone.
//
//   "StageSpawner": { "stages": "chapters/campaign" }
//
// It raises StartPlayLevel, StartTurn, EnterTurn, ExitTurn, the two warnings, LevelEnterWin and LevelWin, and
// stops at ShowLose. A mode that chooses its own turns sets `playsFile` to false and leads it:
//
//   co_await spawner->Prepare(allItsTurns);
//   while (...) co_await spawner->PlayTurn(allItsTurns->turns[drawn]);
#pragma once

#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/modes/stage/stage_set.h"

namespace game {

class StageSpawner : public OSingeton<StageSpawner> {
 public:
  engine::ConfigRef<StageSet> stages;
  bool playsFile = true;

  // Fills the pools, lets the ship fly in, and ends when the first turn may begin.
  Routine Prepare(engine::Asset<LevelData> stage);
  // Ends with the turn. `turn` must outlive its enemies.
  Routine PlayTurn(const TurnData& turn);

  void Created() override;
  void Start() override;

 private:
  Routine PlayFile();
  Routine FightBoss(const BossData& data);
  void OnBossExploded(IEnemy* exploded, Vec3);
  void Lost() { enemies->Lost(); }

  engine::Ref<EnemyManager> enemies;
  engine::Ref<EnemyEntity> boss;  // while it is fought
};

}  // namespace game
