/*
 * Turns the arguments of a reward dialog into totals merged by kind, and into a claim that holds
 * the rewards unmerged beside the ids of the items.
 */
#include "game/ui/kit/dialogs/rewards_shown.h"

#include "engine/object/class_info.h"

namespace game::kit {

rewards::Rewards RewardsShown::Totals() const {
  rewards::Rewards totals;
  for (const rewards::RewardBonus& entry : rewards) {
    // Entries of 0 or less are dropped before adding, so they can't reduce a total.
    if (entry.amount > 0) rewards::AddUp(totals, entry);
  }
  return totals;
}

rewards::Claimed RewardsShown::Goods() const {
  rewards::Claimed goods{.counted = rewards};
  for (const ships::ItemData& item : items) goods.items.push_back(item.id);
  return goods;
}

DESCRIBE(RewardsShown, title, rewards, items);
DESCRIBE(DronePartChoice, droneIndex, partIndex);
DESCRIBE(ItemInfoChoice, rewardItem, dronePart);
DESCRIBE(GiftsShown, gifts);

}  // namespace game::kit
