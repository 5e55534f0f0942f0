// The fleet's attacks that fire pattern shots, with their curves.
#pragma once

#include "game/battle/drones/attacks/fires_patterns.h"
#include "game/battle/drones/body/drone_attack.h"

namespace game::drones {

// Answers the questions of FiresPatterns from curves. Waves, speed and critical ratio follow the
// drone's level, and bullet size follows the ship's power level.
template <class Base>
class PatternAttack : public FiresPatterns<Base> {
 public:
  Curve numWaveOverUpgrade = 1, bulletSpeedOverUpgrade = 1;
  Curve critRatioOverUpgrade = OverLevel(0, 0.5f);
  Curve bulletScaleOverShipPowerLevel = OverLevel(1, 1.5f);

 protected:
  // Override this to change what one bullet deals; Arm uses it for new bullets and for those in
  // flight.
  virtual float BulletDamage() const { return this->Damage(); }

  // One bullet of each wave, exploding over `area` at scale 1.
  float EstimateWaves(const Estimate& of, float area) const {
    // Applied twice because an area grows with the square: a scale of 1.5 gives 2.25 times the
    // area.
    const float scale = bulletScaleOverShipPowerLevel(of.shipPowerLevel);
    return area * scale * scale * of.enemyDensity * numWaveOverUpgrade(of.droneLevel) *
           this->damageOverUpgrade(of.droneLevel) *
           Base::AverageCritMultiplier(critRatioOverUpgrade(of.droneLevel));
  }
  // Reads the blast size without spawning a bullet. The prototype must carry this component.
  const PlayerDroneZEDOBulletExplode& Prototype() const {
    return *(*this->bulletPrototype).template Get<PlayerDroneZEDOBulletExplode>();
  }

 private:
  int Waves() const override { return this->Count(numWaveOverUpgrade); }
  float BulletScale() const override { return this->AtPower(bulletScaleOverShipPowerLevel); }
  // Does not touch the scale, so bullets in flight keep the size they left with.
  void Arm(SceneObject& bullet) override {
    DroneProjectile& projectile = *bullet.Get<DroneProjectile>();
    projectile.damage = BulletDamage();
    projectile.critRatio = this->At(critRatioOverUpgrade);
  }
};

using NormalPatternAttack = PatternAttack<PlayerDroneAttackBase>;
using SpecialPatternAttack = PatternAttack<PlayerDroneAttackSpecialGeneral>;

}  // namespace game::drones
