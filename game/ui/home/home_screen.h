// The home screen: the ship in flight, and the way into battle.
#pragma once

#include "engine/ui/frame.h"
#include "game/core/singletons.h"

namespace game {

class NewHomeController : public Singleton<NewHomeController> {
 public:
  void Start() override;

  void ClickPlaySingle();
  void ClickSettings();
};

// A ship that flies towards whoever looks at the screen: it drifts, leans into its turns, and leaves for
// good.
class HomeShip : public engine::Component {
 public:
  float sway = 0.5f, rise = 0.16f;  // world units
  void Enabled() override;
  void Update() override;
  engine::Routine FlyOff();

 private:
  engine::Vec3 rest;
  float time = 0, share = 0;
  bool isOff = false;
};

}  // namespace game
