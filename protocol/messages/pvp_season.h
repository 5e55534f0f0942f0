// The arena's daily rewards, and the ranked season with its pass.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct ArenaRewardStruct {
  int p = 0;
  std::vector<bool> r;
  FIELDS(p, r);
};
struct GetPvPDailyReward {
  REQUEST("pdg", kFlat, ArenaRewardStruct);
};
struct ClaimPvPDailyReward {
  static constexpr bool kIsListed = true;
  int r = 0;
  REPORT("pdc", kData, r);
};

struct ArenaSeasonData {
  int p = 0, op = 0, rs = 0, s = 0;
  bool pa = false, ma = false;
  int w = 0, l = 0;
  int64_t et = 0;
  bool nr = false, pr = false, mr = false;
  FIELDS(p, op, rs, s, pa, ma, w, l, et, nr, pr, mr);
};
struct GetSeasonData {
  REQUEST("psg", kFlat, ArenaSeasonData);
};

struct ClaimAllArenaEndSeason {
  int nr = 0, pr = 0, mr = 0;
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
