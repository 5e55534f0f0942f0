/*
 * Grants a list of rewards in two parts. Whatever can be counted is drawn, added up and granted at
 * once; equipment goes as orders to the one registered route, and the callback gets both parts
 * together.
 */
#include "game/state/rewards/claim.h"

#include "engine/value/log.h"
#include "game/data/currency/currency_data.h"
#include "game/state/rewards/reward_draws.h"

namespace game::rewards {

namespace {

// Set to null before dynamic initialization, so a route built by a static object elsewhere can't
// be overwritten afterwards.
constinit const EquipmentRoute* equipmentRoute = nullptr;

Rewards WithDrawsMade(const RewardBonus& entry) {
  if (entry.rewardItem == RewardItem::StoneRandom) return RandomStoneGreater(entry.amount);
  if (entry.rewardItem == RewardItem::RecipeRandom) return RandomRecipeGreater(entry.amount);
  return {entry};
}

}  // namespace

EquipmentRoute::EquipmentRoute(Order order) : order(std::move(order)) {
  if (equipmentRoute) throw std::logic_error("equipment is granted by two rooms");
  equipmentRoute = this;
}
EquipmentRoute::~EquipmentRoute() { equipmentRoute = nullptr; }

bool HasEquipment(const Rewards& rewards) {
  return std::ranges::any_of(rewards, [](const RewardBonus& entry) {
    return CheckIsEquipment(entry.rewardItem) && entry.amount > 0;
  });
}

bool Claim(const Rewards& rewards, ConsumeGemPos reason, engine::Callback<const Claimed&> done) {
  Rewards counted;
  std::vector<EquipmentOrder> orders;
  for (const RewardBonus& entry : rewards) {
    if (entry.amount <= 0) continue;  // routes of ships, wings and drones don't look at the amount
    if (CheckIsEquipment(entry.rewardItem)) {
      // One order for each piece: an amount of 3 adds three equal orders.
      orders.insert(orders.end(), entry.amount, ConvertRewardItemData(entry.rewardItem));
    } else {
      for (const RewardBonus& drawn : WithDrawsMade(entry)) AddUp(counted, drawn);
    }
  }
  for (const RewardBonus& total : counted)
    CurrencyDataSystem::ChangeCurrency(total.rewardItem, total.amount, reason);

  // Copies the totals and the callback, because the route may answer after this function has
  // returned.
  const auto tell = [counted, done](const ItemIds& items) { done({counted, items}); };
  if (orders.empty()) return tell({}), true;
  if (!equipmentRoute) return engine::LogError("no room grants equipment"), false;
  // The original owner goes along, so the wrapped callback stays tied to the same object as
  // `done`.
  equipmentRoute->order(orders, counted, {done.Owner(), tell});
  return true;
}

}  // namespace game::rewards
