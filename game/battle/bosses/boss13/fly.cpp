/*
 * Lets the base flight move the body and then, while it is moving, turns it part of the way
 * towards its target or back to upright.
 */
#include "game/battle/bosses/boss13/fly.h"

namespace game::bosses {

DESCRIBE(Boss13MoveFly, isEnableRotate, isLookTarget, rotationLerp, StartMoveAround);

void Boss13MoveFly::Step() {
  BossFlight::Step();
  if (isMoving && isEnableRotate) Turn();
}

void Boss13MoveFly::Turn() const {
  const float wanted = target && isLookTarget
                           ? AngleOf((mainTransform->WorldPosition() - target->WorldPosition()).XY()) - 90
                           : 0;
  // At 0.1, a turn of 90 degrees has 81 left after one frame.
  mainTransform->SetWorldAngle(LerpAngle(mainTransform->WorldAngle(), wanted, rotationLerp));
}

}  // namespace game::bosses
