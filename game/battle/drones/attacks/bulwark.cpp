// Drone 004, Bulwark: a shotgun or a gun, and a leap that ends in a huge explosion.
#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "game/battle/drones/attacks/pattern_attack.h"
#include "game/battle/drones/moves/buckshot.h"
#include "game/battle/drones/moves/drone_leap.h"

namespace game::drones {
namespace {

// Fires a blast of pellets at each shot. Shoot loads the shooter, and every bullet reported to
// OnBulletSpawned is then shaped on its own. Both steps read the curves through Blast, so pellets
// spawned after a level gain already take the new level's values.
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

  // The curve is inherited, so its default has to be set here and not beside the fields above.
  PlayerDrone004AttackNormalShotgun() { critRatioOverUpgrade = OverLevel(0.05f, 0.1f); }
  std::string FormulaEstimateDamagePerShoot() const override {
    return "numWaves * numBullets * averageDamage(=fullDamage/3) * enemyDensity * averageCritMultiplier";
  }
  // Each pellet counts for a third of the full damage. With 2 waves, 5 pellets, a power factor of
  // 1, a density of 1 and a damage of 30, the result is 2 * 5 * 30 / 3 = 100 before the critical
  // multiplier.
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
    // A shooter still busy with its last blast is not loaded again halfway. The effect, sound and
    // shake above have been started all the same.
    if (shooter->Shooting()) return;
    Blast().Load(*shooter);
    shooter->Shot();
  }
  void OnBulletSpawned(SceneObject& bullet) override {
    Blast().Shape(*bullet.Get<PlayerDroneZEDOBulletShotgun>());
  }
  Buckshot Blast() const {
    // The two factors are multiplied before rounding: 5 pellets at a power factor of 1.25 make
    // 6.25, and so 6.
    return {.pellets = Rounded(At(numBulletOverUpgrade) * AtPower(numBulletOverShipPowerLevel)),
            .angle = At(rangeAngleOverUpgrade),
            .distance = At(shotDistanceOverUpgrade),
            .scale = At(bulletScaleOverUpgrade),
            .maxSpeed = At(bulletMaxSpeedOverUpgrade),
            .minSpeedRatio = minBulletSpeedRatio,
            .acceleratePerMinSpeed = bulletAcceleratePerMinSpeed};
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
  // Unlike the shotgun's blast, a pattern under way is stopped when the attack is cancelled.
  void OnCanceledAttack() override { shooterController->StopShoot(); }
  float BulletDamage() const override { return Damage() * bulletDamageScale; }

  void Shoot() override {
    const float size = At(bulletSizeScaleOverUpgrade);
    // Size, speed, number and damage are handed over again at each shot, before the shooter
    // starts, so a level gained during the attack counts from the next shot on.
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
class PlayerDrone004AttackSpecialNuclear : public PlayerDroneAttackSpecialGeneral, public DroneDamageSource {
 public:
  Ref<DroneLeap> leap;
  engine::LayerMask explodeHitLayer;
  Curve explodeRadiusOverUpgrade = 1;

  // The blast passes this attack to HurtInBlast as the source of damage; this and the critical
  // ratio below are what it offers there.
  float GetDamage() const override { return Damage(); }
  float GetCritRatio() const override { return 1; }

  std::string FormulaEstimateDamagePerShoot() const override {
    return "explodeArea * explodeDamage * enemyDensity * fullCritMultiplier";
  }
  // Area times density gives the number of enemies expected in the blast. A radius of 2 covers
  // about 12.6 square units, so a density of 0.5 counts as about 6.3 enemies.
  float EstimateDamagePerShoot(const Estimate& of) const override {
    const float radius = explodeRadiusOverUpgrade(of.droneLevel);
    return engine::kPi * radius * radius * of.enemyDensity * DamageOf(of) * AverageCritMultiplier(1);
  }

 private:
  Routine OnPerformSpecialAttack() override {
    // Read once, so that the charge and the explosion share one radius even if the drone gains a
    // level in between.
    const float radius = At(explodeRadiusOverUpgrade);
    co_await leap->Charge(radius);
    // The move lerp is left alone during the charge and turned off only for the leap.
    droneMoveControl->isEnableMoveLerp = false;
    co_await leap->JumpAndFall();
    Blast(leap->Impact(), radius);
    co_await engine::Seconds(leap->delayFinishAfterExplode);
  }

  void Blast(Vec2 center, float radius) {
    // The targets are held by life references and checked in turn, because hurting one may remove
    // another that is still waiting in the list.
    for (const LifeRef<SceneObject>& target :
         EnemiesOnce(engine::Colliders().All(engine::Probe::Circle(center, radius), explodeHitLayer))) {
      // A target for which HurtInBlast returns true is done with. Only the others are asked
      // whether a bomb affects them.
      if (!target || HurtInBlast(*target, *this, object->WorldPosition())) continue;
      if (auto* bombed = target->Get<IAffectedByBoosterBomb>()) bombed->OnBoosterBombExplodeHit();
    }
  }

  void OnCanceledAttack() override {
    leap->Cancel();
    PlayerDroneAttackSpecialGeneral::OnCanceledAttack();
  }
};
DESCRIBE(PlayerDrone004AttackSpecialNuclear, leap, explodeHitLayer, explodeRadiusOverUpgrade,
         damageTextGroupId, isForceShowTextDamageGroup);

}  // namespace
}  // namespace game::drones
