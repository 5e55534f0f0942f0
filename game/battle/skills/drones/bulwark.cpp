// The run's drone 005, Bulwark: a shotgun, and a leap that ends in a huge explosion.
#include "game/battle/drones/moves/buckshot.h"
#include "game/battle/drones/moves/drone_leap.h"
#include "game/battle/skills/drones/job_bullet_attack.h"
#include "game/battle/skills/drones/survivor_pattern_attack.h"

namespace game::skills {
namespace {

// What both forms of the shotgun share.
template <class Attack>
class Shotgun : public Attack {
 public:
  Ref<Effect> vfxShooting;
  SoundFxToPlay sfxShooting;
  ShakingConfig shakeOnShooting;
  Curve numBulletPerLevel = OverLevel(5, 10), rangeAnglePerLevel = 120,
        shotDistancePerLevel = OverLevel(1, 2);

 protected:
  // Attack is a template parameter, so the names inherited from it are found only through this->.
  // The angle goes through the same Range as the distance below, so whatever changes Range alters
  // the width of the cone along with its reach.
  float ModifiedRangeAngle() const { return this->Range(this->At(rangeAnglePerLevel)); }
  float ModifiedShootDistance() const { return this->Range(this->At(shotDistancePerLevel)); }
  // Runs once for each wave, not for each pellet: both forms call it just before they fire.
  void ShowShot() {
    ParticleSystemExtension::PlayIfExisted(vfxShooting.Get());
    sfxShooting.PlaySound();
    shakeOnShooting.StartShake();
  }
};
using PatternShotgun = Shotgun<SurvivorNormalPatternAttack>;
using JobShotgun = Shotgun<SurvivorJobBulletAttack>;
DESCRIBE(PatternShotgun, vfxShooting, sfxShooting, shakeOnShooting, numBulletPerLevel, rangeAnglePerLevel,
         shotDistancePerLevel);
DESCRIBE(JobShotgun, vfxShooting, sfxShooting, shakeOnShooting, numBulletPerLevel, rangeAnglePerLevel,
         shotDistancePerLevel);

// Its pellets lose their damage on the way.
class SurvivorDrone005AttackNormalShotgun : public PatternShotgun {
 public:
  Ref<ZedoRandomShot> shooter;
  Curve bulletMaxSpeedPerLevel = OverLevel(5, 9);
  float minBulletSpeedRatio = 0.1f, bulletAcceleratePerMinSpeed = 0;

  SurvivorDrone005AttackNormalShotgun() {
    // Both curves are inherited, so their defaults are set in the constructor body; a member
    // initializer can't name a base's field.
    critRatioPerLevel = OverLevel(0.05f, 0.1f), bulletScalePerLevel = OverLevel(1, 1.2f);
  }

  float ModifiedBulletSpeed() const { return Speed(At(bulletMaxSpeedPerLevel)); }  // with the run's buffs

 private:
  Routine OnStartAttack() override { return AimAndFireWaves(); }
  // Takes the curve as it stands, without the Range that the angle and the distance go through.
  float BulletScale() const override { return At(bulletScalePerLevel); }
  // The base arms the pellet first, then Blast shapes it with the values the shooter was loaded
  // with. The bullet's prefab must carry a PlayerDroneZEDOBulletShotgun, since the result of Get
  // is dereferenced at once.
  void Arm(SceneObject& bullet) override {
    PatternShotgun::Arm(bullet);
    Blast().Shape(*bullet.Get<drones::PlayerDroneZEDOBulletShotgun>());
  }
  // Load has to come before Shot, or the shooter would fire with the values of the wave before.
  void Shoot() override {
    ShowShot();
    Blast().Load(*shooter);
    shooter->Shot();
  }
  // Built anew for each wave and again for each pellet, so a change of level or stats between two
  // waves shows in the next one.
  drones::Buckshot Blast() const {
    return {.pellets = Count(numBulletPerLevel),
            .angle = ModifiedRangeAngle(),
            .distance = ModifiedShootDistance(),
            .scale = BulletScale(),
            .maxSpeed = ModifiedBulletSpeed(),
            .minSpeedRatio = minBulletSpeedRatio,
            .acceleratePerMinSpeed = bulletAcceleratePerMinSpeed};
  }
};
DESCRIBE(SurvivorDrone005AttackNormalShotgun, shooter, bulletMaxSpeedPerLevel, minBulletSpeedRatio,
         bulletAcceleratePerMinSpeed);

// Its pellets slow down and shrink to nothing.
class SurvivorDrone005AttackNormalShotgunV2 : public JobShotgun {
 public:
  Curve numWavePerLevel = 1, bulletSpeedPerLevel = OverLevel(5, 9), bulletSpeedVariancePerLevel = 1;
  // JobShotgun's bases are not the pattern attack's, so this form declares its own curves for the
  // critical ratio and the scale.
  Curve critRatioPerLevel = OverLevel(0.05f, 0.1f), bulletScalePerLevel = OverLevel(1, 1.2f);
  float speedRatioOnEndDistance = 0.1f;

  float ModifiedBulletSpeed() const { return Speed(At(bulletSpeedPerLevel)); }  // with the run's buffs

 private:
  // Fills the shooter's config once, before the first wave, so all waves of an attack share the
  // values from its start. Only the target is looked up again for each wave, in FireAtTarget.
  Routine OnStartAttack() override {
    const float speed = ModifiedBulletSpeed(), scale = At(bulletScalePerLevel);
    // The time a pellet would need for the distance at full speed. It divides twice below and is
    // itself divided by the speed, so neither the speed nor the distance may be zero.
    const float seconds = ModifiedShootDistance() / speed;
    // The steady change of speed that leaves speedRatioOnEndDistance of the speed after those
    // seconds. With speed 5, distance 1 and ratio 0.1, seconds is 0.2 and braking is (0.5 - 5) /
    // 0.2 = -22.5.
    const float braking = (speed * speedRatioOnEndDistance - speed) / seconds;
    bullet_hell::ShootConfig& config = shooter->shootConfig;
    config.numBulletsInPack = Count(numBulletPerLevel);
    config.packSpeedVariance = At(bulletSpeedVariancePerLevel);
    config.packSpreadAngleVariance = ModifiedRangeAngle();
    // Equal ends leave no spread in this range; the differences between pellets come from
    // packSpeedVariance.
    config.speedRange = {speed, speed};
    config.accelerateRange = {braking, braking};
    config.initScale = {scale, scale, scale};
    // Takes away the whole starting scale over the flight: at scale 1 and 0.2 seconds this is -5 a
    // second, which reaches zero at the end.
    config.scaleSpeed = config.initScale * (-1 / seconds);
    // The small extra time puts the release just after the moment the scale reaches zero, so a
    // pellet doesn't vanish while it can still be seen.
    config.autoReleaseTime = seconds + 0.025f;
    shooter->damage = Damage();
    shooter->critRatio = At(critRatioPerLevel);

    FaceTarget();
    co_await ShootAtEvents({this, &SurvivorDrone005AttackNormalShotgunV2::OnShoot}, Count(numWavePerLevel));
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
  void OnShoot() {
    ShowShot();
    FireAtTarget();
  }
};
DESCRIBE(SurvivorDrone005AttackNormalShotgunV2, numWavePerLevel, bulletSpeedPerLevel,
         bulletSpeedVariancePerLevel, critRatioPerLevel, bulletScalePerLevel, speedRatioOnEndDistance);

// Every hit of its blast is critical.
class SurvivorDrone005AttackSpecialNuclearDrop : public SurvivorDroneAttackSpecialBase {
 public:
  Ref<drones::DroneLeap> leap;
  Curve explodeRadiusPerLevel = 1;
  bool isAffectBullet = true;
  // Caps the strikes of one tick, so a blast among many enemies is spread over several ticks.
  int numHitProcessPerFrame = 5;

 private:
  float ModifiedExplodeRadius() const { return Range(At(explodeRadiusPerLevel)); }

  // The radius is worked out twice, for the charge and again at the impact, so a buff that changes
  // during the leap counts for the blast.
  Routine OnPerformSpecialAttack() override {
    co_await leap->Charge(ModifiedExplodeRadius());
    // Must be off before the jump, or the usual following movement would pull at the drone while
    // the leap moves it.
    droneMoveControl->isEnableMoveLerp = false;
    co_await leap->JumpAndFall();
    // Gathered once, after the landing and with no limit on the number. Enemies that enter the
    // circle while the strikes are being handed out are not added.
    const Targets targets = TargetsIn(Probe::Circle(leap->Impact(), ModifiedExplodeRadius()),
                                      std::numeric_limits<int>::max(), isAffectBullet);
    // One Blow serves every target, so the damage is the same for all of them even if the stats
    // change between ticks.
    const Blow blow{.damage = Damage(), .critRatio = 1, .clearsBullets = true};
    co_await StrikeEach(targets, blow, {.eachTick = numHitProcessPerFrame, .waitsFirst = true});
    co_await engine::Seconds(leap->delayFinishAfterExplode);
  }
  // The leap is a separate object with its own movement, so it is cancelled here besides the
  // base's part.
  void OnCanceledAttack() override {
    leap->Cancel();
    SurvivorDroneAttackSpecialBase::OnCanceledAttack();
  }
};
DESCRIBE(SurvivorDrone005AttackSpecialNuclearDrop, leap, explodeRadiusPerLevel, isAffectBullet,
         numHitProcessPerFrame);

}  // namespace
}  // namespace game::skills
