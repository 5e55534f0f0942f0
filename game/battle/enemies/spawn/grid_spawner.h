// Enemies placed by a drawing of digits, one for each kind.
//
//   "BaseEnemySpawner": { "templates": ["spawns/wedge"], "distanceSpawn": [1, 1] }
//
// with assets/config/spawns/wedge.json: { "class": "EnemySpawnTemplateSO", "drawing": "01\n 2" }, and a scene
// whose KtAddressablePool links "e_1" to "e_4".
#pragma once

#include "engine/asset/config.h"
#include "game/battle/field/damage.h"

namespace game {

namespace BaseEnemyUtils {
std::string GetEnemyNameByID(int id);  // its key in KtAddressablePool, such as "e_3"
}

struct EnemySpawnTemplateSO {
  std::string drawing;  // rows of cells, such as "01\n 2"

  // Places an enemy for each digit, around `originPos`. `enemyID` holds the ids of 0, 1, 2 and 3.
  void Spawn(Vec2 disVec, Vec3 originPos, const std::vector<int>& enemyID) const;
};

class BaseEnemySpawner : public Component {
 public:
  std::vector<engine::ConfigRef<EnemySpawnTemplateSO>> templates;  // the first one is used
  engine::Ref<SceneObject> originSpawn;                            // the middle; else its own place
  Vec2 distanceSpawn{1, 1};                                        // between cells

  void Created() override;
};

}  // namespace game
