// Finds where the enemies are, for both drones. It counts them on a coarse grid, and on a second grid that is
// shifted by half a cell, so that a group on a border is still seen as one. A scan is spread over ticks.
#pragma once

#include "engine/collision/collisions.h"
#include "game/battle/field/damage.h"

namespace game::drones {

using engine::LifeRef;
using engine::Ref;
using engine::Routine;

class PlayerDroneTargetScanner : public Component {
 public:
  struct Division {
    int enemyCount = 0;
    Vec2 center;  // of its enemies
    LifeRef<SceneObject> singleEnemy;
  };

  float scanInterval = 1;
  Vec2 positionScale{1, 1};
  std::array<int, 2> gridDivision{3, 5};  // columns and rows
  engine::LayerMask layerToScan;
  int overlapBufferSize = 13;  // further enemies are not seen
  int scanTaskIteratesPerFrame = 5;
  bool isSortAfterScan = false;  // the fullest division first
  int sortTaskIteratesPerFrame = 50;

  // The targets change while a scan runs, and are left as they are by one that finds nobody.
  bool isAnyEnemyInScreen = false;
  Vec2 targetEnemyGroupCenter;
  LifeRef<SceneObject> targetSingleEnemy, targetSingleEnemyInFrontOfPlayer;
  const std::vector<Division>& Divisions() const { return divisions; }

  void SetUp();
  void Step() override;

 private:
  Routine DoScanAndUpdate();
  Routine Sort();
  void Count(SceneObject& enemy);
  void CountInto(Division& division, SceneObject& enemy);
  void Target(const Division& division);
  bool IsInFront(const SceneObject& enemy) const;

  std::vector<Division> divisions, working;
  std::vector<engine::Hit> entityHits;
  std::vector<LifeRef<SceneObject>> found;
  int mostInDivision = 0;
  double nextTimeToScan = std::numeric_limits<double>::max();
  engine::RunningRoutine scan;
};

}  // namespace game::drones
