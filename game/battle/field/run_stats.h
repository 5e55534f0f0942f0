// What the run's skills, gear and talents make of numbers that others begin with. Without a run they stay as
// they are.
#pragma once

#include "engine/event/event.h"
#include "game/battle/field/damage.h"

namespace game {

class IRunStats {
 public:
  virtual ~IRunStats() = default;
  virtual float HealAmount(float amount) const = 0;
  virtual float ItemDropChance(float percent) const = 0;
  // Of the ship. 0: its own.
  virtual float InitHP() const = 0;
  virtual float Armor() const = 0;
  virtual float BaseDamage() const { return 0; }
  virtual float BoosterSuperDuration() const = 0;  // seconds on top of each super mode
  engine::Event<> shipChanged;                     // its health or armour is another one
};
engine::Ref<IRunStats>& RunStats();  // set by the run

}  // namespace game
