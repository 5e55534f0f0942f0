// The gear and the materials that the player owns. Both belong to the device and save themselves at every
// change. EquipmentManager holds the live ones.
#pragma once

#include "engine/value/ordered_map.h"
#include "game/state/chapter/gear/gear_catalog.h"

namespace game::chapter {

// One owned piece. Its type follows from the list that holds it.
struct ItemOwner {
  std::string id;
  EItemName eItemName = EItemName::PlasmaBeamer;
  EItemRarity eItemRarity = EItemRarity::Common;
  int level = 1;

  void UpgradeLeve() { ++level; }
  int MaxLevel() const { return GetItemDataBasic(eItemName).Row(eItemRarity).iMaxUpgrade; }
  int Value() const { return GetItemDataBasic(eItemName).Value(eItemRarity, level); }  // attack or health
};

// Pointers to pieces are valid until the next one is gained. For an unknown type there are none.
struct EquipmentData {
  engine::OrderedMap<EItemType, std::string> equipmentSlots;  // the id that is worn; no entry: empty
  std::vector<ItemOwner> weapons, suits, boards, powercores, shoes, glovers;  // in the order gained

  void Default();  // a gun and a board, both worn

  std::vector<ItemOwner>* GetItemOwners(EItemType type);
  ItemOwner* GetItemOwned(EItemType type, const std::string& id);
  bool isItemOwned(EItemType type, const std::string& id) { return GetItemOwned(type, id) != nullptr; }
  bool isItemOwnByType(EItemType type) { return GetItemOwners(type) && !GetItemOwners(type)->empty(); }

  bool isSlotEquiped(EItemType slot) const { return equipmentSlots.Has(slot); }
  std::string GetItemEquipedID(EItemType slot) const {
    return isSlotEquiped(slot) ? *equipmentSlots.Find(slot) : "";
  }
  ItemOwner* GetItemOwnedEquipedBySlot(EItemType slot) { return GetItemOwned(slot, GetItemEquipedID(slot)); }
  // A part of the id will do.
  bool isItemUsed(EItemType type, const std::string& id) const {
    return isSlotEquiped(type) && GetItemEquipedID(type).find(id) != std::string::npos;
  }

  void AddItemToBag(EItemType type, EItemRarity rarity, EItemName name);
  // Both ignore an id that is not owned.
  void EquipedItem(EItemType type, const std::string& id);
  void UnEquipedItem(EItemType type, const std::string& id);  // empties the slot, whatever is in it
  void Save() const;
};

// Counts are not bounded: who spends asks first.
struct MaterialData {
  engine::OrderedMap<EMaterialType, int> dictMaterial{
      {EMaterialType::RecipeArmor, 0},      {EMaterialType::RecipeGlover, 0},
      {EMaterialType::RecipePowerCore, 0},  {EMaterialType::RecipeShoe, 0},
      {EMaterialType::RecipeSkateboard, 0}, {EMaterialType::RecipeWeapon, 0},
      {EMaterialType::RareKey, 0},          {EMaterialType::MythKey, 0}};

  void Default() {}

  int Get(EMaterialType material) const {
    return dictMaterial.Has(material) ? *dictMaterial.Find(material) : 0;
  }
  void Change(EMaterialType material, int by);

  engine::OrderedMap<EItemType, int> GetDictRecipe() const;
  engine::OrderedMap<EItemRarity, int> GetDictKey() const;
};

}  // namespace game::chapter
