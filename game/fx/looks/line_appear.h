// Lets the line beside it shoot out from its first point, widen and take its color.
#pragma once

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"

namespace game {

class LineRendererAppearAnim : public engine::Component {
 public:
  bool useGradientAnim = true, useWidthAnim = true, useLengthAnim = true;
  engine::Gradient colorGradient;
  engine::Easing easeWidth, easeLength;
  float seconds = 0.3f;

  void Appear();

 private:
  engine::RunningTween sequenceAnim;
};

}  // namespace game
