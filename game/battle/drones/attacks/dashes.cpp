/*
 * Picks the dash sequence for a level: the last one whose starting level has been reached,
 * searched from the end, or else the first.
 */
#include "game/battle/drones/attacks/dashes.h"

namespace game::drones {

DESCRIBE(DashSequence, upgradeLevelToStartApply, dashConfigs);
DESCRIBE(DroneDashLane, rangeStartPosition, startOffset, distance, duration, effectNotify);

const DashSequence& DashSequenceAt(const std::vector<DashSequence>& sequences, float level) {
  for (size_t i = sequences.size(); i-- > 1;) {
    if (static_cast<float>(sequences[i].upgradeLevelToStartApply) <= level) return sequences[i];
  }
  return sequences.at(0);
}

}  // namespace game::drones
