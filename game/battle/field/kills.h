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

}  // namespace game
