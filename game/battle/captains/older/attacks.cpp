/*
 * Runs the attacks of an older captain one after the other, and holds two components that move
 * things during them. AttackInTurn waits for the captain's stats, collects the attacks below the
 * last child and draws from them while the captain is idle. Each attack arms its guns, then runs
 * FireVolleys beside its own clock in Attack. The two routines meet in allowAttack and
 * allowRotate, which the firing side sets once the aim is taken and the clock reads every tick.
 * DelayDisableAttack then winds everything down before the next draw.
 */
#include "game/battle/captains/older/attacks.h"

#include "engine/tween/tween.h"
#include "game/battle/enemies/attack/aim_to_player.h"
#include "game/battle/enemies/movement/enemy_movement.h"

namespace game::captains {

using namespace engine;

DESCRIBE(CaptainAttackController, endOneAttack, AttackStop);
DESCRIBE(OlderCaptainAttackBase, attackName, clip, overrideMaxAttackTime, maxAttackTimeOri, delayLoopAttack,
         extraTimeAtEndAttack, lockOn, aim, attackRotateToPlayer, rorateSpeed, allowRecoil, endAnim,
         StopAllCor);

Routine CaptainAttackController::AttackInTurn() {
  Captain& captain = *Get<Captain>();
  co_await captain.WaitUntilLoadStatComplete();
  co_await Seconds(startDelayAttack);
  // The attack set has to be the last child by now, which is why the stats are awaited first.
  const auto listOfAttacks = object->Children().back()->AllBelow<OlderCaptainAttackBase>();
  std::vector<Ref<OlderCaptainAttackBase>> currentAttackList;
  while (captain.state == EnemyState::Idle && !listOfAttacks.empty()) {
    // Refilled only when empty, so each attack comes once a round: C, A, B, and then a new draw
    // from all three. The last of one round may be the first of the next.
    if (currentAttackList.empty()) currentAttackList.assign(listOfAttacks.begin(), listOfAttacks.end());
    const auto drawn = currentAttackList.begin() + Rules().Below(static_cast<int>(currentAttackList.size()));
    // Copied before the erase below, which makes the iterator invalid.
    attack = *drawn;
    // An attack that StopAllCor has ended is still disabled, so it is switched on again for its
    // next turn.
    attack->SetEnabled(true);
    currentAttackList.erase(drawn);
    const RunningRoutine running = attack->Run(attack->Attack(captain));
    co_await running;
    endOneAttack.Raise();
  }
}

void CaptainAttackController::AttackStop() {
  // Only the volleys end. An attack whose clock is running still lasts its full time, and one that
  // was still aiming for the first time ends at once.
  if (attack) attack->StopVolleys();
}

// --- One attack ---

Routine OlderCaptainAttackBase::Attack(Captain& by) {
  // At its first use its time runs at once, later only from its first volley.
  allowAttack = !captain;
  captain = &by;
  Arm();
  // Runs beside the loop below, which needs the handle to tell whether the volleys are still
  // coming.
  volleys = Run(FireVolleys());
  float maxAttackTime =
      overrideMaxAttackTime ? maxAttackTimeOri : captain->skeletalAnimation->GetAnimDuration(clip) + 0.5f;
  // While the clock stands still, the running volleys keep the loop alive. Without that second
  // test, volleys stopped before the first shot would leave it waiting for ever or end it before
  // they began.
  while (maxAttackTime > 0 && (allowAttack || volleys.Running())) {
    co_await NextTick();
    if (!allowAttack) continue;
    maxAttackTime -= Time().delta;
    if (allowRotate) captain->RotateToPlayerUpdate(ShipPosition(), rorateSpeed);
  }
  allowAttack = allowRotate = false;
  // With a delay between volleys, FireVolleys has no end of its own and must be stopped here.
  StopVolleys();
  if (allowRecoil) captain->Movement()->StartRandomMove();
  co_await DelayDisableAttack();
}

// Done anew for each attack, so the guns get the damage that the controller has at that time. The
// recoil is linked only if this attack allows it.
void OlderCaptainAttackBase::Arm() {
  const std::vector<ZedoShotCtrl*> controllers = object->AllBelow<ZedoShotCtrl>();
  thisAttackShotControl.assign(controllers.begin(), controllers.end());
  for (ZedoShotCtrl* controller : controllers) {
    controller->SetDamageForShotList(captain->captainAttackController->damage);
    for (const ShotInfo& info : controller->shotList) {
      if (allowRecoil && info.shotObj) info.shotObj->recoilCtrl = captain->recoilCtrl.Get();
    }
  }
}

Routine OlderCaptainAttackBase::TakeAim() {
  if (attackRotateToPlayer) co_await captain->TweenRotateToTarget(ShipPosition(), 0.25f, Ease::InOutQuad);
  // Following begins only after the quarter-second turn above, so the two don't turn the captain
  // at once.
  allowRotate = attackRotateToPlayer;
  captain->Movement()->StopRandomMove();
  if (!allowRecoil) captain->Movement()->StartRandomMove();
  co_await Seconds(0.1f);
  if (auto* aimToPlayer = object->GetAbove<AimToPlayer>(); aimToPlayer && (lockOn || aim))
    aimToPlayer->SetActiveAim();
}

Routine OlderCaptainAttackBase::FireVolleys() {
  co_await TakeAim();
  allowAttack = true;
  std::string name = attackName;
  // The cast matters: tolower is undefined for a negative char.
  for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  const CaptainAnimation& table = *captain->captainAnimation;
  // Case is ignored, and a name that is neither of the first two gets the third list: "Attack2"
  // plays attack2, an empty name attack3.
  const std::vector<Name>& attackClip = name == "attack1"   ? table.attack1
                                        : name == "attack2" ? table.attack2
                                                            : table.attack3;
  while (true) {
    for (const Ref<ZedoShotCtrl>& controller : thisAttackShotControl) {
      // Ends what is left of the volley before, so that two never overlap on one controller.
      controller->StopShotRoutine();
      controller->StartShotRoutine();
    }
    captain->skeletalAnimation->PlayAnim(attackClip, {.track = 1});
    // The routine ends after one volley, but the attack lasts on, as allowAttack stays set.
    if (delayLoopAttack <= 0) co_return;
    co_await Seconds(delayLoopAttack);
  }
}

Routine OlderCaptainAttackBase::DelayDisableAttack() {
  Skeleton& skeleton = *captain->skeletalAnimation->skeleton;
  if (!endAnim.Empty()) {
    skeleton.Play(endAnim, {.track = 1, .backwards = true});
    co_await Seconds(skeleton.Length(endAnim));
  }
  skeleton.Fade(1);
  co_await Tween(captain->object).TurnTo(0, 0.25f).Ease(Ease::InOutQuad);
  for (const Ref<ZedoShotCtrl>& controller : thisAttackShotControl) {
    controller->StopShotRoutine();
    for (const ShotInfo& info : controller->shotList) {
      if (info.shotObj) info.shotObj->CancelShot();
    }
  }
  if (captain->recoilCtrl) captain->recoilCtrl->allowRecoil = false;
  // The pause is at least half a second, even if 0 is set: 0 gives 0.5, 1 stays 1, and 200 becomes
  // 100.
  co_await Seconds(std::clamp(extraTimeAtEndAttack, 0.5f, 100.f));
}

void OlderCaptainAttackBase::StopAllCor() {
  StopRoutines();
  // Disabling it also brings on Disabled, which holds the captain still.
  SetEnabled(false);
}

// The captain powers down, or the attack was stopped: neither its roaming nor a recoil may move it any more.
void OlderCaptainAttackBase::Disabled() {
  // There is no captain before the first Attack, and nothing to hold if its object is going away
  // too.
  if (!captain || !captain->object->Awake() || App().Closing()) return;
  captain->Movement()->StopRandomMove();
  if (captain->recoilCtrl) captain->recoilCtrl->allowRecoil = false;
}

struct CaptainAttack1 : OlderCaptainAttackBase {
  CaptainAttack1() { attackName = "attack1"; }
};
struct CaptainAttack2 : OlderCaptainAttackBase {
  CaptainAttack2() { attackName = "attack2"; }
};
struct CaptainAttack3 : OlderCaptainAttackBase {
  CaptainAttack3() { attackName = "attack3"; }
};
DESCRIBE(CaptainAttack1);
DESCRIBE(CaptainAttack2);
DESCRIBE(CaptainAttack3);

// --- Movements that an attack set may bind ---

enum class ThisAttackStartMoveType { None, MoveSimple };
ENUM_NAMES(ThisAttackStartMoveType, None, MoveSimple);

// Moves the object above it before and during an attack.
class CaptainEachAttackMovement : public Component {
 public:
  Name clip;  // stored only
  ThisAttackStartMoveType thisAttackStartMoveType = ThisAttackStartMoveType::None;
  float startX = 0, startY = 0, timeToMove_DelayStartShotTime = 0;
  bool attackMoving = false;
  float endX = 0, endY = 0, time2 = 0;

  // Each gives its move, or none.
  RunningTween AttackStartMove() { return Move({startX, startY}, timeToMove_DelayStartShotTime); }
  RunningTween AttackingMove() { return attackMoving ? Move({endX, endY}, time2) : RunningTween(); }

 private:
  RunningTween Move(Vec3 to, float seconds) {
    // With None neither move happens, even if attackMoving is on.
    if (thisAttackStartMoveType != ThisAttackStartMoveType::MoveSimple) return {};
    return Tween(object->Parent()).InWorld().MoveTo(to, seconds).Ease(Ease::Linear);
  }
};
DESCRIBE(CaptainEachAttackMovement, clip, thisAttackStartMoveType, startX, startY,
         timeToMove_DelayStartShotTime, attackMoving, endX, endY, time2, AttackStartMove, AttackingMove);

// Moves and turns a shot controller as it begins to fire.
class CaptainEachShotMovement : public Component {
 public:
  bool doSameTime = false;                // off: nothing happens
  bool doMove = false, doRotate = false;  // stored only
  float endX = 0, endY = 0, time1 = 0;
  float rotateZ = 0, time2 = 0;

  void ThisShotMovement() {
    if (!doSameTime) return;
    // Both tweens wait as long as the controller does before it fires, so they start along with
    // its shots.
    const float delay = Get<ZedoShotCtrl>()->startDelay;
    Tween(object).InWorld().MoveTo(Vec3{endX, endY}, time1).Ease(Ease::Linear).Delay(delay);
    Tween(object).InWorld().TurnTo(rotateZ, time2).Ease(Ease::Linear).Delay(delay);
  }
};
DESCRIBE(CaptainEachShotMovement, doSameTime, doMove, doRotate, endX, endY, time1, rotateZ, time2,
         ThisShotMovement);

}  // namespace game::captains
