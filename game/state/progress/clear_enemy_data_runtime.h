// The best share of a campaign level's enemies that the player has destroyed, in percent, for each
// difficulty.
//
// Ten levels share one text of the account: "CED1" holds levels 10 to 19 as
// {"DataDict":{"12":70,"1012":100}}, where a key is the level plus 1000 times the difficulty.
#pragma once

#include "game/app/game_manager.h"

namespace game::progress::ClearEnemyDataRuntime {

int GetProcess(int level, TrialModePlay mode);                // 0 if there is none
void SetProcess(int level, TrialModePlay mode, int process);  // only a better one is stored
int GetCountTotalClearAll(TrialModePlay mode);                // levels at 100 %

}  // namespace game::progress::ClearEnemyDataRuntime
