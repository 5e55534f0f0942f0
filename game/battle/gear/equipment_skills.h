// Carries out the skills of the equipment that the flying ship wears: those that a battle's events raise,
// the timed ones, and the passive ones that change hits and drops. Their values are in
// game/state/ships/equipment/loadout.h.
#pragma once

#include <map>

#include "engine/object/template.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/field/hit.h"
#include "game/battle/player/player.h"
#include "game/state/ships/equipment/item_skill.h"

namespace game::gear {

class EquipmentSkillProvider : public OSingeton<EquipmentSkillProvider>, public IHitModifiers {
 public:
  engine::TemplateRef crate, rocket;
  float rocketDamageRatio = 3;  // of the main gun's damage
  engine::TemplateRef healFX, armorFX;

  float CritRateModifier(float critRate) const override;
  float CritDamageModifier(float damage) const override;
  float ShieldBreakChance() const override;
  bool KillsAtOnce(const IEnemy& enemy) const override;

  void Start() override;
  void Update() override;
  void LateUpdate() override;
  void Destroyed() override;

 private:
  void ChangeShip(ShipIndex);
  void CountKill(IEnemy*, Vec3);
  void RunConditional(const ships::SkillDataRuntimeCommon& skill);
  void RunTimed(const ships::SkillDataByTime& skill);
  void Heal(float points);
  void GainArmor(float points);
  void ApplyArmor();
  void MakeEmergencyShield(float seconds);

  std::map<ships::ItemSkill, float> sinceLastRun;  // seconds
};

}  // namespace game::gear
