// An image of the interface whose picture scrolls along with the background. Its material is "scroll".
#pragma once

#include "engine/object/scene_object.h"

namespace game {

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

}  // namespace game
