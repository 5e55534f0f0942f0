// Drone 002, Lancet: laser waves with a wider afterglow, and dashes across the screen.
#include "game/battle/drones/attacks/dashes.h"
#include "game/battle/drones/attacks/laser_waves.h"
#include "game/battle/drones/body/drone_attack.h"
#include "game/battle/drones/shots/drone_bullets.h"
#include "game/battle/field/run_stats.h"

namespace game::drones {
namespace {

// Its afterglow hurts only what the beam has missed.
class PlayerDrone002AttackNormalLaser : public FiresLaserWaves<PlayerDroneAttackBase> {
 public:
  Curve numWavesOverUpgrade = OverLevel(1, 3), critRatioOverUpgrade = OverLevel(0, 0.5f);
  Curve allLaserScaleOverShipPowerLevel = 1;
  Curve laserWidthOverUpgrade = OverLevel(1, 2), postEffectScaleOverUpgrade = OverLevel(0.75f, 1.5f);
  Curve damagePostLaserMultiplierOverUpgrade = OverLevel(0.1f, 0.9f);
  // Limits how often one enemy is hurt by the beam of a single wave, however many of its colliders
  // the beam crosses.
  int maxDuplicatedHitEachEntity = 3;

  std::string FormulaEstimateDamagePerShoot() const override {
    return "numWaves * averageAffectedLengthPerShoot(=screenHeight=14f) * (2f * mainColiderRadius * damage + "
           "2f * (postColliderRadius - mainColliderRadius) * postDamage) * enemyDensity * "
           "averageCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    const float level = of.droneLevel;
    // The beam counts in full, and the ring that the afterglow adds counts by its multiplier. With
    // radii of 1 and 2 and a multiplier of 0.5 this gives 1 + (2 - 1) * 0.5 = 1.5.
    const float radius = engine::Lerp(laserColliderRadius * laserWidthOverUpgrade(level),
                                      postLaserColliderRadius * postEffectScaleOverUpgrade(level),
                                      damagePostLaserMultiplierOverUpgrade(level));
    // The area is a strip 14 long, the screen height named in the formula text, and twice the
    // weighted radius wide.
    return numWavesOverUpgrade(level) * 14 * 2 * radius * DamageOf(of) *
           allLaserScaleOverShipPowerLevel(of.shipPowerLevel) * of.enemyDensity *
           AverageCritMultiplier(critRatioOverUpgrade(level));
  }

 private:
  // The count is read again before each wave, so a change of level during the attack can add or
  // drop waves.
  Routine OnStartAttack() override {
    for (int wave = 0; wave < Count(numWavesOverUpgrade); ++wave) co_await ShootWave();
  }

  // Starts the wave's record of meetings, which HurtInAfterglow reads later. It waits a tick after
  // each blow to an enemy, so targets can vanish along the way and are checked one by one.
  Routine HurtInBeam(LaserHits hits) override {
    meetings.clear();
    // Read once, so a change of stats between ticks does not alter a beam already under way.
    const float beamDamage = Damage();
    for (const LaserHit& met : hits) {
      if (!met.target) continue;
      const bool isEnemy = met.target->Get<EnemyTakedDamage>();
      // With a limit of 3, an enemy's first three meetings see 0, 1 and 2 and hurt it; the fourth
      // sees 3 and is skipped. Other targets have no limit and are not recorded.
      if (isEnemy && meetings[EnemyOf(*met.target).Id()]++ >= maxDuplicatedHitEachEntity) continue;
      Hurt(*met.target, beamDamage, isEnemy ? Vec3(met.point) : met.target->WorldPosition());
      engine::Spawn(*prefabVfxHitLaser, {.inWorld = Vec3(met.point)});
      if (isEnemy) co_await engine::NextTick();
    }
  }
  Routine HurtInAfterglow(LaserHits hits) override {
    for (const LaserHit& met : hits) {
      // An enemy that the beam met already has a count above 0 and is passed over. The increment
      // also keeps a second collider of the same enemy from being hurt by the glow. Targets that
      // are not enemies can be hurt by both.
      if (!met.target || (met.target->Get<EnemyTakedDamage>() && meetings[EnemyOf(*met.target).Id()]++ > 0))
        continue;
      Hurt(*met.target, Damage() * At(damagePostLaserMultiplierOverUpgrade), met.point);
    }
    // Nothing is awaited here, and without this statement the function would not be a coroutine.
    co_return;
  }

  void OnChangedStats() override {
    // Ship power scales both parts alike, on top of their own curves: a scale of 1.5 and a width
    // of 2 give a factor of 3.
    const float scale = AtPower(allLaserScaleOverShipPowerLevel);
    lineLaser->widthFactor = scale * At(laserWidthOverUpgrade);
    vfxPostLaser->object->SetScale(scale * At(postEffectScaleOverUpgrade));
  }

  // Does not check for ITakeDamage, so the target must have it. The cast in FiresLaserWaves lets
  // only such targets through.
  void Hurt(SceneObject& target, float amount, Vec3 at) const {
    target.Get<ITakeDamage>()->TakedDamage(DamageAgainst(target, amount), at, At(critRatioOverUpgrade));
  }

  MeetingsByEnemy meetings;  // in the present wave
};
DESCRIBE_LASER_WAVES(PlayerDrone002AttackNormalLaser, numWavesOverUpgrade, critRatioOverUpgrade,
                     allLaserScaleOverShipPowerLevel, laserWidthOverUpgrade, postEffectScaleOverUpgrade,
                     damagePostLaserMultiplierOverUpgrade, maxDuplicatedHitEachEntity);

class PlayerDrone002AttackSpecialDash : public Dashes<PlayerDroneAttackSpecialGeneral>,
                                        public DroneDamageSource {
 public:
  Curve colliderSizeOverUpgrade = OverLevel(1, 1.5f), critRatioOverUpgrade = OverLevel(0, 0.5f);
  int damageTextGroupIdHeavyCollision = 21;

  // The field is inherited, so its default is set in the constructor.
  PlayerDrone002AttackSpecialDash() { damageTextGroupId = 20; }
  int GetTextDamageGroup() const override {
    return isCausingHeavyDamage ? damageTextGroupIdHeavyCollision : damageTextGroupId;
  }
  // Like the text group, this depends on isCausingHeavyDamage, so it gives the heavy amount only
  // while Hurt is dealing a heavy blow.
  float GetDamage() const override { return Damage() * DamageScale(isCausingHeavyDamage); }
  float GetCritRatio() const override { return At(critRatioOverUpgrade); }

  std::string FormulaEstimateDamagePerShoot() const override {
    return "sumAffectedLengthEachDash * (2f * heavyColldierRadius(=0.5f) * heavyDamageMul + 2f * "
           "(colliderRadius(=1f) - heavyCollderRadius) * normalDamageMul) * enemyDensity * "
           "averageCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    using enum DashDirection;
    // Starts from a base length of 10, then adds 14 for a vertical dash and 7 for any other: one
    // from the top and one sideways give 10 + 14 + 7 = 31.
    float length = 10;
    for (const DashConfig& dash : DashSequenceAt(dashSequences, of.droneLevel).dashConfigs) {
      const DashDirection way = dash.direction;
      length += way == FROM_TOP || way == FROM_BOTTOM || way == RANDOM_VERTICAL ? 14 : 7;
    }
    // The widths in the formula text cancel out: 2 * 0.5 for the heavy core and 2 * (1 - 0.5) for
    // the rest are both 1, which leaves the plain sum of the two scales.
    return length * (damageScaleHeavyCollision + damageScaleNormalCollision) *
           damageOverUpgrade(of.droneLevel) * of.enemyDensity *
           AverageCritMultiplier(critRatioOverUpgrade(of.droneLevel));
  }

 private:
  bool CanRam(const SceneObject& target) const override { return target.tag == "enemy"; }
  // The source passed on is the drone itself, so the flag must be set before the call and cleared
  // after it. A heavy blow lands at the target's centre, a normal one at the drone's front.
  void Hurt(SceneObject& target, bool isHeavy) override {
    isCausingHeavyDamage = isHeavy;
    HurtInBlast(target, *this, isHeavy ? target.WorldPosition() : Front());
    isCausingHeavyDamage = false;
  }
  // Scales the drone's whole object, not a collider alone.
  void OnChangedUpgradeLevel() override { object->SetScale(At(colliderSizeOverUpgrade)); }

  bool isCausingHeavyDamage = false;
};
DESCRIBE_DASHES(PlayerDrone002AttackSpecialDash, colliderSizeOverUpgrade, critRatioOverUpgrade,
                damageTextGroupId, damageTextGroupIdHeavyCollision, isForceShowTextDamageGroup);

}  // namespace
}  // namespace game::drones
