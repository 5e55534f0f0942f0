// Puts the buffs of passive skills on the run's stats.
#pragma once

#include "game/battle/survivor/skills/skill_assets.h"

namespace game {

class ApplySurvivorPassiveEffectToStatsHelper : public Component {
 public:
  void Apply(const PassiveSkill& skill, int level);  // in place of what it gave at another level
  void Remove(const PassiveSkill& skill);

 private:
  // One source for each of the skill's buffs.
  engine::OrderedMap<const PassiveSkill*, std::vector<std::shared_ptr<SimpleBuffSource>>> dictBuffData;
};

}  // namespace game
