// Vanta Squid's mover: the general steering mover, which can also be told to wander in another area.
#pragma once

#include "game/battle/bosses/framework/enemy_move.h"

namespace game::bosses {

class Boss10MoveSwim : public BossMiniGeneralMoveControl {
 public:
  bool isUseCustomMoveableArea = false;  // for wandering only; other moves keep to `moveableArea`
  Rect customMoveableArea{-1, -1, 2, 2};
  std::array<int, 2> customAreaDivision{2, 3};

  void StartAutoMove() override;
  void StartAutoMove(const Rect& area, std::array<int, 2> division);

 protected:
  Rect WanderArea() const override { return isUseCustomMoveableArea ? customMoveableArea : moveableArea; }
  std::array<int, 2> WanderDivision() const override {
    return isUseCustomMoveableArea ? customAreaDivision : areaDivision;
  }
};

}  // namespace game::bosses
