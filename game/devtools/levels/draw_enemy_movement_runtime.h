// Draws the paths of the wave enemy that it stands on, or below: a line, and a marker at every point.
#pragma once

#include "engine/draw/line.h"
#include "game/battle/enemies/movement/enemy_movement.h"

namespace game::devtools {

class DrawEnemyMovementRuntime : public engine::Component {
 public:
  engine::Ref<engine::Line> lineRenderer;
  engine::TemplateRef pointRed;  // the marker

  void Setup();
  void SetPath();  // earlier markers stay
  void Destroyed() override;

 private:
  void DrawAPathData(const RuntimeMovementDataSaving& path);

  engine::Ref<EnemyMovement> movementData;
  std::vector<engine::Vec3> pointList;
  std::vector<engine::Ref<engine::SceneObject>> pointRedGOList;
};

}  // namespace game::devtools
