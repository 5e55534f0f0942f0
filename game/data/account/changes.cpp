#include "game/data/account/changes.h"

#include "game/core/time/network_clock.h"

namespace game {

DESCRIBE(Change, c, des, t, d, waits, sent, tId);

namespace {

bool ChangesNumbers(const Change& change) { return change.c == "s" || change.c == "u"; }

// Whether it matters which of the two comes first.
bool OrderMatters(const Change& a, const Change& b) {
  if (a.c == b.c && a.c == "s") return false;
  if (ChangesNumbers(a) != ChangesNumbers(b) || !a.d.IsMap() || !b.d.IsMap()) return false;
  return std::any_of(b.d.Members().begin(), b.d.Members().end(),
                     [&](const Json::Map::Entry& entry) { return a.Touches(entry.key); });
}

void TakeIn(Change& into, const Change& later) {
  if (into.d.IsList()) {
    for (const Json& item : later.d.Items()) into.d.Add(item);
    return;
  }
  for (const auto& [key, value] : later.d.Members()) {
    Json& now = into.d[key];
    now = into.c == "s" && !now.IsNull() ? Json(now.Number() + value.Number()) : value;
  }
}

}  // namespace

std::string Change::Message() const {
  Json::Map message;
  if (c == "as0") return Json(Json::Map{{"tId", tId}, {"c", c}, {"d", d}}).Write();
  message["c"] = c;
  if (t) message["t"] = *t;
  message["tId"] = tId;
  message["des"] = des;
  message["d"] = d;
  return Json(std::move(message)).Write();
}

int64_t LocalBehaviourCaching::Add(Change change) {
  for (auto earlier = changes.rbegin(); earlier != changes.rend() && !change.waits; ++earlier) {
    if (earlier->sent) break;
    if (earlier->c == change.c && earlier->des == change.des && earlier->t == change.t && !earlier->waits) {
      TakeIn(*earlier, change);
      return earlier->tId;
    }
    if (OrderMatters(*earlier, change)) break;
  }
  change.tId = last = std::max(TimeFromToGoogle::NowToUnixTime(), last + 1);
  changes.push_back(std::move(change));
  return last;
}

Change* LocalBehaviourCaching::Find(int64_t tId) {
  const auto found =
      std::find_if(changes.begin(), changes.end(), [&](const Change& change) { return change.tId == tId; });
  return found == changes.end() ? nullptr : &*found;
}

bool LocalBehaviourCaching::Remove(int64_t tId) {
  return std::erase_if(changes, [&](const Change& change) { return change.tId == tId; }) > 0;
}

double LocalBehaviourCaching::OnTopOf(const std::string& key, double value) const {
  for (const Change& change : changes) {
    if (!ChangesNumbers(change) || change.waits || !change.Touches(key)) continue;
    const double number = change.d.At(key).Number();
    value = change.c == "s" ? value + number : number;
  }
  return value;
}

bool LocalBehaviourCaching::Changes(const std::string& code, const std::string& key) const {
  return std::any_of(changes.begin(), changes.end(), [&](const Change& change) {
    return change.c == code && !change.waits && change.Touches(key);
  });
}

Json LocalBehaviourCaching::Save() const {
  return Json::Map{{"last", last}, {"changes", engine::ToJson(std::vector(changes.begin(), changes.end()))}};
}

void LocalBehaviourCaching::Load(const Json& from) {
  last = from.At("last").Whole();
  changes.clear();
  for (Change& change : engine::ReadAs<std::vector<Change>>(from.At("changes"))) {
    change.sent = true;  // what the device kept may be older than what was sent
    changes.push_back(std::move(change));
  }
}

bool LocalBehaviourCaching::Append(const Change& change) {
  if (Find(change.tId)) return false;
  changes.push_back(change);
  changes.back().sent = true;
  last = std::max(last, change.tId);
  return true;
}

}  // namespace game
