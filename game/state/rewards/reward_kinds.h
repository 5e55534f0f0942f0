// What kind of thing a RewardItem is, and what it stands for.
#pragma once

#include "game/app/catalogs.h"
#include "game/data/currency/reward_item.h"
#include "game/data/ship_id.h"

namespace game::rewards {

// An item of equipment that the server is to make. ItemType::None leaves the type to chance.
struct EquipmentOrder {
  ItemRarity rarity = ItemRarity::Common;
  ItemTier tier = ItemTier::TierA;
  ItemType type = ItemType::None;
  friend bool operator==(const EquipmentOrder&, const EquipmentOrder&) = default;
};

// The types of equipment, numbered as on the screens that show or roll a random item.
enum class RandomItemType { Weapon, CoreEnergy, Armor, Chip, Wing, Hextech, All };
ENUM_NAMES(RandomItemType, Weapon, CoreEnergy, Armor, Chip, Wing, Hextech, All);
struct RandomItemData {
  ItemRarity rarity = ItemRarity::Common;
  ItemTier tier = ItemTier::TierA;
  RandomItemType type = RandomItemType::All;
};

bool CheckIsEquipment(RewardItem item);  // one unit is one item that the server makes
bool CheckIsWing(RewardItem item);
std::optional<ShipIndex> ShipOf(RewardItem item);  // "ship_1" to "ship_8"
RewardItem RewardOf(ShipIndex ship);
bool CheckIsStone(RewardItem item);
bool CheckIsRecipe(RewardItem item);

// These throw std::out_of_range for a value of another kind.
EquipmentOrder ConvertRewardItemData(RewardItem rewardItem);
RandomItemData ConvertRewardItemToRandomItemData(RewardItem rewardItem);  // up to tier S
RewardItem ConvertRecipeTypeToRewardItem(RecipeType type);

int ConvertStoneToIndex(RewardItem item);   // from 0; also 0 for what is no stone
RewardItem ConvertIndexToStone(int index);  // Gold outside 0 to 9

}  // namespace game::rewards
