// What elements leave on the battlefield to hurt the ship.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/object/template.h"
#include "engine/time/routine.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game {

using engine::LifeRef;
using engine::Ref;

// A bomb that flies in a high arc and bursts into a burning area; earlier if it meets the ship.
class ElementFireBullet : public Component, public IAffectedByBoosterBomb {
 public:
  engine::TemplateRef area;
  float fireEXPTime = 3;     // seconds that it burns
  engine::Event<> stopNoti;  // raised as it bursts

  void Throw(Vec3 target, float seconds, float damage, const engine::TemplateRef& marker);
  void Explosion();
  void OnBoosterBombExplodeHit() override { object->SetActive(false); }
  void Touched(const engine::Contact& contact) override;
  void Disabled() override;

 private:
  engine::Routine Mark(Vec3 target, float after, engine::TemplateRef marker);
  float dmg = 0;
  LifeRef<SceneObject> mark;
};

// An area that hurts the ship again and again while it stands in it.
class HazardArea : public Component {
 public:
  float timeTakeDmgCD = 0.5f;  // seconds between two hits
  SoundFxToPlay sfx;

  void Setup(float damage, float seconds);
  void Touched(const engine::Contact& contact) override { Hurt(contact); }
  void Touching(const engine::Contact& contact) override { Hurt(contact); }

 protected:
  virtual void HurtShip() = 0;
  float dmg = 0;

 private:
  void Hurt(const engine::Contact& contact);
  engine::Routine Lie(float seconds);
  double nextHurt = 0;
  bool burns = false;
};
class KtFireArea : public HazardArea {
 protected:
  void HurtShip() override;
};
class KtPoisonArea : public HazardArea {  // the poison goes on for a while after the ship has left
 public:
  float timeResetEffect = 0.2f;
  KtPoisonArea() { timeTakeDmgCD = 0.2f; }

 protected:
  void HurtShip() override;
};

// Circles around an ice enemy, and goes for the ship when that is killed.
class SplitIceObject : public Component, public IAffectedByBoosterBomb {
 public:
  Ref<engine::Sprite> sR;
  Ref<SceneObject> trailObj;
  Vec2 flickerRange{0.45f, 1};  // of its opacity, which changes by so much a second:
  float flickerSpeed = 0.8f;
  float timelife = 3;
  engine::TemplateRef frost;
  SoundFxToPlay impactSFX;

  void Setup(float newMoveSpeed, float newRotateSpeed, float damage);
  void StartFly();
  void OnBoosterBombExplodeHit() override { object->SetActive(false); }
  void Enabled() override;
  void Update() override;
  void Touched(const engine::Contact& contact) override;

 private:
  float moveSpeed = 0, rotateSpeed = 1, dmg = 0, age = 0;
  bool flies = false;
};

// Circles around a poisonous enemy. When that is killed it falls, or goes for the ship, and leaves a puddle.
class PoisonOrb : public Component, public IAffectedByBoosterBomb {
 public:
  engine::TemplateRef area;
  Ref<SceneObject> effGO;

  void Setup(float damage, float time, float dropMoveSpeed, float dropRotateSpeed);
  void Drop();
  void Explosion();
  void OnBoosterBombExplodeHit() override { object->SetActive(false); }
  void Enabled() override;
  void Update() override;
  void Touched(const engine::Contact& contact) override;

 private:
  float dmg = 0, timelifePoisonArea = 0, moveSpeed = 0, rotateSpeed = 0, age = 0;
  bool dropped = false, flies = false;
  Vec3 target;
};

}  // namespace game
