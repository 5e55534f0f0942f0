// The run's target scanner. It looks around the character a few times a second, so that dozens of skills and
// bullets need not each search for themselves.
#pragma once

#include "engine/collision/collisions.h"
#include "game/battle/field/damage.h"

namespace game {

class BattleAnalyzer : public Component {
 public:
  static constexpr int MAX_HITS = 64;

  engine::LayerMask scanLayers;
  // The circle follows the nearest enemy, and grows by one increment with each empty scan.
  float scanIntervalIfHit = 0.1f, scanIntervalIfNoHit = 0.1f;
  float minRadius = 1, maxRadius = 1, radiusIncrement = 1.4142135f;
  int numStoreNearestEnemies = 1;
  // A box is swept up to the top of the screen.
  float scanIntervalStraight = 0.1f;
  Vec2 rayBoxSizeScanStraight{1, 0.1f};
  int numStoreStraightAboveEnemies = 1;

  // They return null, or fewer, where there are no such enemies. Keep a target in a LifeRef.
  SceneObject* TargetEnemy() const;  // the nearest one, or else the one straight above
  bool IsDetectAnyEnemy() const { return TargetEnemy(); }
  SceneObject* GetNearestEnemy() const;
  std::vector<SceneObject*> GetNearestEnemies(int amount) const;
  std::vector<Vec2> GetHighestEnemyDensityPositions() const;
  SceneObject* GetNearestStraightAboveEnemy() const;
  std::vector<SceneObject*> GetNearestStraightAboveEnemies(int amount) const;

  void Start() override;
  void Update() override;

 private:
  using Found = std::vector<engine::LifeRef<SceneObject>>;

  engine::Routine ScanCircle();
  void ScanStraight();
  bool IsStraightAbove(const SceneObject& enemy) const;
  Vec2 Center() const { return object->WorldPosition().XY(); }

  Found nearestEnemies, straightAboveEnemies, scanHitResults;
  float currentCheckRadius = 0;
  double nextTimeToScan = 0, nextTimePerformStraightScan = 0;
  engine::RunningRoutine scanning;
};

}  // namespace game
