// One wave of a side mode: a campaign turn whose enemies and traps appear on the turn's own timetable.
#pragma once

#include "game/battle/enemies/entity/enemy_entity.h"

namespace game::side {

// A campaign turn without its golden enemies and random traps.
struct TurnDataCustom {
  const TurnData* originTurnData = nullptr;
  float difficulty = 1;
  std::vector<EnemyData> enemyDataSortedByDelay = {};
  std::vector<TrapData> trapDataSortedByDelay = {};
  int numKeyEntities = 0;  // disappearances after the end of spawning that the key report waits for

  // Also draws each meteorite's delay.
  static TurnDataCustom Of(const TurnData& turn, float difficulty);
  bool HasOnlyTraps() const { return enemyDataSortedByDelay.empty(); }
  bool IsEmpty() const { return enemyDataSortedByDelay.empty() && trapDataSortedByDelay.empty(); }
};

struct WaveStrength {
  float difficulty = 0;   // 0: around the easiest turns, 1: around the hardest
  float scaleHP = 0;      // enemies have 1 + this times their health
  float scaleDamage = 1;  // of enemies, on top of the spawner's enemyDamage
};

// Each comes once.
struct WaveReports {
  engine::Callback<> onWaveFinishedSpawn = {};
  // An enemy has gone since; at the latest when the wave is clear.
  engine::Callback<> onAllKeyEntitiesDead = {};
  engine::Callback<> onWaveClear = {};  // no enemy of it is left or due; its traps may still come
};

class EnemyProcedualSpawnManagerRandomFromCampaign;

// A plain object that its spawner ticks. It takes its instances from the enemy manager's pools.
class WaveSpawnThread : public std::enable_shared_from_this<WaveSpawnThread> {
 public:
  WaveSpawnThread(EnemyProcedualSpawnManagerRandomFromCampaign& context, TurnDataCustom turnData,
                  WaveStrength strength, WaveReports reports);

  void Update();
  void StopSpawnAndClear();  // of the reports only the end of spawning may still come
  bool HasOnlyTraps() const { return turnData.HasOnlyTraps(); }
  bool IsClear() const {
    return currentEnemies.empty() && nextEnemySpawnIndex == turnData.enemyDataSortedByDelay.size();
  }
  bool IsOver() const { return IsClear() && !isSpawning && currentTraps.empty(); }

 private:
  struct Member {
    Ref<EnemyEntity> enemy;
    LifeRef<SceneObject> life;
  };

  void Sweep();
  void SpawnDue();
  void Spawn(const EnemyData& data);
  void Spawn(TrapData data);
  void Add(EnemyEntity* enemy) { currentEnemies.push_back({enemy, enemy->object}); }
  void EndSpawning();

  EnemyProcedualSpawnManagerRandomFromCampaign& context;
  const TurnDataCustom turnData;
  const WaveStrength strength;
  WaveReports reports;
  bool isSpawning = true;
  std::vector<Member> currentEnemies;  // with those that a container has set free
  std::vector<LifeRef<SceneObject>> currentTraps;
  size_t nextEnemySpawnIndex = 0, nextTrapSpawnIndex = 0;
  int countDeadKeyEnemies = 0;
  const double timeStartSpawn;
  double timeOffset = 0;  // seconds that its clock is ahead
};

}  // namespace game::side
