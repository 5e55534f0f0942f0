// Turns vertical drags into a camera's travel in depth, with a fling and a soft spring at both ends.
#pragma once

#include "engine/event/token.h"
#include "engine/tween/tween.h"
#include "engine/ui/touch.h"

namespace game::campaign {

class KtScroll3D : public engine::Component, public engine::Touchable {
 public:
  float depth = 0;             // of the camera
  float from = 0, to = 100;    // its range
  float speed = 1;             // depth a second, for each unit of velocity
  float friction = 30;         // velocity lost each second
  float lerpRatio = 12;        // how fast the trailing finger follows the real one
  float convertValue = 0.15f;  // velocity for each interface unit between the two
  float maxVelocity = 45;
  float offsetWithSelectPoint = 2.6f;  // the camera stops so far in front of a stage

  static engine::Block& isBlock();  // drags are ignored while it is on; a press still stops the map
  void ScrollToPoint(float z);
  void SetTargetPos(float z) { depth = z; }

  bool Grasped(const engine::Touch& touch) override;
  bool TakesDrag(engine::Vec2) override { return true; }
  void Dragged(const engine::Touch& touch) override;
  void DragEnded(const engine::Touch& touch) override;
  bool Wheeled(engine::Vec2 notches) override;
  void Update() override;

 private:
  float velocity = 0, offsetFriction = 0;
  float startDepth = 0;
  float startInputYPos = 0, lerpInputYPos = 0, currentInputYPos = 0;  // interface units
  engine::RunningTween glide;
};

}  // namespace game::campaign
