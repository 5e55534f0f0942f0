// The items of the open account, as the server last told them. They are saved with the account, so they are
// there offline too. Every change here also brings the ships' loadouts up to date (loadout.h); to change an
// item for good, ask the server (equipment_requests.h).
//
//   for (Item* item : InventoryRuntimeManager::GetItemListSortedInInventory(SortBy::Rarity)) Show(*item);
#pragma once

#include "game/data/deeds.h"
#include "game/state/ships/equipment/item.h"

namespace game::ships {

enum class SortBy { Rarity, Type, Tier, Level };
ENUM_NAMES(SortBy, Rarity, Type, Tier, Level);

namespace InventoryRuntimeManager {

Item* GetItemByID(const std::string& id);                                 // nullptr if there is none
std::vector<ItemData> ItemsWithIds(const std::vector<std::string>& ids);  // those that are there
std::vector<Item*> GetAllItems();                                         // in the order in which they came
std::vector<std::string> AllIds();
std::vector<Item*> GetItemListSortedInInventory(SortBy sortBy);  // the best first; equal ones as they came
bool HaveItemCanEquiptByType(ItemType type);                     // one that no ship wears
bool CanCraft();  // three of one name and rarity, below Immortal

void AddItemToInventory(const ItemData& data);                 // an id that is there already is an error
void AddItemsToInventory(const std::vector<ItemData>& items);  // those that are there take the new data
void TakeListed(const std::vector<ItemData>& items);           // the same for a read, which announces nothing
void CountGain(const ItemData& item, deeds::ItemGained::Source source);           // as a deed
void Gain(const std::vector<ItemData>& items, deeds::ItemGained::Source source);  // adds and counts them
Item* ReplaceItem(const ItemData& data);               // nullptr, and nothing changes, for an unknown id
void SetAllItems(const std::vector<ItemData>& items);  // and drops all others
// With `sendReq` the server is told that a worn item is taken off.
void RemoveItemInInventory(const std::string& id, bool sendReq);
void RemoveItemsInInventory(const std::vector<std::string>& ids);
inline void Clear() { SetAllItems({}); }

// Those that have come since there were only `earlier`, and that nothing has announced, here or on another
// phone of the player. Their reply was lost, and an order tells by them that it was done.
std::vector<ItemData> UnannouncedSince(const std::vector<std::string>& earlier);

// For whoever has changed an item's data: rebuilds the loadouts, saves, and tells the screens.
void Changed();

}  // namespace InventoryRuntimeManager
}  // namespace game::ships
