// Drone 005, Tempest: salvos of missiles, and a fan of beams whose damage is paid out again as a volley.
#include "engine/object/pool.h"
#include "game/battle/bullets/patterns/random_shots.h"
#include "game/battle/drones/body/drone_attack.h"
#include "game/battle/drones/shots/drone_laser.h"
#include "game/battle/drones/shots/drone_missile.h"
#include "game/core/util/random_utility.h"

namespace game::drones {
namespace {

// The missiles gather around the drone, then leave together. The attack may have finished by then.
class PlayerDrone005AttackNormalMissile : public PlayerDroneAttackBase {
 public:
  TemplateRef bulletPrototype;
  // One for each attack, in turn: the degrees of a fan, or 0 and less for a straight row.
  std::vector<float> layoutAngleSequence{-1, 60, 360};
  Curve widthStraightLayoutOverUpgrade = OverLevel(2, 3);
  float radiusStartConeLayout = 0.5f;
  Curve radiusEndConeLayoutOverUpgrade = OverLevel(2, 3);
  float layoutRandomness = 0.5f;  // share of a missile's slot
  Curve bulletNumOverUpgrade = 3, bulletSpeedOverUpgrade = 1, delayShootOverUpgrade = 1;
  Curve critRatioOverUpgrade = OverLevel(0, 0.5f), explodeScaleOverUpgrade = OverLevel(0, 0.5f);
  Curve bulletScaleOverShipPowerLevel = LinearCurvePerShipPowerLevel(1, 1.5f);
  Ref<Effect> vfxMuzzle;
  SoundFxToPlay sfxShoot, sfxLaunch;

  void SetUp(PlayerDroneTargetScanner& targets) override {
    PlayerDroneAttackBase::SetUp(targets);
    currentLayoutIndex = -1;
  }
  void Disabled() override { DropSalvo(); }

 private:
  Routine OnStartAttack() override {
    FaceTarget();
    currentLayoutIndex = (currentLayoutIndex + 1) % static_cast<int>(layoutAngleSequence.size());
    co_await ShootAtEvents({this, &PlayerDrone005AttackNormalMissile::Shoot}, 1);
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
  void OnCanceledAttack() override { DropSalvo(); }
  void OnChangedStats() override {
    for (const auto& missile : spawnedMissiles) {
      if (missile) Arm(*missile);
    }
  }

  void Shoot() {
    ParticleSystemExtension::PlayIfExisted(vfxMuzzle.Get());
    sfxShoot.PlaySound();
    Run(Salvo(layoutAngleSequence[currentLayoutIndex]));
  }

  Routine Salvo(float fan) {
    const int count = Count(bulletNumOverUpgrade);
    if (count == 1) Gather({0, radiusStartConeLayout}, 0);
    for (int i = 0; count > 1 && i < count; ++i) {
      const float slot =
          static_cast<float>(i) + 0.5f + Rules().Range(-layoutRandomness, layoutRandomness) / 2;
      const float across = slot / static_cast<float>(count) - 0.5f;
      const float away = Rules().Range(radiusStartConeLayout, At(radiusEndConeLayoutOverUpgrade));
      if (fan <= 0) {
        Gather({At(widthStraightLayoutOverUpgrade) * across, away}, 0);
      } else {
        Gather(engine::Direction(across * fan + 90) * away, across * fan);
      }
      co_await engine::NextTick();
    }
    co_await engine::Seconds(At(delayShootOverUpgrade));
    if (!spawnedMissiles.empty()) sfxLaunch.PlaySound();
    for (const auto& missile : std::exchange(spawnedMissiles, {})) {
      if (missile) missile->Shoot();
    }
  }

  void Gather(Vec2 offset, float angle) {
    SceneObject& made = engine::Spawn(*bulletPrototype, {.angle = angle, .inWorld = object->WorldPosition()});
    made.SetScale(AtPower(bulletScaleOverShipPowerLevel));
    PlayerDroneMissile& missile = *made.Get<PlayerDroneMissile>();
    Arm(missile);
    missile.Follow(*object, offset);
    spawnedMissiles.emplace_back(&missile);
  }
  void Arm(PlayerDroneMissile& missile) const {
    missile.damage = Damage();
    missile.critRatio = At(critRatioOverUpgrade);
    missile.shootFlySpeed = At(bulletSpeedOverUpgrade);
    missile.explodeScale = At(explodeScaleOverUpgrade);
  }
  void DropSalvo() {
    for (const auto& missile : std::exchange(spawnedMissiles, {})) {
      if (missile) missile->Disappear();
    }
  }

  int currentLayoutIndex = -1;
  std::vector<LifeRef<PlayerDroneMissile>> spawnedMissiles;  // gathering
};
DESCRIBE(PlayerDrone005AttackNormalMissile, bulletPrototype, layoutAngleSequence,
         widthStraightLayoutOverUpgrade, radiusStartConeLayout, radiusEndConeLayoutOverUpgrade,
         layoutRandomness, bulletNumOverUpgrade, bulletSpeedOverUpgrade, delayShootOverUpgrade,
         critRatioOverUpgrade, explodeScaleOverUpgrade, bulletScaleOverShipPowerLevel, vfxMuzzle, sfxShoot,
         sfxLaunch);

class PlayerDrone005AttackSpecialLaser : public PlayerDroneAttackSpecialGeneral {
 public:
  // --- A second wind-up ---
  AnimAssetGroupConfig animPreAttack;
  Ref<Effect> vfxPreAttack;
  float preAttackDuration = 1;
  // --- The beams ---
  AnimAssetGroupConfig animAttacking;
  Ref<Effect> vfxStartAttack, vfxlAttacking;
  SoundFxToPlay sfxStartAttack;
  Ref<SceneObject> laserContainer;
  Ref<PlayerDroneLaser> mainLasers;  // the middle one; the others are its copies
  float laserDamagePerSecondScale = 1;
  Curve numSideLasersOverUpgrade = OverLevel(0, 3), laserBetweenAngleOverUpgrade = OverLevel(0, 3);
  Curve durationShootLaserOverUpgrade = 1, laserScaleOverPowerLevel = LinearCurvePerShipPowerLevel(1, 2);
  // --- The charge, and the warning before it is spent ---
  Curve baseBulletNumOverUpgrade = 5, damageConvertToBulletNumOverUpgrade = 1;
  Ref<Effect> vfxlCharging;
  float vfxlChargingEmissionRatePerBulletNum = 1, vfxlChargingEmissionRateLimit = 50;
  Ref<Effect> vfxNotifyBlastShoot;
  SoundFxToPlay sfxNotifyBlast;
  ShakingConfig shakeOnBlast;
  float durationNotifyBlastShoot = 1;
  // --- The volley ---
  Ref<Effect> vfxStartBlastShoot;
  SoundFxToPlay sfxStartBlast;
  Ref<ZedoRandomShot> shooter;
  TemplateRef prototypeBullet;
  float bulletDamageScale = 1, delayAfterShoot = 1;
  Curve bulletScaleOverPowerLevel = LinearCurvePerShipPowerLevel(1, 2);

  void Created() override {
    shooter->bulletTemplate = prototypeBullet;
    shooter->onGetBullet.Add(this, &PlayerDrone005AttackSpecialLaser::Load);
  }

 private:
  Routine OnPerformSpecialAttack() override {
    using namespace ParticleSystemExtension;
    animManager->PlayAnimGroup(animPreAttack);
    PlayIfExisted(vfxPreAttack.Get());
    co_await engine::Seconds(preAttackDuration);

    animManager->PlayAnimGroup(animAttacking);
    PlayParticlesGroup({vfxStartAttack, vfxlAttacking, vfxlCharging});
    sfxStartAttack.PlaySound();
    charged = 0;
    Charge(0);
    for (const Ref<PlayerDroneLaser>& laser : spawnedLasers) {
      laser->laserScale = AtPower(laserScaleOverPowerLevel);
      laser->BeginShoot({this, &PlayerDrone005AttackSpecialLaser::Charge});
      co_await engine::NextTick();
    }
    co_await engine::Seconds(At(durationShootLaserOverUpgrade));

    PlayIfExisted(vfxNotifyBlastShoot.Get());
    sfxNotifyBlast.PlaySound();
    shakeOnBlast.StartShake();
    co_await engine::Seconds(durationNotifyBlastShoot);

    EndBeams();
    PlayIfExisted(vfxStartBlastShoot.Get());
    sfxStartBlast.PlaySound();
    shooter->bulletNum = static_cast<int>(std::ceil(ChargedBullets()));
    shooter->Shot();
    animManager->DoIdle();
    co_await engine::Seconds(delayAfterShoot);
  }

  void OnCanceledAttack() override {
    EndBeams();
    ParticleSystemExtension::StopParticlesGroup({vfxPreAttack, vfxNotifyBlastShoot});
    PlayerDroneAttackSpecialGeneral::OnCanceledAttack();
  }
  void EndBeams() {
    for (const Ref<PlayerDroneLaser>& laser : spawnedLasers) laser->EndShoot();
    ParticleSystemExtension::StopParticlesGroup({vfxlAttacking, vfxlCharging});
  }

  void OnChangedUpgradeLevel() override {
    CancelAttack();
    for (size_t i = 1; i < spawnedLasers.size(); ++i) engine::Destroy(*spawnedLasers[i]->object);
    spawnedLasers = {mainLasers};
    for (int pair = 1; pair <= Count(numSideLasersOverUpgrade); ++pair) {
      const float angle = static_cast<float>(pair) * At(laserBetweenAngleOverUpgrade);
      for (const float turn : {-angle, angle}) {
        SceneObject& copy = engine::Clone(
            *mainLasers->object, {.parent = laserContainer.Get(), .position = Vec3{}, .angle = turn});
        spawnedLasers.emplace_back(copy.Get<PlayerDroneLaser>());
      }
    }
    for (const Ref<PlayerDroneLaser>& laser : spawnedLasers) laser->SetUp();
  }
  void OnChangedStats() override {
    for (const auto& laser : spawnedLasers) laser->damagePerSecond = Damage() * laserDamagePerSecondScale;
    for (SceneObject* bullet : engine::PoolOf(*prototypeBullet).All()) Arm(*bullet);
  }
  void Arm(SceneObject& bullet) const {
    bullet.Get<DroneProjectile>()->damage = Damage() * bulletDamageScale;
  }
  void Load(ZedoBullet* bullet) {
    Arm(*bullet->object);
    bullet->object->SetScale(AtPower(bulletScaleOverPowerLevel));
  }

  float ChargedBullets() const {
    return At(baseBulletNumOverUpgrade) + charged * At(damageConvertToBulletNumOverUpgrade);
  }
  void Charge(float offered) {
    charged += offered / BattleScale();
    if (!vfxlCharging) return;
    const float rate = ChargedBullets() * vfxlChargingEmissionRatePerBulletNum;
    vfxlCharging->object->GetBelow<engine::ParticleEmitter>(true)->rate =
        std::min(rate, vfxlChargingEmissionRateLimit);
  }

  std::vector<Ref<PlayerDroneLaser>> spawnedLasers;
  float charged = 0;  // damage that the beams have offered
};
DESCRIBE(PlayerDrone005AttackSpecialLaser, animPreAttack, vfxPreAttack, preAttackDuration, animAttacking,
         vfxStartAttack, vfxlAttacking, sfxStartAttack, laserContainer, mainLasers, laserDamagePerSecondScale,
         numSideLasersOverUpgrade, laserBetweenAngleOverUpgrade, durationShootLaserOverUpgrade,
         laserScaleOverPowerLevel, baseBulletNumOverUpgrade, damageConvertToBulletNumOverUpgrade,
         vfxlCharging, vfxlChargingEmissionRatePerBulletNum, vfxlChargingEmissionRateLimit,
         vfxNotifyBlastShoot, sfxNotifyBlast, shakeOnBlast, durationNotifyBlastShoot, vfxStartBlastShoot,
         sfxStartBlast, shooter, prototypeBullet, bulletDamageScale, delayAfterShoot,
         bulletScaleOverPowerLevel);

}  // namespace
}  // namespace game::drones
