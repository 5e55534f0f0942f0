// Asking the server.
//
//   const auto bought = co_await Ask(protocol::RequestBuyDailyShop{.i = 2}, Overlay::Shown);
//   if (!bought) co_return;                 bought.End() and bought.Status() say why
//   ShowStock(bought->c);
//
//   Ask(protocol::ReadVip{});               nobody has to wait
//   Report(protocol::ClaimDailyQuest{.q = 3});   what was applied here already
//
// A request goes out when it is asked for and always ends. The routine that waits is its owner, and only
// shows the result: what a reply does to the account stands in an OnReply (replies.h). That runs first, and
// also if the owner is gone or the request has timed out.
#pragma once

#include "game/net/session/replies.h"
#include "game/net/session/requests.h"

namespace game {

namespace detail {
template <class Request>
struct TypedRequest : OpenRequest {
  explicit TypedRequest(Request asked)
      : OpenRequest(Request::kCode, Request::kLayout), request(std::move(asked)) {
    frame = protocol::Frame(request, id);
    changesState = !OnReply<Request>::All().empty();
  }
  bool Take(const Json& payload) override {
    typename Request::Reply read = protocol::Read<typename Request::Reply>(payload);
    if constexpr (requires { request.AnsweredBy(read); }) {
      if (!request.AnsweredBy(read)) return false;
    }
    reply = std::move(read);
    return true;
  }
  void Apply() override {
    for (const auto& apply : OnReply<Request>::All()) apply(request, reply);
  }

  const Request request;
  typename Request::Reply reply{};
};
}  // namespace detail

// A request and how it stands. It may be kept, copied, awaited by several and looked at without waiting.
template <class Request>
class Asked {
 public:
  explicit Asked(std::shared_ptr<detail::TypedRequest<Request>> open) : open(std::move(open)) {}

  RequestEnd End() const { return open->End(); }
  bool Ended() const { return End() != RequestEnd::NotYet; }
  protocol::Status Status() const { return open->status; }  // of a refusal
  explicit operator bool() const { return End() == RequestEnd::Replied; }
  const typename Request::Reply& operator*() const { return open->reply; }
  const typename Request::Reply* operator->() const { return &open->reply; }

  bool await_ready() const { return Ended(); }
  void await_suspend(std::coroutine_handle<engine::Routine::promise_type> routine) const {
    engine::EndOfOutcome(open->pledge.Get()).await_suspend(routine);
  }
  Asked await_resume() const { return *this; }

 private:
  std::shared_ptr<detail::TypedRequest<Request>> open;
};

// Offline it has ended at once, as Closed.
template <class Request>
Asked<Request> Ask(Request request, Overlay overlay = Overlay::None) {
  const auto open = std::make_shared<detail::TypedRequest<Request>>(std::move(request));
  Requests::Get().Begin(open, overlay);
  return Asked<Request>(open);
}

// Goes out at once. False if the player is offline: then it is dropped.
template <class Message>
bool Report(const Message& message) {
  static_assert(
      !requires { typename Message::Reply; }, "Ask for a message that has a reply");
  return Requests::Get().Send(protocol::Frame(message, NewRequestId(Message::kLayout)));
}

}  // namespace game
