/*
 * Keeps the sums of the worn gear in step with the saved data and charges for upgrades. Created
 * loads both saves and has CalculatorProperties run on slot changes and talent upgrades;
 * UpgradeLevel calls it directly for a worn piece. A recalculation starts from zero and ends by
 * raising evtUpdateEquipedProperties. Buying checks CanUpgrade, pays gold and recipes, and leaves
 * the new level to UpgradeLevel.
 */
#include "game/state/chapter/gear/equipment_manager.h"

#include "engine/value/format.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/chapter_config.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/talents/talent_manager.h"

namespace game::chapter {
namespace {

// Drops the fraction: 105 with 10 percent is 115.5 and becomes 115.
int WithPercent(float value, int percent) { return static_cast<int>(value + value * percent / 100); }

// Instance() is called inside the lambda, so building the route at startup does not touch the
// manager; that waits for the first gift.
const rewards::GiftRoute recipeGifts(rewards::MaterialType::Recipe, [](const rewards::GiftData& gift) {
  EquipmentManager::Instance()->ChangeRecipe(gift.recipeType, gift.materialNum);
});
const rewards::GiftRoute keyGifts(rewards::MaterialType::ChestKey, [](const rewards::GiftData& gift) {
  EquipmentManager::Instance()->ChangeKey(ConvertChestRarityToEItemRarity(gift.chestRarity),
                                          gift.materialNum);
});

}  // namespace

// The gear's percentage also raises the character's own value: gear 40, character 60 and 10
// percent make 110, not 104.
int PropertiesEquipment::GetTotalDamage() const {
  return WithPercent(damage + ChapterCharacter::GetDamageStats(), percentDamageIncrease);
}
int PropertiesEquipment::GetTotalHP() const {
  return WithPercent(hp + ChapterCharacter::GetHealthStats(), percentHPIncrease);
}

// Talents join before the percentage: 40 + 60 + 20 with 10 percent make 132.
int PropertiesEquipment::GetTotalDamageForUIOnly() const {
  const int talents = TalentManager::Instance()->GetTalentValue(TalentType::PowerUp);
  return WithPercent(damage + ChapterCharacter::GetDamageStats() + talents, percentDamageIncrease);
}
int PropertiesEquipment::GetTotalHPForUIOnly() const {
  const int talents = TalentManager::Instance()->GetTalentValue(TalentType::FullEnergy);
  return WithPercent(hp + ChapterCharacter::GetHealthStats() + talents, percentHPIncrease);
}

void EquipmentManager::Created() {
  TSingleton::Created();
  equipmentData = QFile::LoadDataLocal<EquipmentData>();
  materialData = QFile::LoadDataLocal<MaterialData>();
  evtChangeEquipment.Add(this, [this](EItemType, const std::string&) { CalculatorProperties(); });
  TalentManager::Instance()->talentUpgradedEvent.Add(this,
                                                     [this](TalentType, int) { CalculatorProperties(); });
  // Needed once by hand, after the saves are loaded: gear that was already worn raises no event.
  CalculatorProperties();
}

void EquipmentManager::CalculatorProperties() {
  // The sums are the member itself, just reset, so the additions below write straight into it and
  // repeated calls don't pile up.
  PropertiesEquipment& sums = propertiesEquipment = {};
  for (const EItemType slot : kItemTypes) {
    const ItemOwner* worn = GetItemEquipedSlot(slot);
    if (!worn) continue;
    // Value and percentage both land on the side that GivesDamage picks. Percentages are added up
    // here and applied once in the totals: 10 and 15 make 25, not 26.5.
    const ItemDataBasicSO& config = GetItemDataBasic(worn->eItemName);
    (config.GivesDamage() ? sums.damage : sums.hp) += worn->Value();
    (config.GivesDamage() ? sums.percentDamageIncrease : sums.percentHPIncrease) +=
        config.GetIncreasePercen(ConvertRarityToInt(worn->eItemRarity));
  }
  evtUpdateEquipedProperties.Raise(sums);
}

engine::TemplateRef EquipmentManager::GetSkateBoardModel(EItemName board) {
  return engine::TemplateRef(engine::Format("survivor/board#{0}", board));
}

void EquipmentManager::AddItemsToBag(std::span<const Item> items) {
  // Held for the whole loop, since AddItemToBag saves for each piece.
  const engine::Files::Together set;
  for (const Item& item : items) AddItemToBag(item);
}

int EquipmentManager::GetItemLevel(EItemType type, const std::string& id) {
  const ItemOwner* item = equipmentData.GetItemOwned(type, id);
  return item ? item->level : 0;
}

void EquipmentManager::ChangeKey(EMaterialType key, int by) {
  materialData.Change(key, by);
  // Raised after the change, so that a listener that asks GetKeyOwnCount gets the new number.
  evtChangeKey.Raise();
}

bool EquipmentManager::CanUpgrade(EItemType type, const std::string& id) {
  const ItemOwner* item = equipmentData.GetItemOwned(type, id);
  // The cap is tested here because GetCostToUpgrade names a price for any level, even one beyond
  // it.
  if (!item || item->level >= item->MaxLevel()) return false;
  const UpgradeCost cost = GetCostToUpgrade(item->level + 1);
  return ChapterCurrency::isEnough(CurrencyType::Gold, cost.gold) && isEnoughRecipe(type, cost.recipes);
}

bool EquipmentManager::BuyUpgrade(EItemType type, const std::string& id) {
  if (!CanUpgrade(type, id)) return false;
  // The price belongs to the level to reach, so it is read before UpgradeLevel raises it. Going
  // from 4 to 5 costs 4000 gold and 2 recipes.
  const UpgradeCost cost = GetCostToUpgrade(GetItemLevel(type, id) + 1);
  const engine::Files::Together set;
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::EnhanceItem, 1);
  ChapterCurrency::Change(CurrencyType::Gold, -cost.gold);
  ChangeRecipe(type, -cost.recipes);
  UpgradeLevel(type, id);
  return true;
}

void EquipmentManager::UpgradeLevel(EItemType type, const std::string& id) {
  ItemOwner* item = equipmentData.GetItemOwned(type, id);
  if (!item) return;
  item->UpgradeLeve();
  equipmentData.Save();
  evtUpgradeItem.Raise(type, id);
  // A piece that only lies in the bag has no part in the sums, so they stay as they are.
  if (!equipmentData.isItemUsed(type, id)) return;
  evtUpgradeItemUsed.Raise(type, id);
  CalculatorProperties();
}

DESCRIBE(GearChoice, eItemType, itemID);
DESCRIBE(EquipmentManager);

}  // namespace game::chapter
