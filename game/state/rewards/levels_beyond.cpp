/*
 * Repays as many of the steps just below `last` as the stored level lies above it, then lowers
 * that level and claims the sum in one go.
 */
#include "game/state/rewards/levels_beyond.h"

#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/state/rewards/arrivals.h"

namespace game::rewards {

void PayBackLevelsBeyond(int last, const std::string& key, const std::function<Rewards(int level)>& price) {
  const int beyond = DataManager::GetDataInt(key) - last;
  if (beyond <= 0) return;
  Rewards paid;
  // With `last` 10 and a stored 12, the steps from 8 and 9 are repaid.
  for (int level = std::max(1, last - beyond); level < last; ++level) {
    for (const RewardBonus& part : price(level)) AddUp(paid, part);
  }
  DataManager::SendChangeDataAsync(key, -beyond);
  Claim(paid, ConsumeGemPos::NONE, {&AccountData::Now(), &Arrivals::Add});
}

}  // namespace game::rewards
