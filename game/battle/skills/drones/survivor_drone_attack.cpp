/*
 * Ties a drone attack to the run's stats: SetUp binds them, UpdateLevel sets the level at which
 * curves are read, and Damage combines the two.
 */
#include "game/battle/skills/drones/survivor_drone_attack.h"

namespace game::skills {

DESCRIBE_ATTACK_CYCLE(SurvivorAttackCycle);
DESCRIBE(SurvivorDroneAttackBase, atkPerLevel);
DESCRIBE_WIND_UP(SurvivorDroneAttackSpecialBase);

void SurvivorDroneAttackBase::SetUp(BattleAnalyzer& analyzer, GameplaySurvivorStatsAndBuffs& stats) {
  battleAnalyzer = &analyzer;
  gameplaySurvivorStats = &stats;
  for (Modifier* modifier : {&stats.AllSkillBulletSpeedModifier, &stats.AllSkillRangeModifier,
                             &stats.AllDroneDamageModifier, &stats.AllSkillAtkModifier})
    modifier->onChanged.Add(this, [this] { OnChangedStats(); });
  Prepare();
}

void SurvivorDroneAttackBase::UpdateLevel(int newLevel) {
  level = newLevel;
  OnUpdateLevel();
  // Comes last, so that what it recomputes already sees the new level and the subclass's own
  // update.
  OnChangedStats();
}

void SurvivorDroneAttackBase::StartAttack(engine::Callback<> onFinished, engine::Callback<> onCanceled) {
  ResetStatistic();
  SurvivorAttackCycle::StartAttack(std::move(onFinished), std::move(onCanceled));
}

float SurvivorDroneAttackBase::Damage() const {
  // With a base damage of 10 and an attack curve at 3, a run without buffs gives 30.
  return Stats().AllDroneDamageModifier.ApplyModifier(
      Stats().BaseDamage.ModifiedValue() * Stats().AllDroneSkillAtkModifier.ApplyModifier(CurrentAtk()));
}

}  // namespace game::skills
