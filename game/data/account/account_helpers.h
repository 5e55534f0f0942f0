// Small questions about the account that several screens ask.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/data/currency/reward_item.h"

namespace game {

namespace VelmUtil {

// How much energy the account can hold. The paid pass raises the limit through EnergyRoom.
int GetMaxEneryCollec();
int& EnergyRoom();  // extra energy capacity

// Grants the given amount of each stone.
void ClaimListStoneRandom(const std::pair<std::vector<RewardItem>, std::vector<int>>& stones);

}  // namespace VelmUtil

namespace TimeExtension {
// Seconds left of a cooldown whose start is stored under `key`; 0 or less: it is over, or never began.
int GetCdInSeconds(const std::string& key, int oriCd);
}  // namespace TimeExtension

}  // namespace game
