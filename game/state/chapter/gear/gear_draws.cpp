/*
 * Rolls gear, chest rarities and recipe counts with the generator that Rules() returns. A random
 * piece takes its type first and then a name from that type's list. The draws for ordinary gear
 * keep the elemental set out by drawing again.
 */
#include "game/state/chapter/gear/gear_draws.h"

#include "game/core/util/random_utility.h"

namespace game::chapter {

DESCRIBE(Item, eItemType, eItemName, eItemRarity);

static EItemName RandomNameOf(EItemType type) {
  const std::span<const EItemName> names = ItemNamesOf(type);
  return names[Rules().Below(static_cast<int>(names.size()))];
}

EItemType RandomItemType() { return kItemTypes[Rules().Below(kItemTypes.size())]; }

Item RandomItemWithRarity(EItemRarity rarity) {
  // One name in six is elemental, so a second round is seldom needed.
  for (;;) {
    const EItemName name = RandomNameOf(RandomItemType());
    if (!IsSetElemental(name)) return GetItemSpecial(rarity, name);
  }
}

Item RandomItemWithType(EItemType type) {
  const auto rarity = static_cast<EItemRarity>(Rules().Within(0, static_cast<int>(EItemRarity::Legendary)));
  const EItemName name = RandomNameOf(type);
  // After an elemental hit the rarity stays as drawn, but type and name are drawn anew.
  return IsSetElemental(name) ? RandomItemWithRarity(rarity) : Item{type, name, rarity};
}

Item RandomSetElemental(EItemRarity rarity) {
  return GetItemSpecial(rarity, ItemNamesOf(RandomItemType()).back());
}

EItemRarity RandomRarityChestRareInShop() {
  return Rules().Below(100) < 70 ? EItemRarity::Common : EItemRarity::Rare;
}

EItemRarity RandomRarityChestMythycalInShop() {
  const int roll = Rules().Below(100);
  if (roll < 55) return EItemRarity::Common;
  return roll < 95 ? EItemRarity::Epic : EItemRarity::Mythical;
}

EItemRarity RandomRarityChestMythycalSInShop() {
  // Counts in thousandths to allow half a percent: 55% Common, 40% Epic, 4.5% Mythical and 0.5%
  // Mythical1.
  const int roll = Rules().Below(1000);
  if (roll < 550) return EItemRarity::Common;
  if (roll < 950) return EItemRarity::Epic;
  return roll < 995 ? EItemRarity::Mythical : EItemRarity::Mythical1;
}

engine::OrderedMap<EItemType, int> GetRecipeRandom(int count) {
  engine::OrderedMap<EItemType, int> drawn;
  // A new entry starts from 0, so the numbers add up to count; a count of 0 gives an empty map.
  for (int i = 0; i < count; ++i) ++drawn[RandomItemType()];
  return drawn;
}

}  // namespace game::chapter
