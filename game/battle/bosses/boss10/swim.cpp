/*
 * Starts the wandering in the usual area or in one the caller gives, setting the flag that the
 * header's overrides read before the base mover begins.
 */
#include "game/battle/bosses/boss10/swim.h"

namespace game::bosses {

DESCRIBE(Boss10MoveSwim, isUseCustomMoveableArea, customMoveableArea, customAreaDivision);

void Boss10MoveSwim::StartAutoMove() {
  isUseCustomMoveableArea = false;
  BossMiniGeneralMoveControl::StartAutoMove();
}

void Boss10MoveSwim::StartAutoMove(const Rect& area, std::array<int, 2> division) {
  isUseCustomMoveableArea = true;
  customMoveableArea = area, customAreaDivision = division;
  BossMiniGeneralMoveControl::StartAutoMove();
}

}  // namespace game::bosses
