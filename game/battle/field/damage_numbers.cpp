/*
 * Keeps one reference for each battle to whoever shows the damage numbers.
 */
#include "game/battle/field/damage_numbers.h"

#include "engine/object/scoped.h"

namespace game {

engine::Ref<IDamageNumbers>& DamageNumbers() {
  static engine::Scoped<engine::Ref<IDamageNumbers>> numbers(engine::Scope::Battle);
  return *numbers;
}

}  // namespace game
