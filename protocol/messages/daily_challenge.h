// The daily challenge, with its two tracks: survival and protect.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct DcData {
  int c = 0;
  std::vector<bool> ms, ws, ds;
  int ps = 0, cs = 0;
  std::vector<bool> ss;
  int pp = 0, cp = 0;
  std::vector<bool> sp;
  FIELDS(c, ms, ws, ds, ps, cs, ss, pp, cp, sp);
};
struct GetDataDc {
  REQUEST("dcg", kFlat, DcData);
};

struct PlaySurvivalDc {
  int cs = 0;  // milliseconds survived; 10 for a station that was protected
  REPORT("dcp", kData, cs);
};
struct ClaimDc {
  std::optional<int> rs, rp;  // the reward's index, on the survival or the protect track
  REPORT("dcc", kData, rs, rp);
};

}  // namespace protocol
