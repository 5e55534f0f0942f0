// Critical hits and damage numbers for hits on enemies.
#pragma once

#include "game/battle/field/damage_numbers.h"

namespace game {

class IEnemy;

// Modifiers that a run, a piece of equipment or a drone applies to the player's hits.
class IHitModifiers {
 public:
  virtual ~IHitModifiers() = default;
  virtual float CritRateModifier(float critRate) const { return critRate; }  // 0 to 1
  virtual float CritDamageModifier(float damage) const { return damage; }    // of a critical hit
  virtual float ShieldBreakChance() const { return 0; }  // that a bullet breaks an enemy's shield at once
  virtual bool KillsAtOnce(const IEnemy&) const { return false; }  // an enemy with so little health left
};

// All registered modifiers, chained: each gets the previous one's result. Shield-break chances add up.
//
//   HitModifiers().Add(this);      until it is removed or destroyed
class HitModifierList {
 public:
  void Add(engine::Ref<IHitModifiers> holder);
  void Remove(const IHitModifiers* holder);

  float CritRate(float critRate) const;
  float CritDamage(float damage) const;  // at least 1.5 times the damage
  float ShieldBreakChance() const;
  bool KillsAtOnce(const IEnemy& enemy) const;

 private:
  std::vector<engine::Ref<IHitModifiers>> holders;
};
HitModifierList& HitModifiers();

namespace TakeDamageUtility {
// Only in a run do targets roll for critical hits and show damage numbers. Elsewhere weapons may.
bool DoTargetsRoll();
// The damage of a ship's bullet. Where targets don't roll, the bullet does, but only if the equipment adds
// to its critical hits.
float RollWhenArmed(float damage);
// The final damage, never below 0.
float ApplyCritAndShowDamageText(float damage, float critRate, Vec3 position);
}  // namespace TakeDamageUtility

}  // namespace game
