// Shooters fire volleys of job bullets. Each volley is a thread with its own copy of the settings, so that
// many may be in flight while the settings change.
//
//   shooter->shootConfig.numWays = 5;
//   shooter->damage = Damage();
//   shooter->StartShoot({}, {this, [this](const ShootThread& volley) { total += volley.countTotalDamage; }});
#pragma once

#include "game/battle/bullets/jobs/shoot_configs.h"
#include "game/core/util/effects.h"
#include "game/fx/sound_fx.h"

namespace game::bullet_hell {

// What a bullet does to whom it hits.
struct HitRule {
  float damage = 5, critRatio = 0;
  float pushForce = 1, pushDuration = 0.1f;
  float damageMulEachHit = 1;  // a bullet is spent once its damage is below 1
  int maxCountHitAllows = 1;   // below 1: no limit
  engine::TemplateRef vfxBulletHitTemplate;
};

struct ShootThread {
  using Report = engine::Callback<const ShootThread&>;

  std::unique_ptr<const ShootConfig> config;
  std::unique_ptr<AbstractBulletController> controller;
  HitRule rule;
  float countTotalDamage = 0;
  int countTotalHits = 0, countTotalKills = 0;
  bool isShooting = true;
  engine::RunningRoutine routine;
  Report onFinishedShooting, onAllBulletDisappeared;
};

class JobShooter : public Component, public HitRule {
 public:
  engine::Ref<Effect> vfxMuzzle;
  SoundFxToPlay sfxShoot;
  bool isPrePoolBulletOnStart = false;

  void SetUp();
  // Each callback is called once, also after a cancel.
  void StartShoot(ShootThread::Report onFinishedShooting = {},
                  ShootThread::Report onAllBulletDisappeared = {});
  void CancelAllShoot();
  void CancelShoot(const ShootThread& volley);  // `volley` as a callback has received it
  int Volleys() const { return static_cast<int>(threads.size()); }

  void Update() override;
  void LateUpdate() override;
  void Disabled() override;  // cancels: nobody would move its bullets

 protected:
  virtual const ShootConfig& Config() const = 0;
  virtual HitRule Rule() const { return *this; }
  // Arms a bullet that was just taken from its pool.
  virtual void OnPrepareShootBullet(const ShootThread& thread, BulletHellObjectBase& bullet);
  // Whether the bullet is spent. Unless overridden it hurts enemies.
  virtual bool HandleOnBulletCollided(ShootThread& thread, BulletHellObjectBase& bullet, SceneObject& other);
  virtual void OnBulletRemoved(const ShootThread&, BulletHellObjectBase&) {}
  static void ShowHit(const HitRule& rule, Vec3 at, float angle);

 private:
  using Thread = std::shared_ptr<ShootThread>;

  engine::Routine Shoot(Thread thread);
  float AimAngle(const ShootConfig& config) const;
  void Fire(const Thread& thread, JobBullet shot);
  static void FinishShooting(ShootThread& thread);
  void ReleaseIfDone(const Thread& thread);

  std::vector<Thread> threads;
};

class GeneralShooterPlayer : public JobShooter {
 public:
  GeneralShootConfig shootConfig;

 private:
  const ShootConfig& Config() const override { return shootConfig; }
};

// Without a limit of hits its bullets are spent at the first. Each shows its hit effect where it ends.
class BouncingShooterPlayer : public JobShooter {
 public:
  BouncingShootConfig shootConfig;
  BouncingShooterPlayer() { maxCountHitAllows = -1; }

 private:
  const ShootConfig& Config() const override { return shootConfig; }
  HitRule Rule() const override;
  void OnBulletRemoved(const ShootThread& thread, BulletHellObjectBase& bullet) override;
};

class GeneralShooterEnemy : public JobShooter {
 public:
  GeneralShootConfig shootConfig;
  bool isRotateVfxHit = false;

 private:
  const ShootConfig& Config() const override { return shootConfig; }
  bool HandleOnBulletCollided(ShootThread& thread, BulletHellObjectBase& bullet, SceneObject& other) override;
};

}  // namespace game::bullet_hell
