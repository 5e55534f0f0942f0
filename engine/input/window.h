// Turns window events into InputEvents. The mouse stands for a finger, Escape for the back key.
#pragma once

#include "engine/input/input.h"

namespace engine {

class WindowInput {
 public:
  explicit WindowInput(Input& input);
  // Polls the window: call once a tick, and while the app is paused. May block `waitAtMost` for an event.
  void Feed(float waitAtMost = 0);

 private:
  Input& input;
  bool typing = true;
};

}  // namespace engine
