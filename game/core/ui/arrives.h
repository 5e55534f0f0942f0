// A part of a screen that moves in when the screen opens.
//
//   "Arrives": { "from": [0, -380], "delay": 0.3 }
#pragma once

#include "engine/ui/frame.h"

namespace game {

class Arrives : public engine::Component {
 public:
  engine::Vec2 from;  // interface units from its place
  float zoom = 1;     // initial zoom
  float delay = 0, seconds = 0.5f;

  void Enabled() override;

 private:
  std::optional<engine::Vec2> place;
};

}  // namespace game
