// What the map's marker, the list and the play dialogs of the stations share.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/state/progress/challenges/stations.h"

namespace game::campaign {

void ShowStationOn(engine::Skeleton& icon, DailyChallengeType type, bool isActive = true);

}  // namespace game::campaign
