#include "game/data/account/daily_values.h"

#include "engine/value/text.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"

namespace game {
namespace {

double Sum(double mine, double theirs) { return mine + theirs; }
template <int kAllowance>
double Left(double mine, double theirs) {
  return std::max(0.0, mine + theirs - kAllowance);
}
double Highest(double mine, double theirs) { return std::max(mine, theirs); }
double Theirs(double, double theirs) { return theirs; }

struct Daily {
  std::string_view name;  // a number may follow
  double (*join)(double mine, double theirs);
};
constexpr Daily kDaily[] = {
    {DBF::LAST_DAY, &Theirs},
    {"SPON", &Sum},      // spins of the wheel
    {"SPOM", &Sum},      // and of the mythical one
    {"NSRS", &Highest},  // whether their chests are taken
    {"MSRS", &Highest},
    {"SEGC", &Left<kEndGameSpinsADay>},  // spins after a stage
    {"ATPR", &Left<kSweepsADay>},        // sweeps
    {"ATAPR", &Left<kSweepsADay>},       // sweeps for a video
    {DBF::DAILY_CHALLENGE, &Sum},        // flights for a station of the map
    {"DCDBU", &Theirs},                  // the buff of the day's challenge
    {"DCDBD", &Theirs},                  // its debuff
    {"InfStoneCollectedDay", &Sum},
    {"ksot", &Sum},       // seconds online
    {"kdotr", &Theirs},   // the day of the gifts for them
    {"kisotn", &Theirs},  // the gifts that are taken
    {"dmysticshop", &Theirs},
};

const Daily* Find(const std::string& key) {
  const auto found = std::ranges::find_if(kDaily, [&](const Daily& one) {
    return key.starts_with(one.name) &&
           (key.size() == one.name.size() || engine::ParseInt(key.substr(one.name.size())));
  });
  return found == std::end(kDaily) ? nullptr : found;
}

std::string DayOf(const std::string& time) { return time.substr(0, std::size("yyyyMMdd") - 1); }

}  // namespace

bool IsDaily(const Change& change) {
  return change.d.IsMap() && std::ranges::any_of(change.d.Members(), &Find, &Json::Map::Entry::key);
}

void JoinDay(const Json& numbers, const Json& texts) {
  AccountData& data = AccountData::Now();
  const std::string mine = DataManager::GetDataString(DBF::LAST_DAY);
  const Json* told = texts.Find(DBF::LAST_DAY);
  if (!told || !told->IsText() || told->Text() == mine || DayOf(told->Text()) < DayOf(mine)) return;
  const bool isSameDay = DayOf(told->Text()) == DayOf(mine);
  Numbers counts;
  for (Change& change : data.changes.All()) {
    if (!IsDaily(change)) continue;
    for (const auto& [key, value] : Json::Map(change.d.Members())) {
      const Daily* daily = Find(key);
      if (!daily) continue;
      change.d.Members().Remove(key);
      const Json *here = data.numbers.Find(key), *there = numbers.Find(key);
      if (isSameDay && here && there && there->IsNumber())
        counts[key] = daily->join(here->Number(), there->Number());
    }
  }
  std::erase_if(data.changes.All(),
                [](const Change& one) { return one.d.IsMap() && one.d.Members().Empty(); });
  if (!counts.Empty()) DataManager::SendSetDataAsync(counts);
}

}  // namespace game
