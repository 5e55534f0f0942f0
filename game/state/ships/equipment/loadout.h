// What each ship wears, and the stats and skills that this gives it. An item's `shipEquipt` is the only
// record of who wears it; the loadouts follow from the inventory and are rebuilt whenever that changes.
//
//   ItemEquippedDataManager::EquipItem(*item, shown.Number());
//   chance += ItemEquippedDataManager::GetSkillValue(ItemSkill::IncreaseCritRate) / 100;
#pragma once

#include <map>

#include "engine/event/event.h"
#include "game/state/ships/equipment/item.h"
#include "game/state/ships/equipment/item_skill.h"

namespace game::ships {

struct BaseInfoCaching {
  float dmg = 0, hp = 0, armor = 0;
  friend bool operator==(BaseInfoCaching, BaseInfoCaching) = default;
};

using WornItems = std::map<ItemType, engine::Ref<Item>>;

// The loadout of one ship.
struct ItemEquippedOnShipList {
  WornItems itemEquippedDict;
  SkillPassiveInfoProvider passiveInfoProvider;
  SkillActiveByRequireDict skillActiveByRequire;
  SkillActiveByTimeDict skillActiveByTime;
  SkillActiveBySetItem skillActiveBySet;
  BaseInfoCaching totals;  // the items' base stats, and the modifiers that add to them

  Item* Worn(ItemType type) const;  // nullptr for an empty slot
  bool HaveSkill(ItemSkill skill) const;
  SkillActiveBySetItem::Counts GetEquipmentSetDatas() const;
  // Works out the skills. An item's first modifier always counts, each further one ten levels later.
  void RefreshSkills();
};

// What another player's ships wear.
using OtherLoadouts = std::map<ShipNumber, std::map<ItemType, ItemData>>;

namespace ItemEquippedDataManager {

const ItemEquippedOnShipList& GetItemEquippedDataByShip(ShipNumber ship);  // an empty one for no ship
inline BaseInfoCaching GetAllItemBaseStaticValueOnAShip(ShipNumber ship) {
  return GetItemEquippedDataByShip(ship).totals;
}

// --- Changes ---
// They count at once, and the server is told. They are refused offline, and for an item that an open order is
// about.
bool EquipItem(Item& item, ShipNumber ship);  // in place of what was in its slot; another ship loses it
bool UnEquipItem(ShipNumber ship, ItemType type);
bool SwapEquipment(ShipNumber fromShip, ShipNumber toShip);
// For an item that bears its ship's number already: it takes its slot there, and the server is not told.
void AddItemToShip(Item& item);
void AddItemToShip(const std::string& id);
// For a read of the items: as long as the server may not have heard of them, the player's choices hold, and
// it is told again.
void KeepWorn(std::vector<ItemData>& read);

// --- The ship in use: the one that flies, or outside a battle the one that is chosen ---
ShipNumber ShipCurrent();
// Makes this the ship in use for as long as the player's object exists.
void SetShipInBattle(engine::Referable* player, ShipNumber ship);
inline const ItemEquippedOnShipList& Current() { return GetItemEquippedDataByShip(ShipCurrent()); }
inline const WornItems& GetItemEquippedOnShipCurrent() { return Current().itemEquippedDict; }
inline BaseInfoCaching GetBaseStaticInfoShipCurrentRuntime() { return Current().totals; }
float GetTotalDamageIncreaseRuntime();  // with what skills have gained

// 0 without the skill.
float GetSkillValue(ItemSkill skill, int valueIndex = 0, ShipNumber ship = ShipCurrent());
inline bool HaveSkill(ItemSkill skill) { return Current().HaveSkill(skill); }
inline bool HaveSkillBySet(SkillSetEquipmentName skill) {
  return Current().skillActiveBySet.HaveSkill(skill);
}
inline int EquipmentSetNumber(EquipmentSetName set) { return Current().skillActiveBySet.GetSetNumber(set); }
SkillActiveByRequireDict* GetSkillActiveByRequire();  // nullptr if no ship is in use
void EndBattleGains();  // forgets the kills counted and the damage and armor gained, of every ship

// A battle's event calls for a conditional skill. If the ship in use has it, OnSkillRaised tells those who
// carry it out.
void RaiseSkill(ItemSkill skill);
engine::Event<const SkillDataRuntimeCommon&>& OnSkillRaised();

// --- Other players, for their profiles ---
void AddItemEquippedDatasOtherUser(const std::string& userId, OtherLoadouts data);
const OtherLoadouts* GetItemEquippedOnOtherUser(const std::string& userId);  // nullptr until it was fetched

// For the inventory. Returns the ships whose items or stats have changed.
std::vector<ShipNumber> Rebuild();

}  // namespace ItemEquippedDataManager
}  // namespace game::ships
