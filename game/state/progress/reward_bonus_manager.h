// What a campaign level pays at its end: assets/config/RewardEndBonus/RewardEndBonus.json.
#pragma once

#include "game/app/game_manager.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::progress::RewardBonusManager {

// To show before a battle: the first win on HARD or CRAZY ends with a placeholder for a recipe or a stone.
rewards::Rewards GetOriginRewardEndBonusCampaign(int campaignLevel, TrialModePlay mode, bool passThatMode);
// The same with the placeholder drawn, anew at every call.
rewards::Rewards GetBonusRewardCampaign(int campaignLevel, TrialModePlay mode, bool passThatMode);

}  // namespace game::progress::RewardBonusManager
