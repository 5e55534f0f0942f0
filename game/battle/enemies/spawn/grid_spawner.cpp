/*
 * Turns a text drawing into enemies on a grid. As a BaseEnemySpawner is created, it hands its
 * spacing, its middle and four ids to its first template, whose Spawn() turns digits into ids, ids
 * into pool keys, and moves the instances into place. KtAddressablePool must know those keys by
 * then, since a key that yields no object is skipped.
 */
#include "game/battle/enemies/spawn/grid_spawner.h"

#include "engine/value/text.h"
#include "game/data/assets/addressable_pool.h"

namespace game {

DESCRIBE(EnemySpawnTemplateSO, drawing);
DESCRIBE(BaseEnemySpawner, templates, originSpawn, distanceSpawn);

std::string BaseEnemyUtils::GetEnemyNameByID(int id) { return "e_" + std::to_string(id); }

void EnemySpawnTemplateSO::Spawn(Vec2 disVec, Vec3 originPos, const std::vector<int>& enemyID) const {
  const std::vector<std::string> rows = engine::Split(drawing, "\n");
  size_t columns = 0;
  for (const std::string& row : rows) columns = std::max(columns, row.size());
  // Converted to float before the subtraction, so that zero columns give -1 and not a huge
  // unsigned number. "01\n 2" has 2 columns and 2 rows: half is (0.5, 0.5).
  const Vec2 half = Vec2{static_cast<float>(columns) - 1, static_cast<float>(rows.size()) - 1} / 2;
  for (size_t y = 0; y < rows.size(); ++y) {
    for (size_t x = 0; x < rows[y].size(); ++x) {
      // A blank gives 32 - 48 = -16 and leaves its cell empty.
      const int digit = rows[y][x] - '0';
      if (digit < 0 || digit > 3 || digit >= std::ssize(enemyID)) continue;
      const std::string name = BaseEnemyUtils::GetEnemyNameByID(enemyID[digit]);
      SceneObject* enemy = KtAddressablePool::Instance()->GetPrefabSync(name);
      if (!enemy) continue;
      const Vec2 from = Vec2{static_cast<float>(x), static_cast<float>(y)} - half;
      // Rows run downwards but y upwards, hence the minus: the 2 in "01\n 2" lands at (+0.5, -0.5)
      // from the middle with a spacing of 1.
      enemy->SetWorldPosition(originPos + Vec3{from.x * disVec.x, -from.y * disVec.y});
    }
  }
}

void BaseEnemySpawner::Created() {
  if (templates.empty()) return;
  templates.front()->Spawn(distanceSpawn, (originSpawn ? *originSpawn : *object).WorldPosition(),
                           {1, 2, 3, 4});
}

}  // namespace game
