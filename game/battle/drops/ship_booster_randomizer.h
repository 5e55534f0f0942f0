// Chooses the ship that a ship pickup offers. The more of them were collected, the likelier the strong ships.
#pragma once

#include <optional>
#include <vector>

#include "game/data/ship_id.h"

namespace game {

struct ShipBoosterRandomizer {
  int collectedCount = 0;                   // in this battle
  std::vector<float> lastPercentages = {};  // the weights of the last choice, by ship index

  // One of these ships, never the current one; nothing if there is no other.
  std::optional<ShipIndex> GetRandomShip(const std::vector<ShipIndex>& unlockedShips, ShipIndex current);
};

}  // namespace game
