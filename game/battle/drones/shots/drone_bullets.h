// The bullets that drones fire with pattern shots. Their component stands before the ZedoBullet, which moves
// them and takes back their size and angle when they end.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/object/layers.h"
#include "engine/object/math_values.h"
#include "engine/object/template.h"
#include "game/battle/field/damage.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game::drones {

// Plays a pooled effect once, with the place, angle and size of an object.
void ShowEffectAt(const engine::TemplateRef& effect, const SceneObject& place);

// What every projectile of a drone tells its targets.
class DroneProjectile : public Component, public IBulletInfo {
 public:
  float damage = 1, critRatio = 0;
  int damageTextGroupId = 1;
  bool isForceShowTextDamageGroup = true;
  engine::TemplateRef prefabExplode;

  float GetDamage() const override { return damage; }
  float GetCritRatio() const override { return critRatio; }

 protected:
  void ShowExplosion() const;
  void Hurt(SceneObject& target);  // caught in its blast
  bool IsNearScreen() const;       // further out it explodes on nothing
};

// Hits the first enemy that it touches. Its collider is tagged "bull".
class PlayerDroneZEDOBullet : public DroneProjectile {
 public:
  void OnInteractive(Vec3) override;
};

// Explodes however it ends: on an enemy, or when its time is over.
class PlayerDroneZEDOBulletExplode : public DroneProjectile {
 public:
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode{.isEnableShake = false};
  engine::LayerMask explodeHitLayer;
  bool isCauseAoE = true;  // else it hurts by touch, and its explosion is only seen
  bool isUseCircleExplode = true;
  float explodeRadius = 1;    // at scale 1
  Vec2 explodeBoxSize{1, 1};  // at any scale
  Vec2 explodeOffsetPosition;
  engine::Curve damageScaleOverLifetime = 1;  // over seconds

  float GetDamage() const override;

  void Enabled() override;
  void Disabled() override;
  void Touched(const engine::Contact& contact) override;

 protected:
  virtual void OnStartShoot() {}
  virtual void OnExploded(const std::vector<Vec3>& /*enemiesHit*/) {}  // an entry for each collider
  float Age() const;

 private:
  void HurtArea();

  bool isExploding = false;
  double timeEnabled = 0;
};

// An exploding bullet that grows and fades in flight.
class PlayerDrone001BulletEnergyWave : public PlayerDroneZEDOBulletExplode {
 public:
  engine::Ref<engine::Sprite> spriteRenderer;
  engine::Curve sizeScaleOverLifetime = 1, alphaOverLifetime = 1;  // over seconds

  engine::Callback<const std::vector<Vec3>&> onExploded;  // of this life

  void Update() override;

 protected:
  void OnStartShoot() override;
  void OnExploded(const std::vector<Vec3>& enemiesHit) override { onExploded(enemiesHit); }

 private:
  std::optional<float> initSizeScale;  // read at its first update, when its shot has sized it
};

}  // namespace game::drones
