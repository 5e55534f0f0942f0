// The bullets that gun barrels fire: straight ones, weaving ones, and fans of fragments.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"

namespace game {

// What a weapon wants to hear of its bullets.
struct BulletCallbacks {
  Callback<Vec3> onInteractiveAction = {}, onKillAction = {};
  Callback<Component*> onInteractiveWithEntityAction = {};
};

// Everything that one bullet is armed with.
struct BulletShot {
  float damage = 0;
  int angle = 0;  // degrees: 0 is up, positive to the left
  float speed = 0, scale = 1, lifetime = 4;
  Vec3 position = {};
  BulletCallbacks callbacks = {};
  SceneObject* target = nullptr;
};

// Flies straight until its time or its contacts are used up.
class BulletShipNEW : public Component, public IBulletInfo {
 public:
  bool hitEff = true;  // shows the shared hit effect
  int collNumber = 1;  // contacts until it is spent
  float critRatio = 0.05f;
  int groupID = 0;  // of its damage numbers

  // Takes one from the template's pool and arms it.
  static BulletShipNEW& Launch(const engine::TemplateRef& bullet, const BulletShot& shot);
  virtual void Setup(const BulletShot& shot);
  // The weave of a weaving bullet; others ignore it.
  virtual void SetConfig(float /*range*/) {}
  virtual void SetConfig(float /*range*/, float /*speedFactor*/) {}
  virtual void SetConfig(float /*range*/, float /*speedFactor*/, float /*scale*/) {}
  virtual void SetConfig(float, float, float, float) {}  // no kind has a fourth value
  bool IsForceShowTextDamageGroup() const { return false; }
  int GetTextDamageGroup() const { return groupID; }

  float GetDamage() const override { return damage; }
  float GetCritRatio() const override { return critRatio; }
  void OnInteractive(Vec3 at) override;
  void OnKill(Vec3 at) override { callbacks.onKillAction(at); }
  void OnInteractiveWithEntity(Component& enemy) override { callbacks.onInteractiveWithEntityAction(&enemy); }

  void Update() override;
  void Touched(const engine::Contact& contact) override;

 protected:
  virtual void BulletMovement(float seconds) { Advance(speed * seconds); }
  void Advance(float distance) {
    object->SetWorldPosition(object->WorldPosition() + object->Up() * distance);
  }

  float speed = 0, startAngle = 0;
  engine::LifeRef<SceneObject> target;

 private:
  float damage = 0, timelife = 0;
  int collCounter = 0;
  bool struck = false;  // the object of the present contact took the hit
  BulletCallbacks callbacks;
};

// Weaves from side to side for a while, then straightens; it starts fast, slows down and gathers speed again.
class BulletTEShipNEW : public BulletShipNEW {
 public:
  float rangeSinVal = 30;       // amplitude, degrees
  float rotateAngleSpeed = 10;  // frequency, radians a second
  float lertSpeed = 10;         // how fast its angle follows the weave
  float timeRotate = 1;         // seconds of weaving
  float startSpeed = 1;         // speed factor at first; it falls to 1
  float decreaseSpeed = 1;      // in 1 / this seconds
  float accelerationVal = 0;

  void Setup(const BulletShot& shot) override;
  void SetConfig(float range) override;
  void SetConfig(float range, float speedFactor) override;
  void SetConfig(float range, float speedFactor, float scale) override;

 protected:
  void BulletMovement(float seconds) override;

 private:
  float valTime = 0, rangeSinRuntime = 0, angleCurrent = 0, sinDelta = 0, speedMutiply = 1;
};

// A bullet without callbacks or lifetime, which stands still until it is armed.
class BulletShip : public Component {
 public:
  bool hitEff = true;
  float dmgMult = 3.5f, damage = 10, critRatio = 0.05f;
  int collNumber = 1;

  void Setup(float damage, int angle, float speed, Vec3 position);
  float GetDamage() const { return damage * dmgMult; }
  float GetCritRatio() const { return critRatio; }

  void Enabled() override { collCounter = collNumber; }
  void Update() override;
  void Touched(const engine::Contact& contact) override;

 private:
  int collCounter = 0;
  float speed = 0;
};

// A half circle of fragments, opening upwards.
struct ShipBulletExplosion {
  engine::TemplateRef bulletRef;
  int prePoolNumber = 0;
  float speed = 10, scale = 1, bulletTimelife = 4;
  float offsetPosRange = 0;  // from the center to where a fragment appears

  void Init() const;
  void Setup(float damage, Vec3 spawnPos, int bulletNumber, Callback<Vec3> onInteractiveAction = {});
  void Fire(SceneObject* target = nullptr) const;

 private:
  float damage = 0;
  Vec3 spawnPos;
  int bulletNumber = 1;
  Callback<Vec3> onInteractiveAction;
};

// Wipes out the enemy bullets that it touches.
class ShipShieldExplosion : public Component {
 public:
  void Touched(const engine::Contact& contact) override;
};

}  // namespace game
