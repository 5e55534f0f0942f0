// What the player does in the fleet's shop, for the quests. They are raised and heard like all deeds.
#pragma once

#include "game/data/deeds.h"

namespace game::deeds {

// Energy was bought for gems or for a video.
struct EnergyRefilled {};

// One of the daily videos. The server counts it too.
struct DailyVideoWatched {};

}  // namespace game::deeds
