// Ways from 0 to 1. Their numbers stand in level files.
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

// t is clamped. 0 and 1 are met exactly; elastic and back go beyond them on their way.
float Eased(Ease ease, float t);

}  // namespace engine
