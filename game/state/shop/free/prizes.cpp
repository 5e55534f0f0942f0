/*
 * Turns a list of shown prizes into what is really given, and stamps days. Random stones and
 * recipes are replaced by drawn ones, by the odds and the recipe source that the caller picks;
 * other kinds pass unchanged.
 */
#include "game/state/shop/free/prizes.h"

#include "game/app/menu_hub.h"
#include "game/core/util/random_utility.h"
#include "game/data/account/daily_values.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/ships/equipment/catalog.h"

namespace game::shop {

namespace {
RewardItem DrawPrizeStone(StoneOdds odds) {
  // The weights add up to 100, so each can be read as a percentage.
  static constexpr std::array<float, 7> kSupplyWeights{19, 18, 17, 14, 12, 10, 10};
  if (odds == StoneOdds::Even) return rewards::RandomStone();
  if (odds == StoneOdds::Weighted) return VelmOther::GetStoneRandom(1).first.front();
  return rewards::ConvertIndexToStone(RandomUtility::GetWeightedRandomIndex(kSupplyWeights));
}
}  // namespace

rewards::Rewards DrawPrize(const rewards::Rewards& shown, StoneOdds stones, RecipeKinds recipes) {
  rewards::Rewards drawn;
  for (const auto& [kind, amount] : shown) {
    if (kind == RewardItem::StoneRandom) {
      // Each stone is a draw of its own, so three may be of three kinds.
      for (int i = 0; i < amount; ++i) rewards::AddUp(drawn, {DrawPrizeStone(stones), 1});
    } else if (kind != RewardItem::RecipeRandom) {
      drawn.push_back({kind, amount});
    } else if (recipes == RecipeKinds::WithoutWing) {
      for (const auto& [recipe, count] : VelmOther::GetRecipeRandom(amount)) drawn.push_back({recipe, count});
    } else {
      for (const auto& [type, count] : ships::EquipmentDataSOProvider::GetRecipeRandom(amount))
        drawn.push_back({rewards::ConvertRecipeTypeToRewardItem(type), count});
    }
  }
  return drawn;
}

int DayStamp() {
  const engine::DateTime today = AccountDay();
  // Month and day get two digits each, so two dates never share a stamp. It is never 0, which can
  // therefore stand for no day.
  return today.Year() * 10000 + today.Month() * 100 + today.Day();
}

}  // namespace game::shop
