// The bases of a mini-boss's states, and of the scripted actions that they perform one after another.
#pragma once

#include "game/battle/fight/machine/boss_action.h"
#include "game/battle/fight/machine/mini_boss_component.h"

namespace game::fight {

// An appearance, a move, a threat.
class MiniBossActionSequence : public BossAction<MiniBossComponent> {
 public:
  SoundFxGroup sfxStart, sfxEnd;

  void StopAction() { CancelAction(); }  // what mini-bosses call it
  void SetUpOnce() final { MiniBossComponent::SetUpOnce(); }

 protected:
  virtual Routine Act() = 0;
  virtual bool IsSilent() const { return false; }  // plays neither sound
  void OnFinishedAction() override;

 private:
  Routine OnStartAction() final;
};
using Actions = std::vector<Ref<MiniBossActionSequence>>;

// Enabled only while it is the boss's current state. Leaving it ends its routines and the action it performs.
class MiniBossState : public MiniBossComponent, public IState {
 public:
  // While it is set the boss neither freezes nor enters its dead state. Leaving the state resets it.
  bool preventStateTransition = false;
  bool clearLoopAnimsOnEnter = true;
  SoundFxGroup sfxEnterState, sfxExitState;

  void SetUp(MiniBossStateMachine& boss) override;
  void OnStateEnter() override;
  void OnStateExit() override;
  void Tick() override {}
  virtual float CalculateDamage(float damage) { return damage; }  // what the boss takes of a hit
  bool IsFinished() const { return isFinished; }

 protected:
  void SetUpActions(const Actions& actions);
  // Plays them one after the other. Its end is heard in the same tick, that of a boss's EnemyActionSequence
  // in the next.
  Routine Perform(const Actions& actions);

  bool isFinished = false;  // cleared on entry

 private:
  Ref<MiniBossActionSequence> currentAction;
  bool preventsByTemplate = false;
};

}  // namespace game::fight
