// Easing functions from 0 to 1. Level files store their numbers.
#pragma once

#include "engine/value/enum_names.h"

namespace engine {

// clang-format off
enum class Ease {
  Unset,  // the default: OutQuad
  Linear,
  InSine, OutSine, InOutSine,
  InQuad, OutQuad, InOutQuad,
  InCubic, OutCubic, InOutCubic,
  InQuart, OutQuart, InOutQuart,
  InQuint, OutQuint, InOutQuint,
  InExpo, OutExpo, InOutExpo,
  InCirc, OutCirc, InOutCirc,
  InElastic, OutElastic, InOutElastic,
  InBack, OutBack, InOutBack,
  InBounce, OutBounce, InOutBounce,
  Flash, InFlash, OutFlash, InOutFlash  // soft ones, for appearances
};
// clang-format on
ENUM_NAMES(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
           InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
           InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
           InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash);

// t is clamped. 0 and 1 are met exactly; elastic and back overshoot in between.
float Eased(Ease ease, float t);

}  // namespace engine
