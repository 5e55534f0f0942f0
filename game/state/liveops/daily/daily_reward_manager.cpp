/*
 * Keeps two rows of day states in the preferences, one for the week and one for the chests, and
 * pays the gifts when an available day is claimed. The events of DayManager open the days: Setup
 * listens to them, and Start then has DayManager look at the date, which may raise them. Setup has
 * to come first, because an event is raised once at most and a late listener would miss it.
 */
#include "game/state/liveops/daily/daily_reward_manager.h"

#include "engine/asset/config.h"
#include "engine/file/preferences.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/liveops/daily/day_manager.h"
#include "game/state/rewards/reward_tables.h"

namespace game::liveops {
namespace {

using BrinUtil::UiState;

// A state for each day, kept in the preferences as "1 0 0".
struct StoredStates {
  const char* key;
  int days;
  UiState firstDay;  // at the beginning

  std::vector<int> Default() const {
    std::vector<int> states(days);
    states.front() = static_cast<int>(firstDay);
    return states;
  }
  std::vector<int> Load() const {
    const std::string kept = engine::Prefs().Text(key);
    if (kept.empty()) return Default();
    std::vector<int> states = BrinUtil::ConvertStringToIntArr(kept);
    // A shorter text is filled up with 0 and a longer one is cut, so the row has an entry for each
    // of its days.
    states.resize(days);
    return states;
  }
  void Store(const std::vector<int>& states) const {
    engine::Prefs().Set(key, BrinUtil::ConvertIntArrToString(states));
  }
  // A day outside 1 to `days` throws, here and in Set.
  UiState Of(int day) const { return static_cast<UiState>(Load().at(day - 1)); }
  void Set(int day, UiState state) const {
    std::vector<int> states = Load();
    states.at(day - 1) = static_cast<int>(state);
    Store(states);
  }
  void Unlock(int day) const {
    // Only a locked day opens, so a claimed one does not become payable again.
    if (Of(day) == UiState::Locked) Set(day, UiState::Available);
  }
  bool AnyAvailable(int from, int to) const {
    // `to` must not pass the end of the row, where Of throws. If `from` lies after `to`, the
    // answer is false.
    for (int day = std::max(from, 1); day <= to; ++day) {
      if (Of(day) == UiState::Available) return true;
    }
    return false;
  }
  void Claim(int day, std::span<const rewards::GiftData> gifts) const {
    if (Of(day) != UiState::Available) return;
    const engine::Files::Together set;
    // The state changes before the payout, and `set` lives until both are done.
    Set(day, UiState::Claimed);
    chapter::CurrencyConverter::ChangeCurrency(gifts);
  }
};
constexpr StoredStates kWeekStates{"DailyRewardStatus", DailyRewardManager::kDays, UiState::Available},
    kChestStates{"DailyChestStatus", DailyRewardManager::kChestDays, UiState::Locked};

}  // namespace

UiState DailyRewardManager::DailyRewardStatus(int day) { return kWeekStates.Of(day); }
UiState DailyRewardManager::ChestRewardStatus(int day) { return kChestStates.Of(day); }

const std::vector<rewards::GiftData>& DailyRewardManager::GiftsOfDay(int day) {
  return engine::Config<rewards::SO_ListListGifts>("CHAPTERSO/SO_DailyReward").listArrGifts.at(day - 1).gifts;
}
const rewards::GiftData& DailyRewardManager::GiftOfChest(int day) {
  const auto& gifts = engine::Config<rewards::SO_ListGift>("CHAPTERSO/SO_DailyChest").listGifts;
  // Days 2, 4, 6, 8 and 10 give entries 0 to 4; day 12 gives 11 / 2 % 5 = 0 and begins the row
  // again.
  return gifts.at((day - 1) / 2 % kChestsInBlock);
}

void DailyRewardManager::ClaimDailyReward(int day) { kWeekStates.Claim(day, GiftsOfDay(day)); }
void DailyRewardManager::ClaimDailyChest(int day) { kChestStates.Claim(day, {&GiftOfChest(day), 1}); }

int DailyRewardManager::MaxDayOfWeek() {
  const int count = DayManager::DayCount();
  // Day 10 gives 10 and day 11 gives 20. After day 30 it stays at 30, so the range of chests in
  // GetNoti is empty.
  return count <= 10 ? 10 : count <= 20 ? 20 : kChestDays;
}

bool DailyRewardManager::GetNoti() {
  return kChestStates.AnyAvailable(DayManager::DayCount(), MaxDayOfWeek()) ||
         kWeekStates.AnyAvailable(1, kDays);
}

void DailyRewardManager::Setup() {
  DayManager::InvokeNewDay().Add(this, &DailyRewardManager::IncreaseDay);
  DayManager::InvokeNewWeek().Add(this, &DailyRewardManager::NewWeek);
}

void DailyRewardManager::Start() { DayManager::CheckNewDay(); }

void DailyRewardManager::IncreaseDay() {
  // After the seventh day the event comes while the counter is 8, before it goes back to 1, so it
  // is held to 7 here; NewWeek then starts the row anew.
  kWeekStates.Unlock(std::clamp(DayManager::DayWrap(), 1, kDays));
  const int count = DayManager::DayCount();
  if (count % 2 == 0 && count > 0 && count <= kChestDays) kChestStates.Unlock(count);
}

// A day of the old week that was available and not claimed is lost; the chests stay as they are.
void DailyRewardManager::NewWeek() { kWeekStates.Store(kWeekStates.Default()); }

DESCRIBE(DailyRewardManager);

}  // namespace game::liveops
