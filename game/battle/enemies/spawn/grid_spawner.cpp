#include "game/battle/enemies/spawn/grid_spawner.h"

#include "engine/object/pool.h"
#include "engine/value/text.h"

namespace game {

DESCRIBE(EnemySpawnTemplateSO, drawing);
DESCRIBE(BaseEnemySpawner, templates, enemies, originSpawn, distanceSpawn);

std::vector<std::pair<int, Vec3>> EnemySpawnTemplateSO::Cells(Vec2 disVec, Vec3 originPos) const {
  const std::vector<std::string> rows = engine::Split(drawing, "\n");
  size_t columns = 0;
  for (const std::string& row : rows) columns = std::max(columns, row.size());
  const Vec2 half = Vec2{static_cast<float>(columns) - 1, static_cast<float>(rows.size()) - 1} / 2;
  std::vector<std::pair<int, Vec3>> cells;
  for (size_t y = 0; y < rows.size(); ++y) {
    for (size_t x = 0; x < rows[y].size(); ++x) {
      const int digit = rows[y][x] - '0';
      const Vec2 from = Vec2{static_cast<float>(x), static_cast<float>(y)} - half;
      if (digit >= 0 && digit <= 3)
        cells.emplace_back(digit, originPos + Vec3{from.x * disVec.x, -from.y * disVec.y});
    }
  }
  return cells;
}

void EnemySpawnTemplateSO::Spawn(Vec2 disVec, Vec3 originPos,
                                 const std::vector<engine::TemplateRef>& enemies) const {
  for (const auto& [digit, at] : Cells(disVec, originPos)) {
    if (digit < std::ssize(enemies)) engine::Spawn(*enemies[digit], {.inWorld = at});
  }
}

void BaseEnemySpawner::Created() {
  if (templates.empty()) return;
  templates.front()->Spawn(distanceSpawn, (originSpawn ? *originSpawn : *object).WorldPosition(), enemies);
}

}  // namespace game
