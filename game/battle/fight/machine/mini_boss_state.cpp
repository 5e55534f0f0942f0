/*
 * Runs a state's life around its scripted actions: SetUp leaves it disabled, entry enables it and
 * clears the finished mark, exit stops its routines and the action they were waiting on. Perform
 * keeps currentAction pointing at the running action so that exit can find it.
 */
#include "game/battle/fight/machine/mini_boss_state.h"

namespace game::fight {

DESCRIBE(MiniBossActionSequence, sfxStart, sfxEnd, Perform, FinishAction, StopAction);
DESCRIBE(MiniBossState, preventStateTransition, clearLoopAnimsOnEnter, sfxEnterState, sfxExitState);

Routine MiniBossActionSequence::OnStartAction() {
  if (!IsSilent()) sfxStart.PlaySounds();
  return Act();
}

void MiniBossActionSequence::OnFinishedAction() {
  if (!IsSilent()) sfxEnd.PlaySounds();
}

void MiniBossState::SetUp(MiniBossStateMachine& boss) {
  MiniBossComponent::SetUp(boss);
  // Taken before the state runs, so that exit can undo what happens to the flag meanwhile.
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
  // The field is emptied before StopAction runs, so a second exit does not stop the action again.
  if (currentAction) std::exchange(currentAction, nullptr)->StopAction();
  preventStateTransition = preventsByTemplate;
}

void MiniBossState::SetUpActions(const Actions& actions) {
  for (const Ref<MiniBossActionSequence>& action : actions) action->SetUpOnce();
}

Routine MiniBossState::Perform(const Actions& actions) {
  for (const Ref<MiniBossActionSequence>& action : actions) {
    currentAction = action;
    co_await action->StartAction();
  }
  currentAction = nullptr;
}

}  // namespace game::fight
