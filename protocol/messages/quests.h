// Daily and weekly quests.
#pragma once

#include "protocol/message.h"

namespace protocol {

// How a quest or a chest stands, here and in the newbie event.
inline constexpr int kQuestOpen = 0, kQuestClaimable = 1, kQuestClaimed = 2;

struct DailyQuestData {
  int p = 0;              // points
  std::vector<int> q, r;  // the status of each quest and of each chest
  std::vector<int> c;     // each quest's count
  FIELDS(p, q, r, c);
};

struct GetDailyQuest {
  REQUEST("dqg", kFlat, DailyQuestData);
};
struct ClaimDailyQuest {
  static constexpr bool kIsListed = true;
  int q = 0;  // the quest
  REPORT("dqq", kData, q);
};
struct ClaimDailyQuestReward {
  static constexpr bool kIsListed = true;
  int r = 0;  // the chest
  REPORT("dqr", kData, r);
};

struct GetWeeklyQuest {
  REQUEST("wqg", kFlat, DailyQuestData);
};
struct ClaimWeeklyQuest {
  static constexpr bool kIsListed = true;
  int q = 0;  // the quest
  REPORT("wqq", kData, q);
};
struct ClaimWeeklyReward {
  static constexpr bool kIsListed = true;
  int r = 0;  // the chest
  REPORT("wqr", kData, r);
};

// One was watched; the reply counts it for the quests.
struct DailyVideo {
  REQUEST("dvw", kFlat, Nothing);
};

}  // namespace protocol
