// The attacks of the run's drones that fire pattern shots, with their curves.
#pragma once

#include "game/battle/drones/attacks/fires_patterns.h"
#include "game/battle/skills/drones/survivor_drone_attack.h"

namespace game::skills {

template <class Base>
class SurvivorPatternAttack : public drones::FiresPatterns<Base> {
 public:
  Curve numWavePerLevel = 1, bulletSpeedPerLevel = 1;
  Curve critRatioPerLevel = OverLevel(0, 0.5f), bulletScalePerLevel = OverLevel(1, 1.5f);

 protected:
  int Waves() const override { return this->Count(numWavePerLevel); }
  float BulletScale() const override { return this->Range(this->At(bulletScalePerLevel)); }
  float BulletSpeed() const { return this->Speed(this->At(bulletSpeedPerLevel)); }

  // For bullets that deal their damage themselves; the attack does not count it.
  void Arm(SceneObject& bullet) override {
    auto& projectile = *bullet.Get<drones::DroneProjectile>();
    projectile.damage = this->Damage();
    projectile.critRatio = this->At(critRatioPerLevel);
    bullet.SetScale(BulletScale());
  }
};

using SurvivorNormalPatternAttack = SurvivorPatternAttack<SurvivorDroneAttackBase>;
using SurvivorSpecialPatternAttack = SurvivorPatternAttack<SurvivorDroneAttackSpecialBase>;

}  // namespace game::skills
