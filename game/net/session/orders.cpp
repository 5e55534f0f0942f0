#include "game/net/session/orders.h"

#include <map>

#include "engine/object/game.h"
#include "engine/object/scoped.h"
#include "engine/value/log.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/rising_values.h"
#include "game/data/currency/currency_events.h"
#include "game/net/login/login.h"
#include "game/net/session/reports.h"
#include "game/net/session/web_socket_manager.h"
#include "protocol/messages/session.h"

namespace game {
namespace {

using detail::OrderBase;
using protocol::Status;

constexpr double kLongestWait = 10;  // real seconds that a screen waits for its turn and the answer
constexpr int kTries = 3;            // before the first rest; then each try is followed by one
constexpr double kRest = 30;         // real seconds

std::map<std::string, const OrderBase*>& Kinds() {
  static std::map<std::string, const OrderBase*> all;
  return all;
}
const OrderBase* KindOf(const Order& order) {
  const auto found = Kinds().find(order.kind);
  return found == Kinds().end() ? nullptr : found->second;
}

struct Course {
  int failures = 0;       // times that the server was there and did not take it
  double restsUntil = 0;  // or until the next login
};
engine::Scoped<std::map<int64_t, Course>> courses(engine::Scope::Account);

void Rest(int64_t id) { (*courses)[id].restsUntil = engine::Time().realTime + kRest; }

Order* Find(int64_t id) { return AccountData::Now().changes.FindOrder(id); }

// It was sent, and only a read can tell whether the server has done it.
bool IsInDoubt(const Order& order) { return order.isSent && !KindOf(order)->bearsId; }

// One in doubt never rests: what others bring meanwhile would be taken for its own.
bool IsResting(const Order& order) {
  const auto course = courses->find(order.id);
  return course != courses->end() && !IsInDoubt(order) && engine::Time().realTime < course->second.restsUntil;
}

bool IsWrite(const Order& order) { return order.request.Find("des"); }

// A value must reach the server in the order in which it was set.
bool WaitsForChanges(const Order& order) {
  return std::ranges::any_of(AccountData::Now().changes.All(), [&](const Change& change) {
    return !change.heldFor &&
           change.SharesValueWith({.c = protocol::kSetNumbers, .des = {}, .d = order.request.At("d")});
  });
}

// Of those that share a `read`, one goes at a time: first one that has been sent, then purchases, for which a
// player may be waiting, then claims.
bool IsNextInLine(const Order& order) {
  const auto place = [&](const Order& one) {
    const OrderBase* kind = KindOf(one);
    const bool isInLine = kind && !kind->bearsId && kind->read == KindOf(order)->read && !IsResting(one);
    return !isInLine ? 3 : one.isSent ? 0 : kind->what != OrderFor::Claim ? 1 : 2;
  };
  return std::ranges::min_element(AccountData::Now().changes.orders, {}, place)->id == order.id;
}

bool IsItsTurn(const Order& order) {
  const OrderBase& kind = *KindOf(order);
  if (IsResting(order) || (kind.isOfDay && !TimeFromToGoogle::Instance()->IsDaySure())) return false;
  // A value is set after the account was read, so that it does not undo what was reached elsewhere.
  if (IsWrite(order)) return WebSocketManager::Get().ConnectReady() && !WaitsForChanges(order);
  if (kind.bearsId) return WebSocketManager::Get().TakesOrders();
  return WebSocketManager::Get().ConnectReady() && (!kind.read || IsNextInLine(order));
}

// The server has done it. First the account must show what came of it.
engine::Routine EndUnheard(const OrderBase& kind, int64_t id) {
  WebSocketManager::Get().ReadAgain();
  co_await engine::Until([] { return !WebSocketManager::Get().IsReading(); });
  const std::optional<Order> order = ServerData::EndOrder(id, true);
  if (!order) co_return;  // its reply has come after all
  if (IsWrite(*order)) ServerData::SetNumbers(Higher(order->request.At("d"), AccountData::Now().numbers));
  kind.DoneUnheard(*order);
}

void GiveUp(const OrderBase& kind, int64_t id, bool isLate) {
  ServerData::EndOrder(id, false);
  if (kind.what == OrderFor::Purchase && isLate) Orders::GivenUp().Raise();
}

bool MayBeTakenLater(Status status) {
  using enum Status;
  return status == SystemError || status == LoginRequire || status == UserNotOnline || status == AuthError;
}

void EndRefused(const OrderBase& kind, int64_t id, Status status, bool isLate) {
  if (kind.what == OrderFor::Claim && MayBeTakenLater(status)) return Rest(id);
  if (kind.what == OrderFor::Claim) engine::LogWarning("the server refuses what was won: " + kind.name);
  GiveUp(kind, id, isLate);
}

// From the tap, or from the start of the game, until the order is done or given up. A screen may wait for
// `request`, the first sending.
engine::Routine GoThrough(const OrderBase* kind, int64_t id, std::shared_ptr<OpenRequest> request) {
  // What could not be bought while a screen waited is not bought later.
  const auto isWanted = [&] {
    return kind->what == OrderFor::Claim || kind->bearsId || Find(id)->isSent || request;
  };
  while (Find(id)) {
    co_await engine::Until([&] {
      if (request && (engine::Time().realTime > request->due || !WebSocketManager::Get().TakesOrders()))
        request->Finish(RequestEnd::TimedOut);
      if (request && request->End() != RequestEnd::NotYet) request.reset();
      return !Find(id) || !isWanted() || IsItsTurn(*Find(id));
    });
    if (Find(id) && !isWanted()) GiveUp(*kind, id, true);
    if (!Find(id)) break;
    if (kind->isOfDay && Find(id)->day != Reports::RoundOfToday()) {
      co_await EndUnheard(*kind, id);
      break;
    }

    const bool isInDoubt = IsInDoubt(*Find(id));
    const bool isUntold = !kind->bearsId && kind->Trace(*Find(id)).IsNull();  // nothing is known yet
    if (kind->read && (isInDoubt || isUntold)) {
      const engine::Outcome read = kind->read();
      const bool isRead = co_await read;
      if (!Find(id)) break;  // its reply has come after all
      if (!isRead) {
        co_await engine::RealSeconds(1);
        continue;
      }
      if (isInDoubt && kind->IsDone(*Find(id))) {
        co_await EndUnheard(*kind, id);
        break;
      }
    }
    if (isInDoubt) {  // it was not done
      Find(id)->isSent = false;
      AccountData::Now().Changed();
      continue;
    }

    // With an id, the first trace on a connection holds: the first sending may still be answered.
    if (!kind->bearsId || Find(id)->trace.IsNull()) Find(id)->trace = kind->Trace(*Find(id));
    Find(id)->isSent = true;
    AccountData::Now().Changed();
    const bool isLate = !request;  // no screen waits any more
    if (isLate) request = kind->Open(*Find(id));
    Requests::Get().Begin(request);
    co_await request->pledge.Get();
    if (Order* order = Find(id)) order->isSent = request->sent;  // the connection may have ended first
    const RequestEnd end = request->End();
    const Status status = request->status;
    request.reset();
    if (end == RequestEnd::Unreadable || status == Status::DuplicateTransaction)
      co_await EndUnheard(*kind, id);
    else if (end == RequestEnd::Refused)
      EndRefused(*kind, id, status, isLate);
    else if (end == RequestEnd::TimedOut && ++(*courses)[id].failures >= kTries)
      Rest(id);
  }
  courses->erase(id);
  CurrencyDataSystem::OnCurrencyChange().Raise();  // prices and levels on an open screen may be others now
}

const Order* OrderOf(const std::string& name) {
  const std::string quoted = Json(name).Write();
  const std::vector<Order>& all = AccountData::Now().changes.orders;
  const auto found = std::ranges::find_if(all, [&](const Order& order) {
    return (order.request.Write() + order.note.Write()).find(quoted) != std::string::npos;
  });
  return found == all.end() ? nullptr : &*found;
}

void ShowWaitingFor(int64_t id) {
  WebSocketManager::Get().ShowWaitingWhile([id] { return Find(id); });
}

void BeginCourse(const Order& order, std::shared_ptr<OpenRequest> request) {
  const OrderBase* kind = KindOf(order);
  if (!kind || !courses->try_emplace(order.id).second) return;
  engine::Routines::Get().Start(GoThrough(kind, order.id, std::move(request)), &AccountData::Now(),
                                engine::Lasts::Program);
}

// --- Values ---

const OrderKind<protocol::SetAsset2Req> setValues("values", {.what = OrderFor::Unasked});
const OnReply<protocol::SetAsset2Req> valuesSet([](const auto&, const protocol::NumberMap& now) {
  ServerData::SetNumbers(protocol::Write(now));
});

engine::Routine SetValues(Numbers values, engine::Callback<const Numbers&> done, engine::Callback<> fail,
                          const char* des) {
  const auto set = co_await setValues.Place({.des = des, .d = values});
  if (!set) co_return fail();
  Numbers now = *set;
  now.Remove(DBF::TID);
  done(now);
}

}  // namespace

detail::OrderBase::OrderBase(const char* name, bool bearsId, OrderFor what, Reader read, bool isOfDay)
    : name(name), bearsId(bearsId), what(what), read(read), isOfDay(isOfDay) {
  if (!Kinds().emplace(name, this).second)
    throw std::logic_error(std::string("there are two kinds of order '") + name + "'");
}

std::vector<Order> detail::OrderBase::OpenOrders() const {
  std::vector<Order> open;
  std::ranges::copy_if(AccountData::Now().changes.orders, std::back_inserter(open),
                       [this](const Order& order) { return order.kind == name; });
  return open;
}

std::shared_ptr<OpenRequest> detail::OrderBase::Begin(Json request, Json note,
                                                      const std::function<void()>& pay,
                                                      Overlay overlay) const {
  AccountData& data = AccountData::Now();
  const Order order{.id = data.changes.NewId(),
                    .kind = name,
                    .request = std::move(request),
                    .note = std::move(note),
                    .day = Reports::RoundOfToday()};
  const std::shared_ptr<OpenRequest> open = Open(order);
  const bool isOnline = WebSocketManager::Get().ConnectReady();
  const auto earlier = std::ranges::find_if(data.changes.orders, [&](const Order& one) {
    return pay && one.kind == name && one.request == order.request;
  });
  const bool isPaidAlready = earlier != data.changes.orders.end();
  if (isOnline && isPaidAlready && overlay == Overlay::Shown) ShowWaitingFor(earlier->id);
  if (!isOnline || isPaidAlready) open->Finish(RequestEnd::Closed);
  if (!isOnline && (what == OrderFor::Purchase || pay)) SayOffline();
  if ((!isOnline && what != OrderFor::Claim) || isPaidAlready) return open;

  data.changes.orders.push_back(order);
  data.Changed();
  if (pay) {
    data.payingFor = order.id;
    engine::Guarded(nullptr, "paying for an order", pay);
    data.payingFor = 0;
    CurrencyDataSystem::OnCurrencyChange().Raise();  // not every part of a price tells it
  }
  if (isOnline && overlay == Overlay::Shown) open->overlay = WebSocketManager::Get().ShowWaiting();
  open->due = engine::Time().realTime + kLongestWait;
  BeginCourse(order, open);
  return open;
}

// A player who is logging out leaves before it could be shown.
bool detail::IsAwaited(const OpenRequest& request) {
  return request.awaiting > 0 && !Login::Get().IsLeaving();
}

bool IsOrdered(const std::string& name) { return OrderOf(name); }

bool MustAwaitOrder(const std::string& name) {
  const Order* order = OrderOf(name);
  if (order && WebSocketManager::Get().ConnectReady()) ShowWaitingFor(order->id);
  return order;
}

engine::Event<>& Orders::GivenUp() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

void Orders::GoOn() {
  for (auto& [id, course] : *courses) course.restsUntil = 0;
  for (Order& order : AccountData::Now().changes.orders) {
    if (KindOf(order) && KindOf(order)->bearsId) order.trace = {};
  }
  for (const Order& order : std::vector(AccountData::Now().changes.orders)) BeginCourse(order, nullptr);
}

bool Orders::AreAnyWithId() {
  return std::ranges::any_of(AccountData::Now().changes.orders, [](const Order& order) {
    const OrderBase* kind = KindOf(order);
    return kind && kind->bearsId && IsItsTurn(order);
  });
}

void DataManager::SendSetDataSync(const Numbers& values, Callback<const Numbers&> done, Callback<> fail,
                                  const char* des) {
  engine::Routines::Get().Start(SetValues(values, std::move(done), std::move(fail), des), &AccountData::Now(),
                                engine::Lasts::Program);
}
void DataManager::SendSetDataSync(const std::string& key, double value, Callback<const Numbers&> done,
                                  Callback<> fail) {
  SendSetDataSync(Numbers{{key, value}}, std::move(done), std::move(fail));
}

}  // namespace game
