// Orders by which the server makes items, one order at a time. If an order's reply is lost, its items come
// with the next read: they are the only ones that nothing has announced, here or on another phone.
//
//   const auto claims = ItemOrders<protocol::ClaimItems>("equipment", OrderFor::Claim,
//                                                        [](const auto& order) { Take(ItemsOf(order)); });
#pragma once

#include "game/net/session/orders.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::ships {

template <class Request, class Note = protocol::Nothing, class Done>
OrderKind<Request, Note> ItemOrders(const char* name, OrderFor what, Done done) {
  return {name,
          {.what = what,
           .done =
               [done](const DoneOrder<Request, Note>& order) {
                 if (!order.reply)
                   InventoryRuntimeManager::NoteAnnounced(InventoryRuntimeManager::LastFound());
                 done(order);
               },
           .trace = [](const Request&) { return engine::ToJson(InventoryRuntimeManager::LastFound()); },
           .read = &EquipmentWSExtension::ReadItems}};
}

template <class Request, class Note>
std::vector<ItemData> ItemsOf(const DoneOrder<Request, Note>& order) {
  namespace inventory = InventoryRuntimeManager;
  return order.reply ? ConvertItemData(order.reply->d) : inventory::ItemsWithIds(inventory::LastFound());
}

inline std::vector<std::string> IdsOf(const std::vector<ItemData>& items) {
  std::vector<std::string> ids;
  for (const ItemData& item : items) ids.push_back(item.id);
  return ids;
}

}  // namespace game::ships
