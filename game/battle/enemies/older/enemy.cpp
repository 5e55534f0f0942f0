/*
 * Takes an enemy from spawn to death. Enabling it sets the state Fly and listens for the stats,
 * whose arrival sets areStatsLoaded and so releases WaitUntilLoadStatComplete. A death goes
 * through FinishDeath to DieS and ChangeState, which runs the state's effect as a routine.
 */
#include "game/battle/enemies/older/enemy.h"

#include "engine/tween/tween.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/special_enemy_helper.h"

namespace game {

DESCRIBE(EnemyAttackController, startDelayAttack, damage);

namespace older {

DESCRIBE(Enemy, playerLayer);

void Enemy::Enabled() {
  EnemyEntity::Enabled();
  loadStatsCompleted.Add(this, &Enemy::CommonStats);
  state = EnemyState::Fly;
}

void Enemy::Start() {
  if (Movement()) Movement()->SetEnabled(true);
}

void Enemy::Disabled() {
  // Enabled adds CommonStats anew, so without this an enemy used again would hear it twice. The
  // cleared flag makes the next life wait for its own stats.
  loadStatsCompleted.Clear();
  overrideOnDieAction.Clear();
  areStatsLoaded = overrideDieInvoke = false;
  EnemyEntity::Disabled();
}

engine::Routine Enemy::WaitUntilLoadStatComplete() const {
  co_await engine::Until([this] { return areStatsLoaded; });
}

void Enemy::FinishDeath() {
  if (overrideDieInvoke) return overrideOnDieAction.Raise();
  DieS();
}

// The listeners come first: the state's effect switches the enemy off, which drops them.
void Enemy::DieS() {
  onDieAction.Raise();
  ChangeState(EnemyState::Die);
}

void Enemy::DieSEffect() { SpecialEnemyHelper::Show(templateDie, object->WorldPosition()); }

void Enemy::ChangeState(EnemyState to, engine::Callback<> callback, engine::RunningTween tween) {
  // The state changes at once, the effect only runs after it.
  state = to;
  Run(DelayStateEffect(std::move(callback), std::move(tween)));
}

engine::Routine Enemy::DelayStateEffect(engine::Callback<>, engine::RunningTween) {
  // An override that has an effect must call the callback itself.
  co_await engine::NextTick();
}

void Enemy::RotateToPlayerUpdate(Vec3 target, float rotateSpeed) {
  SpecialEnemyHelper::TurnTowards(*object, target, rotateSpeed);
}

}  // namespace older
}  // namespace game
