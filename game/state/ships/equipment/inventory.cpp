/*
 * Holds the account's items in a map by id, loaded from the saved account data. Changes to the
 * store end in Changed, which rebuilds the loadouts, writes the items back to the account and then
 * raises the events. Items that come as new also have their ids noted in a text shared between the
 * player's phones, and UnannouncedSince leaves those out when it looks for items whose reply was
 * lost.
 */
#include "game/state/ships/equipment/inventory.h"

#include <map>
#include <set>

#include "engine/object/class_info.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/net/session/ask.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/kt_formulas.h"
#include "protocol/messages/equipment.h"

namespace game::ships::InventoryRuntimeManager {
namespace {

constexpr char kAnnounced[] = "announcedItems";  // a text, which all phones of the player read

// Broken JSON and a value out of range both give an empty result, so one bad item costs only
// itself and the rest still load.
std::optional<ItemData> ReadSavedItem(const Json& saved) {
  try {
    ItemData data = engine::ReadAs<ItemData>(saved);
    if (data.IsValid()) return data;
  } catch (const engine::JsonError&) {  // as bad as a value out of range
  }
  return {};
}

struct ItemStore {
  ItemStore() {
    for (const auto& [id, saved] : AccountData::Now().items) {
      if (const std::optional<ItemData> data = ReadSavedItem(saved)) {
        Put(*data);
      } else {
        engine::LogWarning("the saved item '" + id + "' is dropped: it can't be read");
      }
    }
  }
  void Put(const ItemData& data) {
    // A new id gets an empty entry here, which is filled below. A known one keeps its object and
    // only takes the data, so pointers to it stay good.
    std::unique_ptr<Item>& item = itemDicts[data.id];
    if (item) return item->Replace(data);
    item = std::make_unique<Item>(data);
  }

  engine::OrderedMap<std::string, std::unique_ptr<Item>> itemDicts;
};
engine::Scoped<ItemStore> itemStore(engine::Scope::Account);

// Higher keys come first.
std::array<int, 5> SortKeys(const ItemData& item, SortBy sortBy) {
  const int rarity = static_cast<int>(item.rarity), tier = static_cast<int>(item.tier);
  // The type is negated because higher keys come first: this way the lower type number leads.
  const int name = static_cast<int>(item.name), lowType = -static_cast<int>(item.type);
  switch (sortBy) {
    case SortBy::Rarity:
      return {rarity, tier, name, lowType, item.level};
    case SortBy::Type:
      return {lowType, rarity, tier, name, item.level};
    case SortBy::Tier:
      // The places left out are 0 for every item and so decide nothing.
      return {tier, rarity, item.level};
    case SortBy::Level:
      return {item.level, tier, rarity};
  }
  return {};
}

std::vector<std::string> Announced() { return engine::Words(DataManager::GetDataString(kAnnounced)); }

// Tells the player's other phones that no order of theirs has brought these.
void NoteAnnounced(const std::vector<ItemData>& items) {
  constexpr ptrdiff_t kMost = 100;  // the latest; an order that another phone has left open is seldom older
  const std::vector<std::string> before = Announced();
  std::vector<std::string> announced = before;
  for (const ItemData& item : items) {
    // New ids go to the end, which keeps the oldest in front for the cut below.
    if (std::ranges::count(announced, item.id) == 0) announced.push_back(item.id);
  }
  // Without this, each repeated fetch of known items would send the same text again.
  if (announced == before) return;
  // Cuts from the front: of 103 ids the first 3 go, and of 40 none, as the end of the cut is then
  // the beginning.
  announced.erase(announced.begin(), announced.end() - std::min(kMost, std::ssize(announced)));
  // The ids are joined by spaces and Announced splits them into words, so an id must not contain a
  // space.
  DataManager::SendSetDataStringAsync(kAnnounced, engine::Join(announced, " "));
}

}  // namespace

Item* GetItemByID(const std::string& id) {
  const std::unique_ptr<Item>* item = itemStore->itemDicts.Find(id);
  return item ? item->get() : nullptr;
}

std::vector<ItemData> ItemsWithIds(const std::vector<std::string>& ids) {
  std::vector<ItemData> items;
  for (const std::string& id : ids) {
    if (const Item* item = GetItemByID(id)) items.push_back(item->data);
  }
  return items;
}

std::vector<Item*> GetAllItems() {
  std::vector<Item*> items;
  for (const auto& [id, item] : itemStore->itemDicts) items.push_back(item.get());
  return items;
}

std::vector<std::string> AllIds() {
  std::vector<std::string> ids;
  for (const auto& [id, item] : itemStore->itemDicts) ids.push_back(id);
  return ids;
}

std::vector<Item*> GetItemListSortedInInventory(SortBy sortBy) {
  std::vector<Item*> items = GetAllItems();
  std::ranges::stable_sort(items, std::greater(),
                           [sortBy](const Item* item) { return SortKeys(item->data, sortBy); });
  return items;
}

bool HaveItemCanEquiptByType(ItemType type) {
  return std::ranges::any_of(GetAllItems(), [type](const Item* item) {
    return item->data.type == type && item->data.shipEquipt == kNoShip;
  });
}

bool CanCraft() {
  std::map<int, int> alike;
  return std::ranges::any_of(GetAllItems(), [&](const Item* item) {
    // Counts items by their point value and stops at the third with the same one. The rarity is
    // tested first, so an Immortal item is never counted.
    return item->data.rarity != ItemRarity::Immortal && ++alike[KtFormulas::GetItemPoint(item->data)] == 3;
  });
}

void AddItemToInventory(const ItemData& data) {
  // The check is needed because the list version would quietly overwrite the stored item.
  if (GetItemByID(data.id)) return engine::LogError("This item already in the inventory! " + data.id);
  AddItemsToInventory({data});
}

void AddItemsToInventory(const std::vector<ItemData>& items) {
  // Returns before Changed, so an empty list neither saves nor raises events.
  if (items.empty()) return engine::LogInfo("Can't add null item to inventory! The list is empty");
  NoteAnnounced(items);
  TakeListed(items);
}

void TakeListed(const std::vector<ItemData>& items) {
  for (const ItemData& data : items) itemStore->Put(data);
  Changed();
}

void CountGain(const ItemData& item, deeds::ItemGained::Source source) {
  deeds::Raise(deeds::ItemGained{static_cast<int>(item.type), static_cast<int>(item.rarity),
                                 static_cast<int>(item.tier), source});
}

void Gain(const std::vector<ItemData>& items, deeds::ItemGained::Source source) {
  AddItemsToInventory(items);
  // Counts every item passed in, even one that was stored before and only took new data.
  for (const ItemData& item : items) CountGain(item, source);
}

Item* ReplaceItem(const ItemData& data) {
  if (!GetItemByID(data.id)) return nullptr;
  TakeListed({data});
  return GetItemByID(data.id);
}

void SetAllItems(const std::vector<ItemData>& items) {
  // Items that stay remain the same objects, so a login behind an open screen does not empty its cells.
  auto before = std::exchange(itemStore->itemDicts, {});
  for (const ItemData& data : items) {
    // If the list names an id twice, its object has already moved the second time and the old
    // entry is null. Moving that again would destroy the object just kept.
    if (std::unique_ptr<Item>* kept = before.Find(data.id); kept && *kept)
      itemStore->itemDicts[data.id] = std::move(*kept);
    itemStore->Put(data);
  }
  // Destroys the dropped items before Changed, so that no listener finds a reference to one still
  // filled.
  before.Clear();
  Changed();
}

void RemoveItemInInventory(const std::string& id, bool sendReq) {
  const Item* item = GetItemByID(id);
  if (!item) return engine::LogError("This item not in the inventory! " + id);
  // Has to come before the removal, which destroys the item that is read here.
  if (sendReq && item->data.shipEquipt != kNoShip) Report(protocol::EquipItem{id, kNoShip.value});
  RemoveItemsInInventory({id});
}

void RemoveItemsInInventory(const std::vector<std::string>& ids) {
  for (const std::string& id : ids) {
    // An unknown id is logged and the others are still removed. Changed runs once for the whole
    // list.
    if (!itemStore->itemDicts.Remove(id)) engine::LogError("This item not in the inventory! " + id);
  }
  Changed();
}

std::vector<ItemData> UnannouncedSince(const std::vector<std::string>& earlier) {
  std::set<std::string> known(earlier.begin(), earlier.end());
  for (const std::string& id : Announced()) known.insert(id);
  std::vector<ItemData> items;
  for (const auto& [id, item] : itemStore->itemDicts) {
    if (!known.contains(id)) items.push_back(item->data);
  }
  return items;
}

void Changed() {
  // Rebuilding and saving come before any event, so a listener that reads loadouts or account data
  // sees the new state.
  const std::vector<ShipNumber> changedShips = ItemEquippedDataManager::Rebuild();
  AccountData& account = AccountData::Now();
  // The saved items are written anew from the store, which is how removed ones disappear from the
  // account.
  account.items.Clear();
  for (const auto& [id, item] : itemStore->itemDicts) account.items[id] = engine::ToJson(item->data);
  account.ItemsChanged();

  for (const ShipNumber ship : changedShips) EquipmentEvents().loadoutChanged.Raise(ship);
  EquipmentEvents().inventoryChanged.Raise();
}

}  // namespace game::ships::InventoryRuntimeManager
