/*
 * Keeps two lists of targets fresh on timers and answers questions from them without another
 * collision query. A circle scan, spread over two ticks, fills nearestEnemies in order of distance
 * and picks the radius of the next scan; a box swept upwards fills straightAboveEnemies. The lists
 * can be a scan interval old, so the getters leave out objects that have gone or fallen asleep
 * since.
 */
#include "game/battle/survivor/skills/battle_analyzer.h"

#include "game/core/play_area.h"

namespace game {

DESCRIBE(BattleAnalyzer, scanLayers, scanIntervalIfHit, scanIntervalIfNoHit, minRadius, maxRadius,
         radiusIncrement, numStoreNearestEnemies, scanIntervalStraight, rayBoxSizeScanStraight,
         numStoreStraightAboveEnemies);

namespace {

SceneObject* FirstAwake(const std::vector<engine::LifeRef<SceneObject>>& found) {
  for (const auto& one : found) {
    if (one && one->Awake()) return one.Get();
  }
  return nullptr;
}

// Looks only at the first `amount` entries, awake or not: with amount 3 and the second asleep, two
// come back even if a fourth is awake.
std::vector<SceneObject*> AwakeAmongFirst(int amount,
                                          const std::vector<engine::LifeRef<SceneObject>>& found) {
  std::vector<SceneObject*> awake;
  for (int i = 0; i < amount && i < std::ssize(found); ++i) {
    if (found[i] && found[i]->Awake()) awake.push_back(found[i].Get());
  }
  return awake;
}

}  // namespace

// --- Scans ---

void BattleAnalyzer::Start() {
  nextTimeToScan = engine::Time().time + scanIntervalIfHit;
  nextTimePerformStraightScan = engine::Time().time;
  currentCheckRadius = maxRadius;
}

void BattleAnalyzer::Update() {
  // nextTimeToScan moves on only when a scan ends, so without the Running check another would
  // start while the first waits for its tick.
  if (!scanning.Running() && engine::Time().time > nextTimeToScan) scanning = Run(ScanCircle());
  if (engine::Time().time > nextTimePerformStraightScan) ScanStraight();
}

engine::Routine BattleAnalyzer::ScanCircle() {
  std::array<engine::Hit, MAX_HITS> hits;
  const int count =
      engine::Colliders().Into(hits, engine::Probe::Circle(Center(), currentCheckRadius), scanLayers);
  if (count == 0) {
    // With radius 2, increment 1.5 and maximum 3, the next scan uses 3, not 3.5.
    currentCheckRadius = std::min(currentCheckRadius + radiusIncrement, maxRadius);
    nextTimeToScan = engine::Time().time + scanIntervalIfNoHit;
    nearestEnemies.clear();
    co_return;
  }
  scanHitResults.clear();
  // The objects go into LifeRefs before the wait, because some may be gone by the next tick.
  for (int i = 0; i < count; ++i) scanHitResults.emplace_back(hits[i].collider->object);
  co_await engine::NextTick();

  std::erase_if(scanHitResults, [](const auto& one) { return !one || !one->Awake(); });
  // The center is taken once, after the wait, so that all enemies are measured from the same
  // present point.
  const auto distance = [center = Center()](const auto& one) {
    return Distance(center, one->WorldPosition().XY());
  };
  std::ranges::stable_sort(scanHitResults, {}, distance);
  const auto kept = std::min<ptrdiff_t>(std::ssize(scanHitResults), numStoreNearestEnemies);
  nearestEnemies.assign(scanHitResults.begin(), scanHitResults.begin() + kept);
  // The next circle reaches one increment beyond the nearest enemy: distance 4 and increment 1.5
  // give 5.5, held between minRadius and maxRadius. If no hit outlived the wait, it opens to
  // maxRadius at once.
  currentCheckRadius =
      kept == 0 ? maxRadius : std::clamp(distance(nearestEnemies[0]) + radiusIncrement, minRadius, maxRadius);
  nextTimeToScan = engine::Time().time + scanIntervalIfHit;
}

void BattleAnalyzer::ScanStraight() {
  std::array<engine::Hit, MAX_HITS> hits;
  // Zero once the center is above the top edge, so the sweep never turns downwards.
  const float toTop = std::max(UIPosToWorld::Get().worldRect.Max().y - Center().y, 0.f);
  const engine::Probe sweep = engine::Probe::Box(Center(), rayBoxSizeScanStraight).Moved({0, 1}, toTop);
  const int count = engine::Colliders().Into(
      std::span(hits).first(std::min(numStoreStraightAboveEnemies, MAX_HITS)), sweep, scanLayers);
  straightAboveEnemies.clear();
  for (int i = 0; i < count; ++i) straightAboveEnemies.emplace_back(hits[i].collider->object);
  nextTimePerformStraightScan = engine::Time().time + scanIntervalStraight;
}

// --- Answers ---

SceneObject* BattleAnalyzer::TargetEnemy() const {
  SceneObject* nearest = GetNearestEnemy();
  return nearest ? nearest : FirstAwake(straightAboveEnemies);
}

SceneObject* BattleAnalyzer::GetNearestEnemy() const { return FirstAwake(nearestEnemies); }

std::vector<SceneObject*> BattleAnalyzer::GetNearestEnemies(int amount) const {
  return AwakeAmongFirst(amount, nearestEnemies);
}

std::vector<Vec2> BattleAnalyzer::GetHighestEnemyDensityPositions() const {
  const SceneObject* nearest = GetNearestEnemy();
  return nearest ? std::vector{nearest->WorldPosition().XY()} : std::vector<Vec2>();
}

bool BattleAnalyzer::IsStraightAbove(const SceneObject& enemy) const {
  // Uses present positions, so an enemy that has drifted aside since the sweep no longer counts. A
  // box 1 wide allows less than 0.5 to either side.
  return std::abs(enemy.WorldPosition().x - Center().x) < rayBoxSizeScanStraight.x / 2;
}

SceneObject* BattleAnalyzer::GetNearestStraightAboveEnemy() const {
  const std::vector<SceneObject*> above = GetNearestStraightAboveEnemies(numStoreStraightAboveEnemies);
  return above.empty() ? nullptr : above.front();
}

std::vector<SceneObject*> BattleAnalyzer::GetNearestStraightAboveEnemies(int amount) const {
  // The amount limits the entries before the test for position, so fewer may remain.
  std::vector<SceneObject*> above = AwakeAmongFirst(amount, straightAboveEnemies);
  std::erase_if(above, [this](const SceneObject* enemy) { return !IsStraightAbove(*enemy); });
  return above;
}

}  // namespace game
