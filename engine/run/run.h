// The program: reads its switches, opens a window or none, and runs the game until it quits.
//
//   int main(int argc, char** argv) { return engine::Run({argv + 1, argv + argc}, {.scene = "Home"}); }
//
// In a window ticks follow the clock on the wall, and a slow machine drops frames before it slows the game
// down. Without one they follow each other as fast as they can, and time is counted in ticks, so that the
// same seed and touches always give the same run.
#pragma once

#include <string>
#include <vector>

namespace engine {

class Game;

struct Program {
  std::string scene;                 // opened if none was asked for
  void (*prepare)(Game&) = nullptr;  // before the first scene is asked for
  std::string assets = "assets";
  bool (*hasScene)(const std::string&) = nullptr;  // which ones may be asked for; else all of the assets'
  std::string withoutDisplay;                      // said on a machine that has none: what to try there
};

// Returns the exit status: 0, 1 for a failure, 2 for a wrong argument, scene or file (with a one-line
// message).
int Run(const std::vector<std::string>& words, const Program& program);

}  // namespace engine
