// Random gear and recipes for crates, shops and missions. Drawing grants nothing.
#pragma once

#include "engine/value/ordered_map.h"
#include "game/state/chapter/gear/gear_catalog.h"
#include "game/state/rewards/gift_data.h"

namespace game::chapter {

// A piece of gear that nobody owns yet.
struct Item {
  EItemType eItemType = EItemType::Weapon;
  EItemName eItemName = EItemName::PlasmaBeamer;
  EItemRarity eItemRarity = EItemRarity::Common;
  friend bool operator==(Item, Item) = default;
};

inline Item GetItemSpecial(EItemRarity rarity, EItemName name) {
  return {GetItemTypeFromName(name), name, rarity};
}
inline rewards::GiftData GiftOf(const Item& item) {
  return {
      .giftType = rewards::GiftType::Equipment, .eItemName = item.eItemName, .eItemRarity = item.eItemRarity};
}

EItemType RandomItemType();
Item RandomItemWithRarity(EItemRarity rarity);  // never of the elemental set
// Draws any rarity. If the draw hits the elemental set, the result is an ordinary piece of any type.
Item RandomItemWithType(EItemType type);
Item RandomSetElemental(EItemRarity rarity);

EItemRarity RandomRarityChestRareInShop();
EItemRarity RandomRarityChestMythycalInShop();
EItemRarity RandomRarityChestMythycalSInShop();

engine::OrderedMap<EItemType, int> GetRecipeRandom(int count);  // kinds that were not drawn have no entry

}  // namespace game::chapter
