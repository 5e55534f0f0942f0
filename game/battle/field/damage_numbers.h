// Numbers over what was hit. The HUD answers; without one nothing is shown.
#pragma once

#include "game/battle/field/damage.h"

namespace game {

class IDamageNumbers {
 public:
  virtual ~IDamageNumbers() = default;
  virtual void SpawnTextDamage(int damage, Vec3 at, bool isCrit) = 0;
  virtual void SpawnTextDamageShip(int damage, Vec3 at) = 0;  // taken by the ship
  virtual void SpawnCustomText(const std::string& text, engine::Color color, Vec3 at) = 0;
};

engine::Ref<IDamageNumbers>& DamageNumbers();

inline void SpawnTextDamage(int damage, Vec3 at, bool isCrit = false) {
  if (DamageNumbers()) DamageNumbers()->SpawnTextDamage(damage, at, isCrit);
}
inline void SpawnTextDamageShip(int damage, Vec3 at) {
  if (DamageNumbers()) DamageNumbers()->SpawnTextDamageShip(damage, at);
}
inline void SpawnCustomText(const std::string& text, engine::Color color, Vec3 at) {
  if (DamageNumbers()) DamageNumbers()->SpawnCustomText(text, color, at);
}

}  // namespace game
