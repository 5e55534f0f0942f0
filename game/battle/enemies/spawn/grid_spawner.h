// Enemies placed by a drawing of digits, one for each kind.
//
//   "BaseEnemySpawner": { "templates": ["spawns/wedge"], "enemies": ["enemies/stinger", ...],
//                         "distanceSpawn": [1, 1] }
//
// with assets/config/spawns/wedge.json: { "class": "EnemySpawnTemplateSO", "drawing": "01\n 2" }
#pragma once

#include "engine/asset/config.h"
#include "engine/object/template.h"
#include "game/battle/field/damage.h"

namespace game {

struct EnemySpawnTemplateSO {
  std::string drawing;  // rows of cells, such as "01\n 2"

  // Places an enemy for each digit, around the middle.
  void Spawn(Vec2 disVec, Vec3 originPos, const std::vector<engine::TemplateRef>& enemies) const;
  // Places in the order of the drawing, each with its digit.
  std::vector<std::pair<int, Vec3>> Cells(Vec2 disVec, Vec3 originPos) const;
};

class BaseEnemySpawner : public Component {
 public:
  std::vector<engine::ConfigRef<EnemySpawnTemplateSO>> templates;  // the first one is used
  std::vector<engine::TemplateRef> enemies;                        // for 0, 1, 2 and 3
  engine::Ref<SceneObject> originSpawn;                            // the middle; else its own place
  Vec2 distanceSpawn{1, 1};                                        // between cells

  void Created() override;
};

}  // namespace game
