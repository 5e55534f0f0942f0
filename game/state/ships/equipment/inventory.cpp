#include "game/state/ships/equipment/inventory.h"

#include <map>

#include "engine/object/class_info.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/account_record.h"
#include "game/data/account/data_manager.h"
#include "game/net/session/ask.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/kt_formulas.h"

namespace game::ships::InventoryRuntimeManager {
namespace {

const AccountRecord<std::vector<std::string>> foundItems("foundItems");
constexpr char kAnnounced[] = "announcedItems";  // a text, which all phones of the player read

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
  const int name = static_cast<int>(item.name), lowType = -static_cast<int>(item.type);
  switch (sortBy) {
    case SortBy::Rarity:
      return {rarity, tier, name, lowType, item.level};
    case SortBy::Type:
      return {lowType, rarity, tier, name, item.level};
    case SortBy::Tier:
      return {tier, rarity, item.level};
    case SortBy::Level:
      return {item.level, tier, rarity};
  }
  return {};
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
  return std::ranges::any_of(
      GetAllItems(), [&](const Item* item) { return ++alike[KtFormulas::GetItemPoint(item->data)] == 3; });
}

void AddItemToInventory(const ItemData& data) {
  if (GetItemByID(data.id)) return engine::LogError("This item already in the inventory! " + data.id);
  AddItemsToInventory({data});
}

void AddItemsToInventory(const std::vector<ItemData>& items) {
  if (items.empty()) return engine::LogInfo("Can't add null item to inventory! The list is empty");
  std::vector<std::string> added;
  for (const ItemData& data : items) {
    if (!GetItemByID(data.id)) added.push_back(data.id);
    itemStore->Put(data);
  }
  if (!added.empty()) NoteAnnounced(added);
  Changed();
}

void CountGain(const ItemData& item, deeds::ItemGained::Source source) {
  deeds::Raise(deeds::ItemGained{static_cast<int>(item.type), static_cast<int>(item.rarity),
                                 static_cast<int>(item.tier), source});
}

void Gain(const std::vector<ItemData>& items, deeds::ItemGained::Source source) {
  AddItemsToInventory(items);
  for (const ItemData& item : items) CountGain(item, source);
}

Item* ReplaceItem(const ItemData& data) {
  if (!GetItemByID(data.id)) return nullptr;
  AddItemsToInventory({data});
  return GetItemByID(data.id);
}

void SetAllItems(const std::vector<ItemData>& items) {
  // Items that stay remain the same objects, so a login behind an open screen does not empty its cells.
  auto before = std::exchange(itemStore->itemDicts, {});
  for (const ItemData& data : items) {
    if (std::unique_ptr<Item>* kept = before.Find(data.id); kept && *kept)
      itemStore->itemDicts[data.id] = std::move(*kept);
    itemStore->Put(data);
  }
  before.Clear();
  Changed();
}

void RemoveItemInInventory(const std::string& id, bool sendReq) {
  const Item* item = GetItemByID(id);
  if (!item) return engine::LogError("This item not in the inventory! " + id);
  if (sendReq && item->data.shipEquipt != kNoShip) Report(protocol::EquipItem{id, kNoShip.value});
  RemoveItemsInInventory({id});
}

void RemoveItemsInInventory(const std::vector<std::string>& ids) {
  for (const std::string& id : ids) {
    if (!itemStore->itemDicts.Remove(id)) engine::LogError("This item not in the inventory! " + id);
  }
  Changed();
}

void NoteAnnounced(const std::vector<std::string>& ids) {
  constexpr ptrdiff_t kMost = 100;  // the latest; an order that another phone has left open is seldom older
  std::vector<std::string> announced = engine::Words(DataManager::GetDataString(kAnnounced));
  announced.insert(announced.end(), ids.begin(), ids.end());
  announced.erase(announced.begin(), announced.end() - std::min(kMost, std::ssize(announced)));
  DataManager::SendSetDataStringAsync(kAnnounced, engine::Join(announced, " "));
}

void RememberFound(const std::vector<ItemData>& listed) {
  const std::vector<std::string> announced = engine::Words(DataManager::GetDataString(kAnnounced));
  std::vector<std::string> found;
  for (const ItemData& item : listed) {
    if (!GetItemByID(item.id) && std::ranges::count(announced, item.id) == 0) found.push_back(item.id);
  }
  if (!found.empty()) foundItems.Set(found);
}

std::vector<std::string> LastFound() { return foundItems.Get(); }

void Changed() {
  const std::vector<ShipNumber> changedShips = ItemEquippedDataManager::Rebuild();
  AccountData& account = AccountData::Now();
  account.items.Clear();
  for (const auto& [id, item] : itemStore->itemDicts) account.items[id] = engine::ToJson(item->data);
  account.ItemsChanged();

  for (const ShipNumber ship : changedShips) EquipmentEvents().loadoutChanged.Raise(ship);
  EquipmentEvents().inventoryChanged.Raise();
}

}  // namespace game::ships::InventoryRuntimeManager
