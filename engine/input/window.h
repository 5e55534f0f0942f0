// Turns window events into InputEvents. The mouse stands for a finger, Escape for the back key.
#pragma once

#include "engine/input/input.h"

union SDL_Event;

namespace engine {

class WindowInput {
 public:
  explicit WindowInput(Input& input);
  // Polls the window: call once a tick, and while the app is paused. May block `waitAtMost` for an event.
  void Feed(float waitAtMost = 0);

 private:
  void Take(const SDL_Event& event);

  Input& input;
  bool typing = true;
  bool pressIsLost = false;  // the next one
};

}  // namespace engine
