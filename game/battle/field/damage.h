// The damage interfaces of a battle. Any component may implement them; a collider's object is asked for it
// with object.Get<ITakeDamage>().
#pragma once

#include "engine/object/component.h"
#include "game/battle/field/burst.h"

namespace game {

using engine::Callback;
using engine::Component;
using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

// Marks what deals damage: bullets, skills, drones.
class IDamageSourceInfo {
 public:
  virtual ~IDamageSourceInfo() = default;
};

// Pass as a hit's critical chance to rule out a critical hit, whatever the modifiers.
inline constexpr float kNeverCritical = -99999;

// Enemies and everything else that the player's side can hurt. All calls return the damage taken.
class ITakeDamage {
 public:
  virtual ~ITakeDamage() = default;
  // A hit at the target's own position, with a base critical chance of 0.
  virtual float TakedDamage(float damage) = 0;
  // Straight off its health: never critical, and no number is shown.
  virtual float TakedDamageOnEntity(float damage) { return TakedDamage(damage); }
  virtual bool IsBlockDamage() const = 0;
  // A hit at a place, with a chance (0 to 1) to be critical. `onTargetKilled` is called with the object if
  // the hit kills it.
  virtual float TakedDamage(float damage, Vec3 worldPositionHit, float critRatio = 0,
                            const Callback<SceneObject*>& onTargetKilled = {},
                            const IDamageSourceInfo* damageSource = nullptr) = 0;
  virtual void ApplyForce(Vec2 force, float forceDuration) = 0;  // knockback
};

// A player's bullet as its target sees it. Colliders tagged "bull" carry one; the target reads it when they
// meet.
class IBulletInfo : public IDamageSourceInfo {
 public:
  virtual float GetDamage() const = 0;                 // of one hit
  virtual float GetCritRatio() const = 0;              // 0.03 is 3 %
  virtual void OnInteractive(Vec3) {}                  // called with the position of a hit
  virtual void OnKill(Vec3) {}                         // called if the hit killed
  virtual void OnInteractiveWithEntity(Component&) {}  // called with the enemy that was hit
};

// What hurts the ship when it touches it: colliders tagged "Ebull" carry one, on their object or below it.
class IGetDamage {
 public:
  Burst burst;  // that a bullet belongs to
  virtual ~IGetDamage() = default;
  virtual int GetDamage() = 0;
};
// Enemy bullets and shots whose damage is set by whoever fires them.
class ISetDamage {
 public:
  virtual ~ISetDamage() = default;
  virtual void SetDamage(int damage) = 0;
};

class ITakedElementalEffect {
 public:
  virtual ~ITakedElementalEffect() = default;
  virtual void ApplyFreeze(float duration) = 0;
  virtual void ApplyBurn(float damage, float duration, float interval) = 0;
};

class IAffectedByBoosterBomb {
 public:
  virtual ~IAffectedByBoosterBomb() = default;
  virtual void OnBoosterBombExplodeHit() = 0;
};

// Can be aimed at without being an enemy: meteorites, hives.
class IObjectCanAttack {
 public:
  virtual ~IObjectCanAttack() = default;
  virtual SceneObject* GetObjectTarget() = 0;  // nullptr while it can't be targeted
};

}  // namespace game
