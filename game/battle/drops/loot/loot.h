// What the ship collects in a stage. Whoever keeps the stage's earnings listens.
#pragma once

#include "engine/event/event.h"
#include "engine/object/scoped.h"
#include "game/data/currency/reward_item.h"

namespace game {

// With the amount.
inline engine::Event<RewardItem, int>& OnCollideResource() {
  static engine::Scoped<engine::Event<RewardItem, int>> collected(engine::Scope::App);
  return *collected;
}

}  // namespace game
