// What the profile has earned and not been paid yet: won trials and new adventure levels. Each is paid once;
// a claim returns what it granted, which is nothing if nothing was due.
#pragma once

#include <vector>

#include "game/state/rewards/gift_data.h"

namespace game::chapter {

std::vector<rewards::GiftData> TrialReward(int diffIndex);
std::vector<rewards::GiftData> ClaimTrialReward(int chapterIndex, int diffIndex);
bool IsTrialRewardWaiting();

// Only the current level's reward, however many levels were gained.
std::vector<rewards::GiftData> ClaimLevelReward();

}  // namespace game::chapter
