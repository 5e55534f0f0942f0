// The states of a boss's state machine. A state is enabled while it is current, and then decides how much of
// a hit the boss takes.
#pragma once

#include "game/battle/bosses/framework/attack_manager.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/fight/machine/state_machine.h"

namespace game::bosses {

constexpr float kImmune = -1;  // from a damage filter

// In this room the name means the component; what an enemy is doing is game::EnemyState.
class EnemyState : public Component, public IState {
 public:
  Event<> onEnterState, onExitState;

  void OnStateEnter() override;
  void OnStateExit() override;
  void Tick() override {}
  virtual float CalculateDamageTaked(float damage) { return damage; }

  void Created() override { SetEnabled(false); }
};

// A bare state: enabled while it is current, it tells nobody and takes hits in full.
class EnemyCompositeState : public Component, public IState {
 public:
  std::vector<Ref<EnemyState>> childStates;  // stored only

  void OnStateEnter() override { SetEnabled(true); }
  void OnStateExit() override { SetEnabled(false); }
  void Tick() override {}
  virtual float CalculateDamageTaked(float damage) { return damage; }
};

// Plays one sequence, and nothing hurts the boss meanwhile.
class EnemyStateDoActionSequence : public EnemyState {
 public:
  EnemyActionSequence actionsSequence;

  virtual void SetUp() { actionsSequence.SetUp(); }
  bool IsFinished() const { return isFinished; }

  void OnStateEnter() override;
  void OnStateExit() override;
  float CalculateDamageTaked(float) override { return kImmune; }

 protected:
  virtual EnemyActionSequence& ChooseSequence() { return actionsSequence; }

 private:
  EnemyActionSequence* usedSequence = nullptr;
  bool isFinished = false;
};

// The fight of a phase. It goes through mini-phases as the health falls; each introduces an attack, then
// plays its chains of attacks in shuffled rounds. The health is looked at between two chains.
class EnemyStateLoopShuffleActions : public EnemyState {
 public:
  struct MiniPhaseConfig {
    struct ComboAttack {
      Attacks attacks;
    };
    bool isEnablePhase = true;
    Ref<EnemyAttackBase> introduceAttack;  // optional
    Attacks singleAttacksCanUse;
    std::vector<int> singleAttackDupplicationTimes;  // copies of each in a round; 1 beyond its end
    std::vector<ComboAttack> comboAttacksCanUse;
    std::vector<int> comboDupplicationTimes;
    float ratioHPBreak = 0;  // it ends below this share of the health; the last one never does
    bool shuffleFromStart = false;

    std::vector<ComboAttack> comboAttacksSequence;  // one round
    void GenerateComboAttacksSequence();            // unless it is there
    void ShuffleComboAttackSequence() { Rules().Shuffle(comboAttacksSequence); }
    void ClearComboAttackSequence() { comboAttacksSequence.clear(); }
  };

  Ref<EnemyAttackManager> enemyAttackManager;  // default: the one above
  Ref<EnemyHealth> enemyHealth;                // default: the one above
  std::vector<MiniPhaseConfig> miniPhaseConfigs;

  void OnStateEnter() override;
  void OnStateExit() override;
  float CalculateDamageTaked(float damage) override;

 private:
  Routine Fight();
  Routine PlayMiniPhase(MiniPhaseConfig& miniPhase);
  Routine StartAttacks(Attacks chain);
  bool IsOver(const MiniPhaseConfig& miniPhase) const;
};

}  // namespace game::bosses
