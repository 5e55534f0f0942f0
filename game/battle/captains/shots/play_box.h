// The box in which captains' bullets stay: equally wide on
// every screen, while its height follows the screen's shape.
#pragma once

#include "game/battle/field/constants.h"
#include "game/core/play_area.h"

namespace game::captains {

inline bool IsOutOfPlayBox(engine::Vec3 at, float slackAtSides = 0) {
  const UIPosToWorld::Area& area = UIPosToWorld::Get();
  const float yOut = UIPosToWorld::Exists() ? area.height / area.width * 6.4f / 1.7777778f : 6.4f;
  return std::abs(at.x) > Const::xOut + slackAtSides || std::abs(at.y) > yOut;
}

}  // namespace game::captains
