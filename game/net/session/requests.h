// The requests that are on their way, and which reply belongs to which. Features use ask.h.
//
// Most replies bear only their request's code, so requests of one code go out one at a time. Two things could
// still give a reply to the wrong request:
//  - It comes twice. So the next request of its code waits for the answer to a ping, which the copy precedes.
//  - It comes after the time-out. Mostly the whole connection has stalled, so the next request waits until
//    the server is heard again and all that was held up has arrived. Beyond that, a request that has timed
//    out is remembered while the connection lasts, and takes a reply that no newer request takes.
// Only AnsweredBy (protocol/message.h) tells two requests apart whose replies are both outstanding.
#pragma once

#include <map>
#include <optional>

#include "engine/event/event.h"
#include "engine/event/token.h"
#include "engine/time/routine.h"
#include "protocol/message.h"

namespace game {

enum class Overlay { None, Shown };  // the waiting overlay, until the request ends

enum class RequestEnd {
  NotYet,
  Replied,
  Refused,     // with a status
  Unreadable,  // the reply was not what it should be; nothing of it was applied
  TimedOut,    // the reply may still come, and is applied then
  Closed,      // the player is offline, or has logged out
};
ENUM_NAMES(RequestEnd, NotYet, Replied, Refused, Unreadable, TimedOut, Closed);

struct OpenRequest {
  OpenRequest(const char* code, const protocol::Layout& layout, int64_t order);
  virtual ~OpenRequest() = default;

  // False if it answers another request. Throws JsonError.
  virtual bool Take(const engine::Json& payload) = 0;
  virtual void Apply() = 0;

  RequestEnd End() const { return account ? end : RequestEnd::Closed; }
  void Finish(RequestEnd how);  // only the first end counts

  const std::string code;
  const int64_t id;
  const bool tracked, isOrdered;
  const bool isChange;                           // else it only reads
  std::optional<engine::Outcome> stored;         // the write that a change waits for
  const engine::Ref<engine::Referable> account;  // that asked
  std::string frame;

  RequestEnd end = RequestEnd::NotYet;
  protocol::Status status = protocol::Status::Success;
  engine::Pledge pledge;
  engine::Token overlay;
  int awaiting = 0;      // routines that wait for it
  int sent = 0;          // times
  double due = 0;        // real seconds
  engine::DateTime day;  // on which it was sent
};

class Requests {
 public:
  static Requests& Get();  // the session's

  // What requests need of the session.
  class Line {
   public:
    virtual bool ConnectReady() const = 0;
    virtual bool TakesOrders() const = 0;  // also while a login goes on
    virtual bool LightSendMessage(const std::string& frame) = 0;
    virtual void SendMessage(const std::string& frame) = 0;  // of a tracked request
    virtual engine::Token ShowWaiting() = 0;

   protected:
    ~Line() = default;
  };
  explicit Requests(Line& line) : line(line) {}

  void Begin(const std::shared_ptr<OpenRequest>& request, Overlay overlay = Overlay::None);
  bool Send(const std::string& frame) { return line.LightSendMessage(frame); }
  bool Idle() const;                           // none waits or is on its way
  bool Awaits(const std::string& code) const;  // one of this code does

  void Tick();
  bool Hear(const protocol::ResBase& reply, const std::string& frame);  // false if it answers none
  void HearPing();
  void Close();  // ends them all

  // For the reply that is applied now: around midnight it may tell of another day than the game's.
  bool TellsOfToday() const;

 private:
  // The requests of one code, oldest first: timed out, on their way, not sent yet.
  struct Lane {
    std::vector<std::shared_ptr<OpenRequest>> requests;
    std::string lastReply;
    double restsUntil = 0;  // real seconds: till then a copy of that reply may follow
    bool pinged = false;
    bool isStalled = false;  // one has timed out, and no ping has been answered since
    double drainsUntil = 0;  // real seconds: till then replies that a stall held up may follow
  };
  void SendNext(Lane& lane);
  void Transmit(Lane& lane, OpenRequest& request);
  void TimeOut(Lane& lane, OpenRequest& request);
  void ForgetOldest(Lane& lane);
  static bool Offer(Lane& lane, const std::shared_ptr<OpenRequest>& request, const protocol::ResBase& reply,
                    bool hasRivals);

  Line& line;
  std::map<std::string, Lane> lanes;
  engine::DateTime dayOfRequest;  // whose reply is applied now
};

}  // namespace game
