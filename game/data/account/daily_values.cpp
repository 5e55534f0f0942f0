#include "game/data/account/daily_values.h"

#include <ranges>
#include <set>

#include "engine/object/scoped.h"
#include "engine/value/text.h"
#include "game/core/constants.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "protocol/messages/session.h"

namespace game {
namespace {

// A number may follow.
constexpr std::string_view kDaily[] = {
    DBF::LAST_DAY,
    DBF::LAST_DAY_BEGAN,
    "SPON",  // spins of the wheel
    "SPOM",  // and of the mythical one
    "NSRS",  // whether their chests are taken
    "MSRS",
    "SEGC",                // spins after a stage that are left
    "ATPR",                // sweeps that are left
    "ATAPR",               // and those for a video
    DBF::DAILY_CHALLENGE,  // flights for a station of the map
    "DCDBU",               // the buff of the day's challenge
    "DCDBD",               // its debuff
    "InfStoneCollectedDay",
    "ksot",    // seconds online
    "kdotr",   // the day of the gifts for them
    "kisotn",  // the gifts that are taken
    "dmysticshop",
};

// Values that are stored with the day for which they count, and begin anew on any other. If two devices set
// such a value on one day, the later one holds. Its day stands under a key that begins like the value's own.
constexpr std::string_view kOfItsDay[] = {
    "dailyvideo",
    "kige",  // the gold exchange's step
    "kltwvggs",
    "ltwvggs",  // its video
    "Powerbuywatch", "Superbuywatch", "Bombbuywatch", "Shieldbuywatch", "ShipDamagebuywatch",
};

bool IsDailyKey(const std::string& key) {
  return std::ranges::any_of(kDaily, [&](std::string_view name) {
    return key.starts_with(name) && (key.size() == name.size() || engine::ParseInt(key.substr(name.size())));
  });
}

std::string DayOf(const std::string& time) { return time.substr(0, std::size("yyyyMMdd") - 1); }

// Takes values out of the changes, the newest first.
void DropValues(const std::function<bool(const Change& change, const std::string& key)>& isOver) {
  std::deque<Change>& changes = AccountData::Now().changes.All();
  for (Change& change : std::views::reverse(changes)) {
    if (!change.d.IsMap()) continue;
    for (const auto& [key, value] : Json::Map(change.d.Members())) {
      if (isOver(change, key)) change.d.Members().Remove(key);
    }
  }
  std::erase_if(changes, [](const Change& one) { return one.d.IsMap() && one.d.Members().Empty(); });
}

// All daily values, or only those up to the last beginning of the day.
void DropDaily(bool isAll) {
  std::set<std::string> begun;
  DropValues([&](const Change& change, const std::string& key) {
    if (!IsDailyKey(key)) return false;
    if (change.c != protocol::kAddNumbers) begun.insert(key);
    return isAll || begun.contains(key);
  });
}

// Two devices may have used more than a day allows. The rest is no debt, which the next day would pay.
void ForgiveDebts(Json left) {
  for (Change& change : AccountData::Now().changes.All()) {
    if (!IsDaily(change) || change.c == protocol::kSetTexts) continue;
    for (auto& [key, value] : change.d.Members()) {
      Json& now = left[key];
      if (change.c == protocol::kSetNumbers) {
        now = value;
      } else if (now.IsNumber() && IsDailyKey(key)) {
        value = std::max(value.Number(), 0 - now.Number());
        now = now.Number() + value.Number();
      }
    }
  }
}

}  // namespace

engine::DateTime AccountDay() {
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  const auto last =
      engine::DateTime::Parse(DataManager::GetDataString(DBF::LAST_DAY), Const::timeParseFormat);
  const bool hasBegun = TimeExtension::SinceNoted(DBF::LAST_DAY_BEGAN).ticks > 0;  // else on a wrong date
  return last && hasBegun && clock.GoesOn(last->Date()) ? last->Date() : clock.Today();
}

bool IsDaily(const Change& change) {
  return change.d.IsMap() && std::ranges::any_of(change.d.Members(), &IsDailyKey, &Json::Map::Entry::key);
}

void ChangeAllowance(const std::string& key, int change, int allowance) {
  // The server would count from 0.
  if (!AccountData::Now().numbers.Has(key)) DataManager::SendSetDataAsync(key, allowance);
  DataManager::SendChangeDataAsync(key, change);
}

bool NotesItsDay(std::string_view key) {
  return std::ranges::any_of(kOfItsDay, [&](std::string_view name) { return key.starts_with(name); });
}

void DropWhatNotesItsDay() {
  DropValues([](const Change&, const std::string& key) { return NotesItsDay(key); });
}

engine::Event<>& DayOverElsewhere() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

void JoinDay(const Json& numbers, const Json& texts) {
  // The moments at which the two have begun their last day: another one on the same day is another device's.
  const std::string mine = DataManager::GetDataString(DBF::LAST_DAY);
  const Json* found = texts.Find(DBF::LAST_DAY);
  const std::string told = found && found->IsText() ? found->Text() : "";
  const bool isOver = DayOf(told) > DayOf(mine);
  if (isOver) DayOverElsewhere().Raise(), DropWhatNotesItsDay();
  if (isOver || (told != mine && DayOf(told) == DayOf(mine))) DropDaily(isOver);
  ForgiveDebts(numbers);
}

}  // namespace game
