/*
 * Lets rewards accrue with time. A routine adds a step to the stored timer and waits that long,
 * and GetReward derives the amounts from the timer alone, so no earnings are stored. Claim pays
 * them and sets the timer back to 0.
 */
#include "game/state/chapter/patrol.h"

#include "engine/file/preferences.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {
namespace {
constexpr const char kPatrolTimer[] = "PatrolTimer";
}

DESCRIBE(NewRewardFloat, reward, amount);
DESCRIBE(PatrolManager, listReward);

int PatrolManager::Timer() { return engine::Prefs().Int(kPatrolTimer); }

void PatrolManager::StartTimer() {
  // Without this a second start would leave two routines adding steps, and the time would run at
  // double speed.
  counting.Stop();
  counting = Run(IncreaseEach10Min());
}

void PatrolManager::ResetTimer() { engine::Prefs().Set(kPatrolTimer, 0); }

engine::Routine PatrolManager::IncreaseEach10Min() {
  std::string logged;
  while (true) {
    engine::Prefs().Set(kPatrolTimer, Timer() + kStep);
    std::string rewards;
    for (const auto& [currency, amount] : GetReward())
      rewards += engine::Format(" {0}----------------{1}", currency, amount);
    // Logs only when the amounts differ from the last turn.
    if (std::exchange(logged, rewards) != rewards) engine::LogInfo("Patrol:" + rewards);
    co_await engine::RealSeconds(kStep);
  }
}

std::vector<rewards::NewReward> PatrolManager::GetReward() const {
  std::vector<rewards::NewReward> accrued;
  for (const auto& [currency, amount] : listReward) {
    // Only full steps count. With 0.25 a step, 50 seconds are 5 steps, 1.25, and give 1.
    const int whole = static_cast<int>(amount * static_cast<float>(Timer() / kStep));
    if (whole > 0) accrued.push_back({currency, whole});
  }
  return accrued;
}

int PatrolManager::PerHour(rewards::NewCurrency currency) const {
  const auto found = std::ranges::find(listReward, currency, &NewRewardFloat::reward);
  // An hour has 360 steps, so 0.25 a step shows as 90.
  return found == listReward.end() ? 0 : static_cast<int>(found->amount * (3600 / kStep));
}

std::vector<rewards::GiftData> PatrolManager::Claim() {
  // Read before ResetTimer, which would bring it to nothing. An empty claim returns without a
  // reset, so fractions go on growing.
  const std::vector<rewards::NewReward> accrued = GetReward();
  if (accrued.empty()) return {};
  const engine::Files::Together set;
  ResetTimer();
  std::vector<rewards::GiftData> gifts;
  for (const auto& [currency, amount] : accrued) {
    if (currency == rewards::NewCurrency::Exp) {
      PlayerDataManager::Instance()->AddExp(amount);
    } else {
      // The cast needs both enums to give the same number to each currency other than Exp.
      gifts.push_back(CurrencyGift(static_cast<rewards::CurrencyType>(currency), amount));
    }
  }
  CurrencyConverter::ChangeCurrency(gifts);
  return gifts;
}

}  // namespace game::chapter
