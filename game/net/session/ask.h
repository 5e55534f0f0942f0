// Asking the server.
//
//   const auto stock = co_await Ask(protocol::GetDailyShop{}, Overlay::Shown);
//   if (!stock) co_return;                  stock.End() and stock.Status() say why
//   ShowStock(*stock);
//
//   Ask(protocol::ReadVip{});               nobody has to wait
//
// What is paid for or collected is an order (orders.h), what has happened here already a report (reports.h).
//
// A request goes out when it is asked for, or once what it changes is on the disk, and always ends. The
// routine that waits is its owner, and only shows the result: what a reply does to the account stands in an
// OnReply (replies.h). That runs first, and also if the owner is gone or the request has timed out.
#pragma once

#include "game/net/session/replies.h"
#include "game/net/session/reports.h"
#include "game/net/session/requests.h"

namespace game {

namespace detail {
template <class Request>
struct TypedRequest : OpenRequest {
  // An order's request is sent again under the order's id.
  explicit TypedRequest(Request asked, int64_t order = 0)
      : OpenRequest(Request::kCode, Request::kLayout, order), request(WithId(std::move(asked), order)) {
    frame = protocol::Frame(request, id);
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

  static Request WithId(Request asked, int64_t order) {
    if constexpr (requires { asked.tId; }) asked.tId = order;
    return asked;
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

  class Awaiter {
   public:
    explicit Awaiter(Asked asked) : asked(std::move(asked)) { ++this->asked.open->awaiting; }
    ~Awaiter() { --asked.open->awaiting; }
    Awaiter(const Awaiter&) = delete;
    bool await_ready() const { return asked.Ended(); }
    void await_suspend(std::coroutine_handle<engine::Routine::promise_type> routine) const {
      engine::EndOfOutcome(asked.open->pledge.Get()).await_suspend(routine);
    }
    Asked await_resume() const { return asked; }

   private:
    const Asked asked;
  };
  Awaiter operator co_await() const { return Awaiter(*this); }
  operator engine::Outcome() const { return open->pledge.Get(); }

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

// For what can't be asked now.
template <class Request>
Asked<Request> NotAsked(Request request) {
  const auto open = std::make_shared<detail::TypedRequest<Request>>(std::move(request));
  open->Finish(RequestEnd::Closed);
  return Asked<Request>(open);
}

}  // namespace game
