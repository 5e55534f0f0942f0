// What a blade or a beam has done, for the statistics of whoever owns it.
#pragma once

#include "game/battle/field/run_stats.h"

namespace game::drones {

class CountsHits : public Component {
 public:
  float countTotalDamage = 0;  // as the targets took it
  int countTotalHits = 0, countTotalKills = 0;

 protected:
  void ResetCounts() { countTotalDamage = 0, countTotalHits = countTotalKills = 0; }
  void Strike(SceneObject& target, float damage, float critRatio) {
    ++countTotalHits;
    countTotalDamage +=
        target.Get<ITakeDamage>()->TakedDamage(DamageAgainst(target, damage), target.WorldPosition(),
                                               critRatio, {this, &CountsHits::OnTargetKilled});
  }

 private:
  void OnTargetKilled() { ++countTotalKills; }
};

}  // namespace game::drones
