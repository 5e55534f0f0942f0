/*
 * Turns a dash's settings into a heading and a lane. DrawHeading comes first, since its result
 * tells DrawMiddle which axis to cross.
 */
#include "game/battle/field/dash_config.h"

#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(DashConfig, direction, dashPositionType, specificStartPosition);

engine::Vec2 DashConfig::DrawHeading() const {
  using enum DashDirection;
  constexpr engine::Vec2 kHeadings[] = {{1, 0}, {-1, 0}, {0, -1}, {0, 1}};
  DashDirection drawn = direction;
  // RANDOM must be resolved first, because it only picks an axis; the next two lines then pick the
  // side.
  if (drawn == RANDOM) drawn = Rules().Unit() < 0.5f ? RANDOM_HORIZONTAL : RANDOM_VERTICAL;
  if (drawn == RANDOM_VERTICAL) drawn = Rules().Unit() < 0.5f ? FROM_TOP : FROM_BOTTOM;
  if (drawn == RANDOM_HORIZONTAL) drawn = Rules().Unit() < 0.5f ? FROM_LEFT : FROM_RIGHT;
  return kHeadings[static_cast<int>(drawn)];
}

engine::Vec2 DashConfig::DrawMiddle(engine::Vec2 heading, engine::FloatRange lanes, engine::Vec2 ship) const {
  const engine::Vec2 across = heading.x == 0 ? engine::Vec2{1, 0} : engine::Vec2{0, 1};
  if (dashPositionType == DashPositionType::RANDOM) return across * lanes.Pick(Rules());
  // With heading {0, -1} and the ship at {2, -4}, the lane is x = 2, clamped to `lanes`.
  return across *
         lanes.Clamp(dashPositionType == DashPositionType::FIXED ? specificStartPosition : Dot(ship, across));
}

}  // namespace game
