// How quests, chests and the milestones of events stand, as replies tell it.
#pragma once

#include <algorithm>

#include "protocol/messages/quests.h"
#include "standin/server/handlers.h"

namespace standin {

inline int MilestoneStatus(const std::vector<int>& claimed, int index, bool isReached) {
  if (std::ranges::count(claimed, index) > 0) return protocol::kQuestClaimed;
  return isReached ? protocol::kQuestClaimable : protocol::kQuestOpen;
}

// The game may report a claim twice. One that is not reached is refused.
inline void ClaimMilestone(std::vector<int>& claimed, const std::vector<int>& statuses, int index) {
  Require(index >= 0 && index < std::ssize(statuses), Status::InvalidParam);
  Require(statuses[index] != protocol::kQuestOpen);
  if (statuses[index] == protocol::kQuestClaimable) claimed.push_back(index);
}

}  // namespace standin
