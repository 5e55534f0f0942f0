// What the server keeps of a player's days, standing and profile. Other features' handlers read it too.
#pragma once

#include "protocol/messages/home.h"
#include "protocol/messages/profile.h"
#include "standin/server/handlers.h"

namespace standin {

// Days are those of Context::Today.
struct LoginDays {
  int last = 0;
  int count = 0;  // on which the player was here
  KEPT("days", last, count);
};
// A day begins for the player when he is told of it, or of a round that begins with it. Until then his claims
// count for his last day and its rounds. The arena's rewards, the daily store and friends' gifts go by the
// calendar.
void BeginDay(Context& c);

// To a request that tells of today.
template <class Message>
struct AnswerOfToday : Answer<Message> {
  template <class Call>
  explicit AnswerOfToday(Call call)
      : Answer<Message>([call](Context& c, const Message& asked) { return BeginDay(c), call(c, asked); }) {}
};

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
