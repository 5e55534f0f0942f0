// What a difficulty makes of a level's records. The records stay as they are: each time a turn comes round
// again its enemies have grown once more, up to a limit.
#pragma once

#include "game/battle/enemies/level/chapter_set.h"

namespace game {

// `timesPlayed`: how often its turn was played before. By chance it also gets a volley from its wreck.
std::shared_ptr<const EnemyData> Scaled(const EnemyData& data, const GameModeDataSO& mode, int timesPlayed,
                                        int level);
TrapData Scaled(TrapData data, const GameModeDataSO& mode, int timesPlayed);

}  // namespace game
