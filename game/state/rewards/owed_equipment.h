// Equipment that is won already and can't be refused, as a stage's is. Only the server makes equipment, so
// the debt is kept on the disk until the room of the inventory has collected it.
//
//   ClaimNowOrLater(result.rewardEndBonus, ConsumeGemPos::NONE);
#pragma once

#include "engine/event/event.h"
#include "game/state/rewards/claim.h"

namespace game::rewards {

struct OwedEquipment {
  Rewards waiting;  // not ordered yet
  Rewards ordered;  // without an answer so far
  ItemIds ownedBeforeOrder;

  static OwedEquipment& Get();
  static engine::Event<>& Grown();
  void Save() const;
};

// Grants at once all that can be counted; the equipment comes as soon as the server can be reached.
void ClaimNowOrLater(const Rewards& rewards, ConsumeGemPos reason);

}  // namespace game::rewards
