/*
 * Sums reward lists kind by kind and splits a list into parallel arrays.
 */
#include "game/state/rewards/reward_bonus.h"

#include <algorithm>

#include "engine/object/class_info.h"

namespace game::rewards {

DESCRIBE(RewardBonus, rewardItem, amount);
DESCRIBE(NewReward, reward, amount);

void AddUp(Rewards& totals, RewardBonus more) {
  // Only the first match grows, so duplicates already in `totals` stay apart. Gold 500 plus Gold
  // 200 becomes 700 in its old place.
  const auto same = std::ranges::find(totals, more.rewardItem, &RewardBonus::rewardItem);
  if (same == totals.end()) return totals.push_back(more);
  same->amount += more.amount;
}

std::pair<std::vector<RewardItem>, std::vector<int>> ConvertRewardBonusToArr(const Rewards& rewards) {
  std::pair<std::vector<RewardItem>, std::vector<int>> lists;
  for (const RewardBonus& entry : rewards) {
    lists.first.push_back(entry.rewardItem);
    lists.second.push_back(entry.amount);
  }
  return lists;
}

}  // namespace game::rewards
