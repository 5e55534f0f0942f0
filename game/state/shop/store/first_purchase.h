// What the account's first purchase earns, whichever product it was. Its state is the account's "kfir".
#pragma once

#include "game/net/session/ask.h"
#include "game/state/rewards/reward_bonus.h"
#include "protocol/messages/equipment.h"

namespace game::shop::FirstPurchaseReward {

const rewards::Rewards& Goods();
// The server makes the armor, also if it can't be reached now. All that has come is left to
// rewards::Arrivals.
Asked<protocol::ClaimItem> Claim();

}  // namespace game::shop::FirstPurchaseReward
