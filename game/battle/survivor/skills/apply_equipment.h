// The start of a run: gear and talents become buffs on the run's stats, and the worn weapon the first skill.
#pragma once

#include "game/battle/survivor/skills/skill_manager.h"

namespace game {

// The rarity of the worn gear if that gives this weapon, else COMMON.
WeaponRarity WornRarityOf(const WeaponSkill& weapon);

class ApplyEquipmentOnPlayerStats : public Component {
 public:
  Ref<ShipSurvivorSkillManager> skillManager;
  engine::ConfigRef<WeaponSkill> defaultWeapon;  // where the gear gives none
  // The gear's health and damage count where they are greater.
  bool isForceUseDefaultHPAndDamage = false;
  float defaultHP = 1, defaultDamage = 1;
  float initCritRate = 0, initCritDamageMul = 1, initSuperDuration = 1;

  void SetUp();              // another call in the same run does nothing
  void AddStartingWeapon();  // unless one is owned

  void Start() override { SetUp(); }

 private:
  void ApplyGear();
  void ApplyTalents();
  bool isSetUp = false;
};

}  // namespace game
