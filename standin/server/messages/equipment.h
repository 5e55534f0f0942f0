// The equipment that the server keeps of an account, for features that give items away.
//
//   const protocol::ItemRawData& item = GiveItem(c, {.r = 2});      epic; all else is drawn
#pragma once

#include "protocol/messages/equipment.h"
#include "standin/server/context.h"

namespace standin {

struct Inventory {
  std::vector<protocol::ItemRawData> items;
  int made = 0;  // so far; it numbers their ids
  KEPT("inventory", items, made);
};

// Makes an item and adds it to the inventory. Refuses an order with a value out of range.
protocol::ItemRawData GiveItem(Context& c, const protocol::ItemOrder& order);

}  // namespace standin
