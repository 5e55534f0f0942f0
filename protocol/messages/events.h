// The events for new players, purchases, spent gems, main stages and account levels. An event's status is 0
// while it runs and 1 once it is over, a reward's 0 locked, 1 can be claimed, 2 claimed.
#pragma once

#include "protocol/message.h"

namespace protocol {

// --- New players ---

struct NewbieQuestData {
  int p = 0, c = 0, s = 0;  // the points that it pays, progress, status
  int m = 0, g = 0;         // target, the gems that it pays
  FIELDS(p, c, s, m, g);
};
struct NewbieRewardData {
  int p = 0, s = 0;  // the points that it needs, its status
  FIELDS(p, s);
};
struct NewbieData {
  int p = 0;                                    // points
  std::vector<std::vector<NewbieQuestData>> q;  // by day
  std::vector<NewbieRewardData> r;
  int d = 0, s = 0;  // the day, from 0; the event's status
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
  int r = 0;  // the reward's index
  REPORT("d{", kData, r);
};
struct NewbieNoti {
  std::vector<int> q, r;    // the days with quests to claim, the rewards to claim
  int d = 0, e = 0, s = 0;  // the day, seconds left, the event's status
  FIELDS(q, r, d, e, s);
};
struct GetNotiNewbie {
  REQUEST("d}", kFlat, NewbieNoti);
};

// --- Purchases ---

struct EventPurchaseData {
  int s = 0;           // the event's status
  std::vector<int> r;  // each reward's
  int c = 0;           // spent so far
  int64_t e = 0;       // when it ends, in milliseconds on the player's clock
  FIELDS(s, r, c, e);
};
struct GetPurchaseEvent {
  REQUEST("e$", kFlat, EventPurchaseData);
};
struct ClaimPurchaseEvent {
  static constexpr bool kIsListed = true, kCountsLate = true;
  int r = 0;  // the milestone
  REPORT("e%", kData, r);
};

// --- Spent gems ---

struct SpendGemMilestone {
  int s = 0, m = 0;  // its status, the gems that it needs
  FIELDS(s, m);
};
struct SpendGemData {
  std::vector<SpendGemMilestone> r;
  int c = 0, e = 0, s = 0;  // gems spent, seconds left, the event's status
  FIELDS(r, c, e, s);
};
struct GetSpendGemEvent {
  REQUEST("dw", kFlat, SpendGemData);
};
struct ClaimSpendGemEvent {
  static constexpr bool kIsListed = true, kCountsLate = true;
  int r = 0;  // the milestone
  REPORT("dx", kData, r);
};

// --- Main stages ---

struct MainStageData {
  int c = 0, s = 0;                         // stages won, the event's status
  bool p1 = false, p2 = false, p3 = false;  // the tabs that were bought
  std::vector<int> r1, r2, r3;              // their rewards' statuses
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
  int c = 0;                // the account's level
  std::vector<int> r0, r1;  // statuses of the free rewards, and of the first paid track's
  bool p1 = false;          // which was bought
  std::vector<int> r2;      // the same of the second paid track
  bool p2 = false;
  int s = 0;  // the event's status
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
