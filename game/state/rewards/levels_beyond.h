// What two of the player's phones have bought of one thing adds up, so its level may pass the last one.
#pragma once

#include <functional>

#include "game/state/rewards/reward_bonus.h"

namespace game::rewards {

// Takes such levels back, and gives back what was paid for them; a menu shows it. `price` is that of the step
// from a level to the next.
void PayBackLevelsBeyond(int last, const std::string& key, const std::function<Rewards(int level)>& price);

}  // namespace game::rewards
