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

rewards::Claimed RewardsShown::Goods() const {
  rewards::Claimed goods{.counted = rewards};
  for (const ships::ItemData& item : items) goods.items.push_back(item.id);
  return goods;
}

static rewards::EMaterialType MaterialOfGift(const rewards::GiftData& gift) {
  using rewards::EMaterialType;
  if (gift.materialType == rewards::MaterialType::Recipe)
    return static_cast<EMaterialType>(static_cast<int>(gift.recipeType) - 1);
  if (gift.materialType == rewards::MaterialType::Other) return EMaterialType::Revive;
  return gift.chestRarity == rewards::ChestRarity::RareKey ? EMaterialType::RareKey : EMaterialType::MythKey;
}

ChapterRewardsShown ChapterRewardsShown::OfGifts(const std::vector<rewards::GiftData>& gifts) {
  ChapterRewardsShown shown;
  for (const rewards::GiftData& gift : gifts) {
    if (gift.giftType == rewards::GiftType::Currency)
      shown.currencies.push_back({gift.currencyType, gift.currencyNum});
    if (gift.giftType == rewards::GiftType::Equipment)
      shown.items.push_back({gift.eItemName, gift.eItemRarity});
    if (gift.giftType == rewards::GiftType::Material)
      shown.materials.push_back({MaterialOfGift(gift), gift.materialNum});
  }
  return shown;
}

DESCRIBE(RewardsShown, title, rewards, items);
DESCRIBE(DronePartChoice, droneIndex, partIndex);
DESCRIBE(ItemInfoChoice, rewardItem, dronePart);
DESCRIBE(GiftsShown, gifts);
DESCRIBE(UICurrencyReward, eItemName, num);
DESCRIBE(UIItemReward, eItemName, eItemRarity);
DESCRIBE(UIMaterialReward, eMaterialType, num);
DESCRIBE(ChapterRewardsShown, currencies, items, materials);

}  // namespace game::kit
