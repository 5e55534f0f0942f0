// The entries that reward lists are made of.
//
//   const Rewards prize{{RewardItem::Gold, 500}, {RewardItem::StoneRandom, 3}};
//
// In data: { "rewardItem": "Gold", "amount": 500 }. claim.h turns a list into owned goods.
#pragma once

#include <utility>
#include <vector>

#include "game/data/currency/reward_item.h"
#include "protocol/record.h"

namespace game::rewards {

struct RewardBonus {
  RewardItem rewardItem = RewardItem::Gold;
  int amount = 1;
  FIELDS(rewardItem, amount);
  friend bool operator==(const RewardBonus&, const RewardBonus&) = default;
};
using Rewards = std::vector<RewardBonus>;

// Adds to the entry of the same kind, or appends one.
void AddUp(Rewards& totals, RewardBonus more);
// The kinds and the amounts, as two lists in the same order.
std::pair<std::vector<RewardItem>, std::vector<int>> ConvertRewardBonusToArr(const Rewards& rewards);
inline auto ConvertListRewardBonusToArray(const Rewards& rewards) { return ConvertRewardBonusToArr(rewards); }

// What the chapter mode pays: the four currencies of its wallet, and its profile's experience.
enum class NewCurrency { Gold, Crystal, Energy, TalentCore, Exp };
ENUM_NAMES(NewCurrency, Gold, Crystal, Energy, TalentCore, Exp);

struct NewReward {
  NewCurrency reward = NewCurrency::Gold;
  int amount = 0;
};

}  // namespace game::rewards
