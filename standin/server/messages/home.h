// What the server keeps of a player's days, standing and profile. Other features' handlers read it too.
#pragma once

#include "protocol/messages/home.h"
#include "protocol/messages/profile.h"
#include "standin/server/context.h"

namespace standin {

// Days are those of Context::Today.
struct LoginDays {
  int first = 0, last = 0;
  int count = 0;  // on which the player was here
  KEPT("days", first, last, count);
};
// The player is told of today, and perhaps of new rounds. Until then his claims count for those of his last
// day. Whatever begins a round says it.
void BeginDay(Context& c);

struct Vip {
  protocol::VipData data;
  KEPT("vip", data);
};

// As the player last pushed it.
struct PublicProfile {
  std::optional<protocol::RequestPushProfiler> pushed;
  KEPT("profile", pushed);
};

}  // namespace standin
