/*
 * Finds the bonus rewards at the end of a campaign stage. The configured table gives the original
 * list, and GetBonusRewardCampaign may swap its last item for a random one, so two calls with the
 * same arguments can differ.
 */
#include "game/state/progress/reward_bonus_manager.h"

#include "engine/asset/config.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/rewards/reward_tables.h"

namespace game::progress::RewardBonusManager {
namespace {

RewardItem DrawStoneFor(int level) {
  static constexpr struct {
    int lastLevel, lowest, highest;
  } kStones[] = {{10, 1, 3}, {20, 1, 4}, {30, 1, 5}, {40, 1, 6}, {60, 2, 7}, {80, 2, 8}};
  // The first band that reaches the level counts: level 45 falls in the one up to 60 and draws
  // from 2 to 7. Above 80 there is no stone.
  for (const auto& [lastLevel, lowest, highest] : kStones) {
    if (level <= lastLevel) return rewards::RandomStoneInRange(lowest, highest);
  }
  return RewardItem::none;
}

}  // namespace

rewards::Rewards GetOriginRewardEndBonusCampaign(int campaignLevel, TrialModePlay mode, bool passThatMode) {
  return engine::Config<rewards::SO_RewardEndBonus>("RewardEndBonus/RewardEndBonus")
      .GetRewardEndBonusCampaign(campaignLevel, static_cast<int>(mode), passThatMode);
}

rewards::Rewards GetBonusRewardCampaign(int campaignLevel, TrialModePlay mode, bool passThatMode) {
  rewards::Rewards bonus = GetOriginRewardEndBonusCampaign(campaignLevel, mode, passThatMode);
  // The check for an empty list also guards back() below.
  if (passThatMode || mode == TrialModePlay::NORMAL || bonus.empty()) return bonus;
  // Only the item is replaced; whatever else the last entry holds stays as configured.
  bonus.back().rewardItem = mode == TrialModePlay::HARD ? rewards::RandomRecipeGreater(1).front().rewardItem
                                                        : DrawStoneFor(campaignLevel);
  return bonus;
}

}  // namespace game::progress::RewardBonusManager
