// A mini-boss: an enemy that fights in phases, each with hit points of its own. Its states are components of
// its template (mini_boss_states.h):
//
//   phase opening -> move -> attack -> move -> attack ... -> next phase opening ... -> dead
//
// See assets/templates/miniboss/base.json and flash_machine.json.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/battle/enemies/attack/aim_to_player.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/boss_setup.h"
#include "game/battle/fight/body/collider_control.h"
#include "game/battle/fight/body/mini_boss_part.h"
#include "game/battle/fight/machine/mini_boss_phase.h"
#include "game/battle/fight/machine/state_machine.h"

namespace game::fight {

class BossBurnedEffect;
class BossDropBoosterOnFighting;
class BossMinion;
class BossMinionSpawner;
class MiniBossState;
class MiniBossStateAttack;
class MiniBossStateFreeze;

class MiniBossStateMachine : public EnemyEntity, public IBossSetup {
 public:
  // An attack that runs beside the others while the ship flies high.
  struct DefenseConfig {
    float triggerY = 0;
    Ref<MiniBossStateAttack> state;
    bool CheckConditions() const { return ShipPosition().y > triggerY; }
  };

  // --- From its template ---
  std::string bossName;
  Vec3 startPosition;  // zero: where it was made
  Ref<SceneObject> forwardAimPoint;
  Ref<SceneObject> shipTransform;                        // its body, which moves and shakes; default: itself
  Ref<engine::Skeleton> skeletonAnimation;               // default: the first one below
  Ref<MiniBossColliderControl> miniBossColliderControl;  // default: the first one below
  Ref<BossBurnedEffect> bossBurnedEffect;
  Ref<MiniBossState> stateMove, stateDead;
  Ref<MiniBossStateFreeze> stateFreeze;
  std::vector<Ref<MiniBossStateAttack>> statesAttack;
  std::vector<DefenseConfig> defenses;
  std::vector<MiniBossPhaseConfig> phaseConfigs;
  int forcedFirstAttack = -1;  // opens every phase
  AttackChoice::Chains chainedAttacks;
  std::vector<Ref<MiniBossPart>> bossParts;
  std::vector<PartInfo> partInfos;  // one for each part
  std::vector<Ref<BossMinion>> permaMinions;
  std::vector<Ref<BossMinionSpawner>> minionSpawners;
  bool canChangeState = true;  // off: only forced states come
  float twinSpacing = 0;       // how far apart two of one name keep their places
  Event<> changedPhase;

  // --- Of the fight ---
  Ref<AimToPlayer> aimToPlayer;
  Ref<BossDropBoosterOnFighting> bossDropBooster;  // optional
  Ref<SceneObject> target;                         // at first the ship
  int BaseHP() const { return baseHP; }
  int BaseDamage() const { return baseDamage; }
  int CurrentPhaseIndex() const { return currentPhaseIndex; }  // -1 before the first
  const MiniBossPhaseConfig& CurrentPhase() const { return phaseConfigs.at(currentPhaseIndex); }
  MiniBossState* CurrentState() const;
  Vec2 TwinOffset() const;  // moves add it to fixed places; zero while it is alone

  using EnemyEntity::Setup;
  void Setup(int hp, int damage, int bossType) override;
  void ChangePhase(int index);
  void ForceNextState(MiniBossState* state);  // after this frame, whatever the guards say
  MiniBossState* ForceNextState() const;      // nullptr for none
  void SetEnemyState(EnemyState to);          // the dead stay dead
  void StopMoving();
  void GetFrozen() { SetEnemyState(EnemyState::Freeze); }

  void SetAimForward() { AimAt(forwardAimPoint.Get()); }
  void SetAimToTarget() { AimAt(target.Get()); }
  void SetAimTarget(SceneObject* to) { target = to, AimAt(to); }
  void SetAimToPlayer();

  float TakedDamageOnEntity(float damage) override;
  void Die() override;  // the next phase; after the last one its death
  virtual void OnPartTakesDamage(MiniBossPart& part, float damage);
  virtual void OnPartDestroyed(MiniBossPart&) {}
  void CheckAttackRequiredParts();
  void CalculateNextAttack();  // chooses the next attack, and its time

  void Created() override;
  void Start() override;
  void LateUpdate() override;

 protected:
  virtual void SetUpStateMachine();
  virtual void SetUpStates();
  virtual void SetUpTransition();
  virtual void SetMiniBossPartInfo();
  void FinishDeath() override;

  StateMachine stateMachine;

 private:
  void OnStateChanged(IState* state);
  void ApplyPhaseValues();
  void UpdateDefense();
  void DieIfChildrenAreGone();
  void AimAt(SceneObject* at);
  bool MayInterrupt() const;

  Ref<MiniBossState> currentState, forceNextState;
  AttackChoice attacks;
  int currentPhaseIndex = -1, baseHP = 100, baseDamage = 5;
  double nextTimeToAttack = 0;
  bool deathWaitsForChildren = false;
};

}  // namespace game::fight
