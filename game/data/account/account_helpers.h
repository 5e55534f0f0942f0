// Small questions about the account that several screens ask.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/data/currency/reward_item.h"

namespace game {

namespace VelmUtil {

// How much energy the account can hold. The paid pass has room for more, and says so.
int GetMaxEneryCollec();
int& EnergyRoom();  // beyond what every account has

// Pays so many of each stone.
void ClaimListStoneRandom(const std::pair<std::vector<RewardItem>, std::vector<int>>& stones);

}  // namespace VelmUtil

namespace TimeExtension {
// What is left of a pause that began at a stored time; 0 or less: it is over, or never began.
int GetCdInSeconds(const std::string& key, int oriCd);
}  // namespace TimeExtension

}  // namespace game
