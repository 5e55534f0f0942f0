// The one way in which a list of rewards becomes owned goods.
//
//   if (!CanClaim(prize)) return SayOffline();          before the prize is marked as taken
//   MarkAsTaken();
//   Claim(prize, ConsumeGemPos::DAILY_QUEST_REWARD, {this, &Quests::ShowWhatCame});
//
// Random stones and recipes are drawn, equal kinds are added up, and all that can be counted is granted at
// once through CurrencyDataSystem::ChangeCurrency, whose routes higher rooms add with a RewardHandler.
// Equipment is made by the server and comes with its reply. Nothing is shown here: screens use the kit's
// claim flow, which puts the waiting overlay and the reward dialog around this.
#pragma once

#include "engine/event/callback.h"
#include "game/data/currency/consume_gem_pos.h"
#include "game/state/rewards/reward_bonus.h"
#include "game/state/rewards/reward_kinds.h"

namespace game::rewards {

using ItemIds = std::vector<std::string>;  // in the inventory

// What a claim has brought.
struct Claimed {
  Rewards counted;  // each kind once, in the order in which it first came
  ItemIds items;    // fewer than were ordered if the server refused or did not answer
  FIELDS(counted, items);
};

bool HasEquipment(const Rewards& rewards);
// False while a list with equipment can't reach the server.
bool CanClaim(const Rewards& rewards);
// False, and nothing happens, if it can't be claimed. Else `done` is called once: within this call for a list
// without equipment, otherwise when the request has ended.
bool Claim(const Rewards& rewards, ConsumeGemPos reason, engine::Callback<const Claimed&> done = {});

// How equipment is got from the server. The room that keeps the inventory has the one route: it sends all
// orders in one request, stores the items of the reply whether or not anybody still waits, and always calls
// `done`, with no ids after a failure.
class EquipmentRoute {
 public:
  using Order =
      std::function<void(const std::vector<EquipmentOrder>&, engine::Callback<const ItemIds&> done)>;
  explicit EquipmentRoute(Order order);
  ~EquipmentRoute();
  const Order order;
};

}  // namespace game::rewards
