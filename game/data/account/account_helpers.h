// Small questions about the account that several screens ask.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/value/date_time.h"
#include "game/data/currency/reward_item.h"

namespace game {

namespace VelmUtil {

// How much energy the account can hold. The premium pass raises it until its season ends, also offline.
int GetMaxEneryCollec();
void RaiseMaxEnergy(int by, engine::DateTime until);

// Grants the given amount of each stone.
void ClaimListStoneRandom(const std::pair<std::vector<RewardItem>, std::vector<int>>& stones);

}  // namespace VelmUtil

// Moments in the account's data, by the rules of game/core/time/network_clock.h.
namespace TimeExtension {
void NoteTime(const std::string& key);                  // now
engine::TimeSpan SinceNoted(const std::string& key);    // 0 if nothing is noted
int GetCdInSeconds(const std::string& key, int oriCd);  // left of a pause that began then. 0: there is none

// For what is allowed once a day.
void NoteToday(const std::string& key);
bool IsNotedToday(const std::string& key);
}  // namespace TimeExtension

}  // namespace game
