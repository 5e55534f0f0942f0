/*
 * Frames a subclass's Attack with shared steps: the actions before it, the startAttack event, the
 * attack itself, then isFinished. The state machine sees that flag and leaves an ordinary attack;
 * an independent one watches it itself and calls its own OnStateExit.
 */
#include "game/battle/fight/machine/mini_boss_state_attack.h"

namespace game::fight {

DESCRIBE(MiniBossStateAttack, isIndependent, miniBossPreStates, miniBossPostStates, isAimToTarget,
         startAttack, finishAttack, requiredObjects);

void MiniBossStateAttack::SetUp(MiniBossStateMachine& boss) {
  MiniBossState::SetUp(boss);
  SetUpActions(miniBossPreStates);
  SetUpActions(miniBossPostStates);
}

void MiniBossStateAttack::OnStateEnter() {
  MiniBossState::OnStateEnter();
  // An independent attack leaves the boss's EnemyState alone, as another state may be current.
  if (isIndependent) {
    Run(LeaveWhenFinished());
  } else {
    context->SetEnemyState(EnemyState::Attack);
  }
  isAimToTarget ? context->SetAimToTarget() : context->SetAimForward();
  Run(Play());
}

void MiniBossStateAttack::OnStateExit() {
  // The base ends the routines first, so Attack can change nothing more after CleanUp has undone
  // its work.
  MiniBossState::OnStateExit();
  finishAttack.Raise();
  StopCountingShots();
  CleanUp();
}

Routine MiniBossStateAttack::Play() {
  co_await Perform(miniBossPreStates);
  if (raisesStartAttack) startAttack.Raise();
  co_await Attack();
  isFinished = true;
}

Routine MiniBossStateAttack::LeaveWhenFinished() {
  co_await engine::Until([this] { return isFinished; });
  OnStateExit();
}

bool MiniBossStateAttack::HasRequiredObjects() const {
  return requiredObjects.empty() ||
         std::ranges::any_of(requiredObjects, [](const auto& one) { return one && one->IsActive(); });
}

void MiniBossStateAttack::SetUpShooter(MiniBossShooterBase& shooter) const {
  shooter.SetUp(&ShipTransform(), context->target.Get());
}

void MiniBossStateAttack::CountShots(Name event, engine::Callback<int> onShot) {
  shots.skeletonAnimation = &SkeletonAnimation();
  shots.nameEventShots = {event};
  shots.Start(std::move(onShot));
}

}  // namespace game::fight
