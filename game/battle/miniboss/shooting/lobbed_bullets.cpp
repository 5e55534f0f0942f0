/*
 * Launches bullets on an arc, or glides one to a place. The shooter works out an angle and a
 * speed, spawns the bullets of a fan and calls Shoot on each, which sets the starting velocity and
 * the time that Step measures age from. After that the physics body carries the bullet, while Step
 * adds the constant force, turns it along its path and switches it off when it is too old or out
 * of bounds.
 */
#include "game/battle/miniboss/shooting/lobbed_bullets.h"

#include "engine/object/pool.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/value/log.h"
#include "game/core/util/numbers.h"

namespace game::miniboss {

using namespace engine;

DESCRIBE(MiniBossBulletParabol, damage, rigidbody2D, destroyOnOutsideExistArea, existArea, lifeTime);
DESCRIBE(MiniBossBulletShooter, initSpeed, force, manipulatedInfo, timeToReachTarget, shootAngleMinMax,
         numOfBulletEachShoot, prefabBullet, initBulletAmount, StartShoot, StartShootAt);
DESCRIBE(MiniBossFixedPositionBullet, flyEase);
DESCRIBE(MiniBossSpawnBulletPoint, delay, direction, speed);

void MiniBossBulletParabol::Shoot(Vec2 startPosition, Vec2 initVelocity, Vec2 constantForce) {
  object->SetWorldPosition(startPosition);
  rigidbody2D->velocity = initVelocity;
  force = constantForce;
  if (auto* hurts = Get<ISetDamage>()) hurts->SetDamage(Rounded(damage));
  timeStartFiring = Time().time;
#ifdef STARVEIL_DEV
  LogInfo(object->Describe() + " : Shoot");
#endif
}

void MiniBossBulletParabol::Step() {
  const Vec2 at = object->WorldPosition().XY(), low = existArea.Min(), high = existArea.Max();
  const bool isOutside = at.x < low.x || at.x > high.x || at.y < low.y || at.y > high.y;
  // Age counts from the latest Shoot, so a bullet that is launched again gets its full lifetime.
  if (Time().time > timeStartFiring + lifeTime || (destroyOnOutsideExistArea && isOutside))
    return object->SetActive(false);
  object->SetWorldAngle(AngleOf(rigidbody2D->velocity));
  rigidbody2D->AddForce(force);
}

void MiniBossBulletShooter::Start() { PoolOf(*prefabBullet).Add(initBulletAmount); }

void MiniBossBulletShooter::StartShootAt(SceneObject* target) {
  if (!target || manipulatedInfo == ManipulatedInfoWhenFollowTarget::FORCE) return StartShoot();
  const Vec2 way = (target->WorldPosition() - object->WorldPosition()).XY();
  // Solves way = velocity * t + force * t * t / 2 for the velocity, taking the force as an
  // acceleration. A target 6 to the right, 2 seconds and a force of (0, -2) give (3, 0) - (0, -2)
  // = (3, 2). The time must be above zero.
  const Vec2 velocity = way / timeToReachTarget - force * (timeToReachTarget / 2);
  Shoot(AngleOf(velocity), Length(velocity));
}

void MiniBossBulletShooter::Shoot(float mainAngle, float speed) {
  const int count = std::max(numOfBulletEachShoot, 1);
  for (int i = 0; i < count; ++i) {
    // Three bullets get the shares 0, 0.5 and 1. A lone one takes the middle, which also keeps the
    // division from being by zero.
    const float share = count < 2 ? 0.5f : static_cast<float>(i) / static_cast<float>(count - 1);
    const float angle = mainAngle + shootAngleMinMax.At(share);
    SceneObject& bullet = Spawn(*prefabBullet, {.angle = angle, .inWorld = object->WorldPosition()});
    bullet.Get<MiniBossBulletParabol>()->Shoot(object->WorldPosition().XY(), GetVelocity(angle, speed),
                                               force);
  }
}

void MiniBossFixedPositionBullet::FlyToPosition(Vec2 position, float duration) {
  Tween(object).InWorld().MoveTo(Vec3(position), duration).Ease(flyEase);
}

}  // namespace game::miniboss
