/*
 * Drives a mini-boss through its phases. Created wires states and transitions, Setup brings base
 * hit points and damage, Start opens phase 0, and LateUpdate then either enters a forced state or
 * lets the guards decide. Entering stateMove picks the next attack, which the guards from move to
 * attack read together with its time; a finished attack leads back to move. Die moves on to the
 * next phase until none is left. Defences run beside the state machine, started by UpdateDefense.
 */
#include "game/battle/fight/machine/mini_boss_state_machine.h"

#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/field/kills.h"
#include "game/battle/fight/body/boss_burned_effect.h"
#include "game/battle/fight/companions/boss_drop_booster.h"
#include "game/battle/fight/companions/boss_minion.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/fight/machine/mini_boss_states.h"

namespace game::fight {

using namespace engine;

DESCRIBE(MiniBossStateMachine::DefenseConfig, triggerY, state);
DESCRIBE(MiniBossStateMachine, bossName, startPosition, forwardAimPoint, shipTransform, skeletonAnimation,
         miniBossColliderControl, bossBurnedEffect, stateMove, stateDead, stateFreeze, statesAttack, defenses,
         phaseConfigs, forcedFirstAttack, chainedAttacks, bossParts, partInfos, permaMinions, minionSpawners,
         canChangeState, twinSpacing, changedPhase, ChangePhase, SetAimTarget, StopMoving, GetFrozen,
         SetAimForward, SetAimToTarget, SetAimToPlayer);

// --- Setting up ---

void MiniBossStateMachine::Created() {
  EnemyEntity::Created();
  if (!shipTransform) shipTransform = object;
  if (!skeletonAnimation) skeletonAnimation = object->GetBelow<Skeleton>(true);
  if (!miniBossColliderControl) miniBossColliderControl = object->GetBelow<MiniBossColliderControl>(true);
  aimToPlayer = Get<AimToPlayer>();
  bossDropBooster = Get<BossDropBoosterOnFighting>();
  target = Objects().FindByTag("Player");
  SetUpStateMachine();
  BossMet().Raise();
}

void MiniBossStateMachine::SetUpStateMachine() {
  stateMachine.stateChanged.Add(this, &MiniBossStateMachine::OnStateChanged);
  SetUpStates();
  SetUpTransition();
}

void MiniBossStateMachine::SetUpStates() {
  std::vector<MiniBossState*> states{stateDead.Get(), stateFreeze.Get(), stateMove.Get()};
  for (const Ref<MiniBossStateAttack>& attack : statesAttack) states.push_back(attack.Get());
  for (const DefenseConfig& defense : defenses) {
    // No transition is added for a defence, so it has to end itself.
    defense.state->isIndependent = true;
    states.push_back(defense.state.Get());
  }
  for (const MiniBossPhaseConfig& phase : phaseConfigs) states.push_back(phase.stateEnterPhase.Get());
  // The loop meets the states that openings lead to as well.
  for (size_t i = 0; i < states.size(); ++i) {
    // Walked by index because push_back may move the vector's storage. Null entries are skipped,
    // and so is a state met twice, such as an opening shared by two phases.
    if (!states[i] || states[i]->IsSetUp()) continue;
    states[i]->SetUp(*this);
    if (auto* opening = states[i]->As<MiniBossStateEnterPhase>())
      states.push_back(opening->specificNextState.Get());
  }
}

void MiniBossStateMachine::SetUpTransition() {
  const auto backToMove = [this](MiniBossState& from) {
    stateMachine.AddTransition(from, *stateMove, [&from] { return from.IsFinished(); });
  };
  // Death only marks the enemy at first; the dead state waits while the current state has
  // preventStateTransition set.
  if (stateDead)
    stateMachine.AddAnyTransition(*stateDead, [this] { return state == EnemyState::Die && MayInterrupt(); });
  for (const MiniBossPhaseConfig& phase : phaseConfigs) {
    if (!phase.stateEnterPhase) continue;
    backToMove(*phase.stateEnterPhase);
    if (phase.stateEnterPhase->specificNextState) backToMove(*phase.stateEnterPhase->specificNextState);
  }
  for (int i = 0; i < std::ssize(statesAttack); ++i) {
    // While next is -1 no index matches and the boss goes on moving.
    stateMachine.AddTransition(*stateMove, *statesAttack[i],
                               [this, i] { return Time().time >= nextTimeToAttack && attacks.next == i; });
    backToMove(*statesAttack[i]);
  }
  if (stateFreeze) {
    stateMachine.AddAnyTransition(*stateFreeze,
                                  [this] { return state == EnemyState::Freeze && MayInterrupt(); });
    backToMove(*stateFreeze);
  }
}

void MiniBossStateMachine::Setup(int hp, int damage, int) {
  baseHP = hp, baseDamage = damage;
  // Before Start there is no phase, and CurrentPhase would throw on index -1; ChangePhase applies
  // the values then.
  if (currentPhaseIndex >= 0) ApplyPhaseValues();
  SetMiniBossPartInfo();
  for (const Ref<BossMinionSpawner>& spawner : minionSpawners) spawner->Setup(hp, damage);
  for (const Ref<BossMinion>& minion : permaMinions)
    minion->Spawn(ShareOf(hp, minion->autoSpawnHpRatio), ShareOf(damage, minion->autoSpawnDmgRatio));
}

void MiniBossStateMachine::SetMiniBossPartInfo() {
  for (int i = 0; i < std::ssize(bossParts); ++i) {
    bossParts[i]->partIndex = i;
    bossParts[i]->SetInfo(partInfos.at(i), *this);
  }
}

void MiniBossStateMachine::Start() {
  if (startPosition != Vec3()) object->SetWorldPosition(startPosition);
  ChangePhase(0);
}

// --- Phases and attacks ---

void MiniBossStateMachine::ChangePhase(int index) {
  // Set first, as CurrentPhase reads it below. BeginPhase makes forcedFirstAttack count again, and
  // emptying lost brings back attacks whose objects are active again.
  currentPhaseIndex = index;
  attacks.BeginPhase();
  attacks.lost.clear();
  CheckAttackRequiredParts();
  const Ref<MiniBossStateEnterPhase>& opening = CurrentPhase().stateEnterPhase;
  ForceNextState(opening ? opening.Get() : stateMove.Get());
  ApplyPhaseValues();
  if (!parentEntity) {
    // One layer for each phase left, this one included: with 3 phases, index 1 gives 2.
    Health()->SetMaxLayerHealthBoss(static_cast<int>(phaseConfigs.size()) - index);
    Health()->SetBossName(bossName);
  }
  changedPhase.Raise();
}

void MiniBossStateMachine::ApplyPhaseValues() {
  const float damage = CurrentPhase().damageScale * static_cast<float>(baseDamage);
  for (const Ref<MiniBossStateAttack>& attack : statesAttack) attack->SetDamage(damage);
  for (const DefenseConfig& defense : defenses) defense.state->SetDamage(damage);
  if (miniBossColliderControl) miniBossColliderControl->SetDamage(damage);
  // In the default rounding mode halves go to the even number: 125 base points at scale 0.5 are
  // 62.5 and become 62.
  Health()->Setup(std::nearbyint(CurrentPhase().hpScale * static_cast<float>(baseHP)));
}

MiniBossState* MiniBossStateMachine::CurrentState() const { return currentState.Get(); }

Vec2 MiniBossStateMachine::TwinOffset() const {
  // Twins find each other, so their ids give them opposite signs: with twinSpacing 4 the one with
  // the higher id gets +2, the other -2. A twin in EnemyState::Die no longer counts.
  for (const MiniBossStateMachine* other : Objects().FindAll<MiniBossStateMachine>()) {
    if (other != this && other->bossName == bossName && other->state != EnemyState::Die)
      return {(other->Id() < Id() ? twinSpacing : -twinSpacing) / 2, 0};
  }
  return {};
}

MiniBossState* MiniBossStateMachine::ForceNextState() const { return forceNextState.Get(); }

void MiniBossStateMachine::ForceNextState(MiniBossState* next) {
  forceNextState = next;
  // For an attack, next must follow, since Choose looks there for the previous one. Take is not
  // called, so a forced attack counts neither for the round nor as the first of the phase.
  if (!next || !next->As<MiniBossStateAttack>()) return;
  const auto found = std::ranges::find_if(statesAttack, [next](auto& one) { return one.Get() == next; });
  attacks.next = found == statesAttack.end() ? -1 : static_cast<int>(found - statesAttack.begin());
}

void MiniBossStateMachine::LateUpdate() {
  if (deathWaitsForChildren) DieIfChildrenAreGone();
  // A forced state goes in even with canChangeState off, and takes the place of this frame's Tick.
  if (forceNextState) {
    stateMachine.SetState(*forceNextState);
    forceNextState = nullptr;
  } else if (canChangeState) {
    stateMachine.Tick();
  }
  UpdateDefense();
}

void MiniBossStateMachine::OnStateChanged(IState* entered) {
  currentState = static_cast<MiniBossState*>(entered);
  if (currentState == stateMove) CalculateNextAttack();
}

void MiniBossStateMachine::CalculateNextAttack() {
  // Taken without a new wait: nextTimeToAttack keeps its old value, 0 at the start of the fight,
  // so the attack can come at the next Tick.
  if (attacks.IsFirstOfPhase() && forcedFirstAttack >= 0 && !attacks.IsLost(forcedFirstAttack))
    return attacks.Take(forcedFirstAttack);
  nextTimeToAttack = Time().time + CurrentPhase().GetRandomAttackInterval();
  attacks.Choose(CurrentPhase(), chainedAttacks, static_cast<int>(statesAttack.size()));
}

void MiniBossStateMachine::CheckAttackRequiredParts() {
  for (int i = 0; i < std::ssize(statesAttack); ++i) {
    if (!attacks.IsLost(i) && !statesAttack[i]->HasRequiredObjects()) attacks.lost.push_back(i);
  }
  // Only while moving is next still to come; otherwise entering move will choose afresh. The time
  // already drawn is kept, so the wait does not start over.
  if (currentState == stateMove && attacks.IsLost(attacks.next))
    attacks.Choose(CurrentPhase(), chainedAttacks, static_cast<int>(statesAttack.size()));
}

void MiniBossStateMachine::UpdateDefense() {
  if (state == EnemyState::Die || state == EnemyState::FlyOut) return;
  for (const DefenseConfig& defense : defenses) {
    // Enabled means running, so a defence is not entered twice at once. One that ends while the
    // ship is still above triggerY starts again at a later check.
    if (!defense.state->IsEnabled() && defense.CheckConditions()) defense.state->OnStateEnter();
  }
}

bool MiniBossStateMachine::MayInterrupt() const {
  return !currentState || !currentState->preventStateTransition;
}

void MiniBossStateMachine::SetEnemyState(EnemyState to) {
  // An attack entered while the dead state is held back would otherwise overwrite Die with Attack.
  if (state != EnemyState::Die) state = to;
}

void MiniBossStateMachine::StopMoving() { stateMove->SetEnabled(false); }

void MiniBossStateMachine::SetAimToPlayer() { SetAimTarget(Objects().FindByTag("Player")); }

void MiniBossStateMachine::AimAt(SceneObject* at) {
  if (aimToPlayer) aimToPlayer->target = at;
}

// --- Hits and death ---

float MiniBossStateMachine::TakedDamageOnEntity(float damage) {
  return EnemyEntity::TakedDamageOnEntity(currentState ? currentState->CalculateDamage(damage) : damage);
}

void MiniBossStateMachine::OnPartTakesDamage(MiniBossPart& part, float damage) {
  constexpr int kHitTrack = 3;
  if (!part.getHitAnim.Empty()) skeletonAnimation->Play(part.getHitAnim, {.track = kHitTrack});
  // Going through the boss's own method gives the current state its say over hits on parts too.
  TakedDamageOnEntity(damage);
}

// A child that has been switched off is idle again, not dead: it counts as gone all the same.
void MiniBossStateMachine::DieIfChildrenAreGone() {
  const auto lives = [](const auto& child) {
    return child && child->object->IsActive() && child->state != EnemyState::Die;
  };
  if (std::ranges::any_of(childEntities, lives)) return;
  canDieWithoutChildren = true;
  Die();
}

void MiniBossStateMachine::Die() {
  if (state == EnemyState::Die) return;
  // With 3 phases, a call at index 0 or 1 opens the next one; at index 2 the death begins.
  if (currentPhaseIndex + 1 < std::ssize(phaseConfigs)) return ChangePhase(currentPhaseIndex + 1);
  deathWaitsForChildren = WaitsForChildren();
  EnemyEntity::Die();
}

void MiniBossStateMachine::FinishDeath() {
  forceNextState = nullptr;
  // The state machine does not hold the defences, so those still running are left here by hand.
  for (const DefenseConfig& defense : defenses) {
    if (defense.state->IsEnabled()) defense.state->OnStateExit();
  }
  Health()->HideHealthBar();
  AnnounceBossExplosion(*this, shipTransform->WorldPosition());
}

}  // namespace game::fight
