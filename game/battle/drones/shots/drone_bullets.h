// The bullets that drones fire with pattern shots. Their component stands before the ZedoBullet, which moves
// them and takes back their size and angle when they end.
#pragma once

#include "engine/collision/collisions.h"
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

// The enemy whose health a target wears down, which may have several such parts; else the target itself.
SceneObject& EnemyOf(SceneObject& target);
using MeetingsByEnemy = std::unordered_map<uint32_t, int>;  // by the id of EnemyOf; lookup only

// The objects of these hits; an enemy only once, however many parts and colliders it has.
std::vector<engine::LifeRef<SceneObject>> EnemiesOnce(const std::vector<engine::Hit>& hits);
// An enemy takes a bullet's hit, anything else its plain damage. False if the target cannot be hurt.
// The hit is shown at the target, unless a place is given.
bool HurtInBlast(SceneObject& target, IBulletInfo& blast, std::optional<Vec3> at = {});

// Whatever of a drone deals hits: a projectile, or the drone itself.
class DroneDamageSource : public IBulletInfo {
 public:
  int damageTextGroupId = 40;
  bool isForceShowTextDamageGroup = true;

  virtual int GetTextDamageGroup() const { return damageTextGroupId; }
  bool IsForceShowTextDamageGroup() const { return isForceShowTextDamageGroup; }
};

// What every projectile of a drone tells its targets.
class DroneProjectile : public Component, public DroneDamageSource {
 public:
  float damage = 1, critRatio = 0;
  engine::TemplateRef prefabExplode;

  DroneProjectile() { damageTextGroupId = 1; }
  float GetDamage() const override { return damage; }
  float GetCritRatio() const override { return critRatio; }

 protected:
  virtual void ShowExplosion() const;  // at its own size

  bool IsNearScreen() const;  // further out it explodes on nothing
};

// Base for bullets that are aimed one by one. One that flies can't be fired again before FinishedShooting.
class PlayerDroneBulletBase : public Component {
 public:
  float damage = 0, speed = 0, accuracy = 0;
  engine::Ref<SceneObject> target;  // none if it was fired in a direction or at a place
  bool isShooting = false;

  ~PlayerDroneBulletBase() override = 0;
  virtual void StartShoot(Vec3 /*direction*/) { Begin(nullptr); }
  virtual void StartShoot(Vec3 /*direction*/, Vec3 /*targetPosition*/) { Begin(nullptr); }
  virtual void StartShoot(Vec3 /*direction*/, SceneObject* at) { Begin(at); }
  void SetUpMetric(float ofDamage, float ofSpeed, float ofAccuracy) {
    damage = ofDamage, speed = ofSpeed, accuracy = ofAccuracy;
  }
  void FinishedShooting() { isShooting = false; }

 private:
  void Begin(SceneObject* at) {
    if (!isShooting) target = at, isShooting = true;
  }
};

// Hits the first enemy that it touches. Its collider is tagged "bull".
class PlayerDroneZEDOBullet : public DroneProjectile {
 public:
  void OnInteractive(Vec3) override;
};

// A pellet: it shrinks, and its damage falls off with the way that it has flown.
class PlayerDroneZEDOBulletShotgun : public PlayerDroneZEDOBullet {
 public:
  Vec3 positionSpawnExplodeOffset;  // in its own axes
  float maxDistanceCauseDamage = 1, lifeTime = 1, initScale = 1;
  engine::Curve damageMultplierOverDistance{{0, 1}, {1, 0}}, scaleOverLifeTime{{0, 1}, {1, 0}};

  float GetDamage() const override;
  void OnInteractive(Vec3 hit) override;

  void Enabled() override;
  void Update() override;

 private:
  Vec2 positionStartShoot;
  double timeStartShoot = 0;
};

// Explodes however it ends: on an enemy, or when its time is over.
class PlayerDroneZEDOBulletExplode : public DroneProjectile {
 public:
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode{.isEnableShake = false};
  engine::LayerMask explodeHitLayer;
  bool isCauseAoE = true;  // off: it hurts by touch, and its explosion is only seen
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
  virtual void Hurt(SceneObject& target) { HurtInBlast(target, *this); }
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
  std::optional<float> initSizeScale;  // read at its first update, when its shot has sized it

  void Update() override;

 protected:
  void OnStartShoot() override;
  void OnExploded(const std::vector<Vec3>& enemiesHit) override { onExploded(enemiesHit); }
};

}  // namespace game::drones
