// What the attacks of all drones share, the fleet's and the run's. An attack is one routine, and has finished
// when that returns. A cancel stops all routines of the attack, so nothing of it can end the next one.
//
//   Routine OnStartAttack() override {
//     FaceTarget();
//     co_await ShootAtEvents({this, &Gun::Shoot}, 3);
//     co_await Seconds(delayAfterFinishedShoot);
//   }
//
// Each template here takes the base class of either kind, and its macro describes it once for each base.
#pragma once

#include "game/battle/drones/body/move_control.h"
#include "game/fx/skeletal_events.h"
#include "game/fx/sound_fx.h"

namespace game::drones {

template <class Base>
class AttackCycle : public Base {
 public:
  Ref<SkeletalAnimManager> animManager;
  SkeletalEventsSequenceListener shootEvent;
  float delayAfterFinishedShoot = 0;
  // How the drone turns during the attack.
  Ref<PlayerDroneMoveControl> droneMoveControl;  // default: the one above it
  bool isLookToTarget = true, isTargetingSingleEnemy = true;

  // Each started attack reports exactly one end.
  void StartAttack(engine::Callback<> onFinished, engine::Callback<> onCanceled) {
    callbackOnFinished = std::move(onFinished), callbackOnCanceled = std::move(onCanceled);
    isAttacking = true;
    performing = this->Run(Perform());
  }
  void FinishAttack() {
    if (!isAttacking) return;
    performing.Stop();
    OnFinishedAttack();
    End(callbackOnFinished);
  }
  void CancelAttack() {
    if (!isAttacking) return;
    this->StopRoutines();
    OnCanceledAttack();
    End(callbackOnCanceled);
  }
  bool IsAttacking() const { return isAttacking; }

 protected:
  virtual void OnSetUp() {}
  virtual Routine OnStartAttack() = 0;
  virtual void OnFinishedAttack() {}
  virtual void OnCanceledAttack() {}
  virtual void OnChangedStats() {}  // damage, speed or size may be new

  void Prepare() {
    if (!droneMoveControl) droneMoveControl = this->object->template GetAbove<PlayerDroneMoveControl>();
    OnSetUp();
  }
  void FaceTarget() {
    droneMoveControl->isLookToTarget = isLookToTarget;
    droneMoveControl->isTargetingSingleEnemy = isTargetingSingleEnemy;
  }
  // Plays `shootEvent` and returns after so many of its events; the animation goes on until the attack ends.
  // With 0 it returns only when the attack is canceled.
  Routine ShootAtEvents(engine::Callback<int> shoot, int events) {
    isShooting = true;
    shootEvent.Start(shoot, {this, [this] { isShooting = false; }}, events);
    while (isShooting) co_await engine::NextTick();
  }

 private:
  Routine Perform() {
    co_await OnStartAttack();
    FinishAttack();
  }
  void End(engine::Callback<> report) {
    shootEvent.Stop();
    isAttacking = false;
    callbackOnFinished = callbackOnCanceled = {};
    report();
  }

  bool isAttacking = false, isShooting = false;
  engine::Callback<> callbackOnFinished, callbackOnCanceled;
  engine::RunningRoutine performing;
};
#define DESCRIBE_ATTACK_CYCLE(Type)                                                                  \
  DESCRIBE(Type, animManager, shootEvent, delayAfterFinishedShoot, droneMoveControl, isLookToTarget, \
           isTargetingSingleEnemy)

// A special attack: a wind-up, then its effect.
template <class Attack>
class WindsUp : public Attack {
 public:
  AnimAssetGroupConfig animPrepare;
  Ref<Effect> vfxPrepare;
  SoundFxToPlay sfxStartPrepare;
  float prepareDuration = 1;

  void PerformSpecialAttack() { timeToPerform = 0; }  // ends the wind-up now

  void Destroyed() override {
    for (const Ref<Effect>& effect : lent) {
      if (effect) engine::Destroy(*effect->object);
    }
  }

 protected:
  Routine OnStartAttack() final {
    this->animManager->PlayAnimGroup(animPrepare);
    this->FaceTarget();
    ParticleSystemExtension::PlayIfExisted(vfxPrepare.Get());
    sfxStartPrepare.PlaySound();
    timeToPerform = engine::Time().time + prepareDuration;
    while (engine::Time().time + engine::Clock::kTick / 2 < timeToPerform) co_await engine::NextTick();
    ParticleSystemExtension::StopIfExisted(vfxPrepare.Get());
    co_await OnPerformSpecialAttack();
  }
  void OnCanceledAttack() override { ParticleSystemExtension::StopIfExisted(vfxPrepare.Get()); }
  virtual Routine OnPerformSpecialAttack() = 0;

  // Moves an effect of the drone to the middle of `parent`, or of the world. It is destroyed with the drone.
  void Lend(const Ref<Effect>& effect, SceneObject* parent) {
    if (!effect || !effect->object->IsBelow(*this->object)) return;
    effect->object->SetParent(parent, engine::KeepPlace::Local);
    effect->object->SetPosition({});
    lent.push_back(effect);
  }

 private:
  std::vector<Ref<Effect>> lent;
  double timeToPerform = 0;
};
#define DESCRIBE_WIND_UP(Type) DESCRIBE(Type, animPrepare, vfxPrepare, sfxStartPrepare, prepareDuration)

}  // namespace game::drones
