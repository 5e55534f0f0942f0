// Daily and weekly quests.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct DailyQuestData {
  int p = 0;
  std::vector<int> q, r, c;
  FIELDS(p, q, r, c);
};

struct GetDailyQuest {
  REQUEST("dqg", kFlat, DailyQuestData);
};
struct ClaimDailyQuest {
  int q = 0;
  REPORT("dqq", kData, q);
};
struct ClaimDailyQuestReward {
  int r = 0;  // the chest
  REPORT("dqr", kData, r);
};

struct GetWeeklyQuest {
  REQUEST("wqg", kFlat, DailyQuestData);
};
struct ClaimWeeklyQuest {
  int q = 0;
  REPORT("wqq", kData, q);
};
struct ClaimWeeklyReward {
  int r = 0;  // the chest
  REPORT("wqr", kData, r);
};

// One was watched; the reply counts it for the quests.
struct DailyVideo {
  REQUEST("dvw", kFlat, Nothing);
};

}  // namespace protocol
