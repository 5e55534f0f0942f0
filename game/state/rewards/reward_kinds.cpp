/*
 * Sorts RewardItem values into kinds and translates them to equipment orders, ships, recipes and
 * stone numbers. Nearly all of it leans on the numeric order of the enumerators: a range test
 * takes the first and last of a kind, and the distance from the first gives a stone's index or an
 * equipment type. Ships go by the enumerator's name instead. Reordering or renaming RewardItem
 * values therefore changes results here.
 */
#include "game/state/rewards/reward_kinds.h"

namespace game::rewards {

namespace {

// Negative when `item` stands before `first`, so callers check both ends.
int Past(RewardItem first, RewardItem item) { return static_cast<int>(item) - static_cast<int>(first); }

// Every rarity has one reward of any type, and four in a row with a fixed type.
struct RarityFamily {
  ItemRarity rarity;
  RewardItem anyType, firstTyped;
};
// Behind each `firstTyped`, the enumerators must follow in the order of kTypesInRow.
constexpr RarityFamily kRarityFamilies[] = {
    {ItemRarity::Common, RewardItem::CommonItemRandom, RewardItem::CommonItemArmorRandom},
    {ItemRarity::Rare, RewardItem::RareItemRandom, RewardItem::RareItemArmorRandom},
    {ItemRarity::Epic, RewardItem::EpicItemRandom, RewardItem::EpicItemArmorRandom},
    {ItemRarity::Mythical, RewardItem::MythItemRandom, RewardItem::MythItemArmorRandom},
    {ItemRarity::Unique, RewardItem::UniqueItemRandom, RewardItem::UniqueItemArmorRandom},
    {ItemRarity::Legendary, RewardItem::LegendaryItemRandom, RewardItem::LegendaryItemArmorRandom}};
constexpr ItemType kTypesInRow[] = {ItemType::Armor, ItemType::Chip, ItemType::CoreEnergy, ItemType::Weapon};

}  // namespace

// Whatever passes here must also be known to ConvertRewardItemData, because FrameOf converts it
// without another check.
bool CheckIsEquipment(RewardItem item) {
  return item == RewardItem::RareItemRandom ||
         (item >= RewardItem::MythItemRandom && item <= RewardItem::SSS_MythItem);
}
bool CheckIsWing(RewardItem item) { return item >= RewardItem::WingBase && item <= RewardItem::WingEvil; }
std::optional<ShipIndex> ShipOf(RewardItem item) {
  const std::string name = engine::NameOf(item);
  // The last character gives an index from 0: "ship_3" becomes 2. This works for one digit only.
  return name.starts_with("ship_") ? std::optional(ShipIndex(name.back() - '1')) : std::nullopt;
}
// The way back from ShipOf, through the same names.
RewardItem RewardOf(ShipIndex ship) {
  return engine::FromName<RewardItem>("ship_" + std::to_string(ship.Number().value)).value();
}
bool CheckIsStone(RewardItem item) { return item >= RewardItem::Stone1 && item <= RewardItem::Stone10; }
bool CheckIsRecipe(RewardItem item) {
  return item == RewardItem::RecipeWing ||
         (item >= RewardItem::RecipeArmor && item <= RewardItem::RecipeWeapon);
}

// The higher tiers are matched by name first; what the table finds is tier A. Three places past
// MythItemArmorRandom, for example, is a Mythical weapon.
EquipmentOrder ConvertRewardItemData(RewardItem rewardItem) {
  if (rewardItem == RewardItem::MythItemRandomS) return {ItemRarity::Mythical, ItemTier::TierS};
  if (rewardItem == RewardItem::SS_MythItem) return {ItemRarity::Mythical, ItemTier::TierSS};
  if (rewardItem == RewardItem::SSS_MythItem) return {ItemRarity::Mythical, ItemTier::TierSSS};
  for (const RarityFamily& family : kRarityFamilies) {
    // The type stays None here, which leaves it to chance.
    if (rewardItem == family.anyType) return {family.rarity};
    const int place = Past(family.firstTyped, rewardItem);
    if (place >= 0 && place < std::ssize(kTypesInRow))
      return {family.rarity, ItemTier::TierA, kTypesInRow[place]};
  }
  throw std::out_of_range("rewardItem");
}

RandomItemData ConvertRewardItemToRandomItemData(RewardItem rewardItem) {
  const EquipmentOrder order = ConvertRewardItemData(rewardItem);
  // Compares by order, so TierSS and TierSSS are refused although ConvertRewardItemData accepts
  // them.
  if (order.tier > ItemTier::TierS) throw std::out_of_range("rewardItem");
  // The cast needs each RandomItemType to be numbered one below its ItemType.
  return {order.rarity, order.tier, static_cast<RandomItemType>(static_cast<int>(order.type) - 1)};
}

RewardItem ConvertRecipeTypeToRewardItem(RecipeType type) {
  switch (type) {
    case RecipeType::Weapon:
      return RewardItem::RecipeWeapon;
    case RecipeType::CoreEnergy:
      return RewardItem::RecipeEnergy;
    case RecipeType::Armor:
      return RewardItem::RecipeArmor;
    case RecipeType::Chip:
      return RewardItem::RecipeChip;
    case RecipeType::Wing:
      return RewardItem::RecipeWing;
  }
  // Reached only by a number that is none of the five recipe types.
  throw std::out_of_range("type");
}

// Stone1 and a value that is no stone both give 0, so callers who must tell them apart ask
// CheckIsStone first, as FrameOf does.
int ConvertStoneToIndex(RewardItem item) { return CheckIsStone(item) ? Past(RewardItem::Stone1, item) : 0; }

RewardItem ConvertIndexToStone(int index) {
  // Gold is no stone, so CheckIsStone exposes a bad index; RandomStoneInRange relies on that.
  if (index < 0 || index > Past(RewardItem::Stone1, RewardItem::Stone10)) return RewardItem::Gold;
  return static_cast<RewardItem>(static_cast<int>(RewardItem::Stone1) + index);
}

}  // namespace game::rewards
