// The enemy interface that other battle rooms use.
#pragma once

#include "engine/value/enum_names.h"
#include "game/battle/field/damage.h"

namespace game {

// Level files store the numeric values.
enum class EnemyType { Normal = 0, Special = 1, Captain = 2, MiniBoss = 3, Boss = 4, None = 10000 };
ENUM_NAMES(EnemyType, Normal, Special, Captain, MiniBoss, Boss, None);
constexpr bool IsBoss(EnemyType type) { return type == EnemyType::MiniBoss || type == EnemyType::Boss; }
enum class EnemyState { Fly, Tele, Idle, Attack, Freeze, Die, FlyOut };
ENUM_NAMES(EnemyState, Fly, Tele, Idle, Attack, Freeze, Die, FlyOut);

// Implemented by every enemy, mini-boss and boss.
class IEnemy {
 public:
  virtual ~IEnemy() = default;
  virtual EnemyType Type() const = 0;
  virtual EnemyState State() const = 0;
  virtual float HealthRatio() const = 0;  // 0 when it is dead
  virtual float HpMax() const { return 0; }
  virtual void Die() {}  // at once, whatever protects it
  bool IsDead() const { return State() == EnemyState::Die || HealthRatio() <= 0; }
  void OnDieEvent() const;  // its death as a deed, which achievements and results count
};

}  // namespace game
