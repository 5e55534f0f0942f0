// The attacks of the run's drones. One is written as game/battle/drones/body/attack_cycle.h says, and hits as
// every skill does, with Strike. Curves "PerLevel" are read with At and Count.
#pragma once

#include "game/battle/drones/body/attack_cycle.h"
#include "game/battle/survivor/skills/battle_analyzer.h"
#include "game/battle/survivor/skills/damage_dealer.h"

namespace game::skills {

using SurvivorAttackCycle = drones::AttackCycle<DamageDealer>;

class SurvivorDroneAttackBase : public SurvivorAttackCycle {
 public:
  Curve atkPerLevel = OverLevel(1, 3);  // times the run's base damage

  // From here on, OnChangedStats follows every change of the level, and of the run's speed, range and damage.
  void SetUp(BattleAnalyzer& analyzer, GameplaySurvivorStatsAndBuffs& stats);
  void UpdateLevel(int newLevel);
  void StartAttack(engine::Callback<> onFinished, engine::Callback<> onCanceled);  // counts from 0

  float CurrentAtk() const { return At(atkPerLevel); }
  float Damage() const;

 protected:
  virtual void OnUpdateLevel() {}

  int Level() const { return level; }
  float At(const Curve& curve) const { return curve(static_cast<float>(level)); }
  int Count(const Curve& curve) const { return CountAt(curve, level); }
  Vec2 Position() const { return object->WorldPosition().XY(); }

  // What the run's buffs make of the attack's own numbers.
  float Range(float own) const { return Stats().AllSkillRangeModifier.ApplyModifier(own); }
  float Speed(float own) const { return Stats().AllSkillBulletSpeedModifier.ApplyModifier(own); }
  float Duration(float own) const { return Stats().AllSkillEffectDurationModifier.ApplyModifier(own); }
  GameplaySurvivorStatsAndBuffs& Stats() const { return *gameplaySurvivorStats; }

  Ref<BattleAnalyzer> battleAnalyzer;

 private:
  Ref<GameplaySurvivorStatsAndBuffs> gameplaySurvivorStats;
  int level = 1;
};

class SurvivorDroneAttackSpecialBase : public drones::WindsUp<SurvivorDroneAttackBase> {
 public:
  SurvivorDroneAttackSpecialBase() { isLookToTarget = false; }
};

}  // namespace game::skills
