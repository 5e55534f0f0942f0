// A boss: an enemy that fights in phases, each with a full health bar of its own. Its states are components
// of its template (boss_states.h, enemy_state.h):
//
//   appear -> start of a phase -> its fight -> its end -> start of the next ... -> dead
//
// See assets/templates/bosses/base.json and death_blader.json.
#pragma once

#include "game/battle/bosses/framework/boss_states.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/boss_setup.h"
#include "game/battle/fight/companions/boss_drop_booster.h"

namespace game::bosses {

struct PhaseStates {
  Ref<BossStateStartPhase> stateStartPhase;
  Ref<EnemyState> stateInsidePhase;
  Ref<BossStateEndPhase> stateEndPhase;
};

// What a boss shares with the world boss: a machine that moves on after each frame, and whose current state
// filters the hits. Its template keeps it disabled until it is set up.
class PhasedBoss : public EnemyEntity {
 public:
  std::string bossName;
  Ref<EnemyAttackManager> enemyAttackManager;
  Ref<MiniBossColliderControl> colliderControl;
  float baseSpeed = 1, baseDifficulty = 1;
  Event<int> onEnteredPhase;

  Ref<EnemyState> forceNextState;  // taken after this frame, in place of the machine's tick
  EnemyState* CurrentState() const { return currentState.Get(); }
  int CurrentPhaseIndex() const { return currentPhaseIndex; }

  float TakedDamageOnEntity(float damage) override;
  void LateUpdate() override;

 protected:
  void BeginMachine(EnemyState& first);
  // Its start leads to its fight, and an empty health bar to its end.
  void AddPhase(const PhaseStates& phase, int index);
  virtual void SetUpOnEnterPhase(int index) = 0;
  virtual void SetUpOnEndPhase() { enemyAttackManager->OnEndPhase(); }
  void EmptyHealth();

  StateMachine stateMachine;

 private:
  Ref<EnemyState> currentState;
  int currentPhaseIndex = 0;
};

class BossMainEntity : public PhasedBoss, public IBossSetup {
 public:
  struct PhaseConfig : PhaseStates {
    float healthScale = 1, damageScale = 1, speedScale = 1, difficultyScale = 1;
  };

  Ref<BossDropBoosterOnFighting> bossDropBoosterOnFighting;
  Ref<BossBurnedEffect> burnedEffect;  // optional
  Ref<BossStateAppear> stateAppear;
  std::vector<PhaseConfig> phaseConfigs;
  Ref<BossStateDie> stateDead;

  using EnemyEntity::Setup;
  void Setup(int hp, int damage, int bossType) override;
  int BaseHP() const { return baseHP; }
  void Die() override;  // ends the phase; only the last one's end is a kill
  void DestroyBoss();

 private:
  void SetUpStateMachine();
  void SetUpOnEnterPhase(int index) override;
  void OnStartDie();

  int baseDamage = 5, baseHP = 100;
};

}  // namespace game::bosses
