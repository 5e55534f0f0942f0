// The base of every attack of a mini-boss. A subclass writes its attack as one routine, from top to bottom:
//
//   Routine Sting::Attack() {
//     PlayAnim(animPrepare);
//     co_await Owned(Tween(ShipTransform()).InWorld().MoveTo(TargetPosition(), 0.4f));
//     co_await shooter->StartShoot();
//   }
//   void Sting::CleanUp() { shooter->StopShoot(); }
//
// The state may be left at any wait: by a new phase, a freeze or the boss's death. Its routines end there.
#pragma once

#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "game/battle/fight/machine/mini_boss_state.h"
#include "game/fx/skeletal_events.h"

namespace game::fight {

class MiniBossStateAttack : public MiniBossState {
 public:
  bool isIndependent = false;  // runs beside the boss's current state and ends itself
  Actions miniBossPreStates;
  Actions miniBossPostStates;                     // only some attacks perform them, at their end
  bool isAimToTarget = true;                      // off: forward
  Event<> startAttack;                            // after the actions before it
  Event<> finishAttack;                           // when it is left
  std::vector<Ref<SceneObject>> requiredObjects;  // it is possible while one of them is active

  void SetUp(MiniBossStateMachine& boss) override;
  void OnStateEnter() override;
  void OnStateExit() override;
  virtual void SetDamage(float damage) { baseDamage = damage; }  // by each phase
  bool HasRequiredObjects() const;

 protected:
  virtual Routine Attack() = 0;
  // Whenever the state is left, finished or not, perhaps before Attack began: undo here what Attack changes.
  virtual void CleanUp() {}

  int Damage(float scale) const { return Rounded(scale * baseDamage); }
  void SetUpShooter(MiniBossShooterBase& shooter) const;  // to the boss's body and target
  // Calls onShot(0), onShot(1) ... at each such event of the skeleton, until stopped or the state is left.
  void CountShots(Name event, engine::Callback<int> onShot);
  void StopCountingShots() { shots.Stop(); }

  float baseDamage = 1;
  bool raisesStartAttack = true;

 private:
  Routine Play();
  Routine LeaveWhenFinished();
  SkeletalEventsSequenceListener shots;
};

}  // namespace game::fight
