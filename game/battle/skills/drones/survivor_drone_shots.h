// The projectiles that the run's drones have beside the fleet's. Those that count their hits do so through
// the attack that fires them, their `dealer`.
#pragma once

#include "game/battle/drones/shots/bounce_bullet.h"
#include "game/battle/drones/shots/drone_missile.h"
#include "game/battle/survivor/skills/damage_dealer.h"

namespace game::skills {

// Its explosion is spread over ticks.
class SurvivorDroneMissile : public drones::PlayerDroneMissile {
 public:
  static constexpr int MAX_HIT_CHECK = 15;

  int numCheckHitPerFrame = 8;
  Ref<DamageDealer> dealer;
  engine::Callback<SurvivorDroneMissile*> onDisappeared;  // of this life

  void Explode() override;
  void Disabled() override { std::exchange(onDisappeared, {})(this); }

 private:
  Routine Hurt(Targets targets);
};

class SurvivorDroneObjectBounceBullet : public drones::PlayerDroneBounceBullet {
 public:
  float GetDamage() const override { return std::max(PlayerDroneBounceBullet::GetDamage(), 1.f); }
};

// Deals nothing itself: it tells its attack that it has met a target, and ends.
class SurvivorDroneZEDOBulletGeneral : public Component {
 public:
  engine::Callback<SceneObject*, SceneObject*> onBulletCollide;  // the bullet and its target

  void Touched(const engine::Contact& contact) override;
};

// A pellet whose hit is counted. Its collider has no tag.
class SurvivorDroneZEDOBullet005Shotgun : public drones::PlayerDroneZEDOBulletShotgun {
 public:
  Ref<DamageDealer> dealer;

  void Touched(const engine::Contact& contact) override;
};

}  // namespace game::skills
