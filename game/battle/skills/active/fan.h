// Shots that leave one after the other, spread evenly over an angle.
#pragma once

#include "engine/math/vec.h"

namespace game::skills {

// Where the i-th of a row stands, from -1 to 1. A single one stands in the middle.
inline float PlaceInRow(int i, int count) {
  return count > 1 ? 2 * static_cast<float>(i) / static_cast<float>(count - 1) - 1 : 0;
}

// The direction of the i-th shot of a fan that is `spread` degrees wide, counter-clockwise.
inline engine::Vec2 WayInFan(engine::Vec2 aim, float spread, int i, int count) {
  return engine::Turned(aim, spread / 2 * PlaceInRow(i, count));
}

}  // namespace game::skills
