// A player who is no beginner, for tests of what the campaign opens.
#pragma once

#include "engine/file/preferences.h"
#include "game/state/progress/level_data_runtime.h"
#include "tests/game/online.h"

// The tutorial is done, and the stages up to this one are won. After the fourth the fleet has its home.
inline void BeginAfterStage(TestServer& server, int stage) {
  engine::Prefs().Set("Tutorial", 1);
  server.Give("FTL", 1);
  server.PassStages(stage);
  game::progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
}
