// The events for new players, purchases, spent gems, main stages and account levels.
#pragma once

#include "protocol/message.h"

namespace protocol {

// --- New players ---

struct NewbieQuestData {
  int p = 0, c = 0, s = 0, m = 0, g = 0;
  FIELDS(p, c, s, m, g);
};
struct NewbieRewardData {
  int p = 0, s = 0;
  FIELDS(p, s);
};
struct NewbieData {
  int p = 0;
  std::vector<std::vector<NewbieQuestData>> q;  // by day
  std::vector<NewbieRewardData> r;
  int d = 0, s = 0;
  FIELDS(p, q, r, d, s);
};
struct GetNewbie {
  REQUEST("d[", kFlat, NewbieData);
};
struct SaveNewbieQuest {
  static constexpr bool kIsListed = true;
  int d = 0, i = 0;  // day, quest
  REPORT("d]", kData, d, i);
};
struct SaveNewbieReward {
  static constexpr bool kIsListed = true;
  int r = 0;
  REPORT("d{", kData, r);
};
struct NewbieNoti {
  std::vector<int> q, r;
  int d = 0, e = 0, s = 0;
  FIELDS(q, r, d, e, s);
};
struct GetNotiNewbie {
  REQUEST("d}", kFlat, NewbieNoti);
};

// --- Purchases ---

struct EventPurchaseData {
  int s = 0;
  std::vector<int> r;
  int c = 0;
  int64_t e = 0;
  FIELDS(s, r, c, e);
};
struct GetPurchaseEvent {
  REQUEST("e$", kFlat, EventPurchaseData);
};
struct ClaimPurchaseEvent {
  static constexpr bool kIsListed = true;
  int r = 0;  // the milestone
  REPORT("e%", kData, r);
};

// --- Spent gems ---

struct SpendGemMilestone {
  int s = 0, m = 0;
  FIELDS(s, m);
};
struct SpendGemData {
  std::vector<SpendGemMilestone> r;
  int c = 0, e = 0, s = 0;
  FIELDS(r, c, e, s);
};
struct GetSpendGemEvent {
  REQUEST("dw", kFlat, SpendGemData);
};
struct ClaimSpendGemEvent {
  static constexpr bool kIsListed = true;
  int r = 0;
  REPORT("dx", kData, r);
};

// --- Main stages ---

struct MainStageData {
  int c = 0, s = 0;
  bool p1 = false, p2 = false, p3 = false;
  std::vector<int> r1, r2, r3;
  FIELDS(c, s, p1, p2, p3, r1, r2, r3);
};
struct GetMainStageEvent {
  REQUEST("e~", kFlat, MainStageData);
};
struct ClaimMainStageReward {
  static constexpr bool kIsListed = true;
  std::optional<int> r1, r2, r3;  // the reward's index, under its tab
  REPORT("e!", kData, r1, r2, r3);
};

// --- Account levels ---

struct UserLevelData {
  int c = 0;
  std::vector<int> r0, r1;
  bool p1 = false;
  std::vector<int> r2;
  bool p2 = false;
  int s = 0;
  FIELDS(c, r0, r1, p1, r2, p2, s);
};
struct GetEventUserLevel {
  REQUEST("e@", kFlat, UserLevelData);
};
struct ClaimEventUserLevel {
  static constexpr bool kIsListed = true;
  std::optional<int> r0, r1, r2;  // the reward's index, under its tab
  REPORT("e#", kData, r0, r1, r2);
};

}  // namespace protocol
