#include "game/net/session/requests.h"

#include "game/data/account/account_data.h"
#include "game/net/session/web_socket_manager.h"
#include "protocol/messages/session.h"

namespace game {
namespace {

constexpr double kReplyLimit = 10, kTrackedPause = 5, kLongestRest = 1;  // real seconds
constexpr int kTrackedSends = 4;
constexpr size_t kTimedOutKept = 16;  // of one code

bool IsOpen(const std::shared_ptr<OpenRequest>& request) { return request->end == RequestEnd::NotYet; }

}  // namespace

int64_t NewRequestId(const protocol::Layout& layout) {
  if (!layout.TakesId()) return 0;
  AccountData::Now().Changed();
  return AccountData::Now().changes.NewId();
}

OpenRequest::OpenRequest(const char* code, const protocol::Layout& layout)
    : code(code),
      id(NewRequestId(layout)),
      tracked(layout.id == protocol::Layout::Id::Tracked),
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
  if (!line.ConnectReady()) return request->Finish(RequestEnd::Closed);
  if (overlay == Overlay::Shown) request->overlay = line.ShowWaiting();
  Lane& lane = lanes[request->code];
  lane.requests.push_back(request);
  request->tracked ? Transmit(*request) : SendNext(lane);
}

void Requests::SendNext(Lane& lane) {
  const auto next = std::find_if(lane.requests.begin(), lane.requests.end(), IsOpen);
  if (next == lane.requests.end() || (*next)->sent) return;
  if (engine::Time().realTime >= lane.restsUntil) return Transmit(**next);
  if (!std::exchange(lane.pinged, true)) Send(protocol::Frame(protocol::Ping{}));
}

void Requests::Transmit(OpenRequest& request) {
  ++request.sent;
  request.due = engine::Time().realTime + (request.tracked ? kTrackedPause : kReplyLimit);
  Send(request.frame);
}

void Requests::Tick() {
  for (auto& [code, lane] : lanes) {
    for (const std::shared_ptr<OpenRequest>& request : lane.requests) {
      if (!request->account) request->Finish(RequestEnd::Closed);
      if (!IsOpen(request) || !request->sent || engine::Time().realTime < request->due) continue;
      if (request->tracked && request->sent < kTrackedSends)
        Transmit(*request);
      else
        request->Finish(RequestEnd::TimedOut);
    }
    if (lane.requests.size() > kTimedOutKept && !IsOpen(lane.requests[kTimedOutKept]) &&
        !IsOpen(lane.requests[0]))
      lane.requests.erase(lane.requests.begin());
    SendNext(lane);
  }
}

bool Requests::Idle() const {
  return std::none_of(lanes.begin(), lanes.end(), [](const auto& entry) {
    return std::any_of(entry.second.requests.begin(), entry.second.requests.end(), IsOpen);
  });
}

bool Requests::Close() {
  bool inDoubt = false;
  for (const auto& [code, lane] : std::exchange(lanes, {})) {
    for (const std::shared_ptr<OpenRequest>& request : lane.requests) {
      inDoubt |= request->sent && request->changesState && request->account;
      request->Finish(RequestEnd::Closed);
    }
  }
  return inDoubt;
}

// --- Hearing ---

void Requests::HearPing() {
  for (auto& [code, lane] : lanes) {
    if (std::exchange(lane.pinged, false)) lane.restsUntil = 0;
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
  for (const auto& request : std::vector(lane.requests.rbegin(), lane.requests.rend())) {
    if (!request->sent || (isCopy && !IsOpen(request))) continue;
    if ((request->tracked || (id && request->id)) && id != request->id) continue;
    if (Offer(lane, request, reply)) return true;
  }
  return false;
}

bool Requests::Offer(Lane& lane, const std::shared_ptr<OpenRequest>& request,
                     const protocol::ResBase& reply) {
  if (reply.s == protocol::Status::DuplicateTransaction && request->sent > 1) {
    request->Finish(RequestEnd::Replied);  // an earlier sending was done, whose reply may still come
    return true;
  }
  RequestEnd end = reply.s == protocol::Status::Success ? RequestEnd::Replied : RequestEnd::Refused;
  try {
    if (end == RequestEnd::Replied && !request->Take(reply.d)) return false;
  } catch (const engine::JsonError& e) {
    LogUnreadable(reply.c, e);
    end = RequestEnd::Unreadable;
  }
  std::erase(lane.requests, request);
  request->status = reply.s;
  request->Finish(end);
  // Last, since it may ask again or close the session.
  if (end == RequestEnd::Replied && request->account)
    engine::Guarded(nullptr, "applying a reply", [&] { request->Apply(); });
  return true;
}

}  // namespace game
