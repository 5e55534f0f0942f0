/*
 * Keeps one drop handler in battle scope, null until somebody sets it.
 */
#include "game/battle/field/drops.h"

#include "engine/object/scoped.h"

namespace game {

engine::Ref<IDropBonus>& DropBonus() {
  static engine::Scoped<engine::Ref<IDropBonus>> drops(engine::Scope::Battle);
  return *drops;
}

}  // namespace game
