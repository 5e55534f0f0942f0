// What a mouse has beyond a finger, for developer tools. The window adds to the sums; a reader keeps a copy
// and looks at the difference.
#pragma once

#include "engine/math/vec.h"

namespace engine {

struct Mouse {
  Vec2 travel;  // pixels, y upwards
  bool rightHeld = false;

  static Mouse& Get() {
    static Mouse mouse;
    return mouse;
  }
};

}  // namespace engine
