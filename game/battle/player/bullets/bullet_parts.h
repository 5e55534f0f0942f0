// Small behaviors for bullets that data puts together.
#pragma once

#include "engine/math/curve.h"
#include "game/battle/field/damage.h"

namespace game {

// Flies straight for its time, then is gone.
class StraightBullet : public Component {
 public:
  float damage = 1, lifeTime = 1;
  float Damage() const { return damage; }

  void Shoot(Vec2 startPosition, Vec2 initVelocity);
  void TriggerDestruction() { object->SetActive(false); }
  void Step() override;

 private:
  Vec2 velocity;
};

// Pulses, and swells and shrinks over its life.
class BulletAnimationScale : public Component {
 public:
  engine::Curve scaleCurve = 1;  // over one cycle
  float cycleDuration = 1;
  engine::Curve scaleOverLifeTime = 1;  // over 0 to 1
  float existTime = 5;

  void Enabled() override;
  void Update() override;

 private:
  double timeEnabled = 0;
};

// Holds several bullets, and goes back to its pool when the last of them is off.
class BulletAutoRelease : public Component {
 public:
  bool bull = true;  // off: not pooled, but destroyed once nothing is below it
  std::vector<engine::Ref<SceneObject>> coreObjects;  // none: all below it

  void Enabled() override;
  void Update() override;
};

}  // namespace game
