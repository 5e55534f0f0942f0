/*
 * Carries each request from Begin to its one end, in a lane per code. Reads and orders go out in
 * turn through SendNext; other changes are sent by Tick once they are on disk. Tick also repeats
 * tracked requests and ends those that are overdue. Hear picks the candidates for a reply, and
 * Offer lets one take it, ends it and then applies it. An ended request can stay in its lane to
 * catch a late reply.
 */
#include "game/net/session/requests.h"

#include "engine/value/log.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/net/session/reports.h"
#include "game/net/session/web_socket_manager.h"
#include "protocol/messages/session.h"

namespace game {
namespace {

constexpr double kReplyLimit = 10, kTrackedPause = 5, kLongestRest = 1;  // real seconds
// A tracked request goes out at 0, 5, 10 and 15 seconds and times out at 20; others go out once
// and time out after 10.
constexpr int kTrackedSends = 4;
constexpr size_t kTimedOutKept = 16;  // of one code

bool IsOpen(const std::shared_ptr<OpenRequest>& request) { return request->end == RequestEnd::NotYet; }
bool IsUnrefused(const std::shared_ptr<OpenRequest>& request) { return request->end != RequestEnd::Refused; }

}  // namespace

int64_t NewRequestId(const protocol::Layout& layout) {
  if (!layout.TakesId()) return 0;
  AccountData::Now().Changed();
  return AccountData::Now().changes.NewId();
}

// An order brings its own id, so no new one is drawn, and it is never tracked: it is sent once,
// when its turn in the lane comes.
OpenRequest::OpenRequest(const char* code, const protocol::Layout& layout, int64_t order)
    : code(code),
      id(order ? order : NewRequestId(layout)),
      tracked(layout.id == protocol::Layout::Id::Tracked && !order),
      isOrdered(order),
      isChange(order || layout.id != protocol::Layout::Id::None),
      account(&AccountData::Now()) {}

void OpenRequest::Finish(RequestEnd how) {
  if (end != RequestEnd::NotYet) return;
  end = how;
  overlay.End();
  pledge.End(how == RequestEnd::Replied);
}

Requests& Requests::Get() { return WebSocketManager::Get().requests; }

// --- Sending ---

void Requests::Begin(const std::shared_ptr<OpenRequest>& request, Overlay overlay) {
  const bool isTaken = request->isOrdered ? line.TakesOrders() : line.ConnectReady();
  if (!isTaken) return request->Finish(RequestEnd::Closed);
  if (overlay == Overlay::Shown) request->overlay = line.ShowWaiting();
  Lane& lane = lanes[request->code];
  lane.requests.push_back(request);
  if (!request->isChange) SendNext(lane);  // a change is saved with all that this tick does
}

void Requests::SendNext(Lane& lane) {
  const auto next = std::find_if(lane.requests.begin(), lane.requests.end(), IsOpen);
  if (next == lane.requests.end() || (*next)->sent) return;
  // MayRead is more than a question: it can make reports due again and open the new day.
  if ((*next)->isChange ? !AccountData::Now().IsOnDisk((*next)->stored) : !Reports::MayRead()) return;
  const double now = engine::Time().realTime;
  if (lane.isStalled || now < lane.drainsUntil) return;
  if (now >= lane.restsUntil) return Transmit(lane, **next);
  // One ping per reply, whose answer ends the rest early. After a reply at 100.0 the lane rests
  // until 101.0, or only until the next tick after 100.2 if the ping is answered then.
  if (!std::exchange(lane.pinged, true)) Send(protocol::Frame(protocol::Ping{}));
}

void Requests::Transmit(Lane& lane, OpenRequest& request) {
  lane.lastReply.clear();  // from now on the same text is this request's reply, however late
  ++request.sent;
  request.day = TimeFromToGoogle::Instance()->Today();
  request.due = engine::Time().realTime + (request.tracked ? kTrackedPause : kReplyLimit);
  // A sending that fails still counts as sent, so it is repeated or times out like one that was
  // lost.
  request.tracked ? line.SendMessage(request.frame) : void(Send(request.frame));
}

void Requests::TimeOut(Lane& lane, OpenRequest& request) {
  request.Finish(RequestEnd::TimedOut);
  if (request.tracked) return;
  lane.isStalled = true;
  Send(protocol::Frame(protocol::Ping{}));
}

void Requests::ForgetOldest(Lane& lane) {
  auto& requests = lane.requests;
  // With 17 ended requests the first is dropped; with 16 ended and the next one open, all stay.
  if (requests.size() <= kTimedOutKept || IsOpen(requests[kTimedOutKept]) || IsOpen(requests[0])) return;
  requests.erase(requests.begin());
}

void Requests::Tick() {
  for (auto& [code, lane] : lanes) {
    for (const std::shared_ptr<OpenRequest>& request : lane.requests) {
      if (!request->account) request->Finish(RequestEnd::Closed);
      if (!IsOpen(request)) continue;
      const bool mayGo = request->isChange && !request->sent && AccountData::Now().IsOnDisk(request->stored);
      if (mayGo && !request->isOrdered) Transmit(lane, *request);  // what only tells waits for no reply
      // An unsent request has a due of 0, so without the first check it would time out while it
      // waits for the disk or its turn.
      if (!request->sent || engine::Time().realTime < request->due) continue;
      if (request->tracked && request->sent < kTrackedSends)
        Transmit(lane, *request);
      else
        TimeOut(lane, *request);
    }
    ForgetOldest(lane);
    SendNext(lane);
  }
}

bool Requests::Idle() const {
  return std::none_of(lanes.begin(), lanes.end(), [this](const auto& entry) { return Awaits(entry.first); });
}

bool Requests::Awaits(const std::string& code) const {
  const auto found = lanes.find(code);
  return found != lanes.end() && std::ranges::any_of(found->second.requests, IsOpen);
}

void Requests::Close() {
  // The lanes are emptied first, so whatever an ending sets off finds none of the old requests.
  for (const auto& [code, lane] : std::exchange(lanes, {})) {
    for (const std::shared_ptr<OpenRequest>& request : lane.requests) request->Finish(RequestEnd::Closed);
  }
}

// --- Hearing ---

void Requests::HearPing() {
  for (auto& [code, lane] : lanes) {
    // The answer names no lane, so it counts for all that wait for one, also if the session's own
    // ping brought it.
    if (std::exchange(lane.pinged, false)) lane.restsUntil = 0;
    if (std::exchange(lane.isStalled, false)) lane.drainsUntil = engine::Time().realTime + kLongestRest;
  }
}

bool Requests::Hear(const protocol::ResBase& reply, const std::string& frame) {
  const auto found = lanes.find(reply.c);
  if (found == lanes.end()) return false;
  Lane& lane = found->second;
  const bool isCopy = std::exchange(lane.lastReply, frame) == frame;
  lane.restsUntil = engine::Time().realTime + kLongestRest;
  lane.pinged = false;

  // Newest first: a request that has timed out was more likely lost than delayed.
  const int64_t id = reply.RequestId();
  std::vector candidates(lane.requests.rbegin(), lane.requests.rend());
  std::erase_if(candidates, [&](const std::shared_ptr<OpenRequest>& request) {
    // With id 7, a tracked request takes only a reply with id 7; an untracked one also takes a
    // reply without an id, but not one with 8.
    const bool hasOtherId = (request->tracked || (id && request->id)) && id != request->id;
    return !request->sent || (isCopy && !IsOpen(request)) || hasOtherId;
  });
  std::ranges::stable_partition(candidates, IsUnrefused);
  const bool hasRivals = std::ranges::count_if(candidates, IsUnrefused) > 1;
  for (const auto& request : candidates) {
    if (Offer(lane, request, reply, hasRivals)) return true;
  }
  if (!candidates.empty()) engine::LogWarning("The server's reply '" + ForLog(reply.c) + "' fits no request");
  return false;
}

bool Requests::TellsOfToday() const {
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  return dayOfRequest == clock.Today() && clock.IsDaySure();
}

bool Requests::Offer(Lane& lane, const std::shared_ptr<OpenRequest>& request, const protocol::ResBase& reply,
                     bool hasRivals) {
  // Nothing is applied here and the request stays in its lane, so the reply to the earlier sending
  // can still be taken. After a single sending this status counts as a refusal.
  if (reply.s == protocol::Status::DuplicateTransaction && request->sent > 1) {
    request->Finish(RequestEnd::Replied);  // an earlier sending was done, whose reply may still come
    return true;
  }
  RequestEnd end = reply.s == protocol::Status::Success ? RequestEnd::Replied : RequestEnd::Refused;
  try {
    // Returns before the request is ended or removed, so that Hear can offer the reply to the next
    // candidate.
    if (end == RequestEnd::Replied && !request->Take(reply.d)) return false;
  } catch (const engine::JsonError& e) {
    LogUnreadable(reply.c, e);
    end = RequestEnd::Unreadable;
  }
  // A refusal does not show whose it is. If it may be another's, this request can still get its own reply.
  if (end != RequestEnd::Refused || !hasRivals) std::erase(lane.requests, request);
  request->status = reply.s;
  // If the request has timed out, its end stays TimedOut, but the reply is applied all the same.
  request->Finish(end);
  // Last, since it may ask again or close the session.
  if (end == RequestEnd::Replied && request->account)
    engine::Guarded(nullptr, "applying a reply", [&] {
      Requests::Get().dayOfRequest = request->day;
      request->Apply();
    });
  return true;
}

}  // namespace game
