/*
 * Drives a boss through its phases with a state machine that moves on in LateUpdate. Setup wires
 * the states and queues the first one. Entering a phase's start state refills the health and hands
 * the scaled numbers to the attacks; an empty health bar then lets the machine go to that phase's
 * end state. Hits and Die therefore act on the health, and the change of state follows when the
 * machine ticks.
 */
#include "game/battle/bosses/framework/boss_main_entity.h"

#include "game/battle/field/kills.h"

namespace game::bosses {

DESCRIBE(PhasedBoss, bossName, enemyAttackManager, colliderControl, baseSpeed, baseDifficulty,
         onEnteredPhase);
DESCRIBE(BossMainEntity::PhaseConfig, stateStartPhase, stateInsidePhase, stateEndPhase, healthScale,
         damageScale, speedScale, difficultyScale);
DESCRIBE(BossMainEntity, bossDropBoosterOnFighting, burnedEffect, stateAppear, phaseConfigs, stateDead,
         DestroyBoss);

void PhasedBoss::BeginMachine(EnemyState& first) {
  stateMachine.stateChanged.Add(
      this, [this](IState* entered) { currentState = static_cast<EnemyState*>(entered); });
  // Entered at the next LateUpdate, not here, so the caller can still add transitions and
  // listeners before a state runs. Until then currentState is null and a hit counts as kImmune.
  forceNextState = &first;
}

void PhasedBoss::AddPhase(const PhaseStates& phase, int index) {
  BossStateStartPhase& start = *phase.stateStartPhase;
  BossStateEndPhase& end = *phase.stateEndPhase;
  start.SetUp();
  end.SetUp();
  const auto isBeaten = [this] { return Health()->Ratio() <= 0; };
  stateMachine.AddTransition(start, *phase.stateInsidePhase, [&start] { return start.IsFinished(); });
  stateMachine.AddTransition(*phase.stateInsidePhase, end, isBeaten);
  // The health can run out during the start as well, since EmptyHealth lowers it without asking
  // the current state.
  stateMachine.AddTransition(start, end, isBeaten);
  // BossMainEntity refills the health in this call. The phase before left it at zero, so without
  // the refill isBeaten would still hold and the new phase would end without a fight.
  start.onEnterState.Add(this, [this, index] {
    currentPhaseIndex = index;
    SetUpOnEnterPhase(index);
  });
  end.onExitState.Add(this, &PhasedBoss::SetUpOnEndPhase);
}

void PhasedBoss::LateUpdate() {
  if (forceNextState) {
    // Cleared before SetState, so a state that requests another one while it is being entered has
    // that request kept for the next frame.
    stateMachine.SetState(*std::exchange(forceNextState, nullptr));
  } else {
    stateMachine.Tick();
  }
}

float PhasedBoss::TakedDamageOnEntity(float damage) {
  const float taken = currentState ? currentState->CalculateDamageTaked(damage) : kImmune;
  return taken > 0 ? EnemyEntity::TakedDamageOnEntity(taken) : 0;
}

void PhasedBoss::EmptyHealth() {
  if (Health()->Ratio() > 0) Health()->DecreaseHp(Health()->GetMaxHp());
}

// --- Phases in their order ---

void BossMainEntity::Setup(int hp, int damage, int) {
  BossMet().Raise();
  baseDamage = damage, baseHP = hp;
  Health()->Setup(static_cast<float>(hp));
  SetUpStateMachine();
  enemyAttackManager->SetUpAttacks();
  bossDropBoosterOnFighting->DisableDrop();
  // Comes last, so that LateUpdate finds a complete machine.
  SetEnabled(true);
}

void BossMainEntity::SetUpStateMachine() {
  BeginMachine(*stateAppear);
  stateAppear->SetUp();
  stateDead->SetUp();
  // A boss needs at least one phase: at() throws on an empty list.
  stateMachine.AddTransition(*stateAppear, *phaseConfigs.at(0).stateStartPhase,
                             [this] { return stateAppear->IsFinished(); });
  for (int i = 0; i < std::ssize(phaseConfigs); ++i) {
    AddPhase(phaseConfigs[i], i);
    BossStateEndPhase& end = *phaseConfigs[i].stateEndPhase;
    // With two phases, the end of phase 0 leads to the start of phase 1, and the end of phase 1 to
    // stateDead.
    EnemyState* next = stateDead.Get();
    if (i + 1 < std::ssize(phaseConfigs)) next = phaseConfigs[i + 1].stateStartPhase.Get();
    stateMachine.AddTransition(end, *next, [&end] { return end.IsFinished(); });
  }
  stateDead->onEnterState.Add(this, &BossMainEntity::OnStartDie);
}

void BossMainEntity::SetUpOnEnterPhase(int index) {
  const PhaseConfig& phase = phaseConfigs[index];
  // The scales apply to the base values from Setup, not to those of the phase before, so they do
  // not compound: a baseHP of 100 with a healthScale of 2 gives 200 in whichever phase.
  const float damage = phase.damageScale * static_cast<float>(baseDamage);
  Health()->Setup(phase.healthScale * static_cast<float>(baseHP));
  enemyAttackManager->SetUpMetric(damage, phase.speedScale * baseSpeed,
                                  phase.difficultyScale * baseDifficulty);
  // The layers are the phases left, this one included: three phases give 3, 2, 1.
  Health()->SetMaxLayerHealthBoss(static_cast<int>(phaseConfigs.size()) - index);
  Health()->SetBossName(bossName);
  Health()->ShowHealthBar();
  bossDropBoosterOnFighting->EnableDrop();
  colliderControl->SetDamage(damage);
  if (burnedEffect) burnedEffect->ApplyPhaseEffect(index);
  onEnteredPhase.Raise(index);
}

void BossMainEntity::OnStartDie() {
  bossDropBoosterOnFighting->DisableDrop();
  Health()->HideHealthBar();
  enemyAttackManager->OnDie();
}

void BossMainEntity::Die() {
  // The index counts from 0, so with three phases the kill is reported at index 2. In an earlier
  // phase, emptying the health just lets the machine go on to that phase's end.
  if (CurrentPhaseIndex() + 1 == std::ssize(phaseConfigs)) EnemyEntity::Die();
  EmptyHealth();
}

// A boss is never used again, and what it has detached goes with it.
void BossMainEntity::DestroyBoss() {
  object->SetActive(false);
  Destroy(*object);
}

}  // namespace game::bosses
