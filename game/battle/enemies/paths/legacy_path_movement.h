// A path mover that walks from waypoint to waypoint, or flies them as a curve, and no more: its jump only
// records where it is.
#pragma once

#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/enemies/paths/waypoint_follower.h"

namespace game::LegacyPath {

class PathMovement : public WaypointFollower, public IArrives {
 public:
  float speedMult = 1;
  bool stopEnd = false, dontMove = false;  // `dontMove` holds it; `stopEnd` sets that at the last waypoint
  bool cuverLoopFromCurrent = false;       // each lap of the curve begins where the last one ended
  bool useOriPosWithCuver = true;          // off: the curve's points are places in the world
  bool dynamicStartPoint = false;          // it is not put on its first waypoint

  // --- Stored only ---
  int rateLookatChar = 40;
  bool lastLookatChar = false, moveToChar = false, newType = false;
  float timeMoveToChar = 0, bonusAngleRotate = 0;
  engine::Ref<engine::SceneObject> vectorDown;

  void ReinitStartPoint();
  float SecondsToArrival() const override { return cuverPath ? durationMove : delayTimeStart; }

  void Start() override;
  void Update() override;

 private:
  float Speed() const override { return speed * speedMult; }
  void MoveCuverPath();

  std::vector<Vec3> pathCuvers;
  engine::RunningTween curve;
};

}  // namespace game::LegacyPath
