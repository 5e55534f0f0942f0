// What becomes of a hit on an enemy: luck may make it critical, and its number floats up.
#pragma once

#include "game/battle/field/damage_numbers.h"

namespace game {

// What a run, a piece of equipment or a drone does to the player's hits.
class IHitModifiers {
 public:
  virtual ~IHitModifiers() = default;
  virtual float CritRateModifier(float critRate) const { return critRate; }  // 0 to 1
  virtual float CritDamageModifier(float damage) const { return damage; }    // of a critical hit
  virtual float ShieldBreakChance() const { return 0; }  // that a bullet breaks an enemy's shield at once
};

// All holders together: each one changes what the one before it gave, and their chances add up.
//
//   HitModifiers().Add(this);      until it is removed or destroyed
class HitModifierList {
 public:
  void Add(engine::Ref<IHitModifiers> holder);
  void Remove(const IHitModifiers* holder);
  bool Empty() const;

  float CritRate(float critRate) const;
  float CritDamage(float damage) const;
  float ShieldBreakChance() const;

 private:
  std::vector<engine::Ref<IHitModifiers>> holders;
};
HitModifierList& HitModifiers();

namespace TakeDamageUtility {
// The final damage, never below 0. A critical hit is worth at least half as much again. Without any holder of
// modifiers a hit stays as it is and shows no number.
float ApplyCritAndShowDamageText(float damage, float critRate, Vec3 position);
}  // namespace TakeDamageUtility

}  // namespace game
