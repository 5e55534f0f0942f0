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

// A boss has come: the ship's equipment may answer.
engine::Event<>& BossMet();
// A boss's end has been shown, which may be a while after its kill. The level goes on, and the run pays.
engine::Event<IEnemy*, Vec3>& BossExploded();
void AnnounceBossExplosion(IEnemy& boss, Vec3 at);  // raises that, and "BossExplDead"

}  // namespace game
