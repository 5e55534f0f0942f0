// Backgrounds that are made of interface elements.
#pragma once

#include "engine/object/scene_object.h"

namespace game {

// An image whose picture scrolls along with the background. Its material is "scroll".
class UIBgScrollRepeat : public engine::Component {
 public:
  float speed = 1;
  engine::Vec2 direction;  // pictures in a tick, at speed 1

  void SetNewSpeed(float newVal, float transitionTime);
  engine::Routine ChangeSpeedInsideTime(float newSpeed, float duration, float transitionTime);

  void Update() override;

 private:
  engine::Vec2 offset;
};

// On a map's canvas: a second after its start it no longer follows the camera, but stays in the world.
class ConvertBGToWorldSpace : public engine::Component {
 public:
  void Start() override { After(1, &ConvertBGToWorldSpace::Convert); }

 private:
  void Convert();
};

}  // namespace game
