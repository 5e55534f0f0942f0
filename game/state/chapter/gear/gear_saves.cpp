/*
 * Changes the owned gear and materials and writes them out each time. A piece is found by its
 * type, which picks the list, and then by its id within that list. Gaining, wearing and taking off
 * a piece follow one order: the data changes, EquipmentManager's event is raised, and the save
 * comes last, so listeners already read the new state.
 */
#include "game/state/chapter/gear/gear_saves.h"

#include "game/core/util/q_texts.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/gear/equipment_manager.h"

namespace game::chapter {

DESCRIBE(ItemOwner, id, eItemName, eItemRarity, level);
DESCRIBE(EquipmentData, equipmentSlots, weapons, suits, boards, powercores, shoes, glovers);
DESCRIBE(MaterialData, dictMaterial);

void EquipmentData::Default() {
  weapons = {{"hitechdefault", EItemName::HitechGun}};
  boards = {{"boarddefault", EItemName::BlueSkateboard}};
  // The slots copy their ids from the lists, which must therefore be filled first.
  equipmentSlots = {{EItemType::Weapon, weapons[0].id}, {EItemType::Skateboard, boards[0].id}};
}

std::vector<ItemOwner>* EquipmentData::GetItemOwners(EItemType type) {
  // Must keep the order of EItemType, whose first kind of gear has number 1.
  const std::array lists{&weapons, &powercores, &suits, &boards, &shoes, &glovers};
  // A type numbered 0 wraps round to the largest size_t and fails the bound check, like one past
  // the last list.
  const size_t index = static_cast<size_t>(type) - 1;
  return index < lists.size() ? lists[index] : nullptr;
}

ItemOwner* EquipmentData::GetItemOwned(EItemType type, const std::string& id) {
  std::vector<ItemOwner>* owned = GetItemOwners(type);
  if (!owned) return nullptr;
  const auto found = std::ranges::find(*owned, id, &ItemOwner::id);
  return found == owned->end() ? nullptr : &*found;
}

// Ids are unique only within the list of one type, which is why lookups take the type as well. The
// piece starts at level 1, the default of ItemOwner.
void EquipmentData::AddItemToBag(EItemType type, EItemRarity rarity, EItemName name) {
  constexpr int kIdLength = 15;
  // A game that starts with the same seed draws the same ids again.
  std::string id = QString::GenerateRandomString(kIdLength);
  while (isItemOwned(type, id)) id = QString::GenerateRandomString(kIdLength);

  if (std::vector<ItemOwner>* owned = GetItemOwners(type)) owned->push_back({id, name, rarity});
  EquipmentManager::Instance()->evtChangeItemOwned.Raise(type);
  Save();
}

void EquipmentData::EquipedItem(EItemType type, const std::string& id) {
  if (!isItemOwned(type, id)) return;
  // Replaces what was worn before; that piece stays in its list.
  equipmentSlots[type] = id;
  EquipmentManager::Instance()->evtChangeEquipment.Raise(type, id);
  Save();
}

void EquipmentData::UnEquipedItem(EItemType type, const std::string& id) {
  if (!isItemOwned(type, id)) return;
  equipmentSlots.Remove(type);
  EquipmentManager::Instance()->evtChangeEquipment.Raise(type, id);
  Save();
}

void EquipmentData::Save() const { QFile::SaveLocal(*this); }

void MaterialData::Change(EMaterialType material, int by) {
  // A material without an entry starts from 0. Spending passes a negative number.
  dictMaterial[material] += by;
  QFile::SaveLocal(*this);
}

engine::OrderedMap<EItemType, int> MaterialData::GetDictRecipe() const {
  using enum EItemType;
  engine::OrderedMap<EItemType, int> counts;
  // Each type gets an entry, even at zero, unlike in GetRecipeRandom.
  for (const EItemType type : {Weapon, Glover, PowerCore, Shoe, Skateboard, Armor})
    counts[type] = Get(ConvertToRecipe(type));
  return counts;
}

engine::OrderedMap<EItemRarity, int> MaterialData::GetDictKey() const {
  return {{EItemRarity::Rare, Get(EMaterialType::RareKey)},
          {EItemRarity::Mythical, Get(EMaterialType::MythKey)}};
}

}  // namespace game::chapter
