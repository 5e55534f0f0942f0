// Parts of a screen that move in when it opens, and out when it is left.
//
//   "Arrives": { "from": [0, -380], "delay": 0.3 }
//
//   Arrives::SendAway(*screen);      all below it; they are gone after Arrives::kAway seconds
#pragma once

#include "engine/ui/frame.h"

namespace game {

class Arrives : public engine::Component {
 public:
  static constexpr float kAway = 0.3f;

  engine::Vec2 from;  // interface units from its place
  float zoom = 1;     // initial zoom
  float delay = 0, seconds = 0.5f;

  void Enabled() override;
  void Leave();
  static void SendAway(engine::SceneObject& screen);

 private:
  std::optional<engine::Vec2> place;
};

}  // namespace game
