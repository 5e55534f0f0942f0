// A trap that hurts nobody itself: it calls trap groups, one after the other, from a set of configs or of
// trap types that its record chooses by bit flags. They grow with the chapter's progress.
#pragma once

#include "engine/draw/sprite.h"
#include "game/app/game_manager.h"
#include "game/battle/traps/groups/spawn_manager.h"

namespace game::traps {

class TrapProceduralSpawnTrap : public TrapGeneralBase {
 public:
  enum : size_t {
    INT_IS_SPAWN_BY_TRAP_TYPE,
    INT_FLAG_TRAP_TYPE,
    INT_FLAG_GAME_MODE_ENABLE,
    INT_SPAWN_NUM_NORMAL,
    INT_SPAWN_NUM_HARD,
    INT_SPAWN_NUM_CRAZY,
    INT_FLAG_SOSPAWNER_0_31,
    INT_FLAG_SOSPAWNER_32_63,
    INT_FLAG_SOSPAWNER_64_95,
    INT_NUM_PARAMS
  };
  enum : size_t {
    FLOAT_DELAY_BETWEEN_SPAWN_NORMAL,
    FLOAT_DELAY_BETWEEN_SPAWN_HARD,
    FLOAT_DELAY_BETWEEN_SPAWN_CRAZY,
    FLOAT_METRIC_DURATION,
    FLOAT_METRIC_DIFFICULTY = 6,
    FLOAT_NUM_PARAMS
  };

  Ref<engine::Sprite> spriteRenderer;  // a marker for editing; optional
  engine::ConfigRef<SOTrapGroupSpawnerLibrary> trapGroupSpawnerLibrary;
  TrapGroupSpawnerMetricCurve metricScaleOverProcessNormal, metricScaleOverProcessHard,
      metricScaleOverProcessCrazy;
  float spawnerTimeout = -1;  // above 0: the series waits no longer for a group's traps
  std::vector<GamePlayMode> gamePlayModesAllowSpawn;
  bool isSpawnByTrapType = false;
  std::vector<SpawnerConfigRef> sequenceSOSpawners;
  std::vector<TrapType> sequenceSpawnTrapTypes;
  int numSpawnTimesNormal = 0, numSpawnTimesHard = 3, numSpawnTimesCrazy = 999;
  float delayBetweenSpawnNormal = 30, delayBetweenSpawnHard = 30, delayBetweenSpawnCrazy = 30;
  TrapGroupSpawnerMetric baseMetric = TrapGroupSpawnerMetric::DefaultMetric();

  TrapType Type() const override { return TrapType::ProceduralSpawner; }
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;

 private:
  void OnExplosion() override { Leave(); }
  void ReadBlock(const TrapData& data);
  Routine PlaySeries(int groups, float pause);
  int SpawnGroup(size_t number);
};

}  // namespace game::traps
