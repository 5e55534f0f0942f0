/*
 * Runs a boss as an endless chain of phases. ActivateWorldBoss prepares the weights, the state
 * machine, the attacks and the health; from then on LateUpdate waits for a finished end state, and
 * DrawNextPhase heals the boss and forces the start state of the phase drawn. The weights are the
 * memory between draws.
 */
#include "game/battle/bosses/framework/world_boss.h"

#include "game/battle/field/kills.h"

namespace game::bosses {

DESCRIBE(WorldBossStateAppear, FinishAppear);
DESCRIBE(WorldBossMainEntity::PhaseConfig, phaseName, stateStartPhase, stateInsidePhase, stateEndPhase);
DESCRIBE(WorldBossMainEntity, baseHP, baseDamage, stateAppear, phaseConfigs, curveHPScaleOverPlaytime,
         curveDamageScaleOverPlaytime, curveSpeedScaleOverPlaytime, curveDifficultyScaleOverPlaytime,
         stateMocking, stateFlee, healthBar, phaseWeightMultiplierWithoutSelected,
         phaseWeightResetAfterSelected);
DESCRIBE(WorldBossGameplayControl, worldBossEntity, StartBossFighting);

void WorldBossStateAppear::OnStateEnter() {
  EnemyState::OnStateEnter();
  // Cleared after the enter event, so only a FinishAppear called later than that counts.
  isFinished = false;
}

void WorldBossMainEntity::ActivateWorldBoss(int startPhaseIndex) {
  phaseRandomWeights.assign(phaseConfigs.size(), 1);
  // The index wraps round: 5 with three phases starts phase 2. It must not be negative, and there
  // must be at least one phase.
  const int first = startPhaseIndex % static_cast<int>(phaseConfigs.size());
  BeginMachine(*stateAppear);
  stateAppear->SetUp(first);
  stateMachine.AddTransition(*stateAppear, *phaseConfigs.at(first).stateStartPhase,
                             [this] { return stateAppear->IsFinished(); });
  for (int i = 0; i < std::ssize(phaseConfigs); ++i) AddPhase(phaseConfigs[i], i);
  enemyAttackManager->SetUpAttacks();
  enemyAttackManager->SetUpMetric(baseDamage, baseSpeed, baseDifficulty);
  colliderControl->SetDamage(baseDamage);
  BossMet().Raise();
  Health()->Setup(baseHP);
  Health()->HideHealthBar();
  SetEnabled(true);
}

void WorldBossMainEntity::SetUpOnEnterPhase(int index) {
  onEnteredPhase.Raise(index);
  for (float& weight : phaseRandomWeights) weight *= 2;
}

void WorldBossMainEntity::LateUpdate() {
  BossStateEndPhase* end = phaseConfigs[CurrentPhaseIndex()].stateEndPhase.Get();
  // While a forced state is still pending, no second phase is drawn.
  if (CurrentState() == end && end->IsFinished() && !forceNextState) DrawNextPhase();
  PhasedBoss::LateUpdate();
}

void WorldBossMainEntity::DrawNextPhase() {
  Health()->FullHeal();
  float& ownWeight = phaseRandomWeights[CurrentPhaseIndex()];
  // Zero keeps the phase just played out of the draw. Take weights 2, 2, 2 in the first phase: the
  // draw sees 0, 2, 2. If the second wins, the first returns to 1 and entering doubles all to 2,
  // 4, 4. The next draw sees 2, 0, 4, so the third is twice as likely as the first.
  ownWeight = 0;
  const int drawn =
      std::max(RandomUtility::GetWeightedRandomIndex(phaseRandomWeights), 0);  // a lone one again
  forceNextState = phaseConfigs[drawn].stateStartPhase.Get();
  ownWeight = 1;
}

void WorldBossGameplayControl::StartBossFighting() {
  // The stats come first, because activation reads them for the health, the collider and the
  // attacks.
  worldBossEntity->SetUpStats(100000, 20, 1, 1);
  worldBossEntity->ActivateWorldBoss(0);
}

}  // namespace game::bosses
