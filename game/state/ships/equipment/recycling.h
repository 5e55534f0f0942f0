// What recycling equipment pays. The screen's preview and the reply's handler both take it from here.
#pragma once

#include <string>

#include "game/state/rewards/reward_bonus.h"

namespace game::ships {

// Chaos cores, the four recipes and gold, in this order and without zeros. Unknown ids yield nothing.
rewards::Rewards RecycleYield(const std::vector<std::string>& itemIds);

}  // namespace game::ships
