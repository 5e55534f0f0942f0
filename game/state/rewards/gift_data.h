// A gift of the chapter mode: currency for its wallet, a piece of its gear, or a material.
//
//   { "giftType": "Material", "materialType": "Recipe", "recipeType": "Weapon", "materialNum": 3 }
//
// chapter::CurrencyConverter pays it. The rooms that keep materials say how theirs are granted:
//
//   static const GiftRoute revives(MaterialType::Other, [](const GiftData& gift) { ... });
#pragma once

#include <functional>
#include <utility>

#include "engine/value/enum_names.h"

namespace game::rewards {

enum class GiftType { Material, Equipment, Currency };
ENUM_NAMES(GiftType, Material, Equipment, Currency);
// The currencies of the chapter's wallet, which is apart from the account's.
enum class CurrencyType { Gold, Crystal, Energy, TalentCore };
ENUM_NAMES(CurrencyType, Gold, Crystal, Energy, TalentCore);
enum class MaterialType { ChestKey, Recipe, Other };
ENUM_NAMES(MaterialType, ChestKey, Recipe, Other);
enum class ChestRarity { RareKey, MythKey };
ENUM_NAMES(ChestRarity, RareKey, MythKey);
enum class OtherMaterial { ReviveItem };
ENUM_NAMES(OtherMaterial, ReviveItem);

// The chapter's gear: slots, rarities and pieces.
enum class EItemType { Weapon = 1, PowerCore, Armor, Skateboard, Shoe, Glover };
ENUM_NAMES(EItemType, Weapon, PowerCore, Armor, Skateboard, Shoe, Glover);
// The recipes stand in the order of the slots.
enum class EMaterialType {
  RecipeWeapon,
  RecipePowerCore,
  RecipeArmor,
  RecipeSkateboard,
  RecipeShoe,
  RecipeGlover,
  RareKey,
  MythKey,
  Revive
};
ENUM_NAMES(EMaterialType, RecipeWeapon, RecipePowerCore, RecipeArmor, RecipeSkateboard, RecipeShoe,
           RecipeGlover, RareKey, MythKey, Revive);
enum class EItemRarity {
  Common,
  Rare,
  Epic,
  Mythical,
  Mythical1,
  Mythical2,
  Unique,
  Unique1,
  Unique2,
  Legendary
};
ENUM_NAMES(EItemRarity, Common, Rare, Epic, Mythical, Mythical1, Mythical2, Unique, Unique1, Unique2,
           Legendary);
enum class EItemName {
  PlasmaBeamer,
  LightBlade,
  HitechGun,
  PowerGloves,
  BigGun,
  BlueSkateboard,
  GreenSkateboard,
  YellowSkateboard,
  RedSkateboard,
  PurpleSkateboard,
  BiotechArmor,
  CombatArmor,
  CyberArmor,
  MechArmor,
  MilitaryArmor,
  BiotechShoes,
  CombatShoes,
  CyberShoes,
  MechShoes,
  MilitaryShoes,
  BiotechGlover,
  CombatGlover,
  CyberGlover,
  MechGlover,
  MilitaryGlover,
  PlantCore,
  OceanCore,
  LightCore,
  ThunderCore,
  MeteoriteCore,
  ElementalCard,
  ElementalBoard,
  ElementalArmor,
  ElementalShoes,
  ElementalGloves,
  ElementalCore
};
ENUM_NAMES(EItemName, PlasmaBeamer, LightBlade, HitechGun, PowerGloves, BigGun, BlueSkateboard,
           GreenSkateboard, YellowSkateboard, RedSkateboard, PurpleSkateboard, BiotechArmor, CombatArmor,
           CyberArmor, MechArmor, MilitaryArmor, BiotechShoes, CombatShoes, CyberShoes, MechShoes,
           MilitaryShoes, BiotechGlover, CombatGlover, CyberGlover, MechGlover, MilitaryGlover, PlantCore,
           OceanCore, LightCore, ThunderCore, MeteoriteCore, ElementalCard, ElementalBoard, ElementalArmor,
           ElementalShoes, ElementalGloves, ElementalCore);

// Only the fields of its kind count.
struct GiftData {
  GiftType giftType = GiftType::Material;

  CurrencyType currencyType = CurrencyType::Gold;
  int currencyNum = 1;

  MaterialType materialType = MaterialType::ChestKey;
  ChestRarity chestRarity = ChestRarity::RareKey;
  EItemType recipeType = EItemType::Weapon;
  OtherMaterial typeOtherMaterial = OtherMaterial::ReviveItem;
  int materialNum = 1;

  EItemName eItemName = EItemName::PlasmaBeamer;
  EItemRarity eItemRarity = EItemRarity::Common;

  std::pair<OtherMaterial, int> GetMaterialData() const { return {typeOtherMaterial, materialNum}; }
  std::pair<ChestRarity, int> GetGiftChestData() const { return {chestRarity, materialNum}; }
  std::pair<EItemType, int> GetRecipeGiftData() const { return {recipeType, materialNum}; }
  // Resets the fields of other kinds. Throws std::out_of_range for a kind that does not exist.
  void ResetToDefault();

  friend bool operator==(const GiftData&, const GiftData&) = default;
};

inline EItemRarity ConvertChestRarityToEItemRarity(ChestRarity key) {
  return key == ChestRarity::MythKey ? EItemRarity::Mythical : EItemRarity::Rare;
}
inline ChestRarity ConvertRarityToChestRarity(EItemRarity rarity) {
  return rarity > EItemRarity::Rare ? ChestRarity::MythKey : ChestRarity::RareKey;
}

// How gifts of one kind of material are granted.
class GiftRoute {
 public:
  GiftRoute(MaterialType type, std::function<void(const GiftData&)> grant);
  static const GiftRoute* Of(MaterialType type);
  const std::function<void(const GiftData&)> grant;
};

}  // namespace game::rewards
