// What login and session ask of the app above them, which sets these once.
#pragma once

namespace game {

struct AppFacts {
  bool (*isInBattle)() = [] { return false; };    // until its results are shown
  bool (*isBattleOpen)() = [] { return false; };  // until its scene is left
  bool (*isPvPMode)() = [] { return false; };
  bool (*mayServerBeSilent)() = [] { return false; };  // its connection is not given up in this scene
  int (*version)() = [] { return 1; };                 // the build's number
};

inline constinit AppFacts theApp;

}  // namespace game
