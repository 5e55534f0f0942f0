// How the battle of two players learns of its waves.
#pragma once

#include "engine/event/event.h"
#include "engine/object/scoped.h"

namespace game {

// Raised as a wave of a PvP battle starts, with its index from 0.
inline engine::Event<int>& OnNextWaveEvent() {
  static engine::Scoped<engine::Event<int>> started(engine::Scope::App);
  return *started;
}

}  // namespace game
