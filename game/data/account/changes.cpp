/*
 * Queues the account's writes until the server has answered them, and works out which balance to
 * show meanwhile. A write enters through Add(), which folds it into an older unsent one where that
 * does no harm, or else appends it with a fresh id. The queue's order matters: it is the order of
 * sending, and OnTopOf() and Sum() replay it from the front. A change marked as sent takes in
 * nothing more, because the server may know its id with the old content. Save() and Load() carry
 * the queue, refused changes, orders and reports over a restart.
 */
#include "game/data/account/changes.h"

#include "game/core/time/network_clock.h"
#include "game/data/account/rising_values.h"
#include "protocol/messages/session.h"

namespace game {

// The fields named here are the ones that are stored. isOwed is not among them, so a loaded change
// starts as not owed.
DESCRIBE(Change, c, des, t, d, heldFor, sent, tId);
DESCRIBE(Order, id, kind, request, note, trace, isSent, day);
DESCRIBE(Told, code, frame, round, isListed, day, times, isOnDisk);

namespace {

bool ChangesNumbers(const Change& change) {
  return change.c == protocol::kAddNumbers || change.c == protocol::kSetNumbers;
}

// The server does all of a change or nothing, so a cost that it refuses must not take other values with it.
// Its events count what is spent and what is gained on each day, so a cost and a gain must not cancel out,
// and each day has changes of its own: the server knows it by their ids.
bool CanTakeIn(const Change& earlier, const Change& later) {
  // A merged change has room for one des, t and heldFor, so a price on hold can't absorb a cost
  // that is due at once.
  if (earlier.c != later.c || earlier.des != later.des || earlier.t != later.t ||
      earlier.heldFor != later.heldFor)
    return false;
  if (later.c != protocol::kAddNumbers) return true;
  if (earlier.tId / engine::TimeSpan::kDay != later.tId / engine::TimeSpan::kDay) return false;
  const Json::Map& values = later.d.Members();
  // Equal sizes and every key found mean the same set of keys. A product below 0 means opposite
  // signs: gold -50 takes in -30 and becomes -80, but does not take in +20.
  return earlier.d.Members().Size() == values.Size() &&
         std::all_of(values.begin(), values.end(), [&](const auto& entry) {
           const Json* before = earlier.d.Find(entry.key);
           return before && before->Number() * entry.value.Number() >= 0;
         });
}

// A cost needs the gains before it; a gain may come at any time.
bool MayOvertake(const Change& later, const Change& earlier) {
  // Merging into an older change moves the later one ahead of those between. That is harmless if
  // they share no key, or if both add and the later one takes nothing away.
  return !later.SharesValueWith(earlier) ||
         (later.c == protocol::kAddNumbers && earlier.c == protocol::kAddNumbers && !later.IsCost());
}

// The values are read only so that one of the wrong type fails here, while loading, and not later
// in the middle of a sum.
void CheckValues(const Change& change) {
  if (change.c == protocol::kAddPlays) return void(change.d.Items());
  for (const auto& [key, value] : change.d.Members())
    ChangesNumbers(change) ? void(value.Number()) : void(value.Text());
}

void TakeIn(Change& into, const Change& later) {
  if (into.d.IsList()) {
    for (const Json& item : later.d.Items()) into.d.Add(item);
    return;
  }
  for (const auto& [key, value] : later.d.Members()) {
    Json& now = into.d[key];
    // Only additions are summed; a set replaces the older value or brings in a key that the older
    // change lacked.
    now = into.c == protocol::kAddNumbers && !now.IsNull() ? Json(now.Number() + value.Number()) : value;
  }
}

}  // namespace

// A number and a text under the same key are different values. Plays are a list and share nothing.
bool Change::SharesValueWith(const Change& other) const {
  if (ChangesNumbers(*this) != ChangesNumbers(other) || !d.IsMap()) return false;
  return std::any_of(d.Members().begin(), d.Members().end(),
                     [&](const Json::Map::Entry& entry) { return other.Touches(entry.key); });
}

// One negative value is enough: gold -100 with energy +5 is a cost as a whole.
bool Change::IsCost() const {
  return c == protocol::kAddNumbers &&
         std::ranges::any_of(d.Members(), [](const auto& entry) { return entry.value.Number() < 0; });
}

std::string Change::Message() const {
  Json::Map message;
  if (c == protocol::kAddPlays) return Json(Json::Map{{"tId", tId}, {"c", c}, {"d", d}}).Write();
  message["c"] = c;
  if (t) message["t"] = *t;
  message["tId"] = tId;
  message["des"] = des;
  message["d"] = d;
  return Json(std::move(message)).Write();
}

int64_t LocalBehaviourCaching::Add(Change change) {
  change.tId = NewId();
  // Goes from the newest change back to the first that can take this one in. The new id is then
  // dropped and the older change's returned, so callers must go by the returned id.
  for (auto earlier = changes.end(); earlier != changes.begin();) {
    --earlier;
    if (earlier->sent) break;
    if (CanTakeIn(*earlier, change)) {
      TakeIn(*earlier, change);
      return earlier->tId;
    }
    if (!MayOvertake(change, *earlier)) break;
  }
  changes.push_back(std::move(change));
  return last;
}

int64_t LocalBehaviourCaching::NewId() {
  // Ids rise even if the clock does not: with last at 500 and the clock at 480, the next is 501.
  return last = std::max(TimeFromToGoogle::NowToUnixTime(), last + 1);
}

// The pointer holds only until a change is added or removed.
Change* LocalBehaviourCaching::Find(int64_t tId) {
  const auto found =
      std::find_if(changes.begin(), changes.end(), [&](const Change& change) { return change.tId == tId; });
  return found == changes.end() ? nullptr : &*found;
}

bool LocalBehaviourCaching::Remove(int64_t tId) {
  return std::erase_if(changes, [&](const Change& change) { return change.tId == tId; }) > 0;
}

// Example: the server tells 100, and -30 and -20 were sent. The possible balances are 50, 80 and
// 100. If 80 was seen, it stays, as the server may have done just the first; if 90 was seen,
// nothing explains it and the result is 50.
double LocalBehaviourCaching::OnTopOf(const std::string& key, double told, double seen) const {
  double least = told;
  // The balance, if the server has done none of the changes, the first, the first two, and so on.
  std::vector<double> possible{told};
  bool isTold = true;  // false from a change on that sets the number anew, whatever the server told
  for (const Change& change : changes) {
    if (!ChangesNumbers(change) || !change.Touches(key)) continue;
    const double number = change.d.At(key).Number();
    if (change.c == protocol::kSetNumbers) {
      least = number;
      possible = {number};
      isTold = false;
      continue;
    }
    const bool mayBeIn = isTold && change.sent && !change.heldFor && !change.isOwed;
    const double ifAllAreIn = possible.back();
    for (double& one : possible) one += number;
    if (mayBeIn) possible.push_back(ifAllAreIn);
    // A cost in doubt is subtracted and a gain in doubt is left out, which keeps this the lowest
    // balance.
    least += mayBeIn ? std::min(number, 0.0) : number;
  }
  const bool isExplained = std::ranges::count(possible, seen) > 0;
  return isExplained ? seen : least;
}

double LocalBehaviourCaching::Sum(const std::string& key) const {
  double sum = 0;
  for (const Change& change : changes) {
    // A set discards the sum so far: +5, set to 20, then +3 gives 23.
    if (ChangesNumbers(change) && change.Touches(key))
      sum = (change.c == protocol::kAddNumbers ? sum : 0) + change.d.At(key).Number();
  }
  return sum;
}

bool LocalBehaviourCaching::Changes(const std::string& code, const std::string& key) const {
  return std::any_of(changes.begin(), changes.end(),
                     [&](const Change& change) { return change.c == code && change.Touches(key); });
}

void LocalBehaviourCaching::RaiseTo(const Json& values) {
  for (Change& change : changes) {
    // Additions are left alone, since they are differences and not values to compare.
    if (change.c != protocol::kAddNumbers && change.d.IsMap()) change.d = Higher(change.d, values);
  }
}

bool LocalBehaviourCaching::Empty() const {
  const auto isDue = [](const Told& report) { return report.state == Told::State::Due; };
  return std::ranges::all_of(changes, &Change::isOwed) && orders.empty() &&
         std::ranges::none_of(reports, isDue);
}

Order* LocalBehaviourCaching::FindOrder(int64_t id) {
  const auto found = std::ranges::find(orders, id, &Order::id);
  return found == orders.end() ? nullptr : &*found;
}

Json LocalBehaviourCaching::Save() const {
  return Json::Map{{"last", last},
                   {"changes", engine::ToJson(std::vector(changes.begin(), changes.end()))},
                   {"refused", engine::ToJson(refused)},
                   {"orders", engine::ToJson(orders)},
                   {"reports", engine::ToJson(reports)}};
}

void LocalBehaviourCaching::Load(const Json& from) {
  // The upper limit keeps last + 1 from overflowing if the stored number is damaged.
  last = std::clamp<int64_t>(from.At("last").Whole(), 0, INT64_MAX / 2);
  if (const Json* list = from.Find("refused")) refused = engine::ReadAs<std::vector<Change>>(*list);
  for (const Change& change : refused) CheckValues(change);
  if (const Json* list = from.Find("orders")) orders = engine::ReadAs<std::vector<Order>>(*list);
  if (const Json* list = from.Find("reports")) reports = engine::ReadAs<std::vector<Told>>(*list);
  for (Told& report : reports) {
    if (report.isListed && report.isOnDisk) report.state = Told::State::InDoubt;  // it may have been sent
  }
  changes.clear();
  // Being marked as sent, loaded changes are closed to merging in Add(), and OnTopOf() allows for
  // the server having done them.
  for (Change& change : engine::ReadAs<std::vector<Change>>(from.At("changes"))) {
    CheckValues(change);
    change.sent = true;  // this may be an older save, if the last one was damaged
    changes.push_back(std::move(change));
  }
}

}  // namespace game
