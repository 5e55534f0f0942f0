// Difficulty scaling of a level's records, as copies. Each time a turn repeats, its enemies are scaled up
// once more, up to a limit.
#pragma once

#include "game/battle/enemies/level/chapter_set.h"

namespace game {

// `timesPlayed`: how often the turn was played before. By
// chance an enemy also gets a volley that fires when it dies.
std::shared_ptr<const EnemyData> Scaled(const EnemyData& data, const GameModeDataSO& mode, int timesPlayed,
                                        int level);
TrapData Scaled(TrapData data, const GameModeDataSO& mode, int timesPlayed);

}  // namespace game
