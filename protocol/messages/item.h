// An item of ship equipment as the server writes it.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct ModRawData {
  int id = 0, tr = 0;    // modifier, tier
  std::vector<float> v;  // the rolled values
  FIELDS(id, tr, v);
};

// The numbers are checked where an item enters the inventory, so that a bad one costs no other.
struct ItemRawData {
  int sT = 0, r = 0, t = 0, lv = 0;  // sub type, rarity, item type less one, level
  std::string id;
  std::vector<ModRawData> m;
  int tr = 0, eS = 0;  // tier; the number of the ship that wears it, or 0
  FIELDS(sT, r, t, lv, id, m, tr, eS);
};

// An enemy has died: the server draws what it drops.
struct RequestPushDropItem {
  int md = 0, w = 0;  // 0 campaign, 1 boss mode, 2 heroic; the level played
  REQUEST("a*", kFlat, ItemRawData, md, w);
};

// Items that the player has been given.
struct ItemsGiven {
  PUSH("seq", std::vector<ItemRawData>);
};

}  // namespace protocol
