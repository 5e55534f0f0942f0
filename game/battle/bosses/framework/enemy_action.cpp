#include "game/battle/bosses/framework/enemy_action.h"

#include "game/battle/enemies/entity/enemy_entity.h"

namespace game::bosses {

DESCRIBE(EnemyActionBase, mainTransform, animManager, Perform, FinishAction, CancelAction);
DESCRIBE(EnemyActionSequence, actions);

void EnemyActionBase::SetUp() {
  isSetUp = true;
  FindBody();
}

void EnemyActionBase::SetUpOnce() {
  if (!std::exchange(isSetUp, true)) SetUp();
}

void EnemyActionBase::FindBody() {
  if (!mainTransform) {
    const EnemyEntity* enemy = object->GetAbove<EnemyEntity>();
    mainTransform = enemy ? enemy->object : object;
  }
  if (!animManager) animManager = mainTransform->GetBelow<SkeletalAnimManager>(true);
}

void EnemyActionBase::StartAction(engine::Callback<> onFinished, engine::Callback<> onCanceled) {
  callbackOnCanceled = {};
  CancelAction();
  FindBody();
  callbackOnFinished = std::move(onFinished), callbackOnCanceled = std::move(onCanceled);
  isDoing = true;
  const int run = ++runs;
  RunningRoutine started = Run(ActAndFinish(run));
  if (isDoing && run == runs) {
    acting = started;
  } else {
    started.Stop();
  }
}

Routine EnemyActionBase::ActAndFinish(int run) {
  co_await OnStartAction();
  if (run == runs) FinishAction();
}

void EnemyActionBase::FinishAction() {
  if (isDoing) End(true);
}

void EnemyActionBase::CancelAction() {
  if (isDoing) End(false);
}

void EnemyActionBase::End(bool finished) {
  isDoing = false;
  finished ? acting.Stop() : StopRoutines();
  EndSteps();
  finished ? OnFinishedAction() : OnCanceledAction();
  CleanUp();
  const engine::Callback<> report = finished ? callbackOnFinished : callbackOnCanceled;
  callbackOnFinished = callbackOnCanceled = {};
  report();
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
  if (actionCounter >= actions.size()) return std::exchange(onFinishedSequence, {})();
  EnemyActionBase& action = *actions[actionCounter];
  const engine::Callback<> next(&action, [this] { ++actionCounter, StartSingleAction(); });
  action.StartAction(next, next);
}

void EnemyActionSequence::CancelSequence() {
  if (actionCounter < actions.size()) actions[std::exchange(actionCounter, actions.size())]->CancelAction();
}

}  // namespace game::bosses
