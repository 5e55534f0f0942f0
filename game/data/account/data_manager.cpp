/*
 * Keeps the values that the player sees in step with the queue of changes for the server.
 * SetData() and ChangeData() alter only this device's copy, while the Send functions also queue
 * the write through Write(). Answers come back through ServerData: Confirm() and Refuse() settle
 * one change, EndOrder() settles an order's price, and SetAll() takes over a whole account.
 * Numbers that the server tells are not shown as they are, but with the pending changes on top.
 * All of it works on the open account, AccountData::Now(), and reports alterations with Changed().
 */
#include "game/data/account/data_manager.h"

#include "engine/object/scoped.h"
#include "engine/value/text.h"
#include "game/core/constants.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/daily_values.h"
#include "game/data/account/rising_values.h"
#include "game/data/account/server_data.h"
#include "game/data/currency/currency_events.h"
#include "game/data/paid.h"
#include "protocol/messages/session.h"
#include "protocol/record.h"

namespace game {
namespace {

Json ToMap(const Numbers& values) {
  Json::Map map;
  for (const auto& [key, value] : values) map[key] = value;
  return map;
}

void Write(const char* code, const char* des, Json values, std::optional<int> reason = {}) {
  AccountData& data = AccountData::Now();
  Change change{.c = code, .des = des, .t = reason, .d = std::move(values)};
  // Determined before the move below, which takes the values out of the change. Only costs are
  // tied to the order being paid for; a gain is free to be sent.
  const bool isCost = change.IsCost();
  if (isCost) change.heldFor = data.payingFor;
  data.changes.Add(std::move(change));
  data.Changed();
  if (isCost) deeds::Raise(deeds::Paid());
}

// A reply's values come with its transaction id, which must not begin a value of its own.
bool IsValue(const Json::Map& stored, const std::string& key) { return key != DBF::TID || stored.Has(key); }

// Balances that screens show.
void TellNewBalance(const std::string& key) {
  // Gold, crystal and energy are announced with 0, so a listener that needs the amount has to read
  // it; "co" passes the new balance along.
  if (key == "gold") CurrencyDataSystem::goldChangeListner().Raise(0);
  if (key == "crystal") CurrencyDataSystem::crystalChangeListner().Raise(0);
  if (key == "energy") CurrencyDataSystem::energyChangeListner().Raise(0);
  if (key == "co") CurrencyDataSystem::chaosCoreChangeListner().Raise(DataManager::GetDataInt(key));
}

// The server does not tell a key that it has never stored, so what a refused change left of it is taken back
// here. Whatever it does tell is set afterwards.
void UndoRefused(AccountData& data, const Json& numbers, const Json& moreNumbers) {
  // The list is emptied first, so each refusal is undone once. Refuse() puts only changes with a
  // map in it, so Members() fits here.
  for (const Change& change : std::exchange(data.changes.refused, {})) {
    for (const auto& [key, value] : change.d.Members()) {
      if (change.c == protocol::kSetTexts) {
        if (!data.changes.Changes(protocol::kSetTexts, key)) data.texts.Remove(key);
      } else if (!numbers.Find(key) && !moreNumbers.Find(key)) {
        // What remains is the sum of the changes still pending: after a refused +5 and a pending
        // +3, the value is 3. With none pending the key goes away altogether, so that readers get
        // their default and not 0.
        data.numbers[key] = data.changes.Sum(key);
        if (!data.changes.Changes(protocol::kAddNumbers, key) &&
            !data.changes.Changes(protocol::kSetNumbers, key))
          data.numbers.Remove(key);
        TellNewBalance(key);
      }
    }
  }
}

}  // namespace

namespace DataManager {

double GetDataNumber(const std::string& key, double other) {
  AccountData& data = AccountData::Now();
  const Json* value = data.numbers.Find(key);
  if (!value) return other;
  // What is still to be paid may exceed what the server has left the player.
  const bool isOwed = value->Number() < 0 && data.changes.Changes(protocol::kAddNumbers, key);
  // With 30 left and 50 still to be paid the stored number is -20, and the caller gets 0. A
  // negative number without a pending addition is returned as it is.
  return isOwed ? 0 : value->Number();
}
int GetDataInt(const std::string& key, int other) { return protocol::Bounded(GetDataNumber(key, other)); }
std::string GetDataString(const std::string& key) {
  const Json* value = AccountData::Now().texts.Find(key);
  return value ? value->Text() : std::string();
}
// A missing key gives the clock's TimeGoogle(), not an empty date, so callers can't tell the two
// cases apart.
DateTime GetDataDateTime(const std::string& key) {
  const Json* value = AccountData::Now().texts.Find(key);
  return value ? TimeFromToGoogle::ConvertStringToDateTime(value->Text())
               : TimeFromToGoogle::Instance()->TimeGoogle();
}
// An empty text is an empty list, but a part that is no number throws: with "," as separator,
// "1,x" gives no list at all.
std::vector<float> ConvertStringToList(const std::string& text, char separator) {
  std::vector<float> numbers;
  if (text.empty()) return numbers;
  for (const std::string& part : engine::Split(text, std::string(1, separator))) {
    const std::optional<double> number = engine::ParseNumber(part);
    if (!number) throw std::invalid_argument("'" + part + "' is no number");
    numbers.push_back(static_cast<float>(*number));
  }
  return numbers;
}

// Nothing is queued for the server and no balance listener is called. The form for several numbers
// below does call them.
void SetData(const std::string& key, double value) {
  AccountData::Now().numbers[key] = value;
  AccountData::Now().Changed();
}
void SetData(const std::string& key, const std::string& value) {
  AccountData::Now().texts[key] = value;
  AccountData::Now().Changed();
}
void SetData(const Numbers& values) {
  for (const auto& [key, value] : values) {
    if (IsValue(AccountData::Now().numbers, key)) SetData(key, value);
  }
  // Comes after all values are stored, so that a listener to one balance finds the others up to
  // date too.
  for (const auto& entry : values) TellNewBalance(entry.key);
}
void SetData(const Texts& values) {
  for (const auto& [key, value] : values) {
    if (IsValue(AccountData::Now().texts, key)) SetData(key, value);
  }
}
void ChangeData(const std::string& key, double delta) {
  const Json* value = AccountData::Now().numbers.Find(key);
  // A missing number counts from 0, as on the server.
  SetData(key, (value ? value->Number() : 0) + delta);
}
void ChangeData(const Numbers& deltas) {
  for (const auto& [key, delta] : deltas) {
    if (IsValue(AccountData::Now().numbers, key)) ChangeData(key, delta);
  }
}

void SendSetDataAsync(const std::string& key, double value) {
  SetData(key, value);
  Write(protocol::kSetNumbers, "sd2", Json::Map{{key, value}});
}
void SendSetDataAsync(const Numbers& values) {
  Write(protocol::kSetNumbers, "sd2", ToMap(values));  // first, as a balance's listener may change it again
  SetData(values);
}
void SendChangeDataAsync(const std::string& key, double delta, const std::string& comment) {
  SendChangeDataAsync(Numbers{{key, delta}}, comment);
}
// The comment becomes the change's des, and changes with different ones are not merged, so a
// comment that varies from call to call makes the queue longer.
void SendChangeDataAsync(const Numbers& deltas, const std::string& comment) {
  ChangeData(deltas);
  Write(protocol::kAddNumbers, comment.c_str(), ToMap(deltas));
}
void SendSetDataStringAsync(const std::string& key, const std::string& value) {
  SetData(key, value);
  Write(protocol::kSetTexts, "sd4", Json::Map{{key, value}});
}
// AccountDay() parses the stored LAST_DAY with this same format, so the two must be altered
// together.
void SendSetDataDateTimeAsync(const std::string& key, DateTime date) {
  SendSetDataStringAsync(key, date.Text(Const::timeParseFormat));
}
void SendChangeGemAsync(double change, ConsumeGemPos pos) {
  ChangeData("crystal", change);
  // Offline, all gem changes carry the same reason, which lets them merge in the queue; online,
  // different reasons keep them apart.
  const ConsumeGemPos reason = AccountData::Now().online ? pos : ConsumeGemPos::FROM_LOCAL;
  Write(protocol::kAddNumbers, "cg", Json::Map{{"crystal", change}}, static_cast<int>(reason));
}

void ClearAllData() { AccountData::Close(); }

}  // namespace DataManager

namespace ServerData {

void SetNumbers(const Json& values) {
  AccountData& data = AccountData::Now();
  for (const auto& [key, value] : values.Members()) {
    if (key == DBF::TID || !value.IsNumber()) continue;
    Json& shown = data.numbers[key];
    const double seen = shown.IsNull() ? 0 : shown.Number();
    // The number shown until now helps to decide whether sent changes are already in the told one.
    // With 100 told and an unsent -30 the result is 70.
    const double now = data.changes.OnTopOf(key, value.Number(), seen);
    const bool isNew = shown.IsNull() || seen != now;
    shown = now;
    if (isNew) TellNewBalance(key);
  }
  data.Changed();
}

void SetTexts(const Json& values) {
  AccountData& data = AccountData::Now();
  for (const auto& [key, value] : values.Members()) {
    if (key == DBF::TID || !value.IsText()) continue;
    // The server's text wins unless this device has one of its own pending; then Higher() decides
    // between the two.
    const Json* mine = data.changes.Changes(protocol::kSetTexts, key) ? data.texts.Find(key) : nullptr;
    data.texts[key] = mine ? Higher(key, *mine, value) : value;
  }
  data.Changed();
}

namespace {
using Groups = engine::OrderedMap<std::string, Json::Map>;
Groups ReadGroups(const Json& list) {
  Groups groups;
  for (const Json& group : list.Items()) {
    const Json& name = group.At("aN");
    // A name that is no text is used in its written form, so 7 becomes "7". If a name comes twice,
    // the later group replaces the earlier one.
    Json::Map& numbers = groups[name.IsText() ? name.Text() : name.Write()] = {};
    for (const auto& [key, value] : group.Members()) {
      if (value.IsNumber()) numbers[key] = value;
    }
  }
  return groups;
}

// Logs which part failed and passes the exception on, so the caller still stops.
void ReadAsset(int number, const std::function<void()>& read) {
  try {
    read();
  } catch (const std::exception&) {
    engine::LogWarning("Error when get asset " + std::to_string(number) + " from server");
    throw;
  }
}
}  // namespace

// Groups that the server does not name stay as they are. The list is read completely before the
// first one is replaced.
void SetDataGroup(const Json& groups) {
  for (const auto& [name, numbers] : ReadGroups(groups)) AccountData::Now().groups[name] = numbers;
}

// A value of the wrong type is passed over, since it would end every later login too.
void SetAll(const Json& all) {
  const Json none = Json::Map();
  // An absent or null part counts as an empty map, so a reply need not contain every part.
  const auto part = [&](const char* key) -> const Json& {
    const Json* found = all.Find(key);
    return found && !found->IsNull() ? *found : none;
  };
  const Json* groups = part("y").Find("d");
  // Reads every part once before anything is altered: a part of the wrong shape throws here and
  // leaves the account as it was.
  ReadAsset(1, [&] { part("w").Members(); });
  ReadAsset(2, [&] { part("x").Members(); });
  ReadAsset(3, [&] {
    if (groups) ReadGroups(*groups);
  });
  ReadAsset(4, [&] { part("z").Members(); });
  part("zz").Members();
  AccountData& data = AccountData::Now();
  // The order matters. JoinDay() compares the told LAST_DAY with this device's, which SetTexts()
  // overwrites, and it trims pending counts that SetNumbers() then applies. RaiseTo() likewise has
  // to lift pending sets before they are laid over the told values.
  UndoRefused(data, part("w"), part("x"));
  JoinDay(part("w"), part("z"));
  for (const char* values : {"w", "z"}) data.changes.RaiseTo(part(values));
  SetNumbers(part("w"));
  SetNumbers(part("x"));
  SetTexts(part("z"));
  if (groups) SetDataGroup(*groups);
  // Only the told keys are replaced, so records that this device alone keeps among the assets
  // survive.
  for (const auto& [key, value] : part("zz").Members()) data.assets[key] = value;
  data.Changed();
  CurrencyDataSystem::OnCurrencyChange().Raise();
  AllTold().Raise();
}

engine::Event<>& AllTold() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

bool Confirm(int64_t tId, const Json& values) {
  AccountData& data = AccountData::Now();
  const Change* found = data.changes.Find(tId);
  if (!found) return false;
  // Noted before Remove(), after which the pointer is no longer valid. The change must be gone
  // before SetNumbers(), which would otherwise weigh it as still pending.
  const bool isNumbers = found->c == protocol::kAddNumbers || found->c == protocol::kSetNumbers;
  data.changes.Remove(tId);
  data.Changed();
  if (isNumbers && values.IsMap()) SetNumbers(values);
  return true;
}

// The shown values stay as they are for now; the copy in refused lets the next SetAll() take them
// back. Refused plays are a list and are simply dropped.
bool Refuse(int64_t tId) {
  AccountData& data = AccountData::Now();
  const Change* change = data.changes.Find(tId);
  if (!change) return false;
  if (change->d.IsMap()) data.changes.refused.push_back(*change);
  data.changes.Remove(tId);
  data.Changed();
  return true;
}

std::optional<Order> EndOrder(int64_t id, bool isPaid) {
  AccountData& data = AccountData::Now();
  const Order* found = data.changes.FindOrder(id);
  if (!found) return {};
  // A copy, since erasing the order below ends the life of the one found. Ending the same order
  // again finds nothing and alters nothing.
  const Order order = *found;
  std::erase_if(data.changes.orders, [id](const Order& one) { return one.id == id; });
  if (isPaid) {  // the server hears of the price after all that it may have heard of already
    const auto isOther = [id](const Change& change) { return change.heldFor != id; };
    // The price moves to the end of the queue with all other changes in their old order. A heldFor
    // of 0 frees it for sending, and also keeps the refund below from finding it.
    for (Change& price : std::ranges::stable_partition(data.changes.All(), isOther)) price.heldFor = 0;
  }
  std::deque<Change> released;
  // Collected first, because Remove() alters the queue that this loop goes through.
  for (const Change& change : data.changes.All()) {
    if (change.heldFor == id) released.push_back(change);
  }
  for (const Change& price : released) {
    data.changes.Remove(price.tId);
    // Gives the price back: a cost of gold -200 adds 200. No write is queued, as the server has
    // not heard of a price on hold.
    for (const auto& [key, cost] : price.d.Members()) DataManager::ChangeData(key, -cost.Number());
    for (const auto& entry : price.d.Members()) TellNewBalance(entry.key);
  }
  data.Changed();
  return order;
}

}  // namespace ServerData
}  // namespace game
