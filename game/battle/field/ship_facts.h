// The ship's interface for the rest of the battle. The player room implements it; there is none outside a
// battle.
#pragma once

#include <optional>

#include "engine/event/event.h"
#include "game/battle/field/damage.h"

namespace game {

class IShip {
 public:
  virtual ~IShip() = default;
  virtual SceneObject& Object() = 0;
  virtual Vec2 Velocity() const = 0;  // units it moved in the last step
  virtual bool IsDead() const = 0;
  // Whether the battle is won, if the game ended now: not while the ship is dead, and from the last boss's
  // death on, while it explodes. Otherwise nothing is decided.
  virtual std::optional<bool> Outcome() const { return IsDead() ? std::optional(false) : std::nullopt; }
  virtual bool TakesDamage() const = 0;  // false under its shield, and once the battle is won
  virtual void TakeHit(float damage) = 0;
  virtual void TakeHitInCollision(float damage) = 0;  // a mini-boss or trap hit it, with a blast
  virtual void EnableShield(float seconds) = 0;
  virtual void SetIceAdverseEffect(float duration) = 0;
  // Calls `onTrigger` every so many seconds while the poison lasts.
  virtual void SetPoisonAdverseEffect(float duration, float triggerTime, Callback<> onTrigger) = 0;
};

// Set by the ship when it is created. Null without a ship; using it then throws.
engine::Ref<IShip>& Ship();
// Where to aim: the ship's place, or below the middle of the screen while there is none.
Vec3 ShipPosition();

// Deals collision damage from a body or a hazard to the ship, and raises ShipRammed for the combat hub.
void RamShip(float damage);
engine::Event<>& ShipRammed();

}  // namespace game
