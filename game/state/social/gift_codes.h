// Gift codes. The server checks a code and tells its gifts, which are granted once, whoever still waits.
#pragma once

#include "game/net/session/ask.h"
#include "game/state/rewards/reward_bonus.h"
#include "protocol/messages/gift_code.h"

namespace game::social {

bool IsGiftCodeUsed(const std::string& giftCode);  // by this account, or it is being used now
Asked<protocol::UseGiftCode> UseGiftCodeReq(const std::string& giftCode);

// Both skip an unknown kind, and a stone or ship whose number is missing or out of range.
void GetAllRewardHandle(const std::vector<protocol::GiftElementReq>& gifts);
rewards::Rewards ListedRewards(const std::vector<protocol::GiftElementReq>& gifts);  // levels are not listed

}  // namespace game::social
