// The record in which clear_enemy_data_runtime.h saves the best shares of ten levels.
#pragma once

#include "engine/value/ordered_map.h"
#include "game/app/game_manager.h"

namespace game::progress {

struct ClearEnemyData {
  engine::OrderedMap<int, int> dataDict;

  static int Convert(int level, TrialModePlay mode) { return level + static_cast<int>(mode) * 1000; }
  int GetData(int level, TrialModePlay mode) const {
    const int* best = dataDict.Find(Convert(level, mode));
    return best ? *best : 0;
  }
  // False if it was no better than before.
  bool SetData(int level, TrialModePlay mode, int process) {
    const int* best = dataDict.Find(Convert(level, mode));
    if (best && *best >= process) return false;
    dataDict[Convert(level, mode)] = process;
    return true;
  }
};

}  // namespace game::progress
