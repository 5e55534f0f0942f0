// For developers: campaign progress that was not played for. It is neither saved nor sent, and lasts until
// the results are read again.
#pragma once

#include "game/app/game_manager.h"

namespace game::progress {

void PretendMaxLevel(TrialModePlay mode, int nextLevel);

}  // namespace game::progress
