/*
 * Works out the damage of a fleet drone's attack and tells the attack when its stats change. Both
 * stat updates store their levels first and end in UpdateDamage, which recomputes the number that
 * Damage() hands out and then calls OnChangedStats. During OnChangedUpgradeLevel the old damage
 * still stands.
 */
#include "game/battle/drones/body/drone_attack.h"

#include "game/battle/field/constants.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::drones {

DESCRIBE_ATTACK_CYCLE(FleetAttackCycle);
DESCRIBE(PlayerDroneAttackBase, damageOverUpgrade, damageMultiplierPerShipPowerLevel);
DESCRIBE_WIND_UP(PlayerDroneAttackSpecialGeneral);

void PlayerDroneAttackBase::SetUp(PlayerDroneTargetScanner& targets) {
  scanner = &targets;
  Prepare();
}

void PlayerDroneAttackBase::UpdateStats(int level, int powerLevel) {
  droneLevel = level, shipPowerLevel = powerLevel;
  OnChangedUpgradeLevel();
  UpdateDamage();
}

void PlayerDroneAttackBase::UpdateStatsOnChangedShipPowerLevel(int powerLevel) {
  shipPowerLevel = powerLevel;
  UpdateDamage();
}

void PlayerDroneAttackBase::UpdateDamage() {
  const int talent = chapter::TalentManager::Instance()->GetTalentAmount(chapter::TalentType::DroneDamage);
  const float equipment = ships::ItemEquippedDataManager::GetSkillValue(ships::ItemSkill::IncreaseDmgDrone);
  // Talent and equipment are percentages that add up before they multiply: 10 and 15 give 1.25,
  // not 1.1 times 1.15.
  const float multiplier = 1 + (static_cast<float>(talent) + equipment) / 100;
  damage = At(damageOverUpgrade) * AtPower(damageMultiplierPerShipPowerLevel) * multiplier;
  OnChangedStats();
}

float PlayerDroneAttackBase::AverageCritMultiplier(float critRatio) {
  return engine::Lerp(1.f, KtCommonDatas::CRIT_DMG_DEFAULT, critRatio);
}

}  // namespace game::drones
