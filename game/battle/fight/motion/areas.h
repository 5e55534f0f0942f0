// Areas that a template gives in play-area units, asked about places in the world.
#pragma once

#include "game/battle/fight/motion/steering.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game::fight {

inline Vec2 RandomPlaceIn(const Rect& relativeArea) {
  return UIPosToWorld::RelativeToWorldPosition(RandomPointIn(relativeArea, Rules()));
}

// Cuts an area into columns and rows. Cells count row by row from the bottom left.
inline Rect CellOf(const Rect& area, std::array<int, 2> division, int cell) {
  const auto [columns, rows] = division;
  const float width = area.width / columns, height = area.height / rows;
  return {area.x + width * (cell % columns), area.y + height * (cell / columns), width, height};
}

// Draws a cell other than `cell`, which it updates.
inline Rect AnotherCell(const Rect& area, std::array<int, 2> division, int& cell) {
  const int cells = division[0] * division[1];
  cell = (cell + 1 + (cells > 1 ? Rules().Below(cells - 1) : 0)) % cells;
  return CellOf(area, division, cell);
}

// Its edges do not count.
inline bool IsStrictlyInside(const Rect& relativeArea, Vec2 place) {
  const Vec2 low = UIPosToWorld::RelativeToWorldPosition(relativeArea.Min());
  const Vec2 high = UIPosToWorld::RelativeToWorldPosition(relativeArea.Max());
  return low.x < place.x && place.x < high.x && low.y < place.y && place.y < high.y;
}

}  // namespace game::fight
