// What special enemies leave in the air: falling eggs, swelling bombs, acid, and the look of a beam.
#pragma once

#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/bullets/plain/steered_bullets.h"
#include "game/battle/bullets/shots/explosive_bullet.h"

namespace game {

class IEnemyExplodeAttack {
 public:
  virtual ~IEnemyExplodeAttack() = default;
  virtual void Explode() = 0;
};

// Beside a pattern bullet: explodes somewhere in the lower half of the view, or at whatever it touches.
class Egg : public Component, public IEnemyExplodeAttack {
 public:
  engine::TemplateRef explosion;
  Ref<SceneObject> rorateTarget;
  float rotateSpeed = 50;                 // degrees a tick
  Ref<ZedoBaseShot> shotHard, shotCrazy;  // from these difficulties on

  void Explode() override;

  void Enabled() override;
  void Update() override;
  void Touched(const Contact&) override { Run(Burst()); }

 private:
  engine::Routine Burst();
  bool allow = false;
  float posYToExplode = 0;
};

// Warns of an explosive bullet's burst: it swells in its last 1.5 seconds, and then its haze trembles.
class ExplodeBullet : public BrinBullet {
 public:
  Ref<engine::Drawer> renderer;  // with the material "distort"
  float fishEyeUvAmount = 0.3f;

  void Enabled() override;
  void Disabled() override;

 protected:
  engine::Routine Delay() override;

 private:
  void SetShake(bool on);
};

// Poisons the ship: a third of its bullet's damage each second, for three seconds.
class AxitBullet : public Component {
 public:
  void Touched(const Contact& contact) override;
};

// A puddle that jumps into place, and is dangerous only from then on.
class AxitMovingPool : public Component {
 public:
  Ref<SceneObject> trailParticle, mainParticle;
  Ref<engine::Collider> collider;

  void DoJumpMoveTo(Vec3 des, float time);
  void Enabled() override { SetLanded(false); }

 private:
  void SetLanded(bool landed);
};

// A puddle that hurts the ship ten times a second, by a tenth of its damage.
class AxitPool : public Component {
 public:
  float radius = 1;  // its scale; it reaches half as far
  int dmg = 10;
  float timeOut = 3;

  void Created() override { object->SetScale(radius); }
  void Enabled() override;

 private:
  void Check();
  void Dry() { object->SetActive(false); }
};

// The look of a beam: a line along its upper side whose picture runs, or a sprite that blinks red.
class Laser : public Component {
 public:
  static constexpr float kLength = 15;

  void SetEndLaserPoint(Vec3 to);  // until the next update
  void SetScroll(float picturesASecond);

  void Created() override;
  void Enabled() override;
  void Update() override { SetEndLaserPoint(object->WorldPosition() + object->Up() * kLength); }
  void Disabled() override;

 private:
  Ref<engine::Line> line;
  Ref<engine::Sprite> sprite;
};

}  // namespace game
