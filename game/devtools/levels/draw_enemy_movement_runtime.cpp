/*
 * Collects the points of an enemy's paths into one list and hands it to the line. Setup finds the
 * movement above this object and calls SetPath, which samples each path through DrawAPathData.
 * Without a movement or its record, nothing is drawn.
 */
#include "game/devtools/levels/draw_enemy_movement_runtime.h"

#include "game/battle/enemies/paths/waypoint_follower.h"

namespace game::devtools {

void DrawEnemyMovementRuntime::Setup() {
  movementData = object->GetAbove<EnemyMovement>();
  pointList.clear();
  pointRedGOList.clear();
  SetPath();
}

void DrawEnemyMovementRuntime::SetPath() {
  const EnemyMovementData* record = movementData ? movementData->Record() : nullptr;
  if (!record) return;
  pointList.clear();
  if (record->startMovePath) DrawAPathData(*record->startMovePath);
  if (!record->usingRandomPath) {
    for (const RuntimeMovementDataSaving& path : record->runtimePaths) DrawAPathData(path);
  }
  lineRenderer->points = pointList;
}

void DrawEnemyMovementRuntime::DrawAPathData(const RuntimeMovementDataSaving& path) {
  std::vector<Vec3> points = Revert(path.paths);
  if (points.size() < 2) return;
  for (const Vec3& point : points) pointRedGOList.emplace_back(&engine::Clone(*pointRed, {.inWorld = point}));
  if (points.size() == 2) {
    pointList.push_back(points[0]);
    if (path.loopType != LoopType::Null) pointList.push_back(points[1]);
    return;
  }
  // A loop gets its first point again at the end, so that the curve closes.
  if (path.loopType == LoopType::Loop) points.push_back(points.front());
  // The spline needs a neighbour beyond each end: points[1] stands before the start and the last
  // point is doubled. Three points without a loop make 5 controls and so 50 samples.
  std::vector<Vec3> controls{points[1]};
  controls.insert(controls.end(), points.begin(), points.end());
  controls.push_back(points.back());
  const int samples = 10 * static_cast<int>(controls.size());
  for (int k = 1; k <= samples; ++k)
    pointList.push_back(
        WaypointFollower::GetPoint(controls, static_cast<float>(k) / static_cast<float>(samples)));
}

// The markers were cloned with no parent, so they are destroyed one by one.
void DrawEnemyMovementRuntime::Destroyed() {
  for (const engine::Ref<engine::SceneObject>& marker : pointRedGOList) {
    if (marker) Destroy(*marker);
  }
}
DESCRIBE(DrawEnemyMovementRuntime, lineRenderer, pointRed);

}  // namespace game::devtools
