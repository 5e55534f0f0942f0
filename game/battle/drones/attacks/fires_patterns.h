// An attack that fires drone bullets with the pattern shots below it. Each bullet gets the attack's present
// damage and size as it leaves; a change of stats also reaches those in flight.
#pragma once

#include "engine/object/pool.h"
#include "game/battle/bullets/patterns/fan_shots.h"
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/drones/body/attack_cycle.h"
#include "game/battle/drones/shots/drone_bullets.h"

namespace game::drones {

template <class Attack>
class FiresPatterns : public Attack {
 public:
  engine::TemplateRef bulletPrototype;  // of this attack alone

  void Created() override {
    for (ZedoBaseShot* shot : Shots()) {
      shot->bulletTemplate = bulletPrototype;
      shot->onGetBullet.Add(this, &FiresPatterns::Load);
    }
  }

 protected:
  virtual void Shoot() = 0;  // at each shot event
  virtual int Waves() const = 0;
  virtual float BulletScale() const = 0;
  virtual void Arm(SceneObject& bullet) = 0;
  virtual void OnBulletSpawned(SceneObject&) {}

  Routine FireWaves() { return this->ShootAtEvents({this, &FiresPatterns::Shoot}, Waves()); }
  // The whole of a plain attack.
  Routine AimAndFireWaves() {
    this->FaceTarget();
    co_await FireWaves();
    co_await engine::Seconds(this->delayAfterFinishedShoot);
  }
  void OnCanceledAttack() override {
    for (ZedoBaseShot* shot : Shots()) shot->CancelShot();
    Attack::OnCanceledAttack();
  }
  void OnChangedStats() override {
    for (SceneObject* bullet : engine::PoolOf(*bulletPrototype).All()) Arm(*bullet);
  }

 private:
  std::vector<ZedoBaseShot*> Shots() const { return this->object->template AllBelow<ZedoBaseShot>(); }
  void Load(ZedoBullet* bullet) {
    Arm(*bullet->object);
    bullet->object->SetScale(BulletScale());
    OnBulletSpawned(*bullet->object);
  }
};

// Aims a homing shot. Without a new target it keeps the last.
class HomingAim {
 public:
  void Fire(ZedoHomingShot& shot, SceneObject* seen, float speed, float angleSpeed);

 private:
  LifeRef<SceneObject> target;
};

// Three volleys at once. Those at the sides leave at an angle and bend further.
struct TripleVolley {
  int centerWays = 1, sideWays = 1;
  float speed = 1, angle = 0, accTurnPerSpeed = 0;

  void Fire(ZedoSpreadNwayShot& center, ZedoSpreadNwayShot& left, ZedoSpreadNwayShot& right) const;
};

}  // namespace game::drones
