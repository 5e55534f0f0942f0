// Reading the player's items, and what other players wear.
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/net/session/orders.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::ships {
namespace {

namespace inventory = InventoryRuntimeManager;

// Turns what the server sent into items and lets KeepWorn correct who wears them. KeepWorn
// compares them with the inventory as it still is, so this has to run before the inventory takes
// the items; both callers pass the result straight in.
std::vector<ItemData> Heard(const std::vector<ItemRawData>& all) {
  std::vector<ItemData> items = ConvertItemData(all);
  ItemEquippedDataManager::KeepWorn(items);
  return items;
}

const OnSection<std::vector<ItemRawData>> loginItems("a8", [](const std::vector<ItemRawData>& all) {
  EquipmentWSExtension::IsFetchedItems() = false;
  inventory::SetAllItems(Heard(all));
  engine::LogInfo(engine::Format("Get item equipped done! {0} items", all.size()));
});

// Items that it lacks stay, unless an order was about to use them up.
const OnReply<protocol::FetchItems> fetchedItems([](const auto&, const protocol::FetchItemData& reply) {
  // The ids are gathered first and removed in one call, so nothing is removed while the loop walks
  // the inventory.
  std::vector<std::string> usedUp;
  for (const Item* item : inventory::GetAllItems()) {
    const std::string& id = item->data.id;
    if (IsOrdered(id) && std::ranges::count(reply.arr, id, &ItemRawData::id) == 0) usedUp.push_back(id);
  }
  if (!usedUp.empty()) inventory::RemoveItemsInInventory(usedUp);
  inventory::TakeListed(Heard(reply.arr));
  EquipmentWSExtension::IsFetchedItems() = true;
  RefreshInventoryScreen();
  GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
});

const OnReply<protocol::FetchWornItems> fetchedLoadouts([](const auto&,
                                                           const protocol::FetchItemData& reply) {
  OtherLoadouts byShip;
  for (const ItemData& item : ConvertItemData(reply.arr)) {
    if (item.shipEquipt == kNoShip) {
      // `second` is false when the slot was already taken, but the new item has been stored by
      // then: the error is logged and the later item stays.
      engine::LogError("Error when fetch item equipped from other user! " + ForLog(reply.k) +
                       " does not wear " + ForLog(item.id));
    } else if (!byShip[item.shipEquipt].insert_or_assign(item.type, item).second) {
      engine::LogError("Something wrong! " + ForLog(reply.k) + " wears a second " +
                       engine::NameOf(item.type));
    }
  }
  // Stored before the event is raised, so that listeners find it. A player who wears nothing gets
  // an empty record, which differs from the nullptr of one not yet fetched.
  ItemEquippedDataManager::AddItemEquippedDatasOtherUser(reply.k, std::move(byShip));
  EquipmentEvents().onFetchItemsDoneEvent.Raise();
});

}  // namespace
}  // namespace game::ships
