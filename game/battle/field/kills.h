// Kills, for all who count them: the run's experience and coins, missions, statistics.
//
//   EnemyKilled().Add(this, &Run::Count);
//   EnemyKilled().Raise(this, object->WorldPosition());     by every enemy, once, when it is killed
#pragma once

#include "engine/event/event.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/enemy_facts.h"

namespace game {

engine::Event<IEnemy*, Vec3>& EnemyKilled();

// Raised when a boss appears; the ship's equipment listens.
engine::Event<>& BossMet();
// Raised when a mini-boss dies, and at a big boss's main explosion. The level then goes on, and the run pays
// its rewards.
engine::Event<IEnemy*, Vec3>& BossExploded();
void AnnounceBossExplosion(IEnemy& boss, Vec3 at);  // raises that, and "BossExplDead"

}  // namespace game
