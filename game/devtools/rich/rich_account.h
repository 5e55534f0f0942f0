// The account of `./play --account rich` and of the test that opens every screen: it has everything. Each
// feature adds its share in a file of this folder:
//
//   static const RichShare tools([] { TopUp(RewardItem::RepairTool, 99); });
//
// Shares are given at every start and login, so they fill up to an amount and never add to it.
#pragma once

#include "game/data/currency/reward_item.h"

namespace game {

class RichShare {
 public:
  explicit RichShare(void (*give)());
  static void GiveAll();  // to the open account
};

void TopUp(RewardItem item, int amount);  // of what CurrencyDataSystem::GetCurrency can read
void TopUp(const std::string& accountKey, int amount);

}  // namespace game
