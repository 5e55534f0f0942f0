// Orders by which the server makes items, one order at a time. If an order's reply is lost, its items come
// with the next read, among those that nothing has announced, here or on another phone. Others of them may be
// what another phone still waits for, so an order takes only as many as it has asked for.
//
//   const auto claims = ItemOrders<protocol::ClaimItems>("equipment", OrderFor::Claim,
//                                                        [](const auto& order) { Take(ItemsOf(order)); });
#pragma once

#include "game/net/session/orders.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::ships {

inline std::vector<std::string> IdsOf(const std::vector<ItemData>& items) {
  std::vector<std::string> ids;
  for (const ItemData& item : items) ids.push_back(item.id);
  return ids;
}

inline size_t CountOf(const protocol::OpenChests& asked) { return asked.v; }
inline size_t CountOf(const protocol::OpenSetChests& asked) { return asked.v; }
inline size_t CountOf(const protocol::ClaimItems& asked) { return asked.arr.size(); }
size_t CountOf(const auto&) { return 1; }

// What an order without a reply has brought; nothing if it was not done. `before` is its trace.
std::vector<ItemData> FoundFor(const auto& asked, const Json& before) {
  if (!before.IsText()) return {};  // an older version of the game sent it, and noted something else
  std::vector<ItemData> found = InventoryRuntimeManager::UnannouncedSince(engine::Words(before.Text()));
  // The player's other phone may have ordered items too. If fewer are found than this order has asked for,
  // they are the other order's, and so are ten if this order has asked for fewer: then the other one was for
  // ten chests. If this order was for ten chests, the other phone may have used up four of its items already.
  constexpr size_t kTenChests = 10;
  const size_t count = CountOf(asked), least = count == kTenChests ? 6 : count;
  if (found.size() < least || (found.size() == kTenChests && count < kTenChests)) return {};
  found.resize(std::min(count, found.size()));
  return found;
}

template <class Request, class Note = protocol::Nothing, class Done>
OrderKind<Request, Note> ItemOrders(const char* name, OrderFor what, Done done) {
  return {
      name,
      {.what = what,
       .done = done,
       .trace = [](const Request&) { return Json(engine::Join(InventoryRuntimeManager::AllIds(), " ")); },
       .isDone = [](const Request& asked, const Json& before) { return !FoundFor(asked, before).empty(); },
       .read = &EquipmentWSExtension::ReadItems}};
}

template <class Request, class Note>
std::vector<ItemData> ItemsOf(const DoneOrder<Request, Note>& order) {
  return order.reply ? ConvertItemData(order.reply->d) : FoundFor(order.asked, order.trace);
}

}  // namespace game::ships
