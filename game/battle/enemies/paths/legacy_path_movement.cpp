/*
 * Update walks the object from waypoint to waypoint, or MoveCuverPath flies it along them as one
 * tween. Start chooses between them and fixes the origin that the offsets count from. Either way
 * Update advances the waypoint index.
 */
#include "game/battle/enemies/paths/legacy_path_movement.h"

namespace game::LegacyPath {

DESCRIBE(PathMovement, speedMult, cuverLoopFromCurrent, useOriPosWithCuver, dynamicStartPoint, stopEnd,
         dontMove, rateLookatChar, lastLookatChar, moveToChar, newType, timeMoveToChar, vectorDown,
         bonusAngleRotate, ReinitStartPoint);

void PathMovement::Start() {
  active = true;
  if (paths.empty()) return;
  originalPosition = object->WorldPosition();
  if (!dynamicStartPoint) object->SetWorldPosition(originalPosition + paths.at(i));
  if (!cuverPath) return;
  pathCuvers = useOriPosWithCuver ? GetPaths() : paths;
  After(delayTimeStart, &PathMovement::MoveCuverPath);
}

void PathMovement::ReinitStartPoint() {
  i = 0;
  curve.End(), wayBack.End();
  if (cuverPath && !pathCuvers.empty()) After(delayTimeStart, &PathMovement::MoveCuverPath);
}

void PathMovement::Update() {
  // Past the last waypoint of a path that does not loop, i stays at the size, and this check keeps
  // paths[i] valid.
  if (dontMove || i >= std::ssize(paths)) return;
  delayTimeStart -= engine::Time().delta;
  if (delayTimeStart > 0) return;
  if (Distance(object->WorldPosition(), originalPosition + paths[i]) >= 0.05f) {
    if (!cuverPath) MoveAlongThePath();
  } else if (++i == std::ssize(paths)) {
    if (loopPath) i = 0;
    // This also halts a looping path after its first lap.
    dontMove = stopEnd;
    if (jumpToChar) After(delayJump, &WaypointFollower::Jump);
  }
}

void PathMovement::MoveCuverPath() {
  if (loopPath && cuverLoopFromCurrent) {
    // Follow begins where the object is, so it must be called anew for each lap.
    curve = Follow(pathCuvers, durationMove).OnEnd(this, &PathMovement::MoveCuverPath);
  } else {
    curve = Follow(pathCuvers, durationMove).Loop(loopPath ? kLaps : 1).OnEnd(this, &WaypointFollower::Jump2);
  }
}

}  // namespace game::LegacyPath
