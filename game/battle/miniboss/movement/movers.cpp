/*
 * Two movers: one closes a share of the gap to the target's side position on each step, the other
 * runs one tween at a time to a given point. The second keeps isUnderWay on from start to end, and
 * finishing and canceling each clear it before they call their own callback. A new move cancels
 * the old one first.
 */
#include "game/battle/miniboss/movement/movers.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(MinibossMoveFollowPlayer, attackPositionY, attackPositionRangeX, attackPositionXMultiplier,
         attackMoveLerpRatio);
DESCRIBE(MiniBossSimpleMove, animIdle, animMoving, movingSpeed, movingEase, startMove, finishMove,
         CancelCurrentMove);

void MinibossMoveFollowPlayer::SetUp(MiniBossStateMachine& boss) {
  MinibossMoveWhileShooting::SetUp(boss);
  // Off until the attack calls EnableMove.
  DisableMove();
}

void MinibossMoveFollowPlayer::Step() {
  // The clamp comes before the multiplier: with range -1 to 1 and multiplier 2, a target at 3
  // gives 1 and then 2.
  const Vec2 goal{attackPositionXMultiplier * attackPositionRangeX.Clamp(TargetPosition().x),
                  attackPositionY};
  // A ratio of 0.1 turns a gap of 10 into 9, then 8.1, so the boss slows down as it comes near.
  PlaceBody(Lerp(BodyPosition(), goal, attackMoveLerpRatio));
}

RunningTween MiniBossSimpleMove::StartMoveToPosition(Vec2 position, float moveDuration, bool playAnim,
                                                     engine::Callback<> onFinished,
                                                     engine::Callback<> onCanceled) {
  SetUpOnce();
  // Must come before the new callbacks and isPlayAnim are stored, as it still needs those of the
  // old move.
  CancelCurrentMove();
  if (moveDuration < 0) moveDuration = Distance(BodyPosition(), position) / movingSpeed;
  callbackOnMoveFinished = std::move(onFinished);
  callbackOnMoveCanceled = std::move(onCanceled);
  isPlayAnim = playAnim;
  isUnderWay = true;
  if (playAnim) PlayAnim(animMoving);
  tweenMove = Tween(ShipTransform())
                  .InWorld()
                  .MoveTo(position, moveDuration)
                  .Ease(movingEase)
                  .OnEnd(this, &MiniBossSimpleMove::OnMoveFinished);
  startMove.Raise();
  return tweenMove;
}

void MiniBossSimpleMove::OnMoveFinished() {
  isUnderWay = false;
  if (isPlayAnim) PlayAnim(animIdle);
  // Taken out before the call, so a move started from the callback keeps the callback it stores.
  std::exchange(callbackOnMoveFinished, {})();
  finishMove.Raise();
}

void MiniBossSimpleMove::CancelCurrentMove() {
  if (!std::exchange(isUnderWay, false)) return;
  tweenMove.End();
  std::exchange(callbackOnMoveCanceled, {})();
  if (isPlayAnim) PlayAnim(animIdle);
}

}  // namespace game::miniboss
