// The base of Death Blader's four attacks.
#pragma once

#include "game/battle/bosses/boss3/move_control.h"
#include "game/battle/bosses/framework/enemy_attack_base.h"

namespace game::bosses {

class Boss3AttackBase : public EnemyAttackBase {
 public:
  Ref<Boss03MoveControl> bossMove;
  Ref<EnemyAimToPlayerHelper> aimToPlayerHelper;

 protected:
  using MovePosition = Boss03MoveControl::MovePosition;

  // Plays the listener's animation, with one trigger; the wait ends with the listener.
  Outcome TriggerOnce(SkeletalCustomEventsSequenceListener& listener, engine::Callback<int> onTrigger) {
    return CalledBack(*this, [&](engine::Callback<> done) { listener.Start(*this, onTrigger, done, 1); });
  }
};

}  // namespace game::bosses
