// What the ship collects in a stage. Whoever keeps the stage's earnings listens.
#pragma once

#include "engine/event/event.h"
#include "engine/object/scoped.h"
#include "game/data/currency/reward_item.h"

namespace game {

// Raised when the ship collects something, with its kind and amount.
inline engine::Event<RewardItem, int>& OnCollideResource() {
  static engine::Scoped<engine::Event<RewardItem, int>> collected(engine::Scope::App);
  return *collected;
}

// Loot on its way to the ship. It counts once: when the ship takes it, or wherever it is when the stage is
// won. Then it flies on for show.
class CountedLoot {
 public:
  virtual ~CountedLoot() = default;
  void Count() {
    if (!std::exchange(isCounted, true)) Gain();
  }

 protected:
  void BeginToCount() { isCounted = false; }  // each life anew
  virtual void Gain() = 0;

 private:
  bool isCounted = false;
};

}  // namespace game
