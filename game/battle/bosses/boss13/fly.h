// Cosmic Rider's mover: the steering mover, but it roams from arrival to arrival, not by the clock, and turns
// the body's underside to its target.
#pragma once

#include "game/battle/bosses/framework/enemy_move.h"

namespace game::bosses {

class Boss13MoveFly : public BossMiniGeneralMoveControl {
 public:
  SoundFxToPlay sfxStartFly;
  bool isEnableRotate = true;
  bool isLookTarget = true;   // else it turns upright
  float rotationLerp = 0.1f;  // share of the remaining turn in a frame

  void StartMoveAround();
  void ChangeDestination() override;
  void StartAutoMoveToTarget(SceneObject& to, Vec2 offset) {
    Watch(State::MOVE_TO_TARGET, to, offset), TakeOff();
  }
  void StartAutoMoveAvoidTarget(SceneObject& of, Vec2 offset) {
    Watch(State::AVOID_TARGET, of, offset), TakeOff();
  }
  void MoveToPosition(Vec2 position, engine::Callback<> onArrival) override;  // also outside its area
  void MoveToClampedPosition(Vec2 position, engine::Callback<> onArrival);
  // A second pause forgets the move that the first one interrupted.
  void PauseMove() { isPauseWhileMoving = std::exchange(isMoving, false); }
  void ContinueMove() { isMoving = isMoving || isPauseWhileMoving; }
  SceneObject* Target() const { return target.Get(); }
  void SetTarget(SceneObject* to) { target = to; }

  void Step() override;

 private:
  void TakeOff();
  void Turn() const;

  bool isMoving = false, isPauseWhileMoving = false;
  Vec2 desiredVelocity;
};

}  // namespace game::bosses
