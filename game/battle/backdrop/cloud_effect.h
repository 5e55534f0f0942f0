// Clouds over the battlefield that part around the ship and blow away when it has arrived.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/object/template.h"
#include "engine/tween/tween.h"
#include "game/core/singletons.h"

namespace game {

class CloudEffect : public Singleton<CloudEffect> {
 public:
  float timeHide = 1;          // seconds until the clouds are off the screen
  engine::TemplateRef expEff;  // rides on the ship
  std::vector<engine::Ref<engine::Drawer>> rends;

  void Hide();

  void Created() override;
  void Enabled() override { engine::TweensOf(*this).End(); }
  void Disabled() override { hideRange = kGone; }
  void LateUpdate() override;

 private:
  engine::Routine BlowAway();
  static constexpr float kGone = 60;
  float hideRange = 0.3f;  // of the clear space around the ship; 4 are the screen's width
};

}  // namespace game
