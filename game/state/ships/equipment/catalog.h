// What designers say of equipment, and the rules that follow from it: items, modifiers, costs, pictures.
// The tables are in assets/config/equipment/; tools/make_equipment.py writes the long ones.
//
//   image->picture = EquipmentDataSOProvider::GetIconItemByName(item.name);
//
// A look-up that finds nothing logs an error and gives nullptr, an empty picture or an empty text.
#pragma once

#include "engine/asset/asset_ref.h"
#include "engine/text/texts.h"
#include "game/app/catalogs.h"
#include "game/state/ships/equipment/item.h"
#include "game/state/ships/equipment/item_skill.h"

namespace game::ships {

struct ModifierSkillDetailSO {
  // The worst and the best roll of one value. A period's best is the shorter one.
  using Range = std::array<float, 2>;
  enum class ModifierValueType { Low, Medium, High, Max };

  int modifierID = 0;
  ItemType itemModifierType = ItemType::Weapon;
  ItemSkill itemSkillType = ItemSkill::Null;
  SkillType skillType = SkillType::Passive;
  engine::Wording decs;  // a format, with the values as its arguments
  std::vector<Range> infoTierA, infoTierS, infoTierSS, infoTierSSS;

  int GetModifierID() const { return modifierID; }
  ItemSkill GetItemSkill() const { return itemSkillType; }
  SkillType GetSkillType() const { return skillType; }
  const engine::Wording& GetDecs() const { return decs; }
  std::span<const Range> GetInfoByTier(ItemTier tier) const;  // none for an unknown tier
  std::vector<float> RandomInfoByTier(ItemTier tier) const;
  // How good a roll is.
  ModifierValueType GetModifierValueType(const std::vector<float>& vals, ItemTier tier) const;
};

// The skills that the modifiers of one item type give, by the modifier's rarity.
struct ModifierSkillSO {
  ItemType itemType = ItemType::Weapon;
  std::vector<ItemSkill> rareSkills, epicSkills, mythicalSkills, uniqueSkills, legendarySkills,
      immortalSkills;
};

struct UpgradeItemCost {
  int gold = 0, recipe = 0;
};
struct RecycleReward {
  int chaosCores = 0, recipes = 0, gold = 0;
  friend bool operator==(RecycleReward, RecycleReward) = default;
};

// The layers of an item cell, from the back: the rarity's background, the item, the tier's frame, and the
// badges of tier and type. assets/config/MainItemAddressableAsset.json.
struct MainItemAddressableAsset {
  engine::TemplateRef emptyItemGob;  // these layers without pictures
  engine::OrderedMap<ItemRarity, engine::PictureRef> bgItemAssets;
  engine::OrderedMap<ItemTier, engine::PictureRef> frameItemAssets, tierSprites;
  engine::OrderedMap<ItemType, engine::PictureRef> iconItemAssets;

  // A layer's picture, with its texture on the way. Empty, with error lines, if it can't be loaded; throws
  // std::out_of_range for a key that is not listed. With `isCache` it is kept for the next caller.
  template <class Key>
  engine::PictureRef GetTextureAsync(Key key, bool isCache = true) const {
    auto& kept = std::get<engine::OrderedMap<Key, engine::PictureRef>>(loaded);
    if (const engine::PictureRef* picture = kept.Find(key)) {
      engine::Pictures::ReadAhead(picture->name);  // a change of scene may have freed its texture
      return *picture;
    }
    const engine::PictureRef picture = LoadSpriteAndResultAsync(key);
    if (!picture) {
      engine::LogError("Error when load texture of " + engine::NameOf(key));
    } else if (isCache) {
      kept[key] = picture;
    }
    return picture;
  }
  engine::PictureRef LoadSpriteAndResultAsync(ItemRarity rarity) const;
  engine::PictureRef LoadSpriteAndResultAsync(ItemTier tier) const;
  engine::PictureRef LoadSpriteAndResultAsync(ItemType type) const;
  const engine::SceneObject* LoadMainItemGob() const;  // null if it can't be loaded

 private:
  mutable std::tuple<engine::OrderedMap<ItemRarity, engine::PictureRef>,
                     engine::OrderedMap<ItemTier, engine::PictureRef>,
                     engine::OrderedMap<ItemType, engine::PictureRef>>
      loaded;
};

namespace EquipmentDataSOProvider {

// --- Definitions ---
const std::vector<ItemSO>& AllItems();  // by type, then by name
const std::vector<ModifierSkillDetailSO>& AllModifiers();
const ItemSO* GetItemSOByName(ItemName name);
const ModifierSkillDetailSO* GetModifierSOByID(int id);
ModifierSkillSO GetModifierSkills(ItemType type);
std::string GetItemNameStr(ItemName name);

// --- Pictures and colors ---
engine::PictureRef GetIconItemByName(ItemName name);
engine::PictureRef GetItemImg(RecipeType type, int itemIndex);  // throws std::out_of_range
engine::PictureRef GetRaritySprite(ItemRarity rarity);          // a cell's background
engine::PictureRef GetFrameSprite(ItemTier tier);
engine::PictureRef GetTierSprite(ItemTier tier);  // the badge with its letters
engine::PictureRef GetItemIconTypeSprite(ItemType type);
engine::Color GetColorByRarity(ItemRarity rarity);  // white for an unknown one
engine::Color GetColorByTier(ItemTier tier);

// --- Levels, costs and worth ---
int GetMaxLevelItem(ItemRarity rarity);  // -1 for an unknown one
int GetModifierNumberByRarity(ItemRarity rarity);
// What the step from this level to the next costs. The highest level answers as the one before it.
UpgradeItemCost GetUpgradeItemCostByLevel(int itemLevelCurrent);
UpgradeItemCost GetResourceUpgradeEquipment(const ItemData& item);  // what its levels have cost so far
RecycleReward GetRecycleReward(const ItemData& item);
int GetRenewalCost(ItemRarity rarity);  // chaos cores for other modifiers, or for other values of them
// Combat points. The form for ItemData counts tenfold.
int GetTotalCPItem(const ItemSO& so, int level, ItemRarity rarity, ItemTier tier);
int GetTotalCPItem(const Item& item);
int GetTotalCPItem(const ItemData& item);

// --- What a modifier's id tells ---
ItemType GetTypeByModifierID(int modID);
ItemRarity GetRarityByModifierID(int modID);
ItemRarity GetRarityModifierByID(int id);  // as the item's details show it: chips count like the other types

// So many recipes of any types: how many of each, in the order of the types.
std::vector<std::pair<RecipeType, int>> GetRecipeRandom(int number);

}  // namespace EquipmentDataSOProvider
}  // namespace game::ships
