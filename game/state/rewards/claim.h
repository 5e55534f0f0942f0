// The one way in which a list of rewards becomes owned goods.
//
//   MarkAsTaken();                                        in the same tick
//   Claim(prize, ConsumeGemPos::DAILY_QUEST_REWARD, {this, &Quests::ShowWhatCame});
//
// Random stones and recipes are drawn, equal kinds are added up, and all that can be counted is granted at
// once through CurrencyDataSystem::ChangeCurrency, whose routes higher rooms add with a RewardHandler.
// Equipment is made by the server: it is ordered at once, and comes as soon as the server can be reached.
// Nothing is shown here: screens use the kit's claim flow, which puts the waiting overlay and the reward
// dialog around this.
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
  ItemIds items;    // those that have come so far; later ones are left to arrivals.h
  FIELDS(counted, items);
};

bool HasEquipment(const Rewards& rewards);
// Always true. `done` is called once: within this call for a list without equipment, otherwise when the
// server has answered or can't be reached.
bool Claim(const Rewards& rewards, ConsumeGemPos reason, engine::Callback<const Claimed&> done = {});

// How equipment is got from the server. The room that keeps the inventory has the one route, which calls
// `done` with the ids that have come. It keeps what was `counted` of the same claim till then: if the game is
// killed before, the items' late dialog shows that too.
class EquipmentRoute {
 public:
  using Order = std::function<void(const std::vector<EquipmentOrder>&, const Rewards& counted,
                                   engine::Callback<const ItemIds&> done)>;
  explicit EquipmentRoute(Order order);
  ~EquipmentRoute();
  const Order order;
};

}  // namespace game::rewards
