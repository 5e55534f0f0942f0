/*
 * Runs the states of a boss: entering one enables its component and starts its work, and leaving
 * stops that work and disables it. The work is either a single action sequence or the routine
 * Fight. Fight walks through the mini-phases in order, PlayMiniPhase repeats rounds of attack
 * chains, and StartAttacks hands one chain to the attack manager and waits for its end.
 */
#include "game/battle/bosses/framework/enemy_state.h"

namespace game::bosses {

DESCRIBE(EnemyState, onEnterState, onExitState);
DESCRIBE(EnemyCompositeState, childStates);
DESCRIBE(EnemyStateDoActionSequence, actionsSequence);
DESCRIBE(EnemyStateLoopShuffleActions::MiniPhaseConfig::ComboAttack, attacks);
DESCRIBE(EnemyStateLoopShuffleActions::MiniPhaseConfig, isEnablePhase, introduceAttack, singleAttacksCanUse,
         singleAttackDupplicationTimes, comboAttacksCanUse, comboDupplicationTimes, ratioHPBreak,
         shuffleFromStart);
DESCRIBE(EnemyStateLoopShuffleActions, enemyAttackManager, enemyHealth, miniPhaseConfigs);

void EnemyState::OnStateEnter() {
  onEnterState.Raise();
  SetEnabled(true);
  LogInfo("Enter State" + object->name.Text() + " of " + object->Root().Describe());
}

void EnemyState::OnStateExit() {
  onExitState.Raise();
  SetEnabled(false);
  LogInfo("Exit State" + object->name.Text() + " of " + object->Root().Describe());
}

// --- One sequence ---

void EnemyStateDoActionSequence::OnStateEnter() {
  EnemyState::OnStateEnter();
  // Cleared before the start, since a sequence that ended at once would otherwise have its result
  // overwritten.
  isFinished = false;
  // Remembered, so that leaving the state cancels the very sequence that was started, even if
  // ChooseSequence would pick another by then.
  usedSequence = &ChooseSequence();
  usedSequence->StartSequence({this, [this] { isFinished = true; }});
}

void EnemyStateDoActionSequence::OnStateExit() {
  EnemyState::OnStateExit();
  if (usedSequence) usedSequence->CancelSequence();
}

// --- The fight ---

void EnemyStateLoopShuffleActions::MiniPhaseConfig::GenerateComboAttacksSequence() {
  // A round that is already there is kept, so Fight clears it after each mini-phase.
  if (!comboAttacksSequence.empty()) return;
  const auto add = [this](const ComboAttack& combo, const std::vector<int>& times, size_t index) {
    // Times of {2, 0} for three attacks give two copies of the first, none of the second and one
    // of the third. A negative number counts as 0.
    const int copies = index < times.size() ? std::max(times[index], 0) : 1;
    comboAttacksSequence.insert(comboAttacksSequence.end(), copies, combo);
  };
  for (size_t i = 0; i < singleAttacksCanUse.size(); ++i)
    add({{singleAttacksCanUse[i]}}, singleAttackDupplicationTimes, i);
  for (size_t i = 0; i < comboAttacksCanUse.size(); ++i)
    add(comboAttacksCanUse[i], comboDupplicationTimes, i);
}

void EnemyStateLoopShuffleActions::OnStateEnter() {
  EnemyState::OnStateEnter();
  if (!enemyAttackManager) enemyAttackManager = object->GetAbove<EnemyAttackManager>();
  if (!enemyHealth) enemyHealth = object->GetAbove<EnemyHealth>();
  Run(Fight());
}

void EnemyStateLoopShuffleActions::OnStateExit() {
  // The routines stop first, so that Fight cannot react to the cancellation that follows.
  StopRoutines();
  enemyAttackManager->CancelAllAttacks();
  EnemyState::OnStateExit();
}

float EnemyStateLoopShuffleActions::CalculateDamageTaked(float damage) {
  EnemyAttackBase* attack = enemyAttackManager->CurrentAttack();
  // The running attack may change the hit; between attacks it counts in full.
  return attack ? attack->CalculateDamageTaken(damage) : damage;
}

Routine EnemyStateLoopShuffleActions::Fight() {
  for (size_t index = 0; index < miniPhaseConfigs.size(); ++index) {
    MiniPhaseConfig& miniPhase = miniPhaseConfigs[index];
    // A disabled mini-phase is skipped unless it is the last. That one must play, because IsOver
    // never ends it and the fight would otherwise run out of attacks.
    if (!miniPhase.isEnablePhase && index + 1 < miniPhaseConfigs.size()) continue;
    LogInfo("Start Miniphase " + std::to_string(index) + " of " + object->Root().Describe());
    // The introduction is played even if the health is already below the break ratio; only the
    // rounds after it are skipped then.
    if (miniPhase.introduceAttack) co_await StartAttacks({miniPhase.introduceAttack});
    if (!IsOver(miniPhase)) co_await PlayMiniPhase(miniPhase);
    miniPhase.ClearComboAttackSequence();
  }
}

Routine EnemyStateLoopShuffleActions::PlayMiniPhase(MiniPhaseConfig& miniPhase) {
  miniPhase.GenerateComboAttacksSequence();
  if (miniPhase.shuffleFromStart) miniPhase.ShuffleComboAttackSequence();
  // An empty round would make the loop below spin without ever waiting.
  if (miniPhase.comboAttacksSequence.empty())
    co_return LogError("A mini-phase has no attacks: " + Describe() + " of " + object->Root().Describe());
  while (true) {
    for (const MiniPhaseConfig::ComboAttack& combo : miniPhase.comboAttacksSequence) {
      co_await StartAttacks(combo.attacks);
      if (IsOver(miniPhase)) co_return;
    }
    // Shuffling comes after a round, so the first one keeps its configured order, singles before
    // combos, unless shuffleFromStart is set.
    miniPhase.ShuffleComboAttackSequence();
  }
}

// One chain a tick at most, since attacks may end inside their own start.
Routine EnemyStateLoopShuffleActions::StartAttacks(Attacks chain) {
  const Outcome played =
      CalledBack(*this, [&](engine::Callback<> done) { enemyAttackManager->StartAttacks(chain, done); });
  if (played.Ended()) co_await NextTick();
  // Stops Fight too, not just this chain, so that it does not compete with the new user of the
  // manager.
  if (!co_await played) StopRoutines();  // somebody else has taken the manager over
}

bool EnemyStateLoopShuffleActions::IsOver(const MiniPhaseConfig& miniPhase) const {
  // Compares addresses, so the argument must be the element of miniPhaseConfigs itself; a copy
  // would never count as the last. With a break ratio of 0.5, a health share of exactly 0.5 still
  // goes on.
  return &miniPhase != &miniPhaseConfigs.back() && enemyHealth->Ratio() < miniPhase.ratioHPBreak;
}

}  // namespace game::bosses
