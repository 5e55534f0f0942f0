/*
 * Turns the designers' tables of items, modifiers and upgrade costs into look-ups, pictures,
 * grades of rolls, prices and combat points. Definitions are found through maps that point into
 * the vectors of the tables, so a pointer from a look-up belongs to the table and not to the
 * caller. The pictures of a cell come from the layer maps of one MainItemAddressableAsset config.
 * The sums build on each other: a recycle reward contains the upgrade steps paid since level 1,
 * and the renewal price follows the number of modifiers that a rarity has.
 */
#include "game/state/ships/equipment/catalog.h"

#include <map>
#include <numeric>

#include "engine/object/game.h"
#include "engine/object/palette.h"
#include "engine/object/scoped.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/state/rewards/reward_templates.h"

namespace game::ships {
namespace {

struct ItemTable {
  std::vector<ItemSO> items;
};
struct ModifierTable {
  std::vector<ModifierSkillDetailSO> modifiers;
};
struct UpgradeCostTable {
  std::vector<UpgradeItemCost> costs;  // the first is from level 1 to 2
};

// The map keeps the address of each row, so the vector must outlive the map and must not grow or
// be moved afterwards.
template <class Key, class Row>
std::map<Key, const Row*> IndexBy(Key Row::*key, const std::vector<Row>& rows) {
  std::map<Key, const Row*> index;
  for (const Row& row : rows) {
    // For a repeated key emplace keeps the first row and returns false. Without the throw the
    // second row would be lost unnoticed.
    if (!index.emplace(row.*key, &row).second)
      throw std::logic_error(engine::Format("the equipment tables have {0} twice", row.*key));
  }
  return index;
}
struct CatalogIndex {
  std::map<ItemName, const ItemSO*> items = IndexBy(&ItemSO::itemName, EquipmentDataSOProvider::AllItems());
  std::map<int, const ModifierSkillDetailSO*> modifiers =
      IndexBy(&ModifierSkillDetailSO::modifierID, EquipmentDataSOProvider::AllModifiers());
};
engine::Scoped<CatalogIndex> catalogIndex(engine::Scope::App);

// `error` is a format whose {0} is the key. Callers must expect null and turn it into their own
// empty answer.
template <class Key, class Row>
const Row* LookUp(const std::map<Key, const Row*>& index, Key key, const char* error) {
  if (const auto found = index.find(key); found != index.end()) return found->second;
  engine::LogError(engine::Format(error, key));
  return nullptr;
}

// The pointer to member chooses which map of the config is searched, so one function serves
// backgrounds, frames, badges and type icons. An unlisted key is logged and gives an empty
// picture; it doesn't throw.
template <class Key>
engine::PictureRef CellLayer(engine::OrderedMap<Key, engine::PictureRef> MainItemAddressableAsset::*layer,
                             Key key, const char* error) {
  if (const engine::PictureRef* picture = (engine::Config<MainItemAddressableAsset>().*layer).Find(key))
    return *picture;
  engine::LogError(engine::Format(error, key));
  return {};
}

// Rarities are often cast from plain numbers, so a value outside the enum is possible. The test
// relies on Common being the lowest and Immortal the highest.
bool IsRarity(ItemRarity rarity) { return rarity >= ItemRarity::Common && rarity <= ItemRarity::Immortal; }

}  // namespace

DESCRIBE(ModifierSkillDetailSO, modifierID, itemModifierType, itemSkillType, skillType, decs, infoTierA,
         infoTierS, infoTierSS, infoTierSSS);
DESCRIBE(UpgradeItemCost, gold, recipe);
DESCRIBE(MainItemAddressableAsset, emptyItemGob, bgItemAssets, frameItemAssets, tierSprites, iconItemAssets);
DESCRIBE(ItemTable, items);
DESCRIBE(ModifierTable, modifiers);
DESCRIBE(UpgradeCostTable, costs);

// --- The layers of a cell ---

engine::PictureRef MainItemAddressableAsset::LoadSpriteAndResultAsync(ItemRarity rarity) const {
  return rewards::LoadPictureOf(rarity, bgItemAssets);
}
engine::PictureRef MainItemAddressableAsset::LoadSpriteAndResultAsync(ItemTier tier) const {
  return rewards::LoadPictureOf(tier, frameItemAssets);
}
engine::PictureRef MainItemAddressableAsset::LoadSpriteAndResultAsync(ItemType type) const {
  // An unlisted type is named in the log, but the load below is still tried.
  if (!iconItemAssets.Has(type)) engine::LogError("Error when load " + engine::NameOf(type) + " icon!");
  return rewards::LoadPictureOf(type, iconItemAssets);
}
const engine::SceneObject* MainItemAddressableAsset::LoadMainItemGob() const {
  const auto loaded = engine::LoadAsset<engine::Template>(emptyItemGob.Key(), engine::When::Now);
  return loaded ? &loaded->Root() : nullptr;
}

// --- One modifier ---

std::span<const ModifierSkillDetailSO::Range> ModifierSkillDetailSO::GetInfoByTier(ItemTier tier) const {
  // The order of this array must match the numbers of ItemTier. A negative tier becomes a huge
  // size_t, so the one comparison below covers both ends. The span views the modifier's own vector
  // and copies nothing.
  const std::array byTier{&infoTierA, &infoTierS, &infoTierSS, &infoTierSSS};
  const auto place = static_cast<size_t>(tier);
  return place < byTier.size() ? *byTier[place] : std::span<const Range>();
}

// Rolls each range on its own, in table order, so that the values fit the arguments of `decs`. An
// unknown tier gives no values.
std::vector<float> ModifierSkillDetailSO::RandomInfoByTier(ItemTier tier) const {
  std::vector<float> values;
  for (const auto& [worst, best] : GetInfoByTier(tier))
    values.push_back(engine::App().random.Range(worst, best));
  return values;
}

// Grades the sum of all values, not each one. With the ranges 10 to 20 and 2 to 4, worst is 12 and
// best 24; rolls of 15 and 3 make 18, a share of 0.5, which is Medium.
ModifierSkillDetailSO::ModifierValueType ModifierSkillDetailSO::GetModifierValueType(
    const std::vector<float>& vals, ItemTier tier) const {
  using enum ModifierValueType;
  constexpr float kNear = 0.05f;
  float worst = 0, best = 0;
  for (const Range& range : GetInfoByTier(tier)) worst += range[0], best += range[1];
  // An unknown tier or an empty list leaves both sums at 0 and ends here too. Going on would
  // divide by zero below.
  if (worst == best) {
    engine::LogError("Error when get modifier value type! Modifier " + std::to_string(modifierID) +
                     " has no range for " + engine::NameOf(tier));
    return Low;
  }
  const float sum = std::accumulate(vals.begin(), vals.end(), 0.f);
  if (std::abs(sum - worst) <= kNear) return Low;
  if (std::abs(sum - best) <= kNear) return Max;
  // This also holds where the best is the smaller number: from 8 down to 4, a roll of 5 gives -3 /
  // -4 = 0.75, which is High.
  const float share = (sum - worst) / (best - worst);
  return share <= 0.33f ? Low : share <= 0.66f ? Medium : High;
}

namespace EquipmentDataSOProvider {

// --- Definitions ---

const std::vector<ItemSO>& AllItems() { return engine::Config<ItemTable>("equipment/items").items; }
const std::vector<ModifierSkillDetailSO>& AllModifiers() {
  return engine::Config<ModifierTable>("equipment/modifiers").modifiers;
}

const ItemSO* GetItemSOByName(ItemName name) {
  return LookUp(catalogIndex->items, name, "Error when get {0} Item SO by Name!");
}
const ModifierSkillDetailSO* GetModifierSOByID(int id) {
  return LookUp(catalogIndex->modifiers, id, "Error when get modifier so data! There is no modifier {0}");
}

ModifierSkillSO GetModifierSkills(ItemType type) {
  ModifierSkillSO skills;
  skills.itemType = type;
  const std::array byRarity{&skills.rareSkills,   &skills.epicSkills,      &skills.mythicalSkills,
                            &skills.uniqueSkills, &skills.legendarySkills, &skills.immortalSkills};
  for (const ModifierSkillDetailSO& modifier : AllModifiers()) {
    if (modifier.itemModifierType != type) continue;
    // Rarity 1 goes to rareSkills and 6 to immortalSkills. For a modifier of any other rarity at()
    // throws, where [] would reach outside the array.
    byRarity.at(static_cast<int>(GetRarityByModifierID(modifier.modifierID)) - 1)
        ->push_back(modifier.itemSkillType);
  }
  return skills;
}

std::string GetItemNameStr(ItemName name) {
  const ItemSO* so =
      LookUp(catalogIndex->items, name, "Error when get item name string! There is no item {0}");
  return so ? so->GetItemNameStr() : "";
}

// --- Pictures and colors ---

engine::PictureRef GetIconItemByName(ItemName name) {
  const ItemSO* so = LookUp(catalogIndex->items, name, "Error when get item icon by name!{0}");
  return so ? so->GetIcon() : engine::PictureRef();
}

engine::PictureRef GetItemImg(RecipeType type, int itemIndex) {
  engine::LogInfo(engine::Format("item picture <color=red>{0} {1}</color>", type, itemIndex));
  int place = 0;
  for (const ItemSO& so : AllItems()) {
    // `place` moves on only when the type matches, so itemIndex counts within the type: 2 is its
    // third item in table order. RecipeType and ItemType are compared by number and must stay
    // numbered alike. A negative index matches nothing and ends in the throw.
    if (static_cast<int>(so.itemType) == static_cast<int>(type) && place++ == itemIndex) return so.icon;
  }
  throw std::out_of_range(engine::Format("recipeType {0} has no item {1}", type, itemIndex));
}

engine::PictureRef GetRaritySprite(ItemRarity rarity) {
  return CellLayer(&MainItemAddressableAsset::bgItemAssets, rarity, "Error when get item rarity sprite! {0}");
}
engine::PictureRef GetFrameSprite(ItemTier tier) {
  return CellLayer(&MainItemAddressableAsset::frameItemAssets, tier, "Error when load texture of {0}");
}
engine::PictureRef GetTierSprite(ItemTier tier) {
  return CellLayer(&MainItemAddressableAsset::tierSprites, tier, "Error when get tier sprite!");
}
engine::PictureRef GetItemIconTypeSprite(ItemType type) {
  return CellLayer(&MainItemAddressableAsset::iconItemAssets, type, "Error when get item type icon sprite!");
}

engine::Color GetColorByRarity(ItemRarity rarity) {
  // The palette key is made from the enumerator's name, such as "item.rare". Renaming a rarity
  // therefore needs the palette renamed with it.
  return IsRarity(rarity) ? engine::Palette::Of("item." + engine::Lower(engine::NameOf(rarity)))
                          : engine::Color();
}
engine::Color GetColorByTier(ItemTier tier) {
  constexpr const char* kNames[] = {"tier.a", "tier.s", "tier.ss", "tier.sss"};
  const auto place = static_cast<size_t>(tier);
  return place < std::size(kNames) ? engine::Palette::Of(kNames[place]) : engine::Color();
}

// --- Levels, costs and worth ---

int GetMaxLevelItem(ItemRarity rarity) { return protocol::MaxItemLevel(static_cast<int>(rarity)); }
int GetModifierNumberByRarity(ItemRarity rarity) { return IsRarity(rarity) ? static_cast<int>(rarity) : 0; }

UpgradeItemCost GetUpgradeItemCostByLevel(int itemLevelCurrent) {
  const std::vector<UpgradeItemCost>& costs =
      engine::Config<UpgradeCostTable>("equipment/upgrade_costs").costs;
  // Level 1 reads the first row. With 10 rows, level 11 is clamped to 10 and reads the last one.
  // The table needs at least one row, as clamp must not get an upper bound below 1.
  return costs[std::clamp(itemLevelCurrent, 1, static_cast<int>(costs.size())) - 1];
}

// Adds the steps below the present level: an item at level 3 has paid for 1 to 2 and 2 to 3, one
// at level 1 for nothing.
UpgradeItemCost GetResourceUpgradeEquipment(const ItemData& item) {
  UpgradeItemCost total;
  for (int level = 1; level < item.level; ++level) {
    const UpgradeItemCost cost = GetUpgradeItemCostByLevel(level);
    total.gold += cost.gold;
    total.recipe += cost.recipe;
  }
  return total;
}

RecycleReward GetRecycleReward(const ItemData& item) {
  const int r = static_cast<int>(item.rarity), tr = static_cast<int>(item.tier);
  // The base doubles with each rarity, so number 3 gives 8 recipes before the tier's bonus. The
  // test also keeps an unknown rarity from being used as a shift count.
  const int recipes = IsRarity(item.rarity) ? protocol::WithRecycleBonus(1 << r, tr) : 0;
  const UpgradeItemCost spent = GetResourceUpgradeEquipment(item);
  // Gold and recipes spent on levels come back in full, on top of the base.
  return {protocol::RecycledChaosCores(r, tr), recipes + spent.recipe, spent.gold};
}

// Five for each modifier: rarity number 4 costs 20. An unknown rarity costs 0.
int GetRenewalCost(ItemRarity rarity) { return 5 * GetModifierNumberByRarity(rarity); }

// A point of HP counts 10 and a point of anything else 5: 12 HP and 7 of another value make 120 +
// 35 = 155.
int GetTotalCPItem(const ItemSO& so, int level, ItemRarity rarity, ItemTier tier) {
  int points = 0;
  for (const ItemSO::Info& info : so.GetInfoByRarity(rarity))
    points +=
        ItemSO::GetBaseValueByData(info, level, tier).value * (info.baseValue == BaseValueItem::HP ? 10 : 5);
  return points;
}
int GetTotalCPItem(const Item& item) {
  return item.so ? GetTotalCPItem(*item.so, item.data.level, item.data.rarity, item.data.tier) : 0;
}
int GetTotalCPItem(const ItemData& item) { return 10 * GetTotalCPItem(Item(item)); }

// --- What a modifier's id tells ---

ItemType GetTypeByModifierID(int modID) { return kWornTypes[protocol::ModifierType(modID)]; }
ItemRarity GetRarityByModifierID(int modID) {
  return static_cast<ItemRarity>(protocol::ModifierRarity(modID));
}
// Only the last two digits count here: 1234 is read as 34.
ItemRarity GetRarityModifierByID(int id) { return GetRarityByModifierID(id % 100); }

// Each recipe is drawn on its own, so the amounts add up to `number`. A type that was never drawn
// is absent, not listed with 0.
std::vector<std::pair<RecipeType, int>> GetRecipeRandom(int number) {
  const std::vector<RecipeType> types = engine::AllValues<RecipeType>();
  std::map<RecipeType, int> counts;
  for (int i = 0; i < number; ++i) ++counts[engine::App().random.Pick(types)];
  return {counts.begin(), counts.end()};
}

}  // namespace EquipmentDataSOProvider
}  // namespace game::ships
