/*
 * Draws a ship at random from the unlocked ones, with weights that depend on how many pickups were
 * collected and on an equipment skill. The weights stay in lastPercentages for others to read,
 * while the draw itself uses a copy in which the current ship can't win.
 */
#include "game/battle/drops/ship_booster_randomizer.h"

#include "game/core/util/random_utility.h"
#include "game/state/ships/equipment/loadout.h"

namespace game {

std::optional<ShipIndex> ShipBoosterRandomizer::GetRandomShip(const std::vector<ShipIndex>& unlockedShips,
                                                              ShipIndex current) {
  constexpr float kWeightsByCollected[4][kShipCount] = {{100, 100, 100, 90, 80, 70, 60, 50},
                                                        {100, 100, 100, 100, 90, 90, 90, 80},
                                                        {100, 100, 100, 100, 100, 110, 110, 120},
                                                        {100, 100, 100, 110, 120, 130, 140, 150}};
  const float skill =
      ships::ItemEquippedDataManager::GetSkillValue(ships::ItemSkill::IncreaseDropShipStronger);
  lastPercentages.assign(kShipCount, 0);
  for (const ShipIndex ship : unlockedShips) {
    // The skill shifts only the current ship and those before it. With 5 collected (last row), a
    // skill of 10 and current index 2, ships 0 to 2 weigh 110, while ship 3 stays at 110 by its
    // own weight.
    const float tilt = ship.value <= current.value ? skill : 0;
    lastPercentages.at(ship.value) =
        std::max(0.f, kWeightsByCollected[std::min(collectedCount, 3)][ship.value] + tilt);
  }
  std::vector<float> weights = lastPercentages;
  weights.at(current.value) = 0;
  const int chosen = RandomUtility::GetWeightedRandomIndex(weights);
  return chosen < 0 ? std::nullopt : std::optional(ShipIndex(chosen));
}

}  // namespace game
