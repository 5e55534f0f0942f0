// The projectiles that the run's drones have beside the fleet's.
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
  Ref<DamageDealer> dealer;                               // counts its hits
  engine::Callback<SurvivorDroneMissile*> onDisappeared;  // of this life

  void Explode() override;
  void Disabled() override { std::exchange(onDisappeared, {})(this); }

 private:
  void ShowExplosion() const override;
  Routine Hurt(Targets targets);
};

class SurvivorDroneObjectBounceBullet : public drones::PlayerDroneBounceBullet {
 public:
  float GetDamage() const override { return std::max(PlayerDroneBounceBullet::GetDamage(), 1.f); }

 private:
  void ShowExplosion() const override { PlayEffect(prefabExplode, object->WorldPosition()); }
};

// What the pattern-shot bullets of one attack report to. It stands beside the attack.
class SurvivorDroneZEDOHelper : public DamageDealer {
 public:
  engine::Event<SceneObject*, SceneObject*, ITakeDamage*> onBulletCollide;  // bullet, target and its intake

  void Reset() { ResetStatistic(); }
  void TriggerCollisionEvent(SceneObject& bullet, SceneObject& hit, ITakeDamage& intake) {
    onBulletCollide.Raise(&bullet, &hit, &intake);
  }
};

// Deals nothing itself: it reports that it has met a target, and ends.
class SurvivorDroneZEDOBulletGeneral : public Component {
 public:
  Ref<SurvivorDroneZEDOHelper> statisticHelper;

  void Touched(const engine::Contact& contact) override;
};

// A pellet whose hit is counted. Its collider has no tag.
class SurvivorDroneZEDOBullet005Shotgun : public drones::PlayerDroneZEDOBulletShotgun {
 public:
  Ref<SurvivorDroneZEDOHelper> statisticHelper;

  void Touched(const engine::Contact& contact) override;
};

}  // namespace game::skills
