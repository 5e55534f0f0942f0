// The movers of mini-bosses, which attacks and actions start.
#pragma once

#include "game/battle/fight/machine/mini_boss_component.h"

namespace game::miniboss {

// Moves the boss while an attack lets it. The attack sets it up.
class MinibossMoveWhileShooting : public fight::MiniBossComponent {
 public:
  virtual void EnableMove() = 0;
  virtual void DisableMove() = 0;
};

// Trails the ship from side to side, at a fixed height.
class MinibossMoveFollowPlayer : public MinibossMoveWhileShooting {
 public:
  float attackPositionY = 0;
  engine::FloatRange attackPositionRangeX{-1, 1};  // the ship's place is followed only between these
  float attackPositionXMultiplier = 1;
  float attackMoveLerpRatio = 0.1f;  // share of the way that a frame makes

  void SetUp(fight::MiniBossStateMachine& boss) override;
  void EnableMove() override { SetEnabled(true); }
  void DisableMove() override { SetEnabled(false); }
  void Step() override;
};

// Moves the boss from point to point. It finds the boss above it by itself.
//
//   co_await move->MoveTo({0, 3});          the move ends with the routine that waits for it
class MiniBossSimpleMove : public fight::MiniBossComponent {
 public:
  TessarSkeletalAnimStack animIdle, animMoving;
  float movingSpeed = 1;
  engine::Easing movingEase = engine::Curve::Smooth({0, 0}, {1, 1});
  Event<> startMove, finishMove;

  // A duration below 0: by its speed. A move that is under way is canceled first.
  engine::RunningTween StartMoveToPosition(Vec2 position, float moveDuration = -1, bool playAnim = true,
                                           engine::Callback<> onFinished = {},
                                           engine::Callback<> onCanceled = {});
  // The same, but the position is relative to the play area.
  engine::RunningTween StartMoveToPositionRelatively(Vec2 relativePosition, float moveDuration = -1,
                                                     bool playAnim = true, engine::Callback<> onFinished = {},
                                                     engine::Callback<> onCanceled = {}) {
    return StartMoveToPosition(UIPosToWorld::RelativeToWorldPosition(relativePosition), moveDuration,
                               playAnim, std::move(onFinished), std::move(onCanceled));
  }
  fight::Owned MoveTo(Vec2 position) { return fight::Owned(StartMoveToPosition(position)); }
  void CancelCurrentMove();

 private:
  void OnMoveFinished();
  engine::RunningTween tweenMove;
  engine::Callback<> callbackOnMoveFinished, callbackOnMoveCanceled;
  bool isPlayAnim = false;
  bool isUnderWay = false;  // stays on if somebody else ended its tween
};

}  // namespace game::miniboss
