#include "game/ui/kit/dialogs/rewards_shown.h"

#include "engine/object/class_info.h"

namespace game::kit {

rewards::Rewards RewardsShown::Totals() const {
  rewards::Rewards totals;
  for (const rewards::RewardBonus& entry : rewards) {
    if (entry.amount > 0) rewards::AddUp(totals, entry);
  }
  return totals;
}

DESCRIBE(RewardsShown, title, rewards, items);
DESCRIBE(DronePartChoice, droneIndex, partIndex);
DESCRIBE(ItemInfoChoice, rewardItem, dronePart);
DESCRIBE(GiftsShown, gifts);
DESCRIBE(UICurrencyReward, eItemName, num);
DESCRIBE(UIItemReward, eItemName, eItemRarity, icon, typeIcon);
DESCRIBE(UIMaterialReward, eMaterialType, num);
DESCRIBE(ChapterRewardsShown, currencies, items, materials);

}  // namespace game::kit
