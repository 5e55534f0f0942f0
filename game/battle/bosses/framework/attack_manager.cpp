/*
 * Works through a queue of attacks. StartNextAttack takes the front of waiting, and StartAttack
 * scales its metric and hands StartNextAttack over as the callback for both a finish and a cancel,
 * so each attack brings on the next. An empty queue leads to OnEndAllAttacks, where the two
 * managers differ: one calls the callbacks of its chain, the other raises an event. To end a whole
 * run, waiting must be emptied before the current attack is canceled.
 */
#include "game/battle/bosses/framework/attack_manager.h"

namespace game::bosses {

DESCRIBE(AttackManagerBase::AttackMetricModify, attack, damageScale, speedScale, difficultyScale);
DESCRIBE(AttackManagerBase, baseDamage, baseSpeed, baseDifficulty, attackMetricModifies, CancelCurrentAttack);
DESCRIBE(EnemyAttackManager, CancelAllAttacks);
DESCRIBE(EnemyQueueAttackManager, onEndAllAttacks, CancelAllAttacks);

// Read when an attack starts, so one that already runs keeps its numbers.
void AttackManagerBase::SetUpMetric(float damage, float speed, float difficulty) {
  baseDamage = damage, baseSpeed = speed, baseDifficulty = difficulty;
}

void AttackManagerBase::SetUpAttacks() {
  for (const AttackMetricModify& entry : attackMetricModifies) entry.attack->SetUpOnce();
}

void AttackManagerBase::StartAttack(EnemyAttackBase& attack) {
  currentAttack = &attack;
  const auto found = std::ranges::find(attackMetricModifies, currentAttack, &AttackMetricModify::attack);
  // An attack without an entry plays at scales of 1. With an entry, a baseDamage of 10 and a
  // damageScale of 1.5 give 15.
  const AttackMetricModify scales = found == attackMetricModifies.end() ? AttackMetricModify() : *found;
  attack.SetUpMetric(baseDamage * scales.damageScale, baseSpeed * scales.speedScale,
                     baseDifficulty * scales.difficultyScale);
  const engine::Callback<> next(this, &AttackManagerBase::StartNextAttack);
  attack.StartAction(next, next);
}

void AttackManagerBase::StartNextAttack() {
  if (waiting.empty()) {
    // Cleared first, so that whoever hears of the end sees no current attack and can start a new
    // one.
    currentAttack = nullptr;
    return OnEndAllAttacks();
  }
  // Copied, because pop_front destroys the element that front() refers to.
  const Ref<EnemyAttackBase> next = waiting.front();
  waiting.pop_front();
  StartAttack(*next);
}

void AttackManagerBase::CancelCurrentAttack() {
  if (currentAttack) currentAttack->CancelAction();
}

// --- Chains ---

void EnemyAttackManager::StartAttacks(const Attacks& chain, engine::Callback<> onFinished,
                                      engine::Callback<> onCanceled) {
  if (chain.empty()) return onFinished();
  CancelAllAttacks();
  // Stored only after CancelAllAttacks, which empties both lists.
  callbackOnFinished = {std::move(onFinished)}, callbackOnCanceled = {std::move(onCanceled)};
  waiting.assign(chain.begin(), chain.end());
  StartNextAttack();
}

void EnemyAttackManager::OnEndAllAttacks() {
  callbackOnCanceled.clear();
  // The list is emptied before the calls, so a callback may start a new chain and store its own
  // without disturbing this loop.
  for (const engine::Callback<>& call : std::exchange(callbackOnFinished, {})) call();
}

void EnemyAttackManager::CancelAllAttacks() {
  waiting.clear();
  callbackOnFinished.clear();
  // Both lists are emptied before the cancel, whose callback can lead through StartNextAttack to
  // OnEndAllAttacks; the canceled chain would otherwise be reported as finished. These calls come
  // last, when the manager is idle again.
  const std::vector<engine::Callback<>> canceled = std::exchange(callbackOnCanceled, {});
  CancelCurrentAttack();
  currentAttack = nullptr;
  for (const engine::Callback<>& call : canceled) call();
}

void EnemyAttackManager::PauseCurrentAttack() {
  if (currentAttack) currentAttack->PauseAction();
}

void EnemyAttackManager::ContinueCurrentAttack() {
  if (currentAttack) currentAttack->ContinueAction();
}

void EnemyAttackManager::OnEndPhase() {
  // Reaches the registered attacks, whether they run or not.
  for (const AttackMetricModify& entry : attackMetricModifies) entry.attack->OnEndPhase();
}

void EnemyAttackManager::OnDie() {
  for (const AttackMetricModify& entry : attackMetricModifies) entry.attack->OnDie();
}

// --- The queue ---

void EnemyQueueAttackManager::StartChainAttack(const Attacks& chain) {
  CancelAllAttacks();
  waiting.assign(chain.begin(), chain.end());
  // An empty chain therefore just cancels.
  if (!waiting.empty()) StartNextAttack();
}

void EnemyQueueAttackManager::AppendAttacks(const Attacks& chain) {
  // The running attack is not in waiting. If A runs and B waits, adding C gives B, then C; if A
  // runs alone, adding C cancels A.
  if (waiting.empty()) return StartChainAttack(chain);
  waiting.insert(waiting.end(), chain.begin(), chain.end());
}

}  // namespace game::bosses
