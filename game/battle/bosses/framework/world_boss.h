// A boss that never dies. Each empty health bar is filled again and another phase is drawn: never the same
// one, and most likely the one that has waited longest.
#pragma once

#include "game/battle/bosses/framework/boss_main_entity.h"

namespace game::bosses {

// Lasts until somebody calls FinishAppear: its template binds that to the end of an entrance.
class WorldBossStateAppear : public EnemyState {
 public:
  virtual void SetUp(int /*startPhaseIndex*/) {}
  void FinishAppear() { isFinished = true; }
  bool IsFinished() const { return isFinished; }

  void OnStateEnter() override;
  float CalculateDamageTaked(float) override { return kImmune; }

 private:
  bool isFinished = false;
};

class WorldBossMainEntity : public PhasedBoss {
 public:
  struct PhaseConfig : PhaseStates {
    std::string phaseName;
  };

  float baseHP = 100, baseDamage = 5;
  Ref<WorldBossStateAppear> stateAppear;
  std::vector<PhaseConfig> phaseConfigs;
  // Stored only.
  Curve curveHPScaleOverPlaytime = 1, curveDamageScaleOverPlaytime = 1, curveSpeedScaleOverPlaytime = 1,
        curveDifficultyScaleOverPlaytime = 1;
  Ref<EnemyState> stateMocking, stateFlee;
  Ref<SceneObject> healthBar;
  float phaseWeightMultiplierWithoutSelected = 2, phaseWeightResetAfterSelected = 1;

  void SetUpStats(float health, float damage, float speed, float difficulty) {
    baseHP = health, baseDamage = damage, baseSpeed = speed, baseDifficulty = difficulty;
  }
  void ActivateWorldBoss(int startPhaseIndex);

  void Die() override { EmptyHealth(); }
  void LateUpdate() override;

 private:
  void SetUpOnEnterPhase(int index) override;
  void DrawNextPhase();

  std::vector<float> phaseRandomWeights;
};

class WorldBossGameplayControl : public Component {
 public:
  Ref<WorldBossMainEntity> worldBossEntity;
  void StartBossFighting();
};

}  // namespace game::bosses
