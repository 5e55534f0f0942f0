// What becomes of a hit on an enemy: the run's luck may make it critical, and its number floats up.
#pragma once

#include "game/battle/field/damage_numbers.h"

namespace game {

// What the run's skills and gear do to the player's hits. Without a run hits stay as they are.
class IHitModifiers {
 public:
  virtual ~IHitModifiers() = default;
  virtual float CritRateModifier(float critRate) const = 0;  // 0 to 1
  virtual float CritDamageModifier(float damage) const = 0;  // of a critical hit
  virtual float ShieldBreakChance() const { return 0; }      // that a bullet breaks an enemy's shield at once
};
engine::Ref<IHitModifiers>& HitModifiers();  // set by the run

namespace TakeDamageUtility {
// The final damage, never below 0. A critical hit is worth at least half as much again.
float ApplyCritAndShowDamageText(float damage, float critRate, Vec3 position);
}  // namespace TakeDamageUtility

}  // namespace game
