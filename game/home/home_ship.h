// A ship that flies towards whoever looks at the screen: it drifts and leans into its turns.
#pragma once

#include "engine/object/component.h"

namespace game {

class HomeShip : public engine::Component {
 public:
  float sway = 0.5f, rise = 0.16f;  // world units
  void Enabled() override;
  void Update() override;

 private:
  static constexpr float kFarBelow = -8;
  engine::Vec3 rest;
  float time = 0, away = kFarBelow;
};

}  // namespace game
