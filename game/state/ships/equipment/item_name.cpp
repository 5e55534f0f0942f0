/*
 * Converts between the server's numbers for an item and ItemName, whose values follow a fixed
 * layout: a block of 30 for each type, with the place inside it set by sub type and rarity. Names
 * are computed, not looked up, so the order of ItemName must not change.
 */
#include "game/state/ships/equipment/item_name.h"

#include "protocol/item_rules.h"

namespace game::ships {
namespace {

constexpr int kNamesOfType = 30, kSecondFamilyPlace = 13, kSetPlace = 20;

bool IsWornType(int t) { return t >= 0 && t < protocol::kItemTypes; }
ItemName NameAt(int t, int place) {
  return IsWornType(t) ? static_cast<ItemName>(t * kNamesOfType + place) : ItemName::Null;
}

}  // namespace

// Rarities 3 and 4 share a name, and so do all those without a step of their own, at offset 0.
int GetOffsetByRarity(int r) { return r == 3 || r == 4 ? 1 : r == 5 ? 2 : r == 6 ? 3 : 0; }
int CalculateSubType(int sT, int r) { return sT + 3 * GetOffsetByRarity(r); }

ItemType ConvertToItemType(int t) { return IsWornType(t) ? kWornTypes[t] : ItemType::Weapon; }

ItemName GetItemNameNEW(ItemType type, int r) {
  return NameAt(static_cast<int>(type) - 1, kSecondFamilyPlace + GetOffsetByRarity(r));
}

ItemName ConvertToItemName(int sT, int r, int t) {
  // Sets have one name per type whatever the rarity, and are handled before the range check on sub
  // types.
  if (sT == protocol::kSetSubType) return NameAt(t, kSetPlace);
  if (sT < 0 || sT > protocol::kSecondFamilySubType || !IsWornType(t)) return ItemName::Null;
  if (sT == protocol::kSecondFamilySubType) return GetItemNameNEW(kWornTypes[t], r);
  // Type 1, sub type 2 and rarity 5 give place 1 + 2 + 3 * 2 = 9, and so the name 30 + 9 = 39.
  return NameAt(t, 1 + CalculateSubType(sT, r));
}

EquipmentSetName InsideEquipmentSet(ItemName name) {
  const int value = static_cast<int>(name);
  const bool inSet = value % kNamesOfType == kSetPlace && IsWornType(value / kNamesOfType);
  return inSet ? EquipmentSetName::WinterWyvern : EquipmentSetName::None;
}

EquipmentWeaponType GetWeaponType(ItemName name) {
  using enum ItemName;
  // Has to come before the range test below, which calls every name outside the guns a Cannon.
  if (name == WinterWyvernRocket) return EquipmentWeaponType::Rocket;
  if (name >= BlastBomb && name <= ChampionBomb) return EquipmentWeaponType::Bomb;
  if (name < ThunderCannon || name > ChampionGun) return EquipmentWeaponType::Cannon;
  // The three kinds take turns in the numbering, so the remainder is the kind.
  return static_cast<EquipmentWeaponType>((static_cast<int>(name) - 1) % 3);
}

}  // namespace game::ships
