// A crowded battle: all twelve kinds of enemies on their paths, each shooting, and what they shot.
#pragma once

#include "engine/object/pool.h"
#include "game/app/game_manager.h"
#include "game/battle/bullets/shots/zedo_bullet.h"
#include "game/battle/enemies/attack/enemy_attack.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "tests/game/battle/test_ship.h"

namespace game {

constexpr int kCrowd = 400, kCrowdBullets = 2'000;

inline int BulletsInFlight() { return static_cast<int>(engine::Objects().FindAll<ZedoBullet>().size()); }

inline void SendIntoCrowd(int i, float health) {
  static constexpr const char* kKinds[] = {"stinger", "wasp",  "mantis", "moth",    "crab",  "hammer",
                                           "drill",   "anvil", "prism",  "orbiter", "jelly", "shard"};
  const engine::TemplateRef source(std::string("enemies/") + kKinds[i % 12]);
  auto& enemy = *engine::Spawn(*source).Get<EnemyEntity>();
  enemy.Health()->Setup(health);
  // Twenty to a row: enemy 0 is at (-3.3, 1), enemy 399 at (3.16, 5.75).
  const float x = static_cast<float>(i % 20) * 0.34f - 3.3f, y = static_cast<float>(i / 20) * 0.25f + 1;
  auto way = std::make_shared<MilionEnemyMovementData>();
  // Eight points, 45 degrees apart, make a ring of radius 0.8 around the enemy's own place in the
  // grid.
  for (int k = 0; k < 8; ++k) {
    const engine::Vec2 around = engine::Direction(static_cast<float>(k) * 45) * 0.8f;
    way->points.push_back({x + around.x, y + around.y});
  }
  way->behaviour = MilionBehaviourType::Looping;
  way->duration = 4;
  enemy.Movement()->MilionSetup(way);
  // The last value runs from 0 to 59/60 and then starts again, so neighbours differ; enemy 30 gets
  // 0.5.
  KtEnemyAttackCommon::EnemyAttackData attack{
      {.damage = 1, .speed = 1.6f}, 1, static_cast<float>(i % 60) / 60};
  // Since 3 divides 12, a kind has the same attack type throughout: stinger, moth, drill and
  // orbiter have 0.
  attack.attackType = i % 3;
  KtEnemyAttackCommon::Instance()->AddEnemyAttack(*enemy.object, attack);
}

// Runs until the bullets are there. Returns the ship, which outlives them.
inline SceneObject& MakeCrowdedBattle(engine::Game& game, float enemyHealth) {
  game.Add<engine::Collisions>();
  GameManager::Instance()->modePlay = GamePlayMode::PVP;  // brings its own enemies
  MakePlayArea();
  auto& ship = MakeShip({0, -5});
  // Enough to outlast the shooting of the whole crowd.
  ship.health = 1e9f;
  engine::Clone(engine::Templates::Get().Read("battle/enemies"));
  game.Run(2);
  for (int i = 0; i < kCrowd; ++i) SendIntoCrowd(i, enemyHealth);
  // Gives up after 1200 ticks, so fewer bullets than kCrowdBullets may be in flight on return. A
  // caller that depends on the number must count them, as CrowdedBattle does.
  for (int i = 0; i < 1200 && BulletsInFlight() < kCrowdBullets; ++i) game.Tick();
  return *ship.object;
}

}  // namespace game
