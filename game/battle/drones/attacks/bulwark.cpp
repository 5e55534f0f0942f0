// Drone 004, Bulwark: a shotgun or a gun, and a leap that ends in a huge explosion.
#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "game/battle/drones/attacks/pattern_attack.h"

namespace game::drones {
namespace {

class PlayerDrone004AttackNormalShotgun : public NormalPatternAttack {
 public:
  Ref<ZedoRandomShot> shooter;
  Ref<Effect> vfxShooting;
  SoundFxToPlay sfxShooting;
  ShakingConfig shakeOnShooting;
  Curve numBulletOverUpgrade = OverLevel(5, 10), numBulletOverShipPowerLevel = 1;
  Curve rangeAngleOverUpgrade = 120, shotDistanceOverUpgrade = OverLevel(1, 2);
  Curve bulletMaxSpeedOverUpgrade = OverLevel(5, 9), bulletScaleOverUpgrade = OverLevel(1, 1.2f);
  float minBulletSpeedRatio = 0.1f, bulletAcceleratePerMinSpeed = 0;

  PlayerDrone004AttackNormalShotgun() { critRatioOverUpgrade = OverLevel(0.05f, 0.1f); }
  std::string FormulaEstimateDamagePerShoot() const override {
    return "numWaves * numBullets * averageDamage(=fullDamage/3) * enemyDensity * averageCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    return numWaveOverUpgrade(of.droneLevel) * numBulletOverUpgrade(of.droneLevel) *
           numBulletOverShipPowerLevel(of.shipPowerLevel) * of.enemyDensity * DamageOf(of) / 3 *
           AverageCritMultiplier(critRatioOverUpgrade(of.droneLevel));
  }

 private:
  Routine OnStartAttack() override { return AimAndFireWaves(); }
  void OnCanceledAttack() override {}  // a blast that has begun is fired to its end

  void Shoot() override {
    ParticleSystemExtension::PlayIfExisted(vfxShooting.Get());
    sfxShooting.PlaySound();
    shakeOnShooting.StartShake();
    if (shooter->Shooting()) return;
    shooter->bulletNum = Rounded(At(numBulletOverUpgrade) * AtPower(numBulletOverShipPowerLevel));
    shooter->randomSpeedMax = At(bulletMaxSpeedOverUpgrade);
    shooter->randomSpeedMin = shooter->randomSpeedMax * minBulletSpeedRatio;
    shooter->randomRangeSize = At(rangeAngleOverUpgrade);
    shooter->accelerationSpeed = shooter->randomSpeedMin * bulletAcceleratePerMinSpeed;
    shooter->autoReleaseTime = At(shotDistanceOverUpgrade) / shooter->randomSpeedMax;
    shooter->Shot();
  }
  void OnBulletSpawned(SceneObject& bullet) override {
    PlayerDroneZEDOBulletShotgun& pellet = *bullet.Get<PlayerDroneZEDOBulletShotgun>();
    pellet.initScale = At(bulletScaleOverUpgrade);
    pellet.maxDistanceCauseDamage = At(shotDistanceOverUpgrade);
    pellet.lifeTime = shooter->autoReleaseTime;
    bullet.SetScale(pellet.initScale);
  }
};
DESCRIBE(PlayerDrone004AttackNormalShotgun, shooter, vfxShooting, sfxShooting, shakeOnShooting,
         numBulletOverUpgrade, numBulletOverShipPowerLevel, rangeAngleOverUpgrade, shotDistanceOverUpgrade,
         bulletMaxSpeedOverUpgrade, bulletScaleOverUpgrade, minBulletSpeedRatio, bulletAcceleratePerMinSpeed);

// The shooter's next pattern at each shot event.
class PlayerDrone004AttackNormalBullet : public NormalPatternAttack {
 public:
  Ref<MiniBossShooterBase> shooterController;
  Curve numBulletScaleOverUpgrade = OverLevel(1, 2), speedScaleOverUpgrade = OverLevel(1, 2);
  Curve bulletSizeScaleOverUpgrade = OverLevel(1, 1.5f);
  float bulletDamageScale = 1;

 private:
  Routine OnStartAttack() override { return AimAndFireWaves(); }
  void OnCanceledAttack() override { shooterController->StopShoot(); }
  float BulletDamage() const override { return Damage() * bulletDamageScale; }

  void Shoot() override {
    const float size = At(bulletSizeScaleOverUpgrade);
    for (GunGroupConfig& group : shooterController->gunGroupConfigs) group.bulletScale = {size, size, size};
    shooterController->SetUp(droneMoveControl->object, nullptr);
    shooterController->SetUpMetric(BulletDamage(), At(speedScaleOverUpgrade), At(numBulletScaleOverUpgrade));
    shooterController->StartShoot();
  }
  void OnBulletSpawned(SceneObject& bullet) override { bullet.SetScale(At(bulletSizeScaleOverUpgrade)); }
};
DESCRIBE(PlayerDrone004AttackNormalBullet, shooterController, numBulletScaleOverUpgrade,
         speedScaleOverUpgrade, bulletSizeScaleOverUpgrade, bulletDamageScale);

// Every hit of its blast is critical, and enemy bullets in it are cleared as by a bomb.
class PlayerDrone004AttackSpecialNuclear : public PlayerDroneAttackSpecialGeneral, public IBulletInfo {
 public:
  Ref<engine::Skeleton> droneRenderer;
  // --- The charge ---
  float chargingDuration = 3;
  Vec3 vfxIndicateExplodeAreaPositonOffset;
  Ref<Effect> vfxIndicateExplodeArea, vfxDroneCharging;
  SoundFxToPlay sfxCharging;
  // --- The leap ---
  float jumpDistance = 1, jumpDuration = 0.1f;
  engine::Ease easeJump = engine::Ease::OutQuad;
  Ref<Effect> vfxJump;
  SoundFxToPlay sfxJump;
  ShakingConfig shakeOnJump;
  // --- The fall ---
  float delayBeforeFall = 0.5f;  // from the leap's start
  float fallDistance = 1, fallDuration = 0.1f;
  engine::Ease easeFall = engine::Ease::InQuad;
  Ref<Effect> vfxFall;
  SoundFxToPlay sfxFall;
  // --- The blast ---
  engine::LayerMask explodeHitLayer;
  Curve explodeRadiusOverUpgrade = 1;
  Ref<Effect> vfxExplode;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode;
  float delayFinishAfterExplode = 1;

  void SetUp(PlayerDroneTargetScanner& targets) override {
    PlayerDroneAttackSpecialGeneral::SetUp(targets);
    for (const auto& effect : {vfxIndicateExplodeArea, vfxFall, vfxExplode}) Lend(effect, nullptr);
  }
  float GetDamage() const override { return Damage(); }
  float GetCritRatio() const override { return 1; }

  std::string FormulaEstimateDamagePerShoot() const override {
    return "explodeArea * explodeDamage * enemyDensity * fullCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    const float radius = explodeRadiusOverUpgrade(of.droneLevel);
    return engine::kPi * radius * radius * of.enemyDensity * DamageOf(of) * AverageCritMultiplier(1);
  }

 private:
  Routine OnPerformSpecialAttack() override {
    using namespace ParticleSystemExtension;
    SceneObject& drone = *droneMoveControl->object;
    SceneObject& mark = *vfxIndicateExplodeArea->object;
    const float radius = At(explodeRadiusOverUpgrade);
    mark.SetScale(radius);
    vfxExplode->object->SetScale(radius);
    PlayParticlesGroup({vfxIndicateExplodeArea, vfxDroneCharging});
    sfxCharging.PlaySound();
    const double leapsAt = engine::Time().time + chargingDuration;
    do {
      mark.SetWorldPosition(object->ToWorld(vfxIndicateExplodeAreaPositonOffset));
      co_await engine::NextTick();
    } while (engine::Time().time < leapsAt);

    StopIfExisted(vfxDroneCharging.Get());
    droneMoveControl->isEnableMoveLerp = false;
    PlayIfExisted(vfxJump.Get());
    sfxJump.PlaySound();
    shakeOnJump.StartShake();
    flight = engine::Tween(drone)
                 .MoveYTo(object->WorldPosition().y + jumpDistance, jumpDuration)
                 .Ease(easeJump)
                 .OnEnd(this, [this] { droneRenderer->SetEnabled(false); });
    co_await engine::Seconds(delayBeforeFall);

    const Vec3 center = mark.WorldPosition();
    flight.End();
    PlayIfExisted(vfxFall.Get(), center);
    sfxFall.PlaySound();
    droneRenderer->SetEnabled(true);
    drone.SetWorldPosition(center + Vec3{0, fallDistance});
    flight = engine::Tween(drone).MoveYTo(center.y, fallDuration).Ease(easeFall);
    co_await flight;

    vfxIndicateExplodeArea->Clear();
    PlayIfExisted(vfxExplode.Get(), center);
    sfxExplode.PlaySound();
    shakeOnExplode.StartShake();
    Blast(center.XY(), radius);
    co_await engine::Seconds(delayFinishAfterExplode);
  }

  void Blast(Vec2 center, float radius) {
    for (const LifeRef<SceneObject>& target :
         EnemiesOnce(engine::Colliders().All(engine::Probe::Circle(center, radius), explodeHitLayer))) {
      if (!target || HurtInBlast(*target, *this)) continue;
      if (auto* bombed = target->Get<IAffectedByBoosterBomb>()) bombed->OnBoosterBomb(Damage());
    }
  }

  void OnCanceledAttack() override {
    flight.End();
    droneRenderer->SetEnabled(true);
    ParticleSystemExtension::StopParticlesGroup({vfxIndicateExplodeArea, vfxDroneCharging});
    PlayerDroneAttackSpecialGeneral::OnCanceledAttack();
  }

  engine::RunningTween flight;
};
DESCRIBE(PlayerDrone004AttackSpecialNuclear, droneRenderer, chargingDuration,
         vfxIndicateExplodeAreaPositonOffset, vfxIndicateExplodeArea, vfxDroneCharging, sfxCharging,
         jumpDistance, jumpDuration, easeJump, vfxJump, sfxJump, shakeOnJump, delayBeforeFall, fallDistance,
         fallDuration, easeFall, vfxFall, sfxFall, explodeHitLayer, explodeRadiusOverUpgrade, vfxExplode,
         sfxExplode, shakeOnExplode, delayFinishAfterExplode);

}  // namespace
}  // namespace game::drones
