// The chapter mode's gear: what is owned and worn, what that comes to, and its upgrades. It is loaded with
// the first use.
//
//   EquipmentManager& gear = *EquipmentManager::Instance();
//   gear.AddItemToBag(RandomItemWithRarity(EItemRarity::Epic));
//   gear.equipmentData.EquipedItem(type, id);
//   const float damage = gear.GetDamageEquiped();
#pragma once

#include "game/core/singletons.h"
#include "game/state/chapter/gear/gear_draws.h"
#include "game/state/chapter/gear/gear_saves.h"

namespace game::chapter {

// The sums of the worn gear. The totals add the character's own values.
struct PropertiesEquipment {
  float damage = 0, hp = 0;
  int defend = 0;  // these three stay 0: no gear gives them
  float addDamagePercent = 0;
  int addHP = 0;
  int percentDamageIncrease = 0, percentHPIncrease = 0;

  int GetTotalDamage() const;
  int GetTotalHP() const;
  // Includes the talents, which a run applies by itself.
  int GetTotalDamageForUIOnly() const;
  int GetTotalHPForUIOnly() const;
};

// One owned piece, for the dialog "ShowChapterItemDetail".
struct GearChoice {
  EItemType eItemType = EItemType::Weapon;
  std::string itemID;
};

class EquipmentManager : public TSingleton<EquipmentManager> {
 public:
  using ItemEvent = engine::Event<EItemType, const std::string&>;  // with the piece's id

  ItemEvent evtUpgradeItem, evtUpgradeItemUsed;   // any piece gained a level; a worn one did
  ItemEvent evtChangeEquipment;                   // a slot was filled or emptied
  engine::Event<EItemType, int> evtChangeRecipe;  // is never raised: screens read the counts anew
  engine::Event<> evtChangeKey;
  engine::Event<EItemType> evtChangeItemOwned;  // a piece was gained
  engine::Event<const PropertiesEquipment&> evtUpdateEquipedProperties;

  EquipmentData equipmentData;
  MaterialData materialData;
  PropertiesEquipment propertiesEquipment;

  // --- What is worn ---
  // Of the character with all that it wears, without talents.
  float GetDamageEquiped() const { return propertiesEquipment.GetTotalDamage(); }
  float GetHPEquiped() const { return propertiesEquipment.GetTotalHP(); }
  // None for an empty slot.
  const ItemOwner* GetItemEquipedSlot(EItemType slot) {
    return equipmentData.GetItemOwnedEquipedBySlot(slot);
  }
  bool CanFillSlot(EItemType slot) {
    return !equipmentData.isSlotEquiped(slot) && equipmentData.isItemOwnByType(slot);
  }
  // What the character stands on when it wears this board.
  static engine::TemplateRef GetSkateBoardModel(EItemName board);
  static int ConvertRarityToInt(EItemRarity rarity) { return chapter::ConvertRarityToInt(rarity); }
  void CalculatorProperties();

  // --- The bag ---
  void AddItemToBag(const Item& item) {
    equipmentData.AddItemToBag(item.eItemType, item.eItemRarity, item.eItemName);
  }
  void AddItemsToBag(std::span<const Item> items);
  int GetItemLevel(EItemType type, const std::string& id);  // 0 if it is not owned

  int GetRecipeOwnCount(EItemType type) const { return materialData.Get(ConvertToRecipe(type)); }
  bool isEnoughRecipe(EItemType type, int count) const { return GetRecipeOwnCount(type) >= count; }
  void ChangeRecipe(EItemType type, int by) { materialData.Change(ConvertToRecipe(type), by); }
  int GetKeyOwnCount(EMaterialType key) const { return materialData.Get(key); }
  bool isEnoughKey(EMaterialType key, int count) const { return GetKeyOwnCount(key) >= count; }
  void ChangeKey(EMaterialType key, int by);
  void ChangeKey(EItemRarity rarity, int by) { ChangeKey(ConvertToKey(rarity), by); }

  // --- Upgrades ---
  bool CanUpgrade(EItemType type, const std::string& id);    // it is below its cap, and the price can be paid
  bool BuyUpgrade(EItemType type, const std::string& id);    // false, and nothing changes, if it can't
  void UpgradeLevel(EItemType type, const std::string& id);  // for free

  void Created() override;
};

}  // namespace game::chapter
