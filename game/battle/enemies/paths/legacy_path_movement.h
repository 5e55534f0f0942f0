// Moves one object from waypoint to waypoint, or along the curve through them. It is the older of the two
// path movers: it has no habits, and its jump only records where the object is.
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
