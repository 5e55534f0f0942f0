/*
 * Looks up what a piece of gear is and gives, from its JSON config and from fixed tables, along
 * with the price of a level and the texts, colors and pictures to show. ConvertRarityToInt folds
 * the rarities into six grades; percent sums, rarity names, colors and cell backgrounds go by
 * grade, while a piece's base value goes by the exact rarity. ItemNamesOf ties names to types, and
 * GetItemTypeFromName searches the same table backwards.
 */
#include "game/state/chapter/gear/gear_catalog.h"

#include "engine/asset/config.h"
#include "engine/value/text.h"
#include "game/state/rewards/reward_looks.h"

namespace game::chapter {

using engine::NameOf;
using engine::PictureRef;
using engine::Wording;

DESCRIBE(ItemEffect, eItemEffectType, fValue);
DESCRIBE(GearConfig, eItemGear, base, iMaxUpgrade, perLevel, effect);
DESCRIBE(ItemDataBasicSO, eItemType, eName, sprIcon, sName, sDesc, fFireRate, hp, iHP, itemGearConfig);
DESCRIBE(ItemDescSO::Desc, eEffectName, desc);
DESCRIBE(ItemDescSO, descs);

std::string ItemEffect::Text() const {
  std::vector<std::string> arguments = engine::Split(fValue, ",");
  // Pads or cuts to three parts so that the indexes below exist whatever the config holds: "10,5"
  // gives 10, 5 and an empty text.
  arguments.resize(3);
  return engine::Format(GetEffectDesc(eItemEffectType), arguments[0], arguments[1], arguments[2]);
}

bool ItemDataBasicSO::GivesDamage() const {
  return eItemType == EItemType::Weapon || eItemType == EItemType::PowerCore ||
         eItemType == EItemType::Skateboard;
}

// Walks the first rarity of each grade and adds the points of those within the given grade. With
// 10 points at Rare and 15 at Mythical, grade 2 gives 10 and grade 3 gives 25.
int ItemDataBasicSO::GetIncreasePercen(int grade) const {
  // Only the percentage of the piece's own side counts; a health percentage on a weapon adds
  // nothing.
  const EItemEffectType counted =
      GivesDamage() ? EItemEffectType::IncreaseATKPercen : EItemEffectType::IncreaseHPPercen;
  int sum = 0;
  for (const EItemRarity rarity : kMainRarities) {
    const ItemEffect& effect = Row(rarity).effect;
    // The kind is tested before the text is parsed, because other effects may hold a list or
    // nothing, and std::stoi throws on an empty text.
    if (ConvertRarityToInt(rarity) <= grade && effect.eItemEffectType == counted)
      sum += std::stoi(effect.fValue);
  }
  return sum;
}

const ItemDataBasicSO& GetItemDataBasic(EItemName name) {
  return engine::Config<ItemDataBasicSO>("gear/" + NameOf(name));
}

std::span<const EItemName> ItemNamesOf(EItemType type) {
  using enum EItemName;
  // Indexed by the type's number less one, so the rows must keep the order of EItemType: weapons,
  // cores, armor, boards, shoes, gloves. The elemental piece must stay last in its row, since
  // IsSetElemental and RandomSetElemental take back().
  static const std::array<std::vector<EItemName>, 6> kNames{{
      {PlasmaBeamer, LightBlade, HitechGun, PowerGloves, BigGun, ElementalCard},
      {PlantCore, OceanCore, LightCore, ThunderCore, MeteoriteCore, ElementalCore},
      {BiotechArmor, CombatArmor, CyberArmor, MechArmor, MilitaryArmor, ElementalArmor},
      {BlueSkateboard, YellowSkateboard, RedSkateboard, GreenSkateboard, PurpleSkateboard, ElementalBoard},
      {BiotechShoes, CombatShoes, CyberShoes, MechShoes, MilitaryShoes, ElementalShoes},
      {BiotechGlover, CombatGlover, CyberGlover, MechGlover, MilitaryGlover, ElementalGloves},
  }};
  // A type numbered 0 turns into a huge index, so at() throws for it as for one past the table.
  return kNames.at(static_cast<int>(type) - 1);
}

EItemType GetItemTypeFromName(EItemName name) {
  for (const EItemType type : kItemTypes) {
    if (std::ranges::count(ItemNamesOf(type), name) > 0) return type;
  }
  throw std::out_of_range("no such piece of gear");
}

int ConvertRarityToInt(EItemRarity rarity) {
  // Indexed by the rarity's number: 3 to 5 share grade 3, and 6 to 8 share grade 4. A number
  // outside the table is returned unchanged.
  constexpr std::array kGrades{0, 1, 2, 3, 3, 3, 4, 4, 4, 5};
  const auto number = static_cast<int>(rarity);
  return number >= 0 && number < std::ssize(kGrades) ? kGrades[number] : number;
}

EMaterialType ConvertToRecipe(EItemType type) {
  // Types outside the range fall back to the weapon recipe. The cast below relies on EMaterialType
  // numbering the recipes in the order of EItemType, one lower.
  if (type < EItemType::Weapon || type > EItemType::Glover) return EMaterialType::RecipeWeapon;
  return static_cast<EMaterialType>(static_cast<int>(type) - 1);
}

UpgradeCost GetCostToUpgrade(int levelToReach) {
  const int rising = (levelToReach - 1) * 1000;
  const std::pair<int, UpgradeCost> upTo[] = {
      {4, {rising, 1}}, {7, {rising, 2}},   {10, {rising, 3}},   {19, {rising, 4}},    {20, {rising, 5}},
      {30, {2000, 5}},  {40, {2500, 6}},    {50, {3000, 8}},     {60, {4000, 10}},     {70, {5000, 12}},
      {80, {6000, 14}}, {90, {75'000, 16}}, {100, {90'000, 18}}, {110, {110'000, 20}}, {120, {130'000, 20}}};
  // The first row that reaches the level wins, so the rows must stay sorted. Level 8 falls in the
  // row of 10 and costs 7000 gold and 3 recipes; level 21 falls in the row of 30, at a flat 2000
  // and 5.
  for (const auto& [level, cost] : upTo) {
    if (levelToReach <= level) return cost;
  }
  // For every level above 120.
  return {200'000, 50};
}

// --- Looks ---

static PictureRef PictureNamed(const std::string& name) {
  PictureRef picture;
  picture.Set(name);
  return picture;
}

static std::string NameOfGrade(EItemRarity rarity) {
  // Goes back from the grade to its first rarity, so that all rarities of a grade share one name.
  // A rarity without a grade throws in at().
  return NameOf(kMainRarities.at(ConvertRarityToInt(rarity)));
}

// Scans the rows of the config, so a new effect needs its own row there before its text is asked
// for.
std::string GetEffectDesc(EItemEffectType effect) {
  for (const ItemDescSO::Desc& row : engine::Config<ItemDescSO>("gear/ItemDescSO").descs) {
    if (row.eEffectName == effect) return engine::Texts::Get().Pattern(row.desc.Text());
  }
  throw std::out_of_range("the effect " + NameOf(effect) + " has no text");
}

Wording GetNameRecipe(EItemType type) { return Wording::Key(engine::Format("gear-recipe-{0}", type)); }
Wording GetNameRarity(EItemRarity rarity) {
  return Wording::Key(engine::Format("gear-rarity-{0}", NameOfGrade(rarity)));
}
engine::Color GetColorRarity(EItemRarity rarity) {
  return engine::Palette::Of("text." + engine::Lower(NameOfGrade(rarity)));
}

PictureRef GetIconItemType(EItemType type) { return PictureNamed("gear/type_" + NameOf(type)); }
PictureRef GetIconMaterials(EItemType recipe) { return PictureNamed("gear_recipes/" + NameOf(recipe)); }
PictureRef GetBackgroundItemRarity(EItemRarity rarity) {
  return PictureNamed("items/cell/rarity_" + NameOfGrade(rarity));
}
// Passes on the rarity itself, not its grade, unlike the background of an item.
PictureRef GetBackgroundRecipeRarity(EItemRarity rarity) { return rewards::GetBorderRarity(rarity); }

}  // namespace game::chapter
