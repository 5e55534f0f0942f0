// Plays a boss's attacks one after the other, each with the phase's damage, speed and difficulty times scales
// of its own. A canceled attack counts as over: the next one follows.
#pragma once

#include <deque>

#include "game/battle/bosses/framework/enemy_attack_base.h"

namespace game::bosses {

using Attacks = std::vector<Ref<EnemyAttackBase>>;

class AttackManagerBase : public Component {
 public:
  struct AttackMetricModify {
    Ref<EnemyAttackBase> attack;
    float damageScale = 1, speedScale = 1, difficultyScale = 1;
  };
  float baseDamage = 1, baseSpeed = 1, baseDifficulty = 1;
  std::vector<AttackMetricModify> attackMetricModifies;  // the registered attacks: only these are set up

  void SetUpMetric(float damage, float speed, float difficulty);
  void SetUpAttacks();
  void CancelCurrentAttack();
  EnemyAttackBase* CurrentAttack() const { return currentAttack.Get(); }

 protected:
  void StartAttack(EnemyAttackBase& attack);
  void StartNextAttack();
  virtual void OnEndAllAttacks() = 0;

  std::deque<Ref<EnemyAttackBase>> waiting;
  Ref<EnemyAttackBase> currentAttack;
};

class EnemyAttackManager : public AttackManagerBase {
 public:
  std::vector<engine::Callback<>> callbackOnFinished,
      callbackOnCanceled;  // of the running chain; its end drops both

  // Cancels the chain that runs. An empty one is finished at once, and changes nothing.
  void StartAttacks(const Attacks& chain, engine::Callback<> onFinished = {},
                    engine::Callback<> onCanceled = {});
  void CancelAllAttacks();
  void PauseCurrentAttack();
  void ContinueCurrentAttack();
  void OnEndPhase();
  void OnDie();

 private:
  void OnEndAllAttacks() override;
};

// Attacks may be added while others run.
class EnemyQueueAttackManager : public AttackManagerBase {
 public:
  Event<> onEndAllAttacks;

  void StartSingleAttack(EnemyAttackBase& attack) { StartChainAttack({&attack}); }
  void StartChainAttack(const Attacks& chain);
  // With nothing in the queue these start at once, and cancel an attack that runs.
  void AppendAttack(EnemyAttackBase& attack) { AppendAttacks({&attack}); }
  void AppendAttacks(const Attacks& chain);
  void CancelAllAttacks() { CancelQueuedAttacks(), CancelCurrentAttack(); }
  void CancelQueuedAttacks() { waiting.clear(); }

 private:
  void OnEndAllAttacks() override { onEndAllAttacks.Raise(); }
};

}  // namespace game::bosses
