// The pieces of the chapter mode's gear: assets/config/gear/NAME.json, one for each EItemName.
//
//   const int attack = GetItemDataBasic(EItemName::BigGun).Value(EItemRarity::Epic, 12);
//
// Weapons, boards and power cores give attack; armor, shoes and gloves give health.
#pragma once

#include <array>
#include <span>

#include "engine/draw/picture.h"
#include "engine/object/template.h"
#include "engine/text/texts.h"
#include "game/state/rewards/gift_data.h"

namespace game::chapter {

using rewards::EItemName;
using rewards::EItemRarity;
using rewards::EItemType;
using rewards::EMaterialType;

// Only the two percent effects change the gear's numbers. The others describe what a weapon's skill does from
// that rarity on.
enum class EItemEffectType {
  IncreaseATKPercen,
  XDamageWithShot,
  PlasmaBeam,
  NoDamageReduction,
  AddBaldeWave,
  BladeWaveKi,
  AddBladeRange,
  DealBonusDamage,
  KnockBackEnemy,
  BulletPierceAllEnemy,
  ExtralightningStrike,
  MinorExploiseWhenEnemyDead,
  HealHPPercenWhenEnemyDead,
  IncreaseCritDamage,
  IncreaseAOEPerShoot,
  TargetNearEnemy,
  None,
  IncreaseHPPercen,
  BurnEnemy3,
  TwisterCards,
  RestoreFullHPWhenRevive,
  IncreaseATKPercenWhenRevive,
  RevivalMore,
  IncreaseATKPercenEliteEnermy,
  X2DamageWhenEnemyFullHP,
  IncreasePassivePercen,
  HealPercen,
  ActiveInvincibilityXsecondWhenInjured,
  IncreaseATKPercenWhenInvincibility,
  IncreaseATKPercenWhenHPAbove,
  IncreaseCritDamageXAndCritDamageX,
  RegenXPercenHPWhenHPBelowXByXSecond,
  FireWalker,
  FrozenZone50
};
ENUM_NAMES(EItemEffectType, IncreaseATKPercen, XDamageWithShot, PlasmaBeam, NoDamageReduction, AddBaldeWave,
           BladeWaveKi, AddBladeRange, DealBonusDamage, KnockBackEnemy, BulletPierceAllEnemy,
           ExtralightningStrike, MinorExploiseWhenEnemyDead, HealHPPercenWhenEnemyDead, IncreaseCritDamage,
           IncreaseAOEPerShoot, TargetNearEnemy, None, IncreaseHPPercen, BurnEnemy3, TwisterCards,
           RestoreFullHPWhenRevive, IncreaseATKPercenWhenRevive, RevivalMore, IncreaseATKPercenEliteEnermy,
           X2DamageWhenEnemyFullHP, IncreasePassivePercen, HealPercen, ActiveInvincibilityXsecondWhenInjured,
           IncreaseATKPercenWhenInvincibility, IncreaseATKPercenWhenHPAbove,
           IncreaseCritDamageXAndCritDamageX, RegenXPercenHPWhenHPBelowXByXSecond, FireWalker, FrozenZone50);

constexpr std::array kItemTypes{EItemType::Weapon,     EItemType::PowerCore, EItemType::Armor,
                                EItemType::Skateboard, EItemType::Shoe,      EItemType::Glover};
// The first rarity of each grade. Only these rows have an effect.
constexpr std::array kMainRarities{EItemRarity::Common,   EItemRarity::Rare,   EItemRarity::Epic,
                                   EItemRarity::Mythical, EItemRarity::Unique, EItemRarity::Legendary};

struct ItemEffect {
  EItemEffectType eItemEffectType = EItemEffectType::None;
  std::string fValue;  // the arguments of its text, with commas between them; of a percent effect, the points

  std::string Text() const;  // in the player's language
};

// What a piece gives at one rarity.
struct GearConfig {
  EItemRarity eItemGear = EItemRarity::Common;
  int base = 0, iMaxUpgrade = 1, perLevel = 0;
  ItemEffect effect;
};

struct ItemDataBasicSO {
  EItemType eItemType = EItemType::Weapon;
  EItemName eName = EItemName::PlasmaBeamer;
  engine::PictureRef sprIcon;
  engine::Wording sName, sDesc;
  float fFireRate = 0;                     // of a weapon, for designers only
  int hp = 0, iHP = 0;                     // likewise, of armor and of shoes
  std::vector<GearConfig> itemGearConfig;  // ten, by rarity

  const GearConfig& Row(EItemRarity rarity) const { return itemGearConfig.at(static_cast<int>(rarity)); }
  int Value(EItemRarity rarity, int level) const {
    return Row(rarity).base + Row(rarity).perLevel * (level - 1);
  }
  bool GivesDamage() const;  // else health
  // The sum of its percent effects up to this grade, which raise its attack or health.
  int GetIncreasePercen(int grade) const;
};

// The texts of the effects: assets/config/gear/ItemDescSO.json.
struct ItemDescSO {
  struct Desc {
    EItemEffectType eEffectName = EItemEffectType::None;
    engine::Wording desc;
  };
  std::vector<Desc> descs;
};

const ItemDataBasicSO& GetItemDataBasic(EItemName name);
std::span<const EItemName> ItemNamesOf(EItemType type);  // the last one belongs to the elemental set
EItemType GetItemTypeFromName(EItemName name);
inline bool IsSetElemental(EItemName name) { return name == ItemNamesOf(GetItemTypeFromName(name)).back(); }

// The grade of a rarity: Common 0, Rare, Epic, Mythical, Unique, Legendary 5.
int ConvertRarityToInt(EItemRarity rarity);
EMaterialType ConvertToRecipe(EItemType type);
inline EMaterialType ConvertToKey(EItemRarity rarity) {
  return rarity == EItemRarity::Mythical ? EMaterialType::MythKey : EMaterialType::RareKey;
}

struct UpgradeCost {
  int gold = 0, recipes = 0;
  friend bool operator==(UpgradeCost, UpgradeCost) = default;
};
UpgradeCost GetCostToUpgrade(int levelToReach);

// --- Looks ---
std::string GetEffectDesc(EItemEffectType effect);  // with its placeholders
engine::Wording GetNameRecipe(EItemType type);
engine::Wording GetNameRarity(EItemRarity rarity);
engine::Color GetColorRarity(EItemRarity rarity);
inline const engine::PictureRef& GetIconItem(EItemName name) { return GetItemDataBasic(name).sprIcon; }
engine::PictureRef GetIconItemType(EItemType type);
engine::PictureRef GetIconMaterials(EItemType recipe);
engine::PictureRef GetBackgroundItemRarity(EItemRarity rarity);
engine::PictureRef GetBackgroundRecipeRarity(EItemRarity rarity);

}  // namespace game::chapter
