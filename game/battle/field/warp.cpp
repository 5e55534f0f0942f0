/*
 * Keeps the two events that frame a warp, both in battle scope and created on first use.
 */
#include "game/battle/field/warp.h"

#include "engine/object/scoped.h"

namespace game {

engine::Event<Warp>& WarpBegan() {
  static engine::Scoped<engine::Event<Warp>> event(engine::Scope::Battle);
  return *event;
}
engine::Event<>& WarpEnded() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::Battle);
  return *event;
}

}  // namespace game
