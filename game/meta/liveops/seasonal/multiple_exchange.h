// The argument of the dialog that takes an offer several times. No screen opens that dialog.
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
