// Coins on their way to the counter.
#pragma once

#include "engine/object/component.h"

namespace game {

// Glides to a place and is gone there.
class MoveLerp : public engine::Component {
 public:
  float t = 0.35f;  // how much of the way it takes in a tick
  bool flies = false;
  void LateUpdate() override;
  void Disabled() override { flies = false; }
};

class ItemCoinGameplay : public engine::Component {
 public:
  float delayLerp = 0.5f;  // seconds before it flies to the counter
  void Enabled() override { Run(Fly()); }

 private:
  engine::Routine Fly();
};

}  // namespace game
