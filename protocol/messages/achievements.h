// Achievements: the game counts, the server keeps.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct AchievementStoreReqData {
  int i = 0, c = 0, s = 0;  // index, progress, status
  std::vector<int> m;       // milestones
  FIELDS(i, c, s, m);
};
struct AchievementRespData {
  int cm = 0, i = 0, c = 0;  // claimed milestones, index, progress
  std::vector<int> m;        // milestones
  int s = 0;                 // status
  FIELDS(cm, i, c, m, s);
};

struct AchievementRespArr {
  std::vector<AchievementRespData> arr;
  FIELDS(arr);
};
struct ReadAchievement {
  REQUEST("6", kFlat, AchievementRespArr);
};

struct AchievementResp {
  AchievementRespData ok;
  FIELDS(ok);
};
struct PushOneAchievement {
  AchievementStoreReqData d;
  REQUEST("~", kTrackedFlat, AchievementResp, d);
};
struct PushListAchievement {
  std::vector<AchievementStoreReqData> arr;
  REQUEST("!", kZeroIdData, Nothing, arr);
};

}  // namespace protocol
