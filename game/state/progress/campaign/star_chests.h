// The three chests of a map page, which open in order at 10, 20 and 30 of its stars.
#pragma once

#include "game/state/progress/campaign/map_data.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::progress {

struct StarChests {
  static constexpr int kChests = 3, kStarsEach = 10;
  MapPage page;

  bool GetChestClaim(int chest) const;
  int Next() const;  // the chest to open next; the last one when all are claimed
  int StarsNeeded() const { return (Next() + 1) * kStarsEach; }
  bool AreAllClaimed() const { return GetChestClaim(kChests - 1); }
  bool CanClaimCurrentSlide() const { return !AreAllClaimed() && page.Stars() >= StarsNeeded(); }
  const rewards::Rewards& GetReward() const;  // of the next chest
  rewards::Rewards Claim() const;             // the same, granted and marked
};

}  // namespace game::progress
