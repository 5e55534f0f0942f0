/*
 * Keeps two separate holds in battle scope, so stopping the ship does not stop the clock.
 */
#include "game/battle/field/holds.h"

#include "engine/object/scoped.h"

namespace game {

engine::Block& DisableMove() {
  static engine::Scoped<engine::Block> block(engine::Scope::Battle);
  return *block;
}

engine::Block& ControlTime() {
  static engine::Scoped<engine::Block> block(engine::Scope::Battle);
  return *block;
}

}  // namespace game
