// The run's stats and buff modifiers, which skills, weapons, drones and drops apply to their own values.
// There is one in a chapter's battle and none elsewhere.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/survivor/run/run_modifiers.h"
#include "game/core/singletons.h"

namespace game {

enum class StatAndBuffType {
  None,
  InitHP,
  BaseDamage,
  Armor,
  CritRate,
  CritDamageMul,
  BoosterSuperDuration,
  AllSkillAtkModifier,
  AllSkillBulletSpeedModifier,
  AllSkillCooldownModifier,
  AllSkillRangeModifier,
  AllSkillPushForceModifier,
  AllSkillEffectDurationModifier,
  AllDroneDamageModifier,
  AllDroneSkillAtkModifier,
  AllDroneSkillCooldownModifier,
  HealOnLevelUp,
  ExpGainModifier,
  AllEnemySpeedModifier,
  RegenRatioBaseHPAmount,
  RegenRatioBaseHPInterval,
  ItemDropChance,
  HealOnKillBoss,
  GoldCollectModifier,
  DamageToBossModifier,
  AllHealAmountModifier,
};
ENUM_NAMES(StatAndBuffType, None, InitHP, BaseDamage, Armor, CritRate, CritDamageMul, BoosterSuperDuration,
           AllSkillAtkModifier, AllSkillBulletSpeedModifier, AllSkillCooldownModifier, AllSkillRangeModifier,
           AllSkillPushForceModifier, AllSkillEffectDurationModifier, AllDroneDamageModifier,
           AllDroneSkillAtkModifier, AllDroneSkillCooldownModifier, HealOnLevelUp, ExpGainModifier,
           AllEnemySpeedModifier, RegenRatioBaseHPAmount, RegenRatioBaseHPInterval, ItemDropChance,
           HealOnKillBoss, GoldCollectModifier, DamageToBossModifier, AllHealAmountModifier);

class GameplaySurvivorStatsAndBuffs : public TessarSingleton<GameplaySurvivorStatsAndBuffs> {
 public:
  Stat InitHP, BaseDamage, Armor;                // of the ship
  Stat CritRateModifier, CritDamageModifier{1};  // of a hit's own critical rate and damage
  Stat BoosterSuperDuration{1};                  // seconds more of each super mode
  Modifier AllSkillAtkModifier, AllSkillBulletSpeedModifier, AllSkillCooldownModifier, AllSkillRangeModifier,
      AllSkillPushForceModifier, AllSkillEffectDurationModifier, AllDroneDamageModifier;
  // Drones share the skills' attack and cooldown.
  Modifier &AllDroneSkillAtkModifier = AllSkillAtkModifier,
           &AllDroneSkillCooldownModifier = AllSkillCooldownModifier;
  Stat HealOnLevelUp, HealRatioOnKillBoss;
  Modifier ExpGainModifier, GoldCollectModifier, AllEnemySpeedModifier, DamageToBossModifier;
  Stat RegenRatioBaseHPAmount;                  // percent of the ship's maximum health
  Stat RegenRatioBaseHPInterval{1e11f, false};  // seconds between two
  Modifier ItemDropChanceModifier, AllHealAmountModifier;
  engine::TemplateRef vfxRegenByRatioBaseHP;

  // nullptr for StatAndBuffType::None.
  Modifier* GetModifier(StatAndBuffType type);

  void Update() override;

 private:
  double nextTimeRegenHP = 0;
};

// Knows the stats and does nothing with them: they regenerate the ship's health themselves.
class AutoRegenPlayerHP : public engine::Component {
 public:
  engine::Ref<GameplaySurvivorStatsAndBuffs> statsAndBuffs;
  void SetUp(GameplaySurvivorStatsAndBuffs& stats) { statsAndBuffs = &stats; }
};

// Implements IHitModifiers and IRunStats from the run's stats.
class RunNumbers : public engine::Component, public IHitModifiers, public IRunStats {
 public:
  float defaultDamage =
      100;  // the base damage of a run without gear; the levels' hit points are set against it

  float CritRateModifier(float critRate) const override {
    return Stats().CritRateModifier.ApplyModifier(critRate);
  }
  float CritDamageModifier(float damage) const override {
    return Stats().CritDamageModifier.ApplyModifier(damage);
  }
  float HealAmount(float amount) const override {
    return Stats().AllHealAmountModifier.ApplyModifier(amount);
  }
  float HealPickupBonus() const override { return Stats().HealOnLevelUp.ModifiedValue(); }
  float DamageToBoss(float damage) const override {
    return Stats().DamageToBossModifier.ApplyModifier(damage);
  }
  float ItemDropChance(float percent) const override {
    return Stats().ItemDropChanceModifier.ApplyModifier(percent);
  }
  float InitHP() const override { return Stats().InitHP.ModifiedValue(); }
  float Armor() const override { return Stats().Armor.ModifiedValue(); }
  float BaseDamage() const override { return Stats().BaseDamage.ModifiedValue(); }
  float BoosterSuperDuration() const override { return Stats().BoosterSuperDuration.ModifiedValue(); }

  void Created() override;

 private:
  GameplaySurvivorStatsAndBuffs& Stats() const { return *Get<GameplaySurvivorStatsAndBuffs>(); }
  void TellShip() { shipChanged.Raise(); }
};

}  // namespace game
