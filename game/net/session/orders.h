// Orders: requests that change something for a price, or that collect what was won.
//
//   struct PaidChest {                                      what its reply will need, also in a later run
//     ChestBox box = ChestBox::Rare;
//     FIELDS(box);
//   };
//   const OrderKind<protocol::OpenChests, PaidChest> chests("chest", {
//       .done = [](const auto& order) { Take(order.note.box, order.reply); },
//       .trace = [](const protocol::OpenChests&) { return Json(Inventory().Ids()); },
//       .read = &ReadItems});
//
//   const auto opened = co_await chests.Place({.md = 1, .v = 1}, {box}, [&] { ChangeGem(-300, reason); });
//   if (opened) Reveal(*opened);
//
// What is spent in that last call is the price. From then on the player has it no longer; it is on the disk
// before the request goes out. Once the server has done it, whoever still waits, price and goods move in one
// write: the price is paid, the reply's OnReply run, then `done`. A refusal gives the price back.
//
// If the line breaks or the game is killed in between, the order goes on after the next login:
//  - A request with an id goes out again with it, and the server does it once.
//  - Without an id, `trace` tells whether it was done: what the account shows of it, just before it was sent
//    and again once `read` has been answered. If it was not, a purchase is given up and a claim sent again.
//    Those that share a `read` go one at a time, so that no trace is taken for another's. A trace is null
//    before anything is known of it: then `read` comes first.
//
// As long as an order is open, the same can't be paid for again, however often its button is pressed.
//
// `done` may run in any scene and without a reply. It changes the account only, and leaves what the player is
// to see to game/state/rewards/arrivals.h. A screen that reveals it in a way of its own takes it from there.
#pragma once

#include "game/data/account/data_manager.h"
#include "game/data/account/server_data.h"
#include "game/net/session/ask.h"

namespace game {

enum class OrderFor {
  Purchase,  // needs the server to be there. If it was not done it is given up, and the player is told
  Unasked,   // the same, but the player is not told
  Claim,     // of what is the player's already: also placed offline, and sent until it is done
};

namespace detail {
class OrderBase {
 public:
  // Kinds with the same function take turns: give them a named one, not a lambda each.
  using Reader = engine::Outcome (*)();
  OrderBase(const char* name, bool bearsId, OrderFor what, Reader read, bool isOfDay);  // names are saved
  std::vector<Order> OpenOrders() const;  // of this kind, oldest first
  virtual std::shared_ptr<OpenRequest> Open(const Order& order) const = 0;
  virtual void DoneUnheard(const Order& order) const = 0;  // without a reply
  virtual Json Trace(const Order& order) const = 0;
  virtual bool IsDone(const Order& order) const = 0;  // by what the account shows now

  const std::string name;
  const bool bearsId;
  const OrderFor what;
  const Reader read;
  const bool isOfDay;

 protected:
  ~OrderBase() = default;
  // Puts it on the list with its price, and begins its course.
  std::shared_ptr<OpenRequest> Begin(Json request, Json note, const std::function<void()>& pay,
                                     Overlay overlay) const;
};

bool IsAwaited(const OpenRequest& request);  // by a routine that can still show what comes

template <class Request>
struct OrderedRequest : TypedRequest<Request> {
  using Done = std::function<void(const Order&, const typename Request::Reply&, bool isAwaited)>;
  OrderedRequest(Request asked, int64_t orderId, Done done)
      : TypedRequest<Request>(std::move(asked), orderId), order(orderId), done(std::move(done)) {}
  void Apply() override {
    const std::optional<Order> ended = ServerData::EndOrder(order, true);
    if (!ended) return;  // a copy of the reply, or one to an earlier sending
    TypedRequest<Request>::Apply();
    done(*ended, this->reply, IsAwaited(*this));
  }
  const int64_t order;
  const Done done;
};
}  // namespace detail

// What `done` is told. Without a reply it is known only that the server has done it.
template <class Request, class Note>
struct DoneOrder {
  const Request& asked;
  const Note& note;
  const typename Request::Reply* reply;
  bool isAwaited;     // by a routine
  const Json& trace;  // taken before the request went out, also of one with an id
};

template <class Request, class Note = protocol::Nothing>
class OrderKind : public detail::OrderBase {
 public:
  struct Rules {
    OrderFor what = OrderFor::Purchase;
    std::function<void(const DoneOrder<Request, Note>&)> done = {};
    std::function<Json(const Request&)> trace = {};
    // Whether it was done since `trace` told `before`. If left out, any other trace shows it.
    std::function<bool(const Request&, const Json& before)> isDone = {};
    Reader read = nullptr;
    // What it asks for, if that depends on what the account has: after a break the player may have gone on.
    std::function<Request(const Note&)> anew = {};
    // The server counts it for the day on which it hears of it. So what was claimed on an earlier day is done
    // without it.
    bool isOfDay = false;
  };
  OrderKind(const char* name, Rules rules)
      : OrderBase(
            name, Request::kLayout.TakesId() || requires(Request r) { r.tId; }, rules.what, rules.read,
            rules.isOfDay),
        rules(std::move(rules)) {}

  // Ends like a request: TimedOut if the answer is still to come, and Closed at once if it can't go out now.
  // Then a claim waits until it can; nothing else is ordered, and a purchase has told the player why.
  Asked<Request> Place(const Request& request, const Note& note = {}, const std::function<void()>& pay = {},
                       Overlay overlay = Overlay::Shown) const {
    return Asked<Request>(std::static_pointer_cast<detail::TypedRequest<Request>>(
        Begin(protocol::Write(request), protocol::Write(note), pay, overlay)));
  }

 private:
  std::shared_ptr<OpenRequest> Open(const Order& order) const override {
    return std::make_shared<detail::OrderedRequest<Request>>(
        rules.anew ? rules.anew(protocol::Read<Note>(order.note)) : protocol::Read<Request>(order.request),
        order.id, [this](const Order& order, const typename Request::Reply& reply, bool isAwaited) {
          Tell(order, &reply, isAwaited);
        });
  }
  void DoneUnheard(const Order& order) const override { Tell(order, nullptr, false); }
  void Tell(const Order& order, const typename Request::Reply* reply, bool isAwaited) const {
    const auto asked = protocol::Read<Request>(order.request);
    const auto note = protocol::Read<Note>(order.note);
    if (rules.done) rules.done({asked, note, reply, isAwaited, order.trace});
  }
  Json Trace(const Order& order) const override {
    return rules.trace ? rules.trace(protocol::Read<Request>(order.request)) : Json();
  }
  bool IsDone(const Order& order) const override {
    return rules.isDone ? rules.isDone(protocol::Read<Request>(order.request), order.trace)
                        : Trace(order) != order.trace;
  }

  const Rules rules;
};

// Whether an open order has to do with something that has a name of its own, such as an item that is being
// sold: then it can't be used for anything else.
bool IsOrdered(const std::string& name);
// The same for a button: the player sees that the server is still busy with it.
bool MustAwaitOrder(const std::string& name);

namespace DataManager {
// A write that counts only when the server has confirmed it; then `done` gets the server's values. Refused,
// or without a connection, nothing changes and `fail` is called. `des` tells the server what kind it is.
void SendSetDataSync(const Numbers& values, Callback<const Numbers&> done = {}, Callback<> fail = {},
                     const char* des = "sd2");
void SendSetDataSync(const std::string& key, double value, Callback<const Numbers&> done = {},
                     Callback<> fail = {});
}  // namespace DataManager

namespace Orders {
// A purchase was not made after all, when no screen waited for it any more. Nothing was spent.
engine::Event<>& GivenUp();

// --- For the session ---
void GoOn();          // after a login has begun: those of earlier connections and runs
bool AreAnyWithId();  // still open, which the server should hear of before the account is read
}  // namespace Orders

}  // namespace game
