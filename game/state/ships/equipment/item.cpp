/*
 * Makes items out of server records and works out their stats. Convert builds an ItemData and lets
 * it through only if IsValid agrees, so code behind it can use type, rarity and tier as table
 * places. An Item joins such data to the ItemSO of its name, whose entries per rarity give the
 * base values that level and tier raise.
 */
#include "game/state/ships/equipment/item.h"

#include "engine/file/cipher.h"
#include "engine/object/game.h"
#include "engine/text/texts.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/state/ships/kt_formulas.h"

namespace game::ships {

DESCRIBE(ItemChoice, item, showType, fromShip);
DESCRIBE(ModRawData, id, tr, v);
DESCRIBE_STORED(ItemData, (id, "Id"), (name, "Name"), (type, "Type"), (rarity, "Rarity"), (tier, "Tier"),
                (level, "Level"), (shipEquipt, "ShipEquipt"), (modifiers, "Modifiers"));
DESCRIBE_AS("ItemStatInfo", ItemSO::Info, baseValue, base, add);
DESCRIBE(ItemSO, itemName, itemNameStr, itemType, icon, infoContainer);

ItemData ItemData::Random() {
  engine::Random& random = engine::App().random;
  const ItemSO& design = random.Pick(EquipmentDataSOProvider::AllItems());
  ItemData item{.id = engine::ToUuid(engine::RandomBytes(16)),
                .name = design.GetItemName(),
                .type = design.GetItemType()};
  // The range ends at Legendary, in step with the immortal modifier being taken out of the choice
  // below.
  item.rarity = static_cast<ItemRarity>(random.Within(0, static_cast<int>(ItemRarity::Legendary)));
  item.level = random.Within(1, 79);
  item.tier = static_cast<ItemTier>(random.Below(protocol::kTiers));
  std::vector<const ModifierSkillDetailSO*> choice;
  for (const ModifierSkillDetailSO& modifier : EquipmentDataSOProvider::AllModifiers()) {
    if (modifier.itemModifierType == item.type) choice.push_back(&modifier);
  }
  // Relies on the immortal modifier being the last of its type in the catalog. The type needs at
  // least two modifiers: one to drop and one to pick from.
  choice.pop_back();  // the immortal one
  for (int i = 0; i < EquipmentDataSOProvider::GetModifierNumberByRarity(item.rarity); ++i) {
    // The pick leaves the choice unchanged, so an item can get the same modifier twice.
    const ModifierSkillDetailSO& modifier = *random.Pick(choice);
    item.modifiers.push_back(
        {modifier.modifierID, static_cast<int>(item.tier), modifier.RandomInfoByTier(item.tier)});
  }
  return item;
}

bool ItemData::IsValid() const {
  const auto isTier = [](int tr) { return tr >= 0 && tr < protocol::kTiers; };
  // An empty id fails, so a preview is not valid by this test, and neither is an item of type
  // None.
  return !id.empty() && name != ItemName::Null && type >= ItemType::Weapon && type <= ItemType::Chip &&
         rarity >= ItemRarity::Common && rarity <= ItemRarity::Immortal && isTier(static_cast<int>(tier)) &&
         level >= 1 && level <= protocol::kHighestItemLevel &&
         (shipEquipt == kNoShip || shipEquipt.Exists()) &&
         std::ranges::all_of(modifiers, isTier, &ModRawData::tr);
}

std::optional<ItemData> Convert(const ItemRawData& raw) {
  // The numbers are cast first and judged afterwards by IsValid. A wrong type would pass as
  // Weapon, but ConvertToItemName gives Null for it, and that is refused.
  ItemData item{raw.id,
                ConvertToItemName(raw.sT, raw.r, raw.t),
                ConvertToItemType(raw.t),
                static_cast<ItemRarity>(raw.r),
                static_cast<ItemTier>(raw.tr),
                raw.lv,
                ShipNumber(raw.eS),
                raw.m};
  if (item.IsValid()) return item;
  engine::LogWarning("the item '" + raw.id + "' is dropped: a value is out of range");
  return {};
}

// Refused records leave no gap, so places in the result need not match those in the records.
std::vector<ItemData> ConvertItemData(const std::vector<ItemRawData>& records) {
  std::vector<ItemData> items;
  for (const ItemRawData& raw : records) {
    if (std::optional<ItemData> item = Convert(raw)) items.push_back(std::move(*item));
  }
  return items;
}

std::span<const ItemSO::Info> ItemSO::GetInfoByRarity(ItemRarity rarity) const {
  // A negative rarity becomes a huge number here, so the one comparison below covers both ends.
  const auto place = static_cast<size_t>(rarity);
  return place < infoContainer.size() ? infoContainer[place] : std::span<const Info>();
}

std::string ItemSO::GetInfoBaseStr() const {
  // In the order of BaseValueItem, whose number picks the label. A new kind of stat needs its
  // label at the same place.
  constexpr const char* kLabels[] = {"hangar-base-damage", "gear-hp", "hangar-armor"};
  if (infoContainer[0].empty()) return "";
  return engine::Texts::Of(kLabels[static_cast<int>(infoContainer[0][0].baseValue)]);
}

ItemSO::TierGain ItemSO::MultiplyBaseValueByTier(ItemTier tier) {
  // A tier outside the range counts as step 0. Step 2 doubles the base, 1 + 0.5 * 2, and adds 2
  // more for each level.
  const int step = tier >= ItemTier::TierA && tier <= ItemTier::TierSSS ? static_cast<int>(tier) : 0;
  return {1 + 0.5f * static_cast<float>(step), step};
}

ItemSO::Stat ItemSO::GetBaseValueByData(const Info& info, int level, ItemTier tier) {
  const auto [multiplier, step] = MultiplyBaseValueByTier(tier);
  // Level 1 adds nothing. With base 100, add 5, step 2 and level 11 it is 2 * 100 + (5 + 2) * 10 =
  // 270. A fraction is cut off, not rounded.
  const float value =
      multiplier * static_cast<float>(info.base) + static_cast<float>((info.add + step) * (level - 1));
  return {static_cast<int>(value), info.baseValue};
}

ItemSO::Stat ItemSO::GetBaseValueByData(int level, ItemRarity rarity, ItemTier tier, int index) const {
  if (index < 0 || index >= GetBaseValueNumber(rarity)) return {};
  return GetBaseValueByData(GetInfoByRarity(rarity)[index], level, tier);
}

void Item::Replace(ItemData newData) {
  // The definition is looked up again only for a new name or while there is none. This must come
  // before the move, which replaces the old name and empties the new data.
  if (!so || newData.name != data.name) so = EquipmentDataSOProvider::GetItemSOByName(newData.name);
  data = std::move(newData);
}

int Item::GetPropertyValueRuntime() const { return KtFormulas::GetPropertyValueItem(*this); }

}  // namespace game::ships
