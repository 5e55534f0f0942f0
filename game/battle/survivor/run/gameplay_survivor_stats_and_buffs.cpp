/*
 * Holds the run's stats, finds them by type, heals the ship from them at intervals and offers them
 * to the rest of the battle. Buffs change a stat, and readers ask for its current value through
 * RunNumbers or directly. RunNumbers.Created registers itself as the source of those numbers and
 * passes changes of health and armor on to the ship.
 */
#include "game/battle/survivor/run/gameplay_survivor_stats_and_buffs.h"

#include "engine/object/pool.h"
#include "game/battle/field/ship_powers.h"

namespace game {

using namespace engine;

DESCRIBE(GameplaySurvivorStatsAndBuffs, vfxRegenByRatioBaseHP);
DESCRIBE(AutoRegenPlayerHP, statsAndBuffs);
DESCRIBE(RunNumbers, defaultDamage);

// The result points into this object, so it must not outlive the run's stats. Both drone types
// return the skills' own modifier, so a buff on either side acts on both.
Modifier* GameplaySurvivorStatsAndBuffs::GetModifier(StatAndBuffType type) {
  switch (type) {
    case StatAndBuffType::None:
      return nullptr;
    case StatAndBuffType::InitHP:
      return &InitHP;
    case StatAndBuffType::BaseDamage:
      return &BaseDamage;
    case StatAndBuffType::Armor:
      return &Armor;
    case StatAndBuffType::CritRate:
      return &CritRateModifier;
    case StatAndBuffType::CritDamageMul:
      return &CritDamageModifier;
    case StatAndBuffType::BoosterSuperDuration:
      return &BoosterSuperDuration;
    case StatAndBuffType::AllSkillAtkModifier:
    case StatAndBuffType::AllDroneSkillAtkModifier:
      return &AllSkillAtkModifier;
    case StatAndBuffType::AllSkillBulletSpeedModifier:
      return &AllSkillBulletSpeedModifier;
    case StatAndBuffType::AllSkillCooldownModifier:
    case StatAndBuffType::AllDroneSkillCooldownModifier:
      return &AllSkillCooldownModifier;
    case StatAndBuffType::AllSkillRangeModifier:
      return &AllSkillRangeModifier;
    case StatAndBuffType::AllSkillPushForceModifier:
      return &AllSkillPushForceModifier;
    case StatAndBuffType::AllSkillEffectDurationModifier:
      return &AllSkillEffectDurationModifier;
    case StatAndBuffType::AllDroneDamageModifier:
      return &AllDroneDamageModifier;
    case StatAndBuffType::HealOnLevelUp:
      return &HealOnLevelUp;
    case StatAndBuffType::ExpGainModifier:
      return &ExpGainModifier;
    case StatAndBuffType::AllEnemySpeedModifier:
      return &AllEnemySpeedModifier;
    case StatAndBuffType::RegenRatioBaseHPAmount:
      return &RegenRatioBaseHPAmount;
    case StatAndBuffType::RegenRatioBaseHPInterval:
      return &RegenRatioBaseHPInterval;
    case StatAndBuffType::ItemDropChance:
      return &ItemDropChanceModifier;
    case StatAndBuffType::HealOnKillBoss:
      return &HealRatioOnKillBoss;
    case StatAndBuffType::GoldCollectModifier:
      return &GoldCollectModifier;
    case StatAndBuffType::DamageToBossModifier:
      return &DamageToBossModifier;
    case StatAndBuffType::AllHealAmountModifier:
      return &AllHealAmountModifier;
  }
  // The switch has no default, so a compiler can warn when a new type lacks a case. Only a number
  // outside the enum gets here.
  return nullptr;
}

void GameplaySurvivorStatsAndBuffs::Update() {
  const float percent = RegenRatioBaseHPAmount.ModifiedValue(),
              interval = RegenRatioBaseHPInterval.ModifiedValue();
  // nextTimeRegenHP starts at 0, so the first heal comes as soon as both stats are positive.
  if (percent <= 0 || interval <= 0 || Time().time <= nextTimeRegenHP) return;
  IShipPowers* ship = ShipPowers();
  // The time isn't moved on here, so a ship that is back after the interval has passed is healed
  // at once.
  if (!ship || Ship()->IsDead()) return;
  // The heal buffs act on the percentage, not on the health. With 500 maximum health, 2 percent
  // and a heal buff that makes it 3, the ship gains 15.
  ship->ChangeHealthCurrent(ship->HealthMax() * AllHealAmountModifier.ApplyModifier(percent) / 100);
  if (vfxRegenByRatioBaseHP) Spawn(*vfxRegenByRatioBaseHP, {.inWorld = ShipPosition()});
  nextTimeRegenHP = Time().time + interval;
}

void RunNumbers::Created() {
  HitModifiers().Add(this);
  RunStats() = this;
  // ORIGIN is a kind of buff that only a stat takes, not a plain modifier. The default goes in as
  // a source like any other, next to those that gear or skills may add.
  Stats().BaseDamage.ApplyBuff(
      std::make_shared<SimpleBuffSource>(BuffModifierType::ORIGIN, "Default", defaultDamage));
  // Only these two raise shipChanged. Other numbers, such as the base damage, have to be read anew
  // when they are used.
  Stats().InitHP.onChanged.Add(this, &RunNumbers::TellShip);
  Stats().Armor.onChanged.Add(this, &RunNumbers::TellShip);
}

}  // namespace game
