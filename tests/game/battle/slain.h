// An enemy that has been killed, and nothing else.
#pragma once

#include "game/battle/field/kills.h"

namespace game {

struct Slain : IEnemy {
  EnemyType type = EnemyType::Boss;
  EnemyType Type() const override { return type; }
  EnemyState State() const override { return EnemyState::Die; }
  float HealthRatio() const override { return 0; }
};

}  // namespace game
