// How Matrix Ray and its two bodies move: the bat steers, the shark swims in curves.
#pragma once

#include "game/battle/bosses/boss11/flight.h"
#include "game/battle/fight/motion/curved_swim.h"

namespace game::bosses {

// What a body can be told, whichever way it moves.
class Boss11SeparatedBossMovement {
 public:
  Rect visibleArea{-1.5f, -1.5f, 3, 3};  // a body that leaves the screen waits on its border

  virtual ~Boss11SeparatedBossMovement() = default;
  virtual void SetUpMetric(float newSpeed, float newDifficulty) = 0;
  virtual void StartMoveOutside() = 0;
  virtual void StartMoveAround() = 0;
  virtual void StopMove() = 0;
  virtual void PauseMove() = 0;
  virtual void ContinueMove() = 0;

 protected:
  Vec2 PlaceOutside() const;  // in a random direction
};

class Boss11BatMovement : public BossFlight, public Boss11SeparatedBossMovement {
 public:
  void SetUpMetric(float newSpeed, float newDifficulty) override {
    BossFlight::SetUpMetric(newSpeed, newDifficulty);
  }
  void StartMoveAround() override { StartAutoMove(); }
  void StartMoveOutside() override { MoveToPosition(PlaceOutside(), {}); }
  void StopMove() override { BossFlight::StopMove(); }
  void PauseMove() override { BossFlight::PauseMove(); }
  void ContinueMove() override { BossFlight::ContinueMove(); }
};

class Boss11SharkMovement : public CurvedSwim, public Boss11SeparatedBossMovement {
 public:
  Ref<SceneObject> mainTransform;
  float speed = 1, difficulty = 1;  // stored only
  Rect moveableArea{-1, -1, 2, 2};
  // Wandering.
  std::array<int, 2> areaDivision{2, 3};
  bool chaseTargetOnMoveAround = true;  // off: from zone to zone
  bool isChangeDestinationOnNearFinish = false;
  float delayChangeDestinationOnMoveAround = 1;

  Boss11SharkMovement() { isUseSecondaryMove = false; }

  void SetUpMetric(float newSpeed, float newDifficulty) override {
    speed = newSpeed, difficulty = newDifficulty;
  }
  // These two end the wandering.
  void MoveToPosition(Vec2 goal, engine::Callback<> onNear = {}, engine::Callback<> onReached = {});
  void MoveToClampedPosition(Vec2 goal, engine::Callback<> onNear = {}, engine::Callback<> onReached = {});
  // MoveToClampedPosition for a routine: it ends at the goal, or with `untilNear` when the swim is near it.
  Outcome SwimTowards(Vec2 goal, bool untilNear);
  void StartMoveAround() override;
  void StartMoveOutside() override { MoveToPosition(PlaceOutside()); }
  void StopMove() override;  // it goes on turning
  void PauseMove() override { isPaused = true; }
  void ContinueMove() override { isPaused = false; }

  void Step() override {
    if (!isPaused) CurvedSwim::Step();
  }

 protected:
  SceneObject& Body() const override { return *mainTransform; }

 private:
  void Wander();
  void WanderOnSoon();

  bool isAutoMoving = false, isPaused = false;
  int currentDestinationZone = 0;
};

}  // namespace game::bosses
