#include "game/battle/drops/ship_booster_randomizer.h"

#include "game/core/util/random_utility.h"
#include "game/state/ships/equipment/loadout.h"

namespace game {

std::optional<ShipIndex> ShipBoosterRandomizer::GetRandomShip(const std::vector<ShipIndex>& unlockedShips,
                                                              ShipIndex current) const {
  constexpr float kWeightsByCollected[4][kShipCount] = {{100, 100, 100, 90, 80, 70, 60, 50},
                                                        {100, 100, 100, 100, 90, 90, 90, 80},
                                                        {100, 100, 100, 100, 100, 110, 110, 120},
                                                        {100, 100, 100, 110, 120, 130, 140, 150}};
  const float skill =
      ships::ItemEquippedDataManager::GetSkillValue(ships::ItemSkill::IncreaseDropShipStronger);
  std::vector<float> weights(kShipCount);
  for (const ShipIndex ship : unlockedShips) {
    if (ship == current) continue;
    const float tilt = ship.value < current.value ? skill : 0;
    weights.at(ship.value) =
        std::max(0.f, kWeightsByCollected[std::min(collectedCount, 3)][ship.value] + tilt);
  }
  const int chosen = RandomUtility::GetWeightedRandomIndex(weights);
  return chosen < 0 ? std::nullopt : std::optional(ShipIndex(chosen));
}

}  // namespace game
