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

Vec2 DashLaneMiddle(const DroneDashConfig& dash, const DroneDashLane& lane, bool isVertical) {
  const auto [least, most] = lane.rangeStartPosition;
  float across = isVertical ? ShipPosition().x : ShipPosition().y;
  if (dash.dashPositionType == DroneDashPositionType::FIXED) across = dash.specificStartPosition;
  if (dash.dashPositionType == DroneDashPositionType::RANDOM) across = Rules().Range(least, most);
  return (isVertical ? Vec2{1, 0} : Vec2{0, 1}) * std::clamp(across, least, most);
}

const DroneDashSequence& DashSequenceAt(const std::vector<DroneDashSequence>& sequences, float level) {
  for (size_t i = sequences.size(); i-- > 1;) {
    if (static_cast<float>(sequences[i].upgradeLevelToStartApply) <= level) return sequences[i];
  }
  return sequences.at(0);
}

}  // namespace game::drones
