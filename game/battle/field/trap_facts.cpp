/*
 * Keeps the one event for burst meteorites, in app scope.
 */
#include "game/battle/field/trap_facts.h"

#include "engine/object/scoped.h"

namespace game {

engine::Event<>& MeteoriteBurst() {
  static engine::Scoped<engine::Event<>> burst(engine::Scope::App);
  return *burst;
}

}  // namespace game
