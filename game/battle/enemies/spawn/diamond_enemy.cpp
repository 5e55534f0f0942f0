// The diamond enemy: it visits two durations of every level, hurts nobody, and whoever breaks it is rewarded.
#include "engine/asset/assets.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/core/util/random_utility.h"

namespace game {

// One in the first half of the level, one in the second.
void EnemyManager::PlanDiamonds() {
  const int count = DurationNumber();
  diamondDurations = {Rules().Range(0, count / 2), Rules().Range(count / 2, count)};
  if (chapter->diamondEnemies.empty()) return;
  engine::LoadAsset<engine::Template>(chapter->diamondEnemies.front().Key());
  onEnterDurationEvent.Add(this, &EnemyManager::DurationBegan);
}

void EnemyManager::DurationBegan(int index, const DurationChapterData* duration) {
  if (index == diamondDurations[0] || index == diamondDurations[1])
    Run(VisitOfDiamond(index, static_cast<float>(duration->duration)));
}

Routine EnemyManager::VisitOfDiamond(int index, float length) {
  co_await engine::RealSeconds(Rules().Range(length / 4, length * 3 / 4));
  engine::LogInfo("================Spawn Diamond enemy============== in duration " + std::to_string(index));
  SceneObject& diamond = engine::Spawn(*chapter->diamondEnemies.front());
  auto* entity = diamond.Get<EnemyEntity>();
  entity->Health()->Setup(static_cast<float>((level * 500 + 500) * (index + 1)));
  EnemyMovement& movement = *entity->Movement();
  movement.SetupInfoRandom({.range = 0.5f, .speed = 1.5f, .offset = {0.1f, 0.1f, 0.1f}});
  movement.Run(movement.EnemyDiamondMovement(15));
}

}  // namespace game
