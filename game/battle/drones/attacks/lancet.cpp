// Drone 002, Lancet: laser waves with a wider afterglow, and dashes across the screen.
#include "engine/object/pool.h"
#include "game/battle/drones/body/drone_attack.h"
#include "game/battle/drones/shots/drone_bullets.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/random_utility.h"
#include "game/fx/shake.h"

namespace game::drones {
namespace {

using MeetingsByEnemy = std::unordered_map<uint32_t, int>;  // by the id of its object; lookup only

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

enum class DroneDashDirection {
  FROM_LEFT,
  FROM_RIGHT,
  FROM_TOP,
  FROM_BOTTOM,
  RANDOM,
  RANDOM_VERTICAL,
  RANDOM_HORIZONTAL
};
ENUM_NAMES(DroneDashDirection, FROM_LEFT, FROM_RIGHT, FROM_TOP, FROM_BOTTOM, RANDOM, RANDOM_VERTICAL,
           RANDOM_HORIZONTAL);
enum class DroneDashPositionType { MATCH_PLAYER, FIXED, RANDOM };
ENUM_NAMES(DroneDashPositionType, MATCH_PLAYER, FIXED, RANDOM);

struct DroneDashConfig {
  DroneDashDirection direction = DroneDashDirection::FROM_LEFT;
  DroneDashPositionType dashPositionType = DroneDashPositionType::MATCH_PLAYER;
  float specificStartPosition = 0;  // across the dash, for FIXED
};
DESCRIBE(DroneDashConfig, direction, dashPositionType, specificStartPosition);

struct DroneDashSequence {
  int upgradeLevelToStartApply = 0;
  std::vector<DroneDashConfig> dashConfigs;
};
DESCRIBE(DroneDashSequence, upgradeLevelToStartApply, dashConfigs);

// The dashes along one axis.
struct DroneDashLane {
  Vec2 rangeStartPosition{-5, 5};  // across them: the least and the most
  float startOffset = 20, distance = 20, duration = 0.5f;
  Ref<Effect> effectNotify;  // on the ship; it points along its x axis
};
DESCRIBE(DroneDashLane, rangeStartPosition, startOffset, distance, duration, effectNotify);

class PlayerDrone002AttackSpecialDash : public PlayerDroneAttackSpecialGeneral, public IBulletInfo {
 public:
  AnimAssetGroupConfig animDashing;
  Ref<Effect> effectDashs;
  SoundFxToPlay sfxStartNotify, sfxStartDash;
  TessarShakingTweenConfig cameraShake;
  // --- The hop ---
  Ref<Effect> effectNotifyDashFirstTime;
  float delayAfterNotifyFirstDash = 0.5f, firstDashDistance = 0.5f, firstDashSpeed = 30;
  engine::Ease firstDashEase = engine::Ease::Linear;
  // --- The dashes ---
  std::vector<DroneDashSequence> dashSequences;  // by rising level
  DroneDashLane vertical, horizontal;
  float delayDurationBetweenDash = 1, delayAfterNotify = 1, droneRotationOffset = 0;
  engine::Ease dashEase = engine::Ease::Linear;
  // --- The return ---
  Vec2 positionStartReAppear{0, 15};
  float delayBeforeReAppear = 1, reAppearDuration = 5, reAppearMoveLerpRatio = 1;
  // --- Hits ---
  Ref<engine::Collider> collider, heavyCollider;  // the heavy one forwards its contacts
  Curve colliderSizeOverUpgrade = OverLevel(1, 1.5f), critRatioOverUpgrade = OverLevel(0, 0.5f);
  float damageScaleNormalCollision = 1, damageScaleHeavyCollision = 2;
  int maxDuplicatedHitEachEntity = 3;
  float durationQuickStopTimeWhenColliding = 0.05f;  // real seconds
  TemplateRef prefabVfxColliding;
  ShakingConfig shakeOnHeavyCollide;
  SoundFxToPlay sfxColliding;

  void SetUp(PlayerDroneTargetScanner& targets) override {
    PlayerDroneAttackSpecialGeneral::SetUp(targets);
    Arm(false);
    if (!Ship()) return;
    for (const DroneDashLane* lane : {&vertical, &horizontal}) Lend(lane->effectNotify, &Ship()->Object());
  }
  float GetDamage() const override {
    return Damage() * (isCausingHeavyDamage ? damageScaleHeavyCollision : damageScaleNormalCollision);
  }
  float GetCritRatio() const override { return At(critRatioOverUpgrade); }

  void Touched(const engine::Contact& contact) override {
    SceneObject& target = contact.object;
    if (target.tag != "enemy" || !target.Get<ITakeDamage>()) return;
    if (&contact.own == heavyCollider.Get()) return HitHeavily(target);
    if (!target.Get<EnemyTakedDamage>() || hitEnemies[target.Id()]++ == 0) HurtInBlast(target, *this);
  }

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
  Routine OnPerformSpecialAttack() override {
    PlayerDroneMoveControl& move = *droneMoveControl;
    animManager->PlayAnimGroup(animDashing);
    ParticleSystemExtension::PlayIfExisted(effectNotifyDashFirstTime.Get());
    sfxStartNotify.PlaySound();
    co_await engine::Seconds(delayAfterNotifyFirstDash);
    move.isEnableMoveLerp = move.canRotate = false;
    co_await Ram({0, firstDashDistance}, firstDashDistance / firstDashSpeed, firstDashEase);

    for (const DroneDashConfig& dash : SequenceAt(Level()).dashConfigs) co_await Dash(dash);

    co_await engine::Seconds(delayBeforeReAppear);
    move.object->SetWorldPosition(positionStartReAppear);
    move.object->SetAngle(0);
    move.isEnableMoveLerp = move.canRotate = true;
    backupMoveLerpRatio = std::exchange(move.moveLerpRatio, reAppearMoveLerpRatio);
    co_await engine::Seconds(reAppearDuration);
  }

  Routine Dash(DroneDashConfig dash) {
    const float angle = DrawAngle(dash.direction);
    const bool isVertical = std::abs(angle) == 90;
    const DroneDashLane& lane = isVertical ? vertical : horizontal;
    co_await engine::Seconds(delayDurationBetweenDash);
    lane.effectNotify->object->SetWorldAngle(angle);
    ParticleSystemExtension::PlayIfExisted(lane.effectNotify.Get());
    co_await engine::Seconds(delayAfterNotify);

    const auto [least, most] = lane.rangeStartPosition;
    float across = isVertical ? ShipPosition().x : ShipPosition().y;
    if (dash.dashPositionType == DroneDashPositionType::FIXED) across = dash.specificStartPosition;
    if (dash.dashPositionType == DroneDashPositionType::RANDOM) across = Rules().Range(least, most);
    const Vec2 way = engine::Direction(angle);
    const Vec2 middle = (isVertical ? Vec2{1, 0} : Vec2{0, 1}) * std::clamp(across, least, most);
    SceneObject& drone = *droneMoveControl->object;
    drone.SetWorldPosition({middle - way * lane.startOffset, drone.WorldPosition().z});
    drone.SetAngle(angle + droneRotationOffset);
    sfxStartNotify.PlaySound();
    co_await Ram(way * lane.distance, lane.duration, dashEase);
  }

  Routine Ram(Vec2 way, float seconds, engine::Ease ease) {
    hitEnemies.clear(), heavyHitEnemies.clear();
    canQuickStopTimeOnHit = true;
    Arm(true);
    ParticleSystemExtension::PlayIfExisted(effectDashs.Get());
    TessarCameraExtension::ShakePosition(nullptr, cameraShake);
    sfxStartDash.PlaySound();
    flight = engine::Tween(droneMoveControl->object).MoveBy(way, seconds).Ease(ease);
    co_await flight;
    Arm(false);
    ParticleSystemExtension::StopIfExisted(effectDashs.Get());
  }

  void OnFinishedAttack() override {
    if (backupMoveLerpRatio) droneMoveControl->moveLerpRatio = *std::exchange(backupMoveLerpRatio, {});
  }
  void OnCanceledAttack() override {
    PlayerDroneAttackSpecialGeneral::OnCanceledAttack();
    flight.End();
    ParticleSystemExtension::StopParticlesGroup(
        {vertical.effectNotify, horizontal.effectNotify, effectDashs, effectNotifyDashFirstTime});
    droneMoveControl->isEnableMoveLerp = droneMoveControl->canRotate = true;
    OnFinishedAttack();
    Arm(false);
  }
  void OnChangedUpgradeLevel() override { object->SetScale(At(colliderSizeOverUpgrade)); }

  const DroneDashSequence& SequenceAt(float level) const {
    for (size_t i = dashSequences.size(); i-- > 1;) {
      if (static_cast<float>(dashSequences[i].upgradeLevelToStartApply) <= level) return dashSequences[i];
    }
    return dashSequences.at(0);
  }
  // Of its way, from the x axis.
  static float DrawAngle(DroneDashDirection direction) {
    using enum DroneDashDirection;
    if (direction == RANDOM) direction = Rules().Unit() < 0.5f ? RANDOM_HORIZONTAL : RANDOM_VERTICAL;
    if (direction == RANDOM_VERTICAL) direction = Rules().Unit() < 0.5f ? FROM_TOP : FROM_BOTTOM;
    if (direction == RANDOM_HORIZONTAL) direction = Rules().Unit() < 0.5f ? FROM_LEFT : FROM_RIGHT;
    return std::array{0.f, 180.f, -90.f, 90.f}[static_cast<int>(direction)];
  }
  void Arm(bool on) { collider->SetEnabled(on), heavyCollider->SetEnabled(on); }
  Vec3 Front() const { return object->WorldPosition() + Vec3(collider->offset); }

  void HitHeavily(SceneObject& target) {
    const bool isEnemy = target.Get<EnemyTakedDamage>();
    const int before = isEnemy ? heavyHitEnemies[target.Id()]++ : 0;
    if (before == 0) {
      if (std::exchange(canQuickStopTimeOnHit, false)) Run(HitStop());
      if (isEnemy) shakeOnHeavyCollide.StartShake();
      sfxColliding.PlaySound();
    }
    if (before >= maxDuplicatedHitEachEntity) return;
    isCausingHeavyDamage = true;
    HurtInBlast(target, *this);
    isCausingHeavyDamage = false;
    engine::Spawn(*prefabVfxColliding, {.inWorld = Front()});
  }
  // Not quite 0: that is a pause, which would take the ship from the player's finger.
  Routine HitStop() {
    const engine::Token stands = engine::Time().scale.Ask(0.01f);
    co_await engine::RealSeconds(durationQuickStopTimeWhenColliding);
  }

  engine::RunningTween flight;
  std::optional<float> backupMoveLerpRatio;  // during the return
  MeetingsByEnemy hitEnemies, heavyHitEnemies;
  bool isCausingHeavyDamage = false, canQuickStopTimeOnHit = false;
};
DESCRIBE(PlayerDrone002AttackSpecialDash, animDashing, effectDashs, sfxStartNotify, sfxStartDash, cameraShake,
         effectNotifyDashFirstTime, delayAfterNotifyFirstDash, firstDashDistance, firstDashSpeed,
         firstDashEase, dashSequences, vertical, horizontal, delayDurationBetweenDash, delayAfterNotify,
         droneRotationOffset, dashEase, positionStartReAppear, delayBeforeReAppear, reAppearDuration,
         reAppearMoveLerpRatio, collider, heavyCollider, colliderSizeOverUpgrade, critRatioOverUpgrade,
         damageScaleNormalCollision, damageScaleHeavyCollision, maxDuplicatedHitEachEntity,
         durationQuickStopTimeWhenColliding, prefabVfxColliding, shakeOnHeavyCollide, sfxColliding);

}  // namespace
}  // namespace game::drones
