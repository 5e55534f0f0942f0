// The shop's argument. It stands below the shop, since the top bar and other dialogs lead there.
#pragma once

namespace game::rewards {

struct ShopChoice {
  static constexpr int kCrystals = 0, kGold = 1, kStones = 5, kChests = 6;
  int tab = kCrystals;
  int entry = 0;  // within the tab
};

}  // namespace game::rewards
