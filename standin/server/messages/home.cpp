/*
 * Answers what the game asks around a login and keeps the player's last day, pushed profile and
 * talent levels in his account. BeginDay moves the kept day forward; the handlers declared as
 * AnswerOfToday run it before their own bodies, which is why two of those can be empty. The login
 * values read the same records that the handlers write.
 */
#include "standin/server/messages/home.h"

#include "protocol/messages/talents.h"

namespace standin {
namespace {

// The set chest's event runs in rounds, one after the other, from a Monday on the player's clock.
const Answer<protocol::ReadConfig> readConfig([](Context& c, const auto&) {
  constexpr int64_t kRound = 14 * TimeSpan::kDay;
  constexpr int kSetSubType = 50;
  const int64_t now = c.LocalNow().ticks;
  // Three days into a round, eleven days are left, which makes 950400 seconds. The round's number
  // is the count of whole rounds before it.
  return protocol::ServerConfig{{.tE = static_cast<int>((kRound - now % kRound) / TimeSpan::kSecond),
                                 .sT = kSetSubType,
                                 .ot = true,
                                 .tN = static_cast<int>(now / kRound),
                                 .ebl = true}};
});

const Answer<protocol::ReadVip> readVip([](Context& c, const auto&) { return c.Kept<Vip>().data; });

// The game reads nothing of these replies.
const AnswerOfToday<protocol::CheckDayOfWeek> checkDayOfWeek([](Context&, const auto&) {});
const AnswerOfToday<protocol::GetDayLogin> dayLogin([](Context&, const auto&) {});
const LoginValue lastDay("lastHere", [](Context& c) { return c.Kept<LoginDays>().last; });

const Answer<protocol::RequestPushProfiler> pushProfile([](Context& c,
                                                           const protocol::RequestPushProfiler& told) {
  c.Kept<PublicProfile>().pushed = told;
});
const LoginValue avatar("a", [](Context& c) {
  // Until a profile has been pushed there is no avatar to report, hence the empty optional.
  const auto& pushed = c.Kept<PublicProfile>().pushed;
  return pushed ? std::optional(pushed->a) : std::nullopt;
});

struct TalentLevels {
  protocol::TalentMap levels;
  KEPT("talents", levels);
};
const Answer<protocol::RequestGetTalent> readTalents([](Context& c, const auto&) {
  return protocol::Write(c.Kept<TalentLevels>().levels);
});
const Answer<protocol::RequestPushSaveTalent> saveTalent([](Context& c,
                                                            const protocol::RequestPushSaveTalent& asked) {
  // A save carries exactly one talent. Its level replaces the kept one, so sending the same save
  // twice has the same result.
  Require(asked.d.Size() == 1, Status::InvalidParam);
  const auto [index, level] = *asked.d.begin();
  Require(index >= 0 && level >= 0, Status::InvalidParam);
  c.Kept<TalentLevels>().levels[index] = level;
  return protocol::ResponseSaveTalent{.i = std::to_string(index), .l = level};
});

}  // namespace

void BeginDay(Context& c) {
  LoginDays& days = c.Kept<LoginDays>();
  // Further calls on the same day change nothing, and neither does a clock that was set back, so a
  // day is counted once.
  if (c.Today() <= days.last) return;
  days.last = c.Today();
  ++days.count;
}

}  // namespace standin
