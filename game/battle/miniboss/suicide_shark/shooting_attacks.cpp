// Suicide Shark's shooting attacks: homing missiles, mini-missiles, sonic waves and the laser. Each comes in
// waves, and for each wave the shark swims as near to the ship as its area allows.
#include "engine/object/pool.h"
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/bullets/shots/recoil.h"
#include "game/battle/fight/hazards/mini_missile.h"
#include "game/battle/fight/hazards/warned_beam.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/shooting/attack_with_shooters.h"
#include "game/battle/miniboss/suicide_shark/shark_move.h"
#include "game/battle/miniboss/suicide_shark/sonic_wave.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

class MiniBoss005StateAttackInWaves : public AttackWithShooters {
 public:
  Ref<MiniBoss005SharkMove> sharkMove;
  int numOfWaves = 3;
  Rect relativeMoveArea{-1, -1, 2, 2};
  float prepareDuration = 0.5f, shootDuration = 1;
  TessarSkeletalAnimStack animShoot, animEndShoot;
  bool isEnableRotateOnShootLaser = false;  // it keeps turning to the ship while it shoots

 protected:
  virtual Routine Wave() = 0;  // begins while the swim is still running out

  Routine Attack() override {
    for (int wave = 0; wave < numOfWaves; ++wave) {
      co_await sharkMove->SwimNear(UIPosToWorld::ClampInsideArea(relativeMoveArea, TargetPosition()));
      co_await Wave();
    }
  }

  void CleanUp() override {
    sharkMove->StopMove();
    sharkMove->isEnableRotate = true;
  }

  void HoldAim() { sharkMove->isEnableRotate = isEnableRotateOnShootLaser; }
};
DESCRIBE(MiniBoss005StateAttackInWaves, sharkMove, numOfWaves, relativeMoveArea, prepareDuration,
         shootDuration, animShoot, animEndShoot, isEnableRotateOnShootLaser);

// Waves whose shots are the events of the shoot animation.
class MiniBoss005StateAttackByEvents : public MiniBoss005StateAttackInWaves {
 public:
  Name nameEventShot;
  float damageScale = 1;

 protected:
  virtual void OnShotEvent(int shot) = 0;  // counted from 0 in each wave

  Routine ShootAndRest(float restSeconds) {
    CountShots(nameEventShot, {this, &MiniBoss005StateAttackByEvents::OnShotEvent});
    PlayAnim(animShoot);
    co_await Seconds(shootDuration);

    StopCountingShots();
    sharkMove->isEnableRotate = true;
    ClearLoops(animShoot);
    PlayAnim(animEndShoot);
    co_await Seconds(restSeconds);
  }
};
DESCRIBE(MiniBoss005StateAttackByEvents, nameEventShot, damageScale);

// --- Missiles ---

class MiniBoss005StateAttackFromFins : public MiniBoss005StateAttackByEvents {
 public:
  TessarSkeletalAnimStack animPrepare;
  float delayAfterShoot = 1;

 protected:
  virtual void ChooseAim() {}

  Routine Wave() override {
    PlayAnim(animPrepare);
    co_await Seconds(prepareDuration);
    ChooseAim();
    HoldAim();
    co_await ShootAndRest(delayAfterShoot);
  }
};
DESCRIBE(MiniBoss005StateAttackFromFins, animPrepare, delayAfterShoot);

// Its homing guns fire in turn.
class MiniBoss005StateAttackFinMissile : public MiniBoss005StateAttackFromFins {
 public:
  std::vector<Ref<ZedoHomingShot>> shooters;
  float bulletSpeed = 2, accelerateSpeed = 1, homingAngleSpeed = 30;

  void SetDamage(float damage) override {
    AttackWithShooters::SetDamage(damage);
    for (const Ref<ZedoHomingShot>& gun : shooters) {
      gun->damage = damageScale * damage;
      gun->bulletSpeed = bulletSpeed;
      gun->accelerationSpeed = accelerateSpeed;
      gun->homingAngleSpeed = homingAngleSpeed;
    }
  }

 protected:
  void OnShotEvent(int shot) override {
    if (!shooters.empty()) shooters[shot % shooters.size()]->Shot();
  }
};
DESCRIBE(MiniBoss005StateAttackFinMissile, shooters, bulletSpeed, accelerateSpeed, homingAngleSpeed);

// Mini-missiles gather around it and then dash: by chance all of a wave at the ship, or all in parallel.
class MiniBoss005StateAttackFinMissileV2 : public MiniBoss005StateAttackFromFins {
 public:
  TemplateRef prefabBullet;
  std::vector<Ref<SceneObject>> shooterPivots;
  std::vector<Ref<Effect>> shooterMuzzles;  // one for each pivot
  int numOfBulletEachShoot = 1;
  // Zero, as it is after the first aimed wave: each missile goes straight up or straight down.
  Vec2 parallelShotDirection;
  Vec2 randomRangeIdlePoint{1, 1};         // the box around the shark in which they wait
  Rect limitShootIdleRange{-1, -1, 2, 2};  // in play-area units; cuts that box
  float durationMoveToIdlePosition = 1, delayBeforeShoot = 2, durationShootStraight = 1;

 protected:
  void ChooseAim() override {
    isAimed = Rules().Chance(0.5f);
    if (isAimed) parallelShotDirection = {};
  }

  void OnShotEvent(int shot) override {
    if (shooterPivots.empty()) return;
    for (int i = 0; i < numOfBulletEachShoot; ++i)
      Launch((shot * numOfBulletEachShoot + i) % shooterPivots.size());
  }

 private:
  void Launch(size_t pivot) {
    const SceneObject& from = *shooterPivots[pivot];
    auto& missile = *Spawn(*prefabBullet, {.angle = from.WorldAngle(), .inWorld = from.WorldPosition()})
                         .Get<MiniBoss005BulletMiniMissile>();
    missile.SetUpDamage(Damage(damageScale));
    missile.durationMoveToIdlePosition = durationMoveToIdlePosition;
    missile.delayBeforeShoot = delayBeforeShoot;
    missile.durationShootStraight = durationShootStraight;
    if (pivot < shooterMuzzles.size()) PlayIfExisted(shooterMuzzles[pivot].Get());

    const Vec2 idlePoint = DrawIdlePoint();
    if (isAimed && context->target) return missile.StartShoot(idlePoint, *context->target);
    if (parallelShotDirection != Vec2()) return missile.StartShoot(idlePoint, parallelShotDirection);
    missile.StartShoot(idlePoint, Vec2{0, Rules().Chance(0.5f) ? 1.f : -1.f});
  }

  Vec2 DrawIdlePoint() const {
    const Vec2 half = randomRangeIdlePoint / 2;
    const Vec2 low = UIPosToWorld::ClampInsideArea(limitShootIdleRange, BodyPosition() - half);
    const Vec2 high = UIPosToWorld::ClampInsideArea(limitShootIdleRange, BodyPosition() + half);
    return {Rules().Range(low.x, high.x), Rules().Range(low.y, high.y)};
  }

  bool isAimed = false;
};
DESCRIBE(MiniBoss005StateAttackFinMissileV2, prefabBullet, shooterPivots, shooterMuzzles,
         numOfBulletEachShoot, parallelShotDirection, randomRangeIdlePoint, limitShootIdleRange,
         durationMoveToIdlePosition, delayBeforeShoot, durationShootStraight);

// Fires nothing: it raises `startAttack` for whatever a template binds there, and is over.
class MiniBoss005StateAttackWingMissile : public MiniBossStateAttack {
 protected:
  Routine Attack() override { co_return; }
};
DESCRIBE(MiniBoss005StateAttackWingMissile);

// --- Sonic waves ---

class MiniBoss005StateAttackSonicWave : public MiniBoss005StateAttackByEvents {
 public:
  TemplateRef prefabBullet;
  std::vector<Ref<SceneObject>> shooterAnchors;  // used in turn; a fan lies around the upper side
  int numOfBulletsEachShoot = 1;
  float betweenAngle = 30;
  float initScale = 0.05f, diffScale = 0.05f;  // the waves of each further anchor begin so much larger
  float increaseScaleOverDistance = 0.01f, initSpeed = 3, increaseSpeedOverDistance = 0.1f;
  float existDistance = 30;
  float delayAfterEachShoot = 1, delayAfterAttack = 1;

 protected:
  Routine Attack() override {
    co_await MiniBoss005StateAttackInWaves::Attack();
    co_await Seconds(delayAfterAttack);
  }

  Routine Wave() override {
    co_await Seconds(prepareDuration);
    co_await ShootAndRest(delayAfterEachShoot);
  }

  void OnShotEvent(int shot) override {
    HoldAim();
    if (shooterAnchors.empty()) return;
    const size_t index = shot % shooterAnchors.size();
    const SceneObject& anchor = *shooterAnchors[index];
    float angle = betweenAngle * static_cast<float>(1 - numOfBulletsEachShoot) / 2;
    for (int i = 0; i < numOfBulletsEachShoot; ++i, angle += betweenAngle) {
      auto& wave =
          *Spawn(*prefabBullet, {.inWorld = anchor.WorldPosition()}).Get<MiniBoss005BulletSonicWave>();
      wave.SetUpDamage(Damage(damageScale));
      wave.initScale = initScale + diffScale * static_cast<float>(index);
      wave.increaseScaleOverDistance = increaseScaleOverDistance;
      wave.initSpeed = initSpeed;
      wave.increaseSpeedOverDistance = increaseSpeedOverDistance;
      wave.existDistance = existDistance;
      wave.StartShoot(Turned(anchor.Up().XY(), angle));
    }
  }
};
DESCRIBE(MiniBoss005StateAttackSonicWave, prefabBullet, shooterAnchors, numOfBulletsEachShoot, betweenAngle,
         initScale, diffScale, increaseScaleOverDistance, initSpeed, increaseSpeedOverDistance, existDistance,
         delayAfterEachShoot, delayAfterAttack);

// --- The laser ---

// A warned beam; where it burnt, a shooter slides back to the mouth and fires.
class MiniBoss005StateAttackLaser : public MiniBoss005StateAttackInWaves {
 public:
  Ref<WarnedBeam> laser;
  TessarSkeletalAnimStack animPrepare;
  float notifyShootTimeEvent = 0.7f;  // share of the wind-up before the warning
  int notifyShootShake = 0;
  TessarShakingTweenConfig shootShaking;
  // Damage is dealt in whole points for each physics step: too small a scale does none at all.
  float laserDamageScalePerSecond = 1;
  Ref<MGRecoilController> recoilController;  // of its body
  float recoilDistance = 1;
  Ref<MiniBossShooterBase> bulletShootersAfterLaser;
  float bulletShootersMoveDistance = 10, bulletShootersMoveDuration = 0.5f;
  float waitTimeAfterShoot = 1;
  SoundFxToPlay sfxPrepareLaser, sfxShootLaser, sfxEndShoot;

  MiniBoss005StateAttackLaser() { prepareDuration = 2; }

  void SetUp(MiniBossStateMachine& boss) override {
    AttackWithShooters::SetUp(boss);
    Detach(*bulletShootersAfterLaser->object, *boss.object);  // the shark turns on while it slides
    laser->hitArea->DisableCollider();
    recoilController->SetEnabled(false);
  }

  void SetDamage(float damage) override {
    AttackWithShooters::SetDamage(damage);
    laser->damagePerSecond =
        static_cast<float>(Damage(laserDamageScalePerSecond * kPhysicsStep)) / kPhysicsStep;
  }

 protected:
  Shooters AllShooters() const override { return {bulletShootersAfterLaser}; }

  Routine Wave() override {
    PlayAnim(animPrepare);
    sfxPrepareLaser.PlaySound();
    co_await Seconds(prepareDuration * notifyShootTimeEvent);

    laser->Warn();
    DoShakeCamera(notifyShootShake);
    HoldAim();
    co_await Seconds(prepareDuration * (1 - notifyShootTimeEvent));

    recoilController->SetEnabled(true);
    recoilController->oriPos = ShipTransform().Position();
    recoilController->Recoil(laser->object->Up() * -recoilDistance);
    PlayAnim(animShoot);
    laser->Fire();
    sfxShootLaser.PlaySound();
    TessarCameraExtension::ShakePosition(nullptr, shootShaking);
    co_await Seconds(shootDuration);

    laser->Stop();
    sharkMove->isEnableRotate = true;
    PlayAnim(animEndShoot);
    ShootAlongBeam();
    sfxEndShoot.PlaySound();
    co_await Seconds(waitTimeAfterShoot);
    recoilController->SetEnabled(false);  // it would hold the body where it is
  }

  void CleanUp() override {
    MiniBoss005StateAttackInWaves::CleanUp();
    tweenMoveBulletShooter.End();
    laser->Stop();
    recoilController->SetEnabled(false);
  }

 private:
  void ShootAlongBeam() {
    const SceneObject& beam = *laser->hitArea->object;
    SceneObject& shooter = *bulletShootersAfterLaser->object;
    shooter.SetWorldPosition(beam.WorldPosition() + beam.Up() * bulletShootersMoveDistance);
    shooter.SetWorldAngle(beam.WorldAngle());
    tweenMoveBulletShooter =
        Tween(shooter).InWorld().MoveTo(beam.WorldPosition(), bulletShootersMoveDuration).Ease(Ease::Linear);
    StartShooters();
  }

  RunningTween tweenMoveBulletShooter;
};
DESCRIBE(MiniBoss005StateAttackLaser, laser, animPrepare, notifyShootTimeEvent, notifyShootShake,
         shootShaking, laserDamageScalePerSecond, recoilController, recoilDistance, bulletShootersAfterLaser,
         bulletShootersMoveDistance, bulletShootersMoveDuration, waitTimeAfterShoot, sfxPrepareLaser,
         sfxShootLaser, sfxEndShoot);

}  // namespace
}  // namespace game::miniboss
