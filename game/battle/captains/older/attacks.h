// How the captain of the older generation attacks: one attack after the other, each once before any repeats.
#pragma once

#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/captains/older/captain.h"

namespace game::captains {

// One attack of an attack set, with its shot controllers on or below its object.
class OlderCaptainAttackBase : public Component, public IAllowRecoil {
 public:
  std::string attackName;              // "attack1" to "attack3": which of the captain's animations it plays
  Name clip;                           // the attack lasts as long as this animation, and half a second more
  bool overrideMaxAttackTime = false;  // on: it lasts `maxAttackTimeOri` instead
  float maxAttackTimeOri = 2;          // seconds
  float delayLoopAttack = 0;           // between volleys; 0: only one
  float extraTimeAtEndAttack = 1;
  bool lockOn = false, aim = false;  // either lets the guns aim
  bool attackRotateToPlayer = false;
  float rorateSpeed = 0.1f;  // share of the turn to the ship in each tick
  bool allowRecoil = false;  // the captain holds still and is kicked back
  Name endAnim;              // played backwards

  engine::Routine Attack(Captain& by);  // to the end of the pause after it
  void StopVolleys() { volleys.Stop(); }
  void StopAllCor();
  bool AllowRecoil() const override { return allowRecoil; }

  void Disabled() override;

 private:
  void Arm();
  engine::Routine TakeAim();
  engine::Routine FireVolleys();
  engine::Routine DelayDisableAttack();

  Ref<Captain> captain;
  std::vector<Ref<ZedoShotCtrl>> thisAttackShotControl;
  engine::RunningRoutine volleys;
  bool allowAttack = false;  // its time runs
  bool allowRotate = false;  // it follows the ship
};

class CaptainAttackController : public EnemyAttackController {
 public:
  Event<> endOneAttack;

  void DelayStartAttack() { Run(AttackInTurn()); }
  void AttackStop();  // the present attack fires no further volley

  void Disabled() override { StopRoutines(); }

 private:
  engine::Routine AttackInTurn();
  Ref<OlderCaptainAttackBase> attack;  // the present one
};

}  // namespace game::captains
