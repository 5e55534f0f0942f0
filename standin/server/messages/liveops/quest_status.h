// The status of a quest or a chest, as replies tell it.
#pragma once

#include <algorithm>

#include "protocol/messages/quests.h"

namespace standin {

inline int QuestStatus(const std::vector<int>& claimed, int index, bool isReached) {
  if (std::ranges::count(claimed, index) > 0) return protocol::kQuestClaimed;
  return isReached ? protocol::kQuestClaimable : protocol::kQuestOpen;
}

}  // namespace standin
