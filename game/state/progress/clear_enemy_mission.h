// A campaign stage's mission: to destroy a share of its enemies, once on each difficulty, for gems.
#pragma once

#include "game/app/game_manager.h"

namespace game::progress::ClearEnemyMission {

inline int Target(TrialModePlay difficulty) { return static_cast<int>(difficulty) * 10 + 70; }  // percent
inline int Reward(TrialModePlay difficulty) { return static_cast<int>(difficulty) * 3 + 2; }    // gems

// Records a stage's share, and pays if it meets the target. False if the mission was done before: the end
// screen shows nothing of it then.
bool Settle(int level, TrialModePlay difficulty, int percent);

}  // namespace game::progress::ClearEnemyMission
