// What the game reads after a login and when a day begins.
#pragma once

#include "protocol/message.h"

namespace protocol {

// The set chest's event.
struct GachaSConfig {
  int tE = 0;        // seconds until it ends
  int sT = 0;        // sub type of the set's items
  bool ot = false;   // it is on
  int tN = 0;        // the round's number
  bool ebl = false;  // enabled; the game goes by `ot`
  FIELDS(tE, sT, ot, tN, ebl);
};
struct ServerConfig {
  GachaSConfig gs;
  FIELDS(gs);
};
struct ReadConfig {
  REQUEST("2", kFlat, ServerConfig);
};

struct VipData {
  int vp = 0, vip = 0;  // points, level
  FIELDS(vp, vip);
};
struct ReadVip {
  REQUEST("d3", kFlat, VipData);
};

struct CheckDayOfWeek {
  REQUEST("d8", kFlat, Nothing);
};
// The player is here today.
struct GetDayLogin {
  REQUEST("d9", kFlat, Nothing);
};

}  // namespace protocol
