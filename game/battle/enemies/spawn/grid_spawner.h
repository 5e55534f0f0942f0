// Enemies placed by a drawing of digits, one for each kind:
//
//   "BaseEnemySpawner": { "templates": ["01\n 2"], "enemies": ["enemies/stinger", ...],
//                         "distanceSpawn": [1, 1] }
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"

namespace game {

class BaseEnemySpawner : public Component {
 public:
  std::vector<std::string> templates;        // rows of cells; the first one is used
  std::vector<engine::TemplateRef> enemies;  // for 0, 1, 2 and 3
  engine::Ref<SceneObject> originSpawn;      // the middle; else its own place
  Vec2 distanceSpawn{1, 1};                  // between cells

  void Created() override;
  // Places in the order of the drawing, each with its digit.
  static std::vector<std::pair<int, Vec3>> Cells(const std::string& drawing, Vec2 distance, Vec3 middle);
};

}  // namespace game
