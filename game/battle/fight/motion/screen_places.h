// Places given in shares of the visible play area: -1 to 1 from edge to edge of the screen. Bosses use these,
// and Suicide Shark between its attacks; the mini-bosses' other units (areas.h) reach on into the margins
// beside the screen.
#pragma once

#include "engine/ui/canvas.h"
#include "game/battle/fight/motion/steering.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game::fight {

inline Vec2 ScreenPlace(Vec2 relative) {
  return {relative.x * UIPosToWorld::Get().width / 2, relative.y * UIPosToWorld::Get().height / 2};
}

// A direction that is written down for the lowest screen. On a higher one relative places lie farther apart,
// and so the way from one to another is steeper.
inline Vec2 ScreenDirection(Vec2 onLowest) {
  return {onLowest.x, onLowest.y * UIPosToWorld::Get().height / (engine::Canvas::kReference.y / 100)};
}

inline Vec2 RandomScreenPlaceIn(const Rect& relativeArea) {
  return ScreenPlace(RandomPointIn(relativeArea, Rules()));
}

inline Vec2 ClampToScreenArea(const Rect& relativeArea, Vec2 place) {
  const Vec2 low = ScreenPlace(relativeArea.Min()), high = ScreenPlace(relativeArea.Max());
  return {std::max(low.x, std::min(place.x, high.x)), std::max(low.y, std::min(place.y, high.y))};
}

}  // namespace game::fight
