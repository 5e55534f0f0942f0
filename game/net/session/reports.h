// Telling the server what has happened here already: nobody promises an answer.
//
//   Report(protocol::ClaimDailyQuest{.q = 3});            with the goods and the mark, in one write
//
// A report is kept until it has surely arrived, if its message says how that is known:
//  - One with an id goes out once more with the next login that succeeds, since the server does it once.
//  - One whose effect a read lists (kIsListed in its type) goes out again after a login whose read lacks it.
//    A report of an event's, a season's or a day's round waits for that read: the round may be over by then.
//    kCountsLate marks a claim whose prize the server pays again, by mail or on the next day, if it has not
//    heard of it. Such a report goes out before the first read of the next day after all.
//    The feature that takes the read goes through its reports:
//
//      for (const auto& claim : Unlisted<protocol::ClaimDailyQuest>(
//               [&](const auto& claim, int64_t) { return told.q[claim.q] == kQuestClaimed; }))
//        MarkAsClaimed(claim.q);
//
//    If the game does not take it at each login, it names it, and it is asked for when a report is in doubt:
//
//      const ReadIfUnlisted<protocol::ClaimDailyQuest, protocol::ClaimDailyQuestReward> dailyClaims(
//          [] { AskUntilTold(protocol::GetDailyQuest{}); });
//
// All others, such as a chat post, go out at once or not at all.
#pragma once

#include "engine/value/date_time.h"
#include "game/data/account/orders.h"
#include "game/net/session/replies.h"
#include "protocol/message.h"

namespace game {

int64_t NewRequestId(const protocol::Layout& layout);  // 0 if it takes none

namespace Reports {
// The server's day for the player. It goes on after a flight west, as AccountDay() does, unless the server
// has not heard of it: one that was only played offline is still to come.
engine::DateTime Today();
engine::DateTime EndOfWeek();  // after Sunday
int64_t RoundOfToday();
// False if it is dropped, as the player is offline.
bool Tell(Told report, bool isKept, bool countsLate);
// Those of this code, oldest first, without the settled ones, which are forgotten.
std::vector<Told> Remaining(const char* code, const std::function<bool(const Told&)>& isSettled);
bool AreAnyDue();  // some have not been sent yet

// --- For the session ---
void GoOn();     // a login has begun
void Send();     // each tick, while the server listens
bool MayRead();  // asked before each request that only reads
}  // namespace Reports

template <class Message>
constexpr bool kIsListed = requires {
  Message::kIsListed;
};
template <class Message>
constexpr bool kCountsLate = requires {
  Message::kCountsLate;
};

// `round` names what it belongs to, if that comes again: a season's number, a round's end, or the day.
template <class Message>
bool Report(const Message& message, int64_t round = 0) {
  static_assert(
      kIsListed<Message> || !requires { typename Message::Reply; },
      "Ask for a message that has a reply, or order it");
  const std::string frame = protocol::Frame(message, NewRequestId(Message::kLayout));
  return Reports::Tell({Message::kCode, frame, round, kIsListed<Message>},
                       kIsListed<Message> || Message::kLayout.TakesId(), kCountsLate<Message>);
}

// What was reported and no read has listed yet. `isSettled` says which a read has listed, and whose round is
// over. Without it nothing is forgotten.
template <class Message>
std::vector<Message> Unlisted(const std::function<bool(const Message&, int64_t round)>& isSettled = {}) {
  static_assert(kIsListed<Message>);
  const auto read = [](const Told& report) {
    return protocol::FromFrame<Message>(engine::Json::Parse(report.frame));
  };
  std::vector<Message> all;
  for (const Told& report : Reports::Remaining(
           Message::kCode, isSettled ? [&](const Told& one) { return isSettled(read(one), one.round); }
                                     : std::function<bool(const Told&)>()))
    all.push_back(read(report));
  return all;
}

template <class... Messages>
struct ReadIfUnlisted : AfterLogin {
  explicit ReadIfUnlisted(const std::function<void()>& read)
      : AfterLogin(LoginRead::Others, [read] {
          if ((!Unlisted<Messages>().empty() || ...)) read();
        }) {}
};

}  // namespace game
