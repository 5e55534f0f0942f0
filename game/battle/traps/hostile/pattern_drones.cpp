// The hostile drones that fire a ready-made pattern.
#include "game/battle/bullets/patterns/fan_shots.h"
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "game/battle/traps/hostile/hostile_drone.h"

namespace game::traps {

// Fires one volley of its shot at each event.
template <class Shot>
class ShotDrone : public VolleyDrone {
 public:
  Ref<Shot> shooter;
  float delayAfterFinishedShoot = 0;

 protected:
  // The volley's number is not used: the shot goes out as the subclass set it up in Prepare.
  void Shoot(int) final { shooter->Shot(); }
  float DelayBeforeLeaving() const final { return delayAfterFinishedShoot; }
  void OnCanceledAttack() override {
    // The base cannot know of the shooter, so its shot is cancelled here. An override further down
    // has to call this one, as HostileDrone001 does, or the shot is not cancelled.
    VolleyDrone::OnCanceledAttack();
    shooter->CancelShot();
  }
};

// Hornet: homing volleys.
class HostileDrone000 : public ShotDrone<ZedoHomingShot> {
 public:
  float rotateLerpRatio = 0.1f;
  Curve numBulletsEachAttackOverLevel = 1, bulletSpeedOverLevel = 1, homingAngleSpeedOverLevel = 1;
  float difficultyAffectHomingAngle = 0, difficultyAffectNumBullet = 0;

  // moveEase is inherited, so a member initializer could not give this drone its own default.
  HostileDrone000() { moveEase = engine::Ease::InOutSine; }
  void Update() override { TurnToShip(rotateLerpRatio); }

 private:
  void Prepare() override {
    shooter->bulletSpeed = At(bulletSpeedOverLevel);
    shooter->homingAngleSpeed = At(homingAngleSpeedOverLevel) * ByDifficulty(difficultyAffectHomingAngle);
    shooter->damage = damage;
    // Taken once here and not again for each volley; null when there is no ship at that moment.
    shooter->targetTransform = Ship() ? &Ship()->Object() : nullptr;
  }
  // Not a coroutine itself: with no step of its own before or after, it hands on the routine of
  // FireVolleys. A count of 2 and a factor of 1.5 ask for 3 volleys.
  Routine SingleAttack() override {
    return FireVolleys(At(numBulletsEachAttackOverLevel) * ByDifficulty(difficultyAffectNumBullet));
  }
};
DESCRIBE(HostileDrone000, rotateLerpRatio, shooter, delayAfterFinishedShoot, numBulletsEachAttackOverLevel,
         bulletSpeedOverLevel, homingAngleSpeedOverLevel, difficultyAffectHomingAngle,
         difficultyAffectNumBullet);

// Halo: waves over an area that it marks first.
class HostileDrone001 : public ShotDrone<ZedoNwayShot> {
 public:
  Ref<Effect> vfxAffectedArea;
  float delayBeforeAttack = 1;
  Curve numWavesEachAttackOverLevel = 1, bulletSpeedOverUpgrade = 1, bulletScaleOverUpgrade = 1;
  float difficultyAffectBulletScale = 0, difficultyAffectNumWaves = 0, speedAffectBulletSpeed = 0;

 private:
  void Prepare() override {
    // One scale serves the bullets and the marked area, so the mark grows with what it warns of:
    // 1.5 from the level and 1.2 from the difficulty make both 1.8.
    const float scale = At(bulletScaleOverUpgrade) * ByDifficulty(difficultyAffectBulletScale);
    shooter->bulletScale = {scale, scale, scale};
    shooter->bulletSpeed = At(bulletSpeedOverUpgrade) * BySpeed(speedAffectBulletSpeed);
    shooter->damage = damage;
    if (vfxAffectedArea) vfxAffectedArea->object->SetScale(scale);
    SwitchOff({vfxAffectedArea.Get()});
  }
  // The mark is shown through the warning and all the waves, and goes off when FireVolleys has
  // ended.
  Routine SingleAttack() override {
    ParticleSystemExtension::PlayIfExisted(vfxAffectedArea.Get());
    co_await engine::Seconds(delayBeforeAttack);
    co_await FireVolleys(At(numWavesEachAttackOverLevel) * ByDifficulty(difficultyAffectNumWaves));
    SwitchOff({vfxAffectedArea.Get()});
  }
  void OnCanceledAttack() override {
    ShotDrone::OnCanceledAttack();
    // A cancelled SingleAttack does not reach its own SwitchOff, so the mark is taken away here.
    SwitchOff({vfxAffectedArea.Get()});
  }
};
DESCRIBE(HostileDrone001, vfxAffectedArea, delayBeforeAttack, shooter, delayAfterFinishedShoot,
         numWavesEachAttackOverLevel, bulletSpeedOverUpgrade, bulletScaleOverUpgrade,
         difficultyAffectBulletScale, difficultyAffectNumWaves, speedAffectBulletSpeed);

// Ronin: spread fans.
class HostileDrone006 : public VolleyDrone {
 public:
  float delayBeforeShoot = 1, delayAfterShoot = 0;
  Ref<MiniBossShooterBase> shooter;
  Curve numWavesOverUpgrade = 1, amountBulletScaleOverUpgrade = 1, bulletSpeedOverUpgrade = 1;
  float difficultyAffectNumBullet = 0, difficultyAffectNumWave = 0, speedAffectBulletSpeed = 0;

 private:
  void Prepare() override {
    // The third value is made whole after the difficulty has been applied: 4 times 1.3 is 5.2, and
    // 5 is passed on.
    shooter->SetUpMetric(damage, At(bulletSpeedOverUpgrade) * BySpeed(speedAffectBulletSpeed),
                         Rounded(At(amountBulletScaleOverUpgrade) * ByDifficulty(difficultyAffectNumBullet)));
  }
  Routine SingleAttack() override {
    // Waited once for an attack, not before each wave.
    co_await engine::Seconds(delayBeforeShoot);
    co_await FireVolleys(At(numWavesOverUpgrade) * ByDifficulty(difficultyAffectNumWave));
  }
  void Shoot(int) override { shooter->StartShoot(); }
  float DelayBeforeLeaving() const override { return delayAfterShoot; }
  void OnCanceledAttack() override {
    // VolleyDrone does not know this shooter either, so it is stopped beside the base's own
    // cancel.
    shooter->StopShoot();
    VolleyDrone::OnCanceledAttack();
  }
};
DESCRIBE(HostileDrone006, delayBeforeShoot, delayAfterShoot, shooter, numWavesOverUpgrade,
         amountBulletScaleOverUpgrade, bulletSpeedOverUpgrade, difficultyAffectNumBullet,
         difficultyAffectNumWave, speedAffectBulletSpeed);

// The vortex: it spins for a set time, and its pattern runs to its own end.
class HostileDrone003Cyclone : public RoamingDrone {
 public:
  AnimAssetGroupConfig animShoot;
  Ref<Effect> effectVortex;
  SoundFxToPlay sfxStartShoot;
  Ref<MiniBossShooterBase> shooter;
  float delayBeforeShoot = 1, shootDuration = 3, delayAfterShoot = 1;
  Curve shooterDifficultyOverLevel = OverLevel(1, 1.5f), shooterSpeedOverLevel = OverLevel(1, 1.5f);

 private:
  void Prepare() override {
    shooter->SetUp(object, nullptr);
    // Here speed and difficulty multiply the curves directly, with no field to weaken their
    // effect: speed 2 on a curve value of 1.5 adds a factor of 3.
    shooter->SetUpMetric(damage, speed * At(shooterSpeedOverLevel),
                         difficulty * At(shooterDifficultyOverLevel));
  }
  Routine SingleAttack() override {
    ParticleSystemExtension::PlayIfExisted(effectVortex.Get());
    sfxStartShoot.PlaySound();
    animManager->PlayAnimGroup(animShoot);
    co_await engine::Seconds(delayBeforeShoot);
    shooter->StartShoot();
    // Speed shortens the spin but not the two delays: 3 s at speed 1.5 last 2 s. It must not be 0;
    // the trap that summons the drone refuses speeds from 0 to just under 0.1.
    co_await engine::Seconds(shootDuration / speed);
    animManager->DoIdle();
    ParticleSystemExtension::StopIfExisted(effectVortex.Get());
    co_await engine::Seconds(delayAfterShoot);
  }
  void OnCanceledAttack() override {
    SwitchOff({effectVortex.Get()});
    // The normal end of an attack does not stop the shooter; a cancel does, and so cuts the
    // pattern off.
    shooter->StopShoot();
  }
};
DESCRIBE(HostileDrone003Cyclone, animShoot, effectVortex, sfxStartShoot, delayBeforeShoot, shooter,
         shootDuration, delayAfterShoot, shooterDifficultyOverLevel, shooterSpeedOverLevel);

}  // namespace game::traps
