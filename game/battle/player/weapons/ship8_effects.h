// What ship 8 shows of its seeking slash and its super mode.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/particles/effect.h"
#include "engine/tween/tween.h"

namespace game {

// The seeking slash, and the faint circle that shows its reach.
class SlashFindingShip8Config : public engine::Component {
 public:
  static constexpr float kCircleScale = 2.75f;  // at size 1

  std::vector<engine::Ref<engine::Effect>> vfxs;  // the first one fills the circle
  engine::Ref<engine::Sprite> circle;
  float showCircleDelay = 0;

  void SetSize(float size);
  float GetCircleSize() const { return circle->object->Scale().x; }
  void Play();
  void ShowCircle();
  void HideCircle();
  void SetCircle(bool hide) {
    if (hidden != hide) hide ? HideCircle() : ShowCircle();
  }

  void Disabled() override;

 private:
  void FadeCircle(float to, float seconds, float delay);

  bool hidden = true;
  engine::RunningTween fade;
};

class SuperVFXShip8Config : public engine::Component {
 public:
  engine::Ref<engine::Effect> magicCircleVFX;
  std::vector<engine::Ref<engine::Effect>> particleSystems;

  void SetTime(float seconds);
  void Play();
};

}  // namespace game
