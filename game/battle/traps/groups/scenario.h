// When trap groups come in a campaign stage (assets/config/traps/campaign.json): loop groups every few
// seconds through the whole stage, and one group some time into a turn. All curves run over the level number.
#pragma once

#include "game/app/game_manager.h"
#include "game/battle/traps/groups/spawn_manager.h"

namespace game::traps {

struct LoopTrapScenario {
  std::vector<SpawnerConfigRef> spawnerLoopSequence;  // shuffled for each pass
};

struct PerTurnTrapScenario {
  SpawnerConfigRef spawner;
  float delay = 0;
  TrialModePlay startAppearFromMode = TrialModePlay::HARD;  // the hardest difficulty in which it comes
};

struct LevelTrapScenario {
  LoopTrapScenario loopTrapScenario;
  std::vector<PerTurnTrapScenario> perTurnTrapScenarios;  // by turn, from 0
};

struct CampaignSpawnTrapScenario {
  engine::Curve intervalSpawnLoopTrapThroughLevelMedium = -1, intervalSpawnLoopTrapThroughLevelHard = -1,
                intervalSpawnLoopTrapThroughLevelCrazy = -1;  // 0 or less: no loop groups
  TrapGroupSpawnerMetricCurve loopTrapMetricsThroughLevelMedium, loopTrapMetricsThroughLevelHard,
      loopTrapMetricsThroughLevelCrazy;
  std::vector<LevelTrapScenario> levelTrapScenarios;  // by the level number itself
  TrapGroupSpawnerMetricCurve turnTrapMetricsThroughLevelMedium, turnTrapMetricsThroughLevelHard,
      turnTrapMetricsThroughLevelCrazy;

  const LoopTrapScenario* GetLoopTrapScenario(int level) const;
  const PerTurnTrapScenario* GetPerTurnTrapScenario(int level, int turn) const;
  float GetLoopTrapSpawnInterval(int level, TrialModePlay difficulty) const;
  TrapGroupSpawnerMetric GetLoopTrapMetric(int level, TrialModePlay difficulty) const;
  TrapGroupSpawnerMetric GetTurnTrapMetric(int level, TrialModePlay difficulty) const;
};

// It reads the turn's index on "EnterTurn", so it must stand after the enemies' manager in the scene.
class SpawnTrapScenarioControl : public Component {
 public:
  Ref<TrapSpawnManager> trapSpawnManager;
  engine::ConfigRef<CampaignSpawnTrapScenario> spawnTrapScenarioCampaign;

  void Enabled() override;
  void Disabled() override;

 private:
  void OnStartPlayLevel();
  void OnEnterTurn();
  void OnExitTurn();
  void OnLevelEnterWin();
  Routine SpawnLoopTraps(float interval, std::vector<SpawnerConfigRef> sequence,
                         TrapGroupSpawnerMetric metric);
  Routine SpawnTurnTrap(PerTurnTrapScenario scenario);

  using Listener = std::pair<const char*, void (SpawnTrapScenarioControl::*)()>;
  static std::array<Listener, 4> Listeners();

  engine::RunningRoutine corSpawnTurnTrap, corSpawnTrapFrequently;
  int spawningTrapIdInTurn = -1;
  std::optional<TrapGroupSpawnerMetric> currentLevelMetricTurnTrap;  // taken at the first turn
};

}  // namespace game::traps
