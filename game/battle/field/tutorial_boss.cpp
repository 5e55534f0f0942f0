/*
 * Keeps the event between boss and tutorial, in app scope.
 */
#include "game/battle/field/tutorial_boss.h"

#include "engine/object/scoped.h"

namespace game {

engine::Event<>& TutorialBossBeaten() {
  static engine::Scoped<engine::Event<>> beaten(engine::Scope::App);
  return *beaten;
}

}  // namespace game
