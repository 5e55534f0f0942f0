// Hands on what happens in the game's window. The mouse stands for a finger, Escape for the back key.
#pragma once

#include "engine/input/input.h"

namespace engine {

class WindowInput {
 public:
  explicit WindowInput(Input& input);
  // Once a tick, and while the app is paused; waits for something to happen if told so.
  void Feed(float waitAtMost = 0);

 private:
  Input& input;
  bool typing = true;
};

}  // namespace engine
