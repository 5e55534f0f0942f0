/*
 * Collects the colliders in the play area at intervals and turns them into targets for the drones.
 * Step starts one routine at a time, which counts the hits into the working grid and swaps that
 * with the published one at the end, so readers of the divisions see a finished scan. The targets
 * are written directly while the counting goes on. SetUp has to come first: until then the next
 * scan time is out of reach.
 */
#include "game/battle/drones/body/target_scanner.h"

#include "engine/object/math_values.h"
#include "game/core/play_area.h"
#include "game/core/util/numbers.h"

namespace game::drones {

DESCRIBE(PlayerDroneTargetScanner, scanInterval, positionScale, gridDivision, layerToScan, overlapBufferSize,
         scanTaskIteratesPerFrame, isSortAfterScan, sortTaskIteratesPerFrame);

void PlayerDroneTargetScanner::SetUp() {
  // A scan still running would go on counting into vectors that are replaced here.
  scan.Stop();
  const auto [columns, rows] = gridDivision;
  // Main cells come first, then the shifted ones: 3 columns and 5 rows give 15 + 2 * 4 = 23.
  divisions.assign(columns * rows + (columns - 1) * (rows - 1), {});
  working = divisions;
  entityHits.resize(overlapBufferSize);
  found.reserve(overlapBufferSize);
  nextTimeToScan = 0;
}

void PlayerDroneTargetScanner::Step() {
  if (engine::Time().time <= nextTimeToScan || scan.Running()) return;
  // Counted from the scan's start; a scan that outlasts the interval is followed by the next as
  // soon as it ends.
  nextTimeToScan = engine::Time().time + scanInterval;
  scan = Run(DoScanAndUpdate());
}

Routine PlayerDroneTargetScanner::DoScanAndUpdate() {
  const Vec2 size{UIPosToWorld::Get().width, UIPosToWorld::Get().height};
  const int count = engine::Colliders().Into(entityHits, engine::Probe::Box({}, size), layerToScan);
  found.clear();
  // Enemies can die during the pauses below, so they are kept as life references and tested again
  // before counting.
  for (int i = 0; i < count; ++i) found.emplace_back(entityHits[i].collider->object);
  co_await engine::NextTick();
  std::ranges::fill(working, Division{});
  co_await engine::NextTick();

  mostInDivision = 0;
  targetSingleEnemyInFrontOfPlayer = nullptr;
  for (int i = 0; i < count; ++i) {
    if (found[i]) Count(*found[i]);
    if ((i + 1) % scanTaskIteratesPerFrame == 0) co_await engine::NextTick();
  }
  if (isSortAfterScan) co_await Sort();
  isAnyEnemyInScreen = mostInDivision > 0;
  std::swap(divisions, working);
}

void PlayerDroneTargetScanner::Count(SceneObject& enemy) {
  if (!targetSingleEnemyInFrontOfPlayer && IsInFront(enemy)) targetSingleEnemyInFrontOfPlayer = &enemy;
  const auto [columns, rows] = gridDivision;
  const Vec3 at = enemy.WorldPosition();
  const float x = (at.x * positionScale.x / UIPosToWorld::Get().width + 0.5f) * static_cast<float>(columns);
  const float y = (at.y * positionScale.y / UIPosToWorld::Get().height + 0.5f) * static_cast<float>(rows);
  // With 3 columns and 5 rows, x = 1.2 and y = 2.6 give column 1, row 2, so main cell 7. In the
  // shifted grid they give column 1, row 3, so cell 15 + 2 * 2 + 0 = 19.
  const int main = Rounded(x - 0.5f) + Rounded(y - 0.5f) * columns;
  if (main >= 0 && main < std::ssize(working)) CountInto(working[main], enemy);
  const int column = Rounded(x), row = Rounded(y);
  if (column > 0 && column < columns && row > 0 && row < rows)
    CountInto(working[columns * rows + (row - 1) * (columns - 1) + column - 1], enemy);
}

void PlayerDroneTargetScanner::CountInto(Division& division, SceneObject& enemy) {
  ++division.enemyCount;
  // Running mean: after an enemy at 2, one at 4 moves the center by (4 - 2) / 2 to 3.
  division.center += (enemy.WorldPosition().XY() - division.center) / static_cast<float>(division.enemyCount);
  division.singleEnemy = &enemy;
  // On a tie the division that reached the count first stays the target.
  if (division.enemyCount <= mostInDivision) return;
  mostInDivision = division.enemyCount;
  Target(division);
}

Routine PlayerDroneTargetScanner::Sort() {
  co_await engine::NextTick();
  int exchanges = 0;
  for (size_t i = 0; i < working.size(); ++i) {
    for (size_t j = i + 1; j < working.size(); ++j) {
      if (working[j].enemyCount <= working[i].enemyCount) continue;
      std::swap(working[i], working[j]);
      if (++exchanges % sortTaskIteratesPerFrame == 0) co_await engine::NextTick();
    }
  }
  // The exchanges leave the fullest division in front. With nobody counted, the front one is empty
  // and must not replace the targets.
  if (mostInDivision > 0) Target(working.front());
}

void PlayerDroneTargetScanner::Target(const Division& division) {
  targetEnemyGroupCenter = division.center;
  targetSingleEnemy = division.singleEnemy;
  if (targetSingleEnemy && IsInFront(*targetSingleEnemy))
    targetSingleEnemyInFrontOfPlayer = targetSingleEnemy;
}

bool PlayerDroneTargetScanner::IsInFront(const SceneObject& enemy) const {
  return enemy.WorldPosition().y > object->WorldPosition().y;
}

}  // namespace game::drones
