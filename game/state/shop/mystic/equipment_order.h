// Equipment that was paid for, from its purchase until it is in the inventory.
//
// The server can't tell a repeated order from a new one. So an order remembers what the inventory held when
// it was sent; if its reply is lost, what has come since then tells whether it must be sent again.
#pragma once

#include "game/state/rewards/reward_bonus.h"
#include "game/state/ships/equipment/equipment_requests.h"

namespace game::shop {

struct OrderedItem {
  ItemType type = ItemType::Weapon;
  ItemRarity rarity = ItemRarity::Common;
  ItemTier tier = ItemTier::TierA;
  int subType = 0;
};

struct EquipmentOrder {
  std::vector<OrderedItem> items;
  bool isSent = false;
  std::vector<std::string> ownedBefore;  // the ids of items like these, when it was sent

  static EquipmentOrder Draw(rewards::RewardBonus paid);
  std::vector<ships::ItemData> Likenesses() const;  // for the reward dialog

  void MarkAsSent();
  Asked<protocol::ClaimItems> Send() const;
  bool HasArrived() const;  // ask when the inventory was just read from the server
};

}  // namespace game::shop
