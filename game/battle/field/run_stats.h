// The run's stat modifiers from skills, gear and talents. Without a run, callers keep their base values.
#pragma once

#include "engine/event/event.h"
#include "game/battle/field/damage.h"

namespace game {

class IRunStats {
 public:
  virtual ~IRunStats() = default;
  virtual float HealAmount(float amount) const = 0;
  virtual float HealPickupBonus() const { return 0; }  // points on top of what a pickup heals
  virtual float DamageToBoss(float damage) const { return damage; }
  virtual float ItemDropChance(float percent) const = 0;
  // The ship's base stats; 0: the ship keeps its own.
  virtual float InitHP() const = 0;
  virtual float Armor() const = 0;
  virtual float BaseDamage() const { return 0; }
  virtual float BoosterSuperDuration() const = 0;  // seconds on top of each super mode
  engine::Event<> shipChanged;                     // its health or armor changed
};
engine::Ref<IRunStats>& RunStats();  // set by the run

// What a hit of the player is worth against this target: bosses may take more.
float DamageAgainst(const SceneObject& target, float damage);

}  // namespace game
