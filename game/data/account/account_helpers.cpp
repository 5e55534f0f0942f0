#include "game/data/account/account_helpers.h"

#include "game/core/constants.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/daily_values.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"

namespace game {

namespace {
// In the account's data, so that the player's other phones know it before they have read the pass: what comes
// back beyond the maximum is lost.
constexpr char kMoreEnergy[] = "moreEnergy", kMoreEnergyUntil[] = "moreEnergyUntil";  // seconds since 1970
}  // namespace

int VelmUtil::GetMaxEneryCollec() {
  const bool isRaised =
      TimeFromToGoogle::Instance()->Today().ToUnix() < DataManager::GetDataNumber(kMoreEnergyUntil);
  return Const::EnergyMax + (isRaised ? DataManager::GetDataInt(kMoreEnergy) : 0);
}
void VelmUtil::RaiseMaxEnergy(int by, DateTime until) {
  const double end = by > 0 ? until.ToUnix() : 0;
  if (end != DataManager::GetDataNumber(kMoreEnergyUntil))
    DataManager::SendSetDataAsync({{kMoreEnergy, double(by)}, {kMoreEnergyUntil, end}});
}

void VelmUtil::ClaimListStoneRandom(const std::pair<std::vector<RewardItem>, std::vector<int>>& stones) {
  for (size_t i = 0; i < stones.first.size() && i < stones.second.size(); ++i)
    CurrencyDataSystem::ChangeCurrency(stones.first[i], stones.second[i]);
}

namespace TimeExtension {
namespace {
// Any text may stand there.
std::optional<DateTime> NotedTime(const std::string& key) {
  return DateTime::Parse(DataManager::GetDataString(key), Const::timeParseFormat);
}
}  // namespace

void NoteTime(const std::string& key) {
  DataManager::SendSetDataDateTimeAsync(key, TimeFromToGoogle::Instance()->TimeGoogle());
}
TimeSpan SinceNoted(const std::string& key) { return TimeFromToGoogle::Instance()->Since(NotedTime(key)); }
int GetCdInSeconds(const std::string& key, int oriCd) {
  return TimeFromToGoogle::Instance()->PauseLeft(oriCd, NotedTime(key));
}

// The key holds the day's number in the year, and a second one the date. Older versions of the game change
// the number alone: then the date is missing, or has another number.
void NoteToday(const std::string& key) {
  const DateTime today = AccountDay();
  DataManager::SendSetDataAsync(key, today.DayOfYear());
  DataManager::SendSetDataDateTimeAsync(key + "Date", today);
}
bool IsNotedToday(const std::string& key) {
  const DateTime today = AccountDay();
  const std::optional<DateTime> date = NotedTime(key + "Date");
  const bool isOfOtherYear = date && date->DayOfYear() == today.DayOfYear() && date->Year() != today.Year();
  return DataManager::GetDataInt(key, -1) == today.DayOfYear() && !isOfOtherYear;
}
}  // namespace TimeExtension

}  // namespace game
