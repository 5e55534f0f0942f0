// The side modes have no levels of their own. This spawner breaks the last campaign stages that the player
// has reached into turns, rates them, and starts a wave of a turn near the difficulty that it is asked for.
// Several waves may run at once.
#pragma once

#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/modes/side/waves/wave.h"
#include "game/battle/modes/stage/stage_set.h"

namespace game::side {

// What a run starts from.
class GameplayDataPrepare : public Singleton<GameplayDataPrepare> {
 public:
  TrialModePlay CurrentDifficultyMode = TrialModePlay::NORMAL;
  int MaxLevelPlay = 1;  // the highest stage whose turns are played

  void SetUp();
};

class EnemyProcedualSpawnManagerRandomFromCampaign : public Component {
 public:
  engine::ConfigRef<StageSet> chapterDataSO;
  int numAdditionalLevelToRandom = 2;                 // stages below the highest one
  int numAdditionalTurnToRandomByDifficulty = 2;      // neighbors on each side that join a draw
  bool isUseFastForwardSpawnOnAllSpawnedDead = true;  // a wave with nothing alive skips to its next entry
  // How many times as much as in its stage an enemy hurts here, by the highest stage.
  engine::Curve enemyDamage = 1;
  engine::Curve estimateTurnDifficultyDefault{{0, 0.8f}, {1, 1.5f}};  // by a turn's place in its stage

  Event<EnemyEntity*> onEnemyDead;  // killed or flown off, but not by a clear-all

  // A stage that can't be read is passed over. Without any turn it leaves the battle, and never calls back.
  void SetUp(engine::Callback<> onFinished) { Run(ReadTurns(std::move(onFinished))); }
  void PreloadAssets(engine::Callback<> onFinished) { Run(FillPools(std::move(onFinished))); }
  // The wave begins in the next tick.
  void StartWave(WaveStrength strength, WaveReports reports = {});
  void StopSpawnAndClearAll();
  const TurnDataCustom* GetTurnDataByDifficulty(float difficultyNormalized) const;  // nullptr without turns
  float EnemyDamage() const;
  const auto& TurnDatas() const { return turnDatas; }
  const auto& WaveSpawnThreads() const { return waveSpawnThreads; }

  void Update() override;

 private:
  Routine ReadTurns(engine::Callback<> onFinished);
  void AddTurns(engine::Asset<LevelData> stage);
  Routine FillPools(engine::Callback<> onFinished);
  Routine Begin(TurnDataCustom turn, WaveStrength strength, WaveReports reports);

  std::vector<engine::Asset<LevelData>> stages;
  std::vector<TurnDataCustom> turnDatas;  // the easiest first
  std::vector<std::shared_ptr<WaveSpawnThread>> waveSpawnThreads;
};

}  // namespace game::side
