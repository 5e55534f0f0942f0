// Drone 000, Hornet: homing shots that explode, and three volleys at once.
#include "game/battle/bullets/patterns/fan_shots.h"
#include "game/battle/drones/attacks/pattern_attack.h"

namespace game::drones {
namespace {

// The area at scale 1: a radius of 2 gives about 12.6.
float BlastCircle(const PlayerDroneZEDOBulletExplode& bullet) {
  return engine::kPi * bullet.explodeRadius * bullet.explodeRadius;
}

class PlayerDrone000AttackNormalHoming : public NormalPatternAttack {
 public:
  Ref<ZedoHomingShot> shooter;
  Curve homingAngleSpeedOverUpgrade = 1;

  PlayerDrone000AttackNormalHoming() {
    // The curve belongs to the base template, so its default can only be replaced in the
    // constructor body.
    bulletScaleOverShipPowerLevel = LinearCurvePerShipPowerLevel(1, 1.5f);
  }
  std::string FormulaEstimateDamagePerShoot() const override {
    return "explodeArea * enemyDensity * numWaves * damage * averageCriticalMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    return EstimateWaves(of, BlastCircle(Prototype()));
  }

 private:
  Routine OnStartAttack() override { return AimAndFireWaves(); }

  void Shoot() override {
    // The scanner's target is read at each wave, so later waves of one attack can go for another
    // enemy. Speed and turning are read anew as well.
    aim.Fire(*shooter, scanner->targetSingleEnemy.Get(), At(bulletSpeedOverUpgrade),
             At(homingAngleSpeedOverUpgrade));
  }

  // Kept as a member so that the last target carries over from wave to wave and from one attack to
  // the next.
  HomingAim aim;
};
DESCRIBE(PlayerDrone000AttackNormalHoming, shooter, homingAngleSpeedOverUpgrade);

// The side volleys bend away from the middle one.
class PlayerDrone000AttackSpecial : public SpecialPatternAttack {
 public:
  Ref<ZedoSpreadNwayShot> shooterCenter, shooterLeft, shooterRight;
  Curve numCenterBulletWaysOverUpgrade = 1, numSideBulletWaysOverUpgrade = 1;
  Curve shooterAngleOverUpgrade = 1;
  float accTurnPerSpeed = 6;

  std::string FormulaEstimateDamagePerShoot() const override {
    return "explodeArea * enemyDensity * numWave * (numCenterWays + 2 * numSideWays) * damage * "
           "averageCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    // The middle volley counts once and the side volleys twice: 3 middle ways and 2 side ways make
    // 3 + 2 * 2 = 7 bullets a wave. The curves are read at the level asked about, not at the
    // drone's present one.
    return EstimateWaves(of, BlastCircle(Prototype())) *
           (numCenterBulletWaysOverUpgrade(of.droneLevel) + 2 * numSideBulletWaysOverUpgrade(of.droneLevel));
  }

 private:
  // Unlike the normal attack, this one does not call FaceTarget before its waves.
  Routine OnPerformSpecialAttack() override {
    co_await FireWaves();
    co_await engine::Seconds(delayAfterFinishedShoot);
  }

  void Shoot() override {
    // Built afresh for each wave, so a change of level shows from the next wave on. An angle of 30
    // centres the side volleys on -30 and 30.
    const TripleVolley volley{.centerWays = Count(numCenterBulletWaysOverUpgrade),
                              .sideWays = Count(numSideBulletWaysOverUpgrade),
                              .speed = At(bulletSpeedOverUpgrade),
                              .angle = At(shooterAngleOverUpgrade),
                              .accTurnPerSpeed = accTurnPerSpeed};
    volley.Fire(*shooterCenter, *shooterLeft, *shooterRight);
  }
};
DESCRIBE(PlayerDrone000AttackSpecial, shooterCenter, shooterLeft, shooterRight,
         numCenterBulletWaysOverUpgrade, numSideBulletWaysOverUpgrade, shooterAngleOverUpgrade,
         accTurnPerSpeed);

}  // namespace
}  // namespace game::drones
