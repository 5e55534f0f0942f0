// Scripted input, so that a run can be repeated. Lines of a file:
//
//   TICK down|move|up X Y              a finger, on a screen 720 wide, y downwards from its top
//   TICK back|pause|resume|quit
#pragma once

#include <string_view>

#include "engine/input/input.h"

namespace engine {

class TouchScript {
 public:
  TouchScript() = default;
  // Throws std::runtime_error with `file` and line.
  TouchScript(std::string_view text, const std::string& file);

  // Adds the events of the coming tick to `input`. Ticks count from 1.
  void Feed(int64_t tick, Input& input);

 private:
  struct Line {
    int64_t tick;
    InputEvent event;
  };
  std::vector<Line> lines;
  size_t next = 0;
};

}  // namespace engine
