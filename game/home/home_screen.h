// The home screen: the ship in flight, and the way into battle.
#pragma once

#include "engine/particles/effect.h"
#include "engine/ui/frame.h"
#include "game/core/singletons.h"

namespace game {

class HomeShip;

class NewHomeController : public Singleton<NewHomeController> {
 public:
  engine::Ref<engine::SceneObject> screen;  // what leaves with the ship

  void Start() override;
  void ClickPlaySingle() { Run(Play()); }
  void ClickSettings();

 private:
  engine::Routine Play();
};

// A ship that flies towards whoever looks at the screen: it drifts and leans into its turns.
class HomeShip : public engine::Component {
 public:
  float sway = 0.5f, rise = 0.16f;  // world units
  void Enabled() override;
  void Update() override;
  void FlyOff(float seconds);

 private:
  static constexpr float kFarBelow = -8, kFarAbove = 14;
  engine::Vec3 rest;
  float time = 0, away = kFarBelow;
};

}  // namespace game
