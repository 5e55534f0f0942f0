/*
 * Holds the open account's wish that the map suggest the next level, and clears it together with
 * the last pass.
 */
#include "game/state/progress/map_suggestion.h"

#include "game/app/menu_hub.h"
#include "game/state/progress/level_data_runtime.h"

namespace game::progress {

bool& IsSuggestSelectLevel() {
  struct Wish {
    bool isSet = false;
  };
  static engine::Scoped<Wish> wish(engine::Scope::Account);
  return wish->isSet;
}

void ClearSuggestion() {
  LevelDataRuntime::LastPastData() = {};
  IsSuggestSelectLevel() = false;
}

}  // namespace game::progress

// True until level 9 is passed, as MaxLevelNormal is the next level.
bool game::VelmOther::isGetSuggessLevelCond() { return progress::LevelDataRuntime::MaxLevelNormal() < 10; }
