// What the four modes share: their set-up, and waves and trap groups that follow each other and grow with
// the run's progress.
#pragma once

#include "game/battle/modes/side/flow.h"
#include "game/battle/modes/side/waves/procedural_spawner.h"
#include "game/battle/traps/groups/spawn_manager.h"

namespace game::side {

using engine::Curve;

class WaveFlow : public GameplayFlowManagerAbstract {
 public:
  Ref<GameplayDataPrepare> gameplayDataPrepare;
  Ref<EnemyProcedualSpawnManagerRandomFromCampaign> enemySpawnManager;
  int dropTypesAllowedMask = 0;            // a bit for each DropBoosterType
  Curve delayBetweenWaveOverProgress = 1;  // seconds
  Curve waveDifficultyOverProgress{{0, 0}, {1, 1}};
  Curve scaleHPOverProgress{{0, 0}, {1, 1}};
  float scaleDamage = 1;
  bool isNextWaveOnAllKeyEntitiesDead = true;  // off: the next wave waits until no enemy is left
  // Then it also comes once no enemy has died or flown off for so many seconds. Otherwise a player who spares
  // the last one could rest for good.
  float longestLull = 15;

  void SetUpScene(engine::Callback<> onFinished) override { Run(SetUp(std::move(onFinished))); }
  void PreloadAssets(engine::Callback<> onFinished) override;
  void StartPlay() override;
  void SpawnWaveEnemy();
  // What the spawner tells of a wave; one of the two brings the next.
  void OnAllKeyEntitiesDead();
  void OnWaveCleared();

 protected:
  virtual void SetUpMode() {}          // just before the spawner's set-up
  virtual float WaveProgress() const;  // the share of the time limit, unless a mode has another measure
  virtual WaveStrength StrengthAt(float progress) const;
  float Elapsed() const { return static_cast<float>(engine::Time().time - timeStartPlay); }

  engine::RunningRoutine corWaitSpawnWaveEnemy;

 private:
  Routine SetUp(engine::Callback<> onFinished);
  void BeginLull();
  void ScheduleWave(float delay);
  Routine WaitSpawnWaveEnemy(float delay);

  double timeStartPlay = 0;
};

// Adds trap groups: each comes some time after the last one has gone.
class WaveAndTrapFlow : public WaveFlow {
 public:
  Ref<traps::TrapSpawnManager> trapSpawnManager;
  Curve proceduralTrapAppearDelayOverProgress{{0, 60}, {1, 15}};  // seconds
  traps::TrapGroupSpawnerMetricCurve metricOverProgress;

  void StartPlay() override;
  void StartWaitSpawnTraps();
  void SpawnTraps();
  void OnAllTrapDisappeared(int) { StartWaitSpawnTraps(); }

 protected:
  virtual float TrapProgress() const { return WaveProgress(); }
  void RescheduleTraps();  // the wait keeps its start, and takes its length from the present progress
  void ClearFieldAndWin();

 private:
  Routine WaitSpawnTraps();

  engine::RunningRoutine corWaitSpawnTraps;
  float timeStartWaitSpawnTrap = 0;  // seconds of play
};

}  // namespace game::side
