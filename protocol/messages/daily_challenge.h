// The daily challenge, with its two tracks: survival and protect.
#pragma once

#include "protocol/message.h"

namespace protocol {

inline const std::vector<int> kSurvivalMilestones{180000, 360000, 600000, 900000};  // milliseconds
inline const std::vector<int> kProtectedMilestones{15, 30, 45, 60, 75, 90};         // percent
// The shop's tables in assets/config/, by period.
inline constexpr const char* kDcShops[] = {"DailyChallenge/ShopDcDaily", "DailyChallenge/ShopDcWeekly",
                                           "DailyChallenge/ShopDcMonthly"};

struct DcData {
  int c = 0;                     // challenge coins
  std::vector<bool> ms, ws, ds;  // the offers bought this month, this week and today
  int ps = 0, cs = 0;            // survival: today's plays, the best time in milliseconds,
  std::vector<bool> ss;          // and the rewards claimed
  int pp = 0, cp = 0;            // protect: today's plays, the best result in percent,
  std::vector<bool> sp;          // and the rewards claimed
  FIELDS(c, ms, ws, ds, ps, cs, ss, pp, cp, sp);
};
struct GetDataDc {
  REQUEST("dcg", kFlat, DcData);
};

struct PlaySurvivalDc {
  static constexpr int kStationProtected = 10;
  int cs = 0;  // milliseconds survived, or kStationProtected
  static constexpr bool kIsListed = true, kCountsLate = true;
  REPORT("dcp", kData, cs);
};
struct ClaimDc {
  std::optional<int> rs, rp;  // the reward's index, on the survival or the protect track
  static constexpr bool kIsListed = true, kCountsLate = true;
  REPORT("dcc", kData, rs, rp);
};

struct DcCoins {
  int c = 0;  // left
  FIELDS(c);
};
struct BuyShopDc {
  int p = 0, i = 0;  // the period (day, week, month) and the offer's index
  REQUEST("dcb", kDataId, DcCoins, p, i);
};

}  // namespace protocol
