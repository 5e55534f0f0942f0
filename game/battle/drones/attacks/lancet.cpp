// Drone 002, Lancet: laser waves with a wider afterglow, and dashes across the screen.
#include "game/battle/drones/attacks/dashes.h"
#include "game/battle/drones/body/drone_attack.h"
#include "game/battle/drones/shots/drone_bullets.h"

namespace game::drones {
namespace {

class PlayerDrone002AttackNormalLaser : public PlayerDroneAttackBase {
 public:
  AnimAssetGroupConfig animShoot;
  engine::LayerMask layerAffected;
  float delayBetweenWave = 0.5f;
  Curve numWavesOverUpgrade = OverLevel(1, 3), critRatioOverUpgrade = OverLevel(0, 0.5f);
  Curve allLaserScaleOverShipPowerLevel = 1;
  // --- The beam ---
  Ref<engine::Line> lineLaser;  // in the world, so that it stays where it was fired
  Curve laserWidthOverUpgrade = OverLevel(1, 2);
  float laserColliderRadius = 1;
  int maxDuplicatedHitEachEntity = 3;
  Ref<Effect> vfxShootLaser;
  SoundFxToPlay sfxShootLaser;
  TemplateRef prefabVfxHitLaser;
  // --- The afterglow, which hurts what the beam has missed ---
  Ref<Effect> vfxPostLaser;
  ShakingConfig shakeOnShootLaser;
  float timeTriggerEffectPostLaser = 1, timeTurnOffLaserAfterShowEffect = 0.2f, delayPostDamage = 0.2f;
  float postLaserColliderRadius = 1;
  Curve postEffectScaleOverUpgrade = OverLevel(0.75f, 1.5f);
  Curve damagePostLaserMultiplierOverUpgrade = OverLevel(0.1f, 0.9f);

  std::string FormulaEstimateDamagePerShoot() const override {
    return "numWaves * averageAffectedLengthPerShoot(=screenHeight=14f) * (2f * mainColiderRadius * damage + "
           "2f * (postColliderRadius - mainColliderRadius) * postDamage) * enemyDensity * "
           "averageCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    const float level = of.droneLevel;
    const float radius = engine::Lerp(laserColliderRadius * laserWidthOverUpgrade(level),
                                      postLaserColliderRadius * postEffectScaleOverUpgrade(level),
                                      damagePostLaserMultiplierOverUpgrade(level));
    return numWavesOverUpgrade(level) * 14 * 2 * radius * DamageOf(of) *
           allLaserScaleOverShipPowerLevel(of.shipPowerLevel) * of.enemyDensity *
           AverageCritMultiplier(critRatioOverUpgrade(level));
  }

 private:
  static constexpr float kLength = 20;
  struct Met {
    LifeRef<SceneObject> target;
    Vec2 point;
  };

  Routine OnStartAttack() override {
    for (int wave = 0; wave < Count(numWavesOverUpgrade); ++wave) co_await ShootWave();
  }

  Routine ShootWave() {
    animManager->PlayAnimGroup(animShoot);
    const Vec2 from = object->WorldPosition().XY(), way = object->Up().XY();
    lineLaser->points = {from, from + way * kLength};
    ShowBeam(true);
    sfxShootLaser.PlaySound();
    ParticleSystemExtension::PlayIfExisted(vfxShootLaser.Get());

    MeetingsByEnemy meetings;
    const float beamDamage = Damage();
    const std::vector<Met> inBeam = Cast(from, way, laserColliderRadius * lineLaser->widthFactor);
    for (const Met& met : inBeam) {
      if (!met.target) continue;
      const bool isEnemy = met.target->Get<EnemyTakedDamage>();
      if (isEnemy && meetings[met.target->Id()]++ >= maxDuplicatedHitEachEntity) continue;
      Hurt(*met.target, beamDamage, isEnemy ? Vec3(met.point) : met.target->WorldPosition());
      engine::Spawn(*prefabVfxHitLaser, {.inWorld = Vec3(met.point)});
      if (isEnemy) co_await engine::NextTick();
    }
    co_await engine::Seconds(timeTriggerEffectPostLaser);

    shakeOnShootLaser.StartShake();
    ParticleSystemExtension::PlayIfExisted(vfxPostLaser.Get());
    co_await engine::Seconds(timeTurnOffLaserAfterShowEffect);
    ShowBeam(false);
    animManager->DoIdle();
    const std::vector<Met> inGlow =
        Cast(from, way, postLaserColliderRadius * vfxPostLaser->object->Scale().y);
    co_await engine::Seconds(delayPostDamage);
    for (const Met& met : inGlow) {
      if (!met.target || (met.target->Get<EnemyTakedDamage>() && meetings[met.target->Id()]++ > 0)) continue;
      Hurt(*met.target, Damage() * At(damagePostLaserMultiplierOverUpgrade), met.point);
    }
    co_await engine::Seconds(delayBetweenWave);
  }

  void OnCanceledAttack() override {
    ShowBeam(false);
    ParticleSystemExtension::StopIfExisted(vfxPostLaser.Get());
  }
  void OnChangedStats() override {
    const float scale = AtPower(allLaserScaleOverShipPowerLevel);
    lineLaser->widthFactor = scale * At(laserWidthOverUpgrade);
    vfxPostLaser->object->SetScale(scale * At(postEffectScaleOverUpgrade));
  }

  // The drone holds its aim while the beam is on.
  void ShowBeam(bool on) {
    lineLaser->object->SetActive(on);
    droneMoveControl->canRotate = !on;
  }
  std::vector<Met> Cast(Vec2 from, Vec2 way, float radius) const {
    std::vector<Met> met;
    const engine::Probe path = engine::Probe::Circle(from, radius).Moved(way, kLength);
    for (const engine::Hit& hit : engine::Colliders().All(path, layerAffected)) {
      if (hit->Get<ITakeDamage>()) met.push_back({hit.collider->object, hit.point});
    }
    return met;
  }
  void Hurt(SceneObject& target, float amount, Vec3 at) const {
    target.Get<ITakeDamage>()->TakedDamage(amount, at, At(critRatioOverUpgrade));
  }
};
DESCRIBE(PlayerDrone002AttackNormalLaser, animShoot, layerAffected, delayBetweenWave, numWavesOverUpgrade,
         critRatioOverUpgrade, allLaserScaleOverShipPowerLevel, lineLaser, laserWidthOverUpgrade,
         laserColliderRadius, maxDuplicatedHitEachEntity, vfxShootLaser, sfxShootLaser, prefabVfxHitLaser,
         vfxPostLaser, shakeOnShootLaser, timeTriggerEffectPostLaser, timeTurnOffLaserAfterShowEffect,
         delayPostDamage, postLaserColliderRadius, postEffectScaleOverUpgrade,
         damagePostLaserMultiplierOverUpgrade);

class PlayerDrone002AttackSpecialDash : public Dashes<PlayerDroneAttackSpecialGeneral>, public IBulletInfo {
 public:
  Curve colliderSizeOverUpgrade = OverLevel(1, 1.5f), critRatioOverUpgrade = OverLevel(0, 0.5f);

  float GetDamage() const override { return Damage() * scaleOfHit; }
  float GetCritRatio() const override { return At(critRatioOverUpgrade); }

  std::string FormulaEstimateDamagePerShoot() const override {
    return "sumAffectedLengthEachDash * (2f * heavyColldierRadius(=0.5f) * heavyDamageMul + 2f * "
           "(colliderRadius(=1f) - heavyCollderRadius) * normalDamageMul) * enemyDensity * "
           "averageCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    using enum DroneDashDirection;
    float length = 10;
    for (const DroneDashConfig& dash : SequenceAt(of.droneLevel).dashConfigs) {
      const DroneDashDirection way = dash.direction;
      length += way == FROM_TOP || way == FROM_BOTTOM || way == RANDOM_VERTICAL ? 14 : 7;
    }
    return length * (damageScaleHeavyCollision + damageScaleNormalCollision) *
           damageOverUpgrade(of.droneLevel) * of.enemyDensity *
           AverageCritMultiplier(critRatioOverUpgrade(of.droneLevel));
  }

 private:
  bool CanRam(const SceneObject& target) const override { return target.tag == "enemy"; }
  void Hurt(SceneObject& target, float damageScale) override {
    scaleOfHit = damageScale;
    HurtInBlast(target, *this);
  }
  void OnChangedUpgradeLevel() override { object->SetScale(At(colliderSizeOverUpgrade)); }

  float scaleOfHit = 1;
};
DESCRIBE_DASHES(PlayerDrone002AttackSpecialDash, colliderSizeOverUpgrade, critRatioOverUpgrade);

}  // namespace
}  // namespace game::drones
