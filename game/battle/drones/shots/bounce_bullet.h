// A bullet that bounces off the screen's edges, and is weaker after each hit.
#pragma once

#include "game/battle/drones/shots/drone_bullets.h"

namespace game::drones {

class PlayerDroneBounceBullet : public DroneProjectile {
 public:
  engine::LayerMask hitLayers;
  float damageMulEachHit = 0.5f;
  float shootFlySpeed = 9;
  int maxBounce = 3;  // it vanishes at the last of these edges
  bool isDisappearOnCollideEnemy = true;
  engine::TemplateRef prefabVfxBounce;
  SoundFxToPlay sfxHitEnemy;

  int countHit = 0;  // since it was shot

  PlayerDroneBounceBullet() { critRatio = 0.1f, isForceShowTextDamageGroup = false; }
  void Shoot(Vec2 direction);
  void Disappear() { object->SetActive(false); }
  float GetDamage() const override { return damage * damageMultiplier; }

  void Update() override;
  void Touched(const engine::Contact& contact) override;

 private:
  void Bounce(float& way, float place, float edge);

  Vec2 heading;
  int countBounce = 0;
  float damageMultiplier = 1;
};

}  // namespace game::drones
