// What the dialog for taking an offer several times is opened with. No screen leads there.
#pragma once

#include "engine/event/callback.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::liveops {

struct MultipleExchange {
  rewards::RewardBonus exchange{RewardItem::Gold, 1};
  int pointsEach = 0;
  int limit = 1;
  engine::Callback<int> completeExchangeCallback = {};  // with the chosen number
};

}  // namespace game::liveops
