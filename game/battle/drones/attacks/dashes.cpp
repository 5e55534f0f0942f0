#include "game/battle/drones/attacks/dashes.h"

namespace game::drones {

DESCRIBE(DroneDashConfig, direction, dashPositionType, specificStartPosition);
DESCRIBE(DroneDashSequence, upgradeLevelToStartApply, dashConfigs);
DESCRIBE(DroneDashLane, rangeStartPosition, startOffset, distance, duration, effectNotify);

float DrawDashAngle(DroneDashDirection direction) {
  using enum DroneDashDirection;
  if (direction == RANDOM) direction = Rules().Unit() < 0.5f ? RANDOM_HORIZONTAL : RANDOM_VERTICAL;
  if (direction == RANDOM_VERTICAL) direction = Rules().Unit() < 0.5f ? FROM_TOP : FROM_BOTTOM;
  if (direction == RANDOM_HORIZONTAL) direction = Rules().Unit() < 0.5f ? FROM_LEFT : FROM_RIGHT;
  return std::array{0.f, 180.f, -90.f, 90.f}[static_cast<int>(direction)];
}

}  // namespace game::drones
