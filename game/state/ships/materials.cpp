/*
 * Keeps the open account's material counts in memory with a copy in a JSON file, and looks up how
 * currencies and materials are shown. Reads come from memory; ChangeMaterial is the way to alter a
 * count, as it writes the whole table to the file each time. The looks come from the config and
 * share nothing with the counts.
 */
#include "game/state/ships/materials.h"

#include "engine/asset/config.h"
#include "game/data/files/account_file.h"

namespace game::ships {

DESCRIBE(BrinCAMManager, currencies, chestKeys, recipes, others);

namespace {

const std::string kMaterialDataPath = "BrinMaterialData";
constexpr int64_t kMostMaterial = 10'000'000;

// Making one reads the file: the member is filled before the constructor's body runs, which then
// lifts negative counts to 0.
struct MaterialCounts {
  using Counts = engine::OrderedMap<rewards::OtherMaterial, int>;

  MaterialCounts() {
    for (auto& [material, count] : counts) count = std::max(count, 0);
  }
  Counts counts = BrinJsonUtil::ReadAs<Counts>(kMaterialDataPath);
};
engine::Scoped<MaterialCounts> materialCounts(engine::Scope::Account);

void WriteCounts() {
  BrinJsonUtil::CreateFile(kMaterialDataPath, engine::ToJson(materialCounts->counts).Write());
}

// The key's type must fit the table, so a chest rarity can't be looked up among the recipes.
template <class Key>
const BrinCAMManager::Info& InfoIn(engine::OrderedMap<Key, BrinCAMManager::Info> BrinCAMManager::*table,
                                   Key key) {
  if (const BrinCAMManager::Info* info = (engine::Config<BrinCAMManager>().*table).Find(key)) return *info;
  throw std::out_of_range("nothing tells what " + engine::NameOf(key) + " looks like");
}

}  // namespace

namespace BrinMaterialData {

void GetData() {
  // This comes before the new read, so that the read finds a file. Without one, the counts in
  // memory are written and read back.
  if (!BrinJsonUtil::CheckFileExist(kMaterialDataPath)) WriteCounts();
  *materialCounts = {};
}

const engine::OrderedMap<OtherMaterial, int>& DictMaterialData() { return materialCounts->counts; }

int GetMaterial(OtherMaterial material) {
  const int* count = DictMaterialData().Find(material);
  return count ? *count : 0;
}

bool CheckEnoughMaterial(OtherMaterial material, int consume) {
  // Has is asked separately because GetMaterial gives 0 for a missing entry, which would pass when
  // `consume` is 0.
  return DictMaterialData().Has(material) && GetMaterial(material) >= consume;
}

void ChangeMaterial(OtherMaterial material, int num) {
  // The sum is made in 64 bits, so it can't overflow before it is clamped: 5 - 8 ends at 0, and
  // 9,999,990 + 20 at 10,000,000. A loss of something without an entry makes none, so
  // CheckEnoughMaterial still refuses it.
  if (int* count = materialCounts->counts.Find(material)) {
    *count = static_cast<int>(std::clamp<int64_t>(int64_t{*count} + num, 0, kMostMaterial));
  } else if (num > 0) {
    materialCounts->counts[material] = num;
  }
  WriteCounts();
}

}  // namespace BrinMaterialData

const BrinCAMManager::Info& BrinCAMManager::GetCurrencyInfo(rewards::CurrencyType currency) {
  return InfoIn(&BrinCAMManager::currencies, currency);
}
const BrinCAMManager::Info& BrinCAMManager::GetChestKeyInfo(rewards::ChestRarity key) {
  return InfoIn(&BrinCAMManager::chestKeys, key);
}
const BrinCAMManager::Info& BrinCAMManager::GetRecipeInfo(rewards::EItemType type) {
  return InfoIn(&BrinCAMManager::recipes, type);
}
const BrinCAMManager::Info& BrinCAMManager::GetOtherMaterialInfo(rewards::OtherMaterial material) {
  return InfoIn(&BrinCAMManager::others, material);
}

const BrinCAMManager::Info* BrinCAMManager::GetItemInfo(const rewards::GiftData& gift) {
  // The gift's type is settled first, as materialType is looked at only for gifts that are neither
  // gear nor currency.
  if (gift.giftType == rewards::GiftType::Equipment) return nullptr;
  if (gift.giftType == rewards::GiftType::Currency) return &GetCurrencyInfo(gift.currencyType);
  switch (gift.materialType) {
    case rewards::MaterialType::ChestKey:
      return &GetChestKeyInfo(gift.chestRarity);
    case rewards::MaterialType::Recipe:
      return &GetRecipeInfo(gift.recipeType);
    case rewards::MaterialType::Other:
      return &GetOtherMaterialInfo(gift.typeOtherMaterial);
  }
  // Reached only by a value outside the three cases. A new kind of material needs a case here.
  throw std::out_of_range("materialType");
}

}  // namespace game::ships
