// The arena's daily rewards, and the ranked season with its pass.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct ArenaRewardStruct {
  int p = 0;            // today's points
  std::vector<bool> r;  // the rewards claimed
  FIELDS(p, r);
};
struct GetPvPDailyReward {
  REQUEST("pdg", kFlat, ArenaRewardStruct);
};
struct ClaimPvPDailyReward {
  static constexpr bool kIsListed = true;
  int r = 0;  // its index
  REPORT("pdc", kData, r);
};

struct ArenaSeasonData {
  int p = 0, op = 0;                        // points of this season and of the last one
  int rs = 0, s = 0;                        // the season whose rewards wait, and the current one
  bool pa = false, ma = false;              // the plus pass and the premium one were bought
  int w = 0, l = 0;                         // matches won and lost
  int64_t et = 0;                           // milliseconds left
  bool nr = false, pr = false, mr = false;  // claimed at the season's end: free, plus and premium rewards
  FIELDS(p, op, rs, s, pa, ma, w, l, et, nr, pr, mr);
};
struct GetSeasonData {
  REQUEST("psg", kFlat, ArenaSeasonData);
};

struct ClaimAllArenaEndSeason {
  int nr = 0, pr = 0, mr = 0;  // how many free, plus and premium rewards are granted
  FIELDS(nr, pr, mr);
};
struct ClaimEndSeason {
  REQUEST("psc", kFlat, ClaimAllArenaEndSeason);
};
struct BuySeasonPack {
  std::optional<bool> pa, ma;  // true for the plus pass, or for the premium one
  REQUEST("psb", kData, Nothing, pa, ma);
};
struct ResetToNewSeason {
  REQUEST("psr", kFlat, Nothing);
};

}  // namespace protocol
