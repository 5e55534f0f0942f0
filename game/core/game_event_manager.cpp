/*
 * Keeps the one set of listener maps that all callers share.
 */
#include "game/core/game_event_manager.h"

namespace game {

GameEventManager::Maps& GameEventManager::Events() {
  static engine::Scoped<Maps> maps(engine::Scope::App);
  return *maps;
}

}  // namespace game
