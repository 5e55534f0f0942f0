// The account's talents and their cores.
#pragma once

#include "protocol/message.h"

namespace protocol {

using TalentMap = OrderedMap<int, int>;  // levels by index

// The game reads nothing of the reply.
struct RequestGetTalent {
  int d = 1;  // always 1
  REQUEST("d6", kFlat, Json, d);
};

struct ResponseSaveTalent {
  std::string i;  // the index
  int l = 0;      // its level now
  FIELDS(i, l);
  bool Valid() const { return engine::ParseInt(i).has_value(); }
};
struct RequestPushSaveTalent {
  TalentMap d;  // the talents that rose, and their new levels
  REQUEST("d7", kFlatSmallId, ResponseSaveTalent, d);
  bool AnsweredBy(const ResponseSaveTalent& reply) const { return d.Has(*engine::ParseInt(reply.i)); }
};

struct BuyTalentCore {
  int p = 0;  // how many
  REPORT("d~", kDataSmallId, p);
};

}  // namespace protocol
