// The steering mover of bosses that fly. Unlike the general one it keeps a wandering goal until it is there,
// goes to points outside its area, and does nothing before its first move or in a pause.
#pragma once

#include "game/battle/bosses/framework/enemy_move.h"

namespace game::bosses {

class BossFlight : public BossMiniGeneralMoveControl {
 public:
  SoundFxToPlay sfxStartFly;

  void StartAutoMove() override;
  void MoveToPosition(Vec2 position, engine::Callback<> onArrival) override;
  void MoveToClampedPosition(Vec2 position, engine::Callback<> onArrival);  // without a sound
  void ChangeDestination() override;
  // A second pause forgets the move that the first one interrupted.
  void PauseMove() { isPauseWhileMoving = std::exchange(isMoving, false); }
  void ContinueMove() { isMoving |= isPauseWhileMoving; }

  void Step() override;

 protected:
  void Watch(State how, SceneObject& watched, Vec2 offset) override;
  Vec2 DesiredVelocity(Vec2 at) override;

  bool isMoving = false;

 private:
  bool isPauseWhileMoving = false;
  Vec2 desiredVelocity;
};

}  // namespace game::bosses
