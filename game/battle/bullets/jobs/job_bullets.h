// Job bullets: swarms of simple bullets that one loop moves, a volley at a time. A controller holds a
// volley's bullets in an array; shoot_configs.h describes volleys, shooters.h fires them.
#pragma once

#include "engine/object/pool.h"
#include "game/battle/field/damage.h"
#include "game/core/singletons.h"

namespace game::bullet_hell {

using engine::LifeRef;

class BulletHellGlobalData : public TessarSingleton<BulletHellGlobalData> {
 public:
  Vec2 globalDirectionalForce;  // accelerates every job bullet
};

// Fills the pools of job bullets ahead of need.
class BulletHellSharedPool : public TessarSingleton<BulletHellSharedPool> {
 public:
  engine::Pool& GetPool(const SceneObject& bulletTemplate) { return engine::PoolOf(bulletTemplate); }
  // Makes one instance a tick until there are so many. Asking for no more than before changes nothing.
  void PrePoolMaxIterate(const SceneObject& bulletTemplate, int maxNumber);

 private:
  struct PrePoolJob {
    int maxNumber = 0;
    engine::RunningRoutine routine;
  };
  std::unordered_map<int, PrePoolJob> jobs;  // by the template's id, only ever looked up
};

// On every job bullet's template.
class BulletHellObjectBase : public Component {
 public:
  int countHits = 0;
  float damageLeft = 0;
  // Answers whether the bullet is spent. Of several contacts in a tick the last answer counts.
  std::function<bool(BulletHellObjectBase&, SceneObject&)> onBulletCollided;
  bool markCollided = false;

  void Touched(const engine::Contact& contact) override;
  void Disabled() override { onBulletCollided = nullptr, markCollided = false; }
};

enum class MoveAroundAnchorMode { CONST, CLOCK_WISE, COUNTER_CLOCK_WISE, SINE, ZIGZAG };
ENUM_NAMES(MoveAroundAnchorMode, CONST, CLOCK_WISE, COUNTER_CLOCK_WISE, SINE, ZIGZAG);

// How a bullet circles or swings around its anchor. A speed is what its value gains in a second.
struct Orbit {
  MoveAroundAnchorMode mode = MoveAroundAnchorMode::CONST;
  Vec2 radius, radiusSpeed;
  float frequency = 1, arcRadian = 0, arcRadianSpeed = 0;

  Vec2 OffsetAt(float age) const;
};

// Bounces that are left. One that begins below 0 sets no limit.
struct Bounces {
  int horizontal = -1, vertical = -1, both = -1;
};

struct JobBullet {
  LifeRef<BulletHellObjectBase> bullet;
  Vec2 anchor, velocity;
  float accelerate = 0, turnAngle = 0;  // units a second squared, degrees a second
  Vec3 initScale{1, 1, 1}, scaleSpeed;
  Bounces bounces;
  double timeStart = 0;
};

class AbstractBulletController {
 public:
  int limit = 0;
  Vec2 localDirectionalForce;

  virtual ~AbstractBulletController() = default;
  int CountBulletActive() const { return static_cast<int>(bullets.size()); }
  bool IsFull() const { return CountBulletActive() >= limit; }
  void ShootBullet(JobBullet shot);  // a full controller gives the bullet back to its pool
  void Move();

  // Both give the bullets back to their pool, the last slot first, after `onRemoved` has seen each.
  using OnRemoved = std::function<void(BulletHellObjectBase&)>;
  void RemoveSpent(const OnRemoved& onRemoved) { Remove(false, onRemoved); }
  void RemoveAllBullets(const OnRemoved& onRemoved) { Remove(true, onRemoved); }

 protected:
  virtual Vec2 Place(JobBullet& shot, float age) const = 0;  // where the bullet is, once its anchor has moved
  virtual bool CheckIsRemoveBullet(const JobBullet& shot) const = 0;

 private:
  void Remove(bool all, const OnRemoved& onRemoved);

  std::vector<JobBullet> bullets;
};

class GeneralBulletsController : public AbstractBulletController {
 public:
  Orbit orbit;
  float autoReleaseTime = 5;

 private:
  Vec2 Place(JobBullet& shot, float age) const override { return shot.anchor + orbit.OffsetAt(age); }
  bool CheckIsRemoveBullet(const JobBullet& shot) const override;
};

// Its bullets have no age limit: they go when one of their counts of bounces is used up.
class BouncingBulletController : public AbstractBulletController {
 public:
  engine::Rect boundRect;
  float speedMulOnCollidedWall = 1;

  void SetBoundary(const engine::Rect& walls, float speedMul) {
    boundRect = walls, speedMulOnCollidedWall = speedMul;
  }

 private:
  Vec2 Place(JobBullet& shot, float age) const override;
  bool CheckIsRemoveBullet(const JobBullet& shot) const override;
};

}  // namespace game::bullet_hell
