// Where a dash across the screen comes from, and along which lane it goes.
#pragma once

#include "engine/object/class_info.h"
#include "engine/object/math_values.h"

namespace game {

enum class DashDirection {
  FROM_LEFT,
  FROM_RIGHT,
  FROM_TOP,
  FROM_BOTTOM,
  RANDOM,
  RANDOM_VERTICAL,
  RANDOM_HORIZONTAL
};
ENUM_NAMES(DashDirection, FROM_LEFT, FROM_RIGHT, FROM_TOP, FROM_BOTTOM, RANDOM, RANDOM_VERTICAL,
           RANDOM_HORIZONTAL);
enum class DashPositionType { MATCH_PLAYER, FIXED, RANDOM };
ENUM_NAMES(DashPositionType, MATCH_PLAYER, FIXED, RANDOM);

struct DashConfig {
  DashDirection direction = DashDirection::FROM_LEFT;
  DashPositionType dashPositionType = DashPositionType::MATCH_PLAYER;
  float specificStartPosition = 0;  // the lane, if it is fixed

  engine::Vec2 DrawHeading() const;  // which way it goes this time: a unit step along one axis
  // Where a dash with this heading crosses the other axis of the screen, within `lanes`.
  engine::Vec2 DrawMiddle(engine::Vec2 heading, engine::FloatRange lanes, engine::Vec2 ship) const;
};

}  // namespace game
