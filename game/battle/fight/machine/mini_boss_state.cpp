#include "game/battle/fight/machine/mini_boss_state.h"

namespace game::fight {

DESCRIBE(MiniBossActionSequence, sfxStart, sfxEnd, StartAction, FinishAction, StopAction);
DESCRIBE(MiniBossState, preventStateTransition, clearLoopAnimsOnEnter, sfxEnterState, sfxExitState);

engine::RunningRoutine MiniBossActionSequence::StartAction() {
  StopAction();
  if (!IsSetUp())
    SetUp(*object->GetAbove<MiniBossStateMachine>());  // only an event of the template starts it
  acts = true;
  return Run(ActAndFinish());
}

void MiniBossActionSequence::FinishAction() {
  if (!acts) return;
  StopAction();
  sfxEnd.PlaySounds();
}

void MiniBossActionSequence::StopAction() {
  if (!std::exchange(acts, false)) return;
  StopRoutines();
  CleanUp();
}

Routine MiniBossActionSequence::ActAndFinish() {
  if (!IsSilent()) sfxStart.PlaySounds();
  co_await Act();
  if (!std::exchange(acts, false)) co_return;  // finished or stopped from within
  CleanUp();
  if (!IsSilent()) sfxEnd.PlaySounds();
}

void MiniBossState::SetUp(MiniBossStateMachine& boss) {
  MiniBossComponent::SetUp(boss);
  preventsByTemplate = preventStateTransition;
  SetEnabled(false);
}

// A bone that code has set, like the one that aims, keeps its place when the tracks are cleared.
void MiniBossState::OnStateEnter() {
  SetEnabled(true);
  isFinished = false;
  if (clearLoopAnimsOnEnter) SkeletonAnimationExtension::ClearAllLoopAnimations(SkeletonAnimation());
  sfxEnterState.PlaySounds();
}

void MiniBossState::OnStateExit() {
  sfxExitState.PlaySounds();
  SetEnabled(false);
  StopRoutines();
  if (currentAction) std::exchange(currentAction, nullptr)->StopAction();
  preventStateTransition = preventsByTemplate;
}

void MiniBossState::SetUpActions(const Actions& actions) {
  for (const Ref<MiniBossActionSequence>& action : actions) {
    if (!action->IsSetUp()) action->SetUp(*context);
  }
}

Routine MiniBossState::Perform(const Actions& actions) {
  for (const Ref<MiniBossActionSequence>& action : actions) {
    currentAction = action;
    co_await action->StartAction();
  }
  currentAction = nullptr;
}

}  // namespace game::fight
