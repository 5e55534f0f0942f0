// What the account has asked of the server or told it, until that is known to have arrived. It is saved with
// the balances, so that price and goods move together or not at all. Rooms use game/net/session/orders.h.
#pragma once

#include "engine/value/json.h"

namespace game {

using engine::Json;

// A request that changes something: a purchase, or the collecting of a prize.
struct Order {
  int64_t id = 0;       // also the request's transaction id, if it bears one
  std::string kind;     // by which game/net knows what to do with the reply
  Json request, note;   // the message's fields, and what its room remembers for the reply
  Json trace;           // what the account showed just before the request went out
  bool isSent = false;  // the server may have it
  int64_t day = 0;      // on which it was placed, as Reports::RoundOfToday names it
};

// A report, which nobody answers: what it tells has happened here already.
struct Told {
  std::string code, frame;
  int64_t round = 0;      // what it belongs to, if anything: a season's number, a round's end, or the day
  bool isListed = false;  // a read of the server shows that it has arrived
  int day = 0;            // on which it was made, if it still counts for that day when it comes late
  int times = 0;          // it has gone out

  enum class State {
    Due,      // it goes out as soon as it is on the disk
    Sent,     // on this connection
    InDoubt,  // the next read tells whether it has arrived, or its round is over
  } state = State::Due;
  bool isOnDisk = false;
};

}  // namespace game
