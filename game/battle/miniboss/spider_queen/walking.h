// How the Spider Queen walks: by steering, with an animation for each of the four directions.
#pragma once

#include "game/battle/fight/machine/mini_boss_component.h"
#include "game/battle/fight/motion/steering.h"

namespace game::miniboss {

// Up, down, left or right: vertical where the way is steeper than `slope`.
Vec2 AxisAlong(Vec2 way, float slope);

// What her walker and her chase have in common. It keeps each heading for a least time.
class SpiderGait {
 public:
  Name animIdle, animMoveForward, animMoveBackward, animMoveLeft, animMoveRight;  // forward is down
  int moveTrackIndex = 0;
  float velocityXYRatioChangeAnimDirection = 0.5f;
  bool onlyMoveOrthogonally = false;
  float maxSpeed = 3;
  float maxSteering = 3;  // change of the velocity in a frame
  float minTimeAllowChangeDirection = 0.5f;

  void Reset();  // stops her; the time of the last turn is kept
  // Moves her for one frame. With a way of zero she slows to a stand.
  void Step(fight::MiniBossStateMachine& spider, Vec2 way);

 private:
  Name AnimationAlong(Vec2 axis) const;
  fight::Steering steering;
  Vec2 heading;  // the velocity that it wishes for
  Name playing;
  double timeStartChangeDirection = 0;
};

// Walks her to a point, or after the ship. It finds the boss above it by itself.
class MiniBoss004SpiderMove : public fight::MiniBossComponent {
 public:
  SpiderGait gait;
  bool isMoveToTarget = false;
  Vec2 destination;
  bool isClampPositionX = true, isClampPositionY = true;  // on: she follows the ship only within the range
  engine::FloatRange clampRangePositionX{-4, 4}, clampRangePositionY{-7, 7};
  Event<> reachedDestination;  // once for each arrival

  void StartMove();
  void StopMove() { isMoving = false; }  // at once
  bool IsReachedDestination() const { return isReachedDestination; }

  void Step() override;

 private:
  Vec2 Goal() const;
  bool isMoving = false, isReachedDestination = false;
};

}  // namespace game::miniboss
