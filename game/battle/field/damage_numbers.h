// Floating damage numbers. The HUD implements this; DamageNumbers() may be null.
#pragma once

#include "game/battle/field/damage.h"

namespace game {

class IDamageNumbers {
 public:
  virtual ~IDamageNumbers() = default;
  virtual void SpawnTextDamage(int damage, Vec3 at, bool isCrit = false) = 0;
  void SpawnCritTextDamage(int damage, Vec3 at) { SpawnTextDamage(damage, at, true); }
  virtual void SpawnTextDamageShip(int damage, Vec3 at) = 0;  // taken by the ship
  virtual void SpawnCustomText(const std::string& text, engine::Color color, Vec3 at) = 0;
};

engine::Ref<IDamageNumbers>& DamageNumbers();  // set by whoever shows them

}  // namespace game
