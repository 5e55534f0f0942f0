// Bullets that no pattern flies: lobbed in an arc, or gliding to a place.
#pragma once

#include "engine/collision/body.h"
#include "engine/object/math_values.h"
#include "engine/object/template.h"
#include "game/battle/field/damage.h"

namespace game::miniboss {

// Flies under a constant force, its right side first. See assets/templates/miniboss/lobbed_bullet.json.
class MiniBossBulletParabol : public Component {
 public:
  float damage = 1;  // handed to the enemy bullet beside it
  engine::Ref<engine::Body> rigidbody2D;
  bool destroyOnOutsideExistArea = true;
  engine::Rect existArea{0, 0, 1, 1};
  float lifeTime = 999999;

  void Shoot(Vec2 startPosition, Vec2 initVelocity, Vec2 force);
  void Step() override;

 private:
  Vec2 force;
  double timeStartFiring = 0;
};

// Lobs a fan of those. Angles count from the right, counter-clockwise.
class MiniBossBulletShooter : public Component {
 public:
  enum class ManipulatedInfoWhenFollowTarget { INIT_VELOCITY, FORCE };

  float initSpeed = 5;
  Vec2 force;
  // INIT_VELOCITY: a shot reaches its target after `timeToReachTarget`. FORCE: it flies as without a target.
  ManipulatedInfoWhenFollowTarget manipulatedInfo = ManipulatedInfoWhenFollowTarget::FORCE;
  float timeToReachTarget = 1;
  engine::FloatRange shootAngleMinMax{-0.01f, 0.01f};
  int numOfBulletEachShoot = 1;
  engine::TemplateRef prefabBullet;
  int initBulletAmount = 1;  // made ahead

  void StartShoot() { Shoot(object->WorldAngle(), initSpeed); }
  void StartShootAt(SceneObject* target);
  void Shoot(float mainAngle, float speed);
  static Vec2 GetVelocity(float angle, float speed) { return engine::Direction(angle) * speed; }

  void Start() override;
};
ENUM_NAMES(MiniBossBulletShooter::ManipulatedInfoWhenFollowTarget, INIT_VELOCITY, FORCE);

class MiniBossFixedPositionBullet : public Component {
 public:
  engine::Easing flyEase = engine::Ease::Linear;
  void FlyToPosition(Vec2 position, float duration);
};

// Marks where a bullet sets out, and how.
class MiniBossSpawnBulletPoint : public Component {
 public:
  float delay = 0.1f, direction = 0, speed = 3;
  Vec2 InitVelocity() const { return MiniBossBulletShooter::GetVelocity(direction, speed); }
};

}  // namespace game::miniboss
