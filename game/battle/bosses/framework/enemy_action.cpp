/*
 * Prepares boss actions and chains them into sequences, where the end of one action starts the
 * next through a callback.
 */
#include "game/battle/bosses/framework/enemy_action.h"

#include "game/battle/enemies/entity/enemy_entity.h"

namespace game::bosses {

DESCRIBE(EnemyActionBase, mainTransform, animManager, Perform, FinishAction, CancelAction);
DESCRIBE(EnemyActionSequence, actions);

void EnemyActionBase::SetUp() {
  isSetUp = true;
  if (!mainTransform) {
    const EnemyEntity* enemy = object->GetAbove<EnemyEntity>();
    mainTransform = enemy ? enemy->object : object;
  }
  if (!animManager) animManager = mainTransform->GetBelow<SkeletalAnimManager>(true);
}

void EnemyActionBase::SetUpOnce() {
  // An action listed in several sequences is set up once.
  if (!isSetUp) SetUp();
}

// --- Sequences ---

void EnemyActionSequence::SetUp() const {
  for (const Ref<EnemyActionBase>& action : actions) action->SetUpOnce();
}

void EnemyActionSequence::StartSequence(engine::Callback<> onFinished) {
  onFinishedSequence = std::move(onFinished);
  actionCounter = 0;
  StartSingleAction();
}

void EnemyActionSequence::StartSingleAction() {
  // The callback is moved out before it is called, so it may start this same sequence again.
  if (actionCounter >= actions.size()) return std::exchange(onFinishedSequence, {})();
  EnemyActionBase& action = *actions[actionCounter];
  const engine::Callback<> next(&action, [this] { ++actionCounter, StartSingleAction(); });
  action.StartAction(next, next);
}

void EnemyActionSequence::CancelSequence() {
  // The counter jumps to the end first, so the canceled action's callback finishes the sequence
  // instead of starting the next action: canceled at 1 of 3, it goes to 3, then 4. An idle or
  // finished sequence is already past the end and is left alone.
  if (actionCounter < actions.size()) actions[std::exchange(actionCounter, actions.size())]->CancelAction();
}

}  // namespace game::bosses
