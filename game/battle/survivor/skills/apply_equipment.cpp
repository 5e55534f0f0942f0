/*
 * Turns the player's gear and talents into the state a run starts with. SetUp does its work once
 * per component: it loads the models, adds a first weapon unless the run was restored, then
 * registers buffs for gear and for talents. Both kinds pass through BuffStat into the modifiers of
 * the one GameplaySurvivorStatsAndBuffs, so that singleton must exist by then. The worn weapon,
 * read from EquipmentManager, decides both the first skill and its rarity.
 */
#include "game/battle/survivor/skills/apply_equipment.h"

#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/talents/talent_manager.h"

namespace game {

using chapter::EquipmentManager;
using chapter::TalentType;

DESCRIBE(ApplyEquipmentOnPlayerStats, skillManager, defaultWeapon, isForceUseDefaultHPAndDamage, defaultHP,
         defaultDamage, initCritRate, initCritDamageMul, initSuperDuration);

namespace {

// One row of the table below: the talent's amount times factor goes to the stat, in the way that
// `how` says. A factor of 0.01 turns whole-number amounts into fractions.
struct TalentBuff {
  TalentType talent;
  StatAndBuffType stat;
  BuffModifierType how;
  float factor = 1;
};
// Heal pickups add HealOnLevelUp to what they give; HealOnKillBoss is a share of the full health.
constexpr TalentBuff kTalentBuffs[] = {
    {TalentType::PowerUp, StatAndBuffType::BaseDamage, BuffModifierType::ADD_ORIGIN},
    {TalentType::FullEnergy, StatAndBuffType::InitHP, BuffModifierType::ADD_ORIGIN},
    {TalentType::Protection, StatAndBuffType::Armor, BuffModifierType::ADD_ORIGIN},
    {TalentType::Restoration, StatAndBuffType::HealOnLevelUp, BuffModifierType::ORIGIN},
    {TalentType::DroneDamage, StatAndBuffType::AllDroneDamageModifier, BuffModifierType::ADD_PERCENT},
    {TalentType::LuckyItem, StatAndBuffType::ItemDropChance, BuffModifierType::ADD_PERCENT},
    {TalentType::Worthy, StatAndBuffType::HealOnKillBoss, BuffModifierType::ADD_ORIGIN, 0.01f},
    {TalentType::GrowUp, StatAndBuffType::ExpGainModifier, BuffModifierType::ADD_PERCENT},
    {TalentType::GoldCollection, StatAndBuffType::GoldCollectModifier, BuffModifierType::ADD_PERCENT},
    {TalentType::NoFear, StatAndBuffType::DamageToBossModifier, BuffModifierType::ADD_PERCENT},
    {TalentType::CriticalRate, StatAndBuffType::CritRate, BuffModifierType::ADD_ORIGIN, 0.01f},
    {TalentType::CriticalDamage, StatAndBuffType::CritDamageMul, BuffModifierType::ADD_PERCENT},
    {TalentType::SuperTime, StatAndBuffType::BoosterSuperDuration, BuffModifierType::ADD_PERCENT},
    {TalentType::HealingTime, StatAndBuffType::AllHealAmountModifier, BuffModifierType::ADD_PERCENT},
};

void BuffStat(StatAndBuffType stat, BuffModifierType how, std::string name, float value) {
  GameplaySurvivorStatsAndBuffs::Instance()->GetModifier(stat)->ApplyBuff(
      std::make_shared<SimpleBuffSource>(how, std::move(name), value));
}

const chapter::ItemOwner* WornWeapon() {
  return EquipmentManager::Instance()->GetItemEquipedSlot(rewards::EItemType::Weapon);
}

}  // namespace

// The worn item counts only if it is this very weapon; for another one, or with an empty slot, the
// grade is 0. The range is checked before the cast, so a grade of MAX_RARIRY or more gives COMMON
// and not a value outside the known rarities.
WeaponRarity WornRarityOf(const WeaponSkill& weapon) {
  const chapter::ItemOwner* worn = WornWeapon();
  const int grade = worn && worn->eItemName == weapon.itemName
                        ? EquipmentManager::ConvertRarityToInt(worn->eItemRarity)
                        : 0;
  return grade >= 0 && grade < WeaponSkill::MAX_RARIRY ? static_cast<WeaponRarity>(grade)
                                                       : WeaponRarity::COMMON;
}

void ApplyEquipmentOnPlayerStats::SetUp() {
  // Sets the flag and tests its old value in one step. Start thus finds the work done if SetUp was
  // called earlier, and no buff is registered twice.
  if (std::exchange(isSetUp, true)) return;
  skillManager->playerModelControl->LoadModelsByEquipments();
  if (!ChapterGameplayManager::Instance()->IsRestored()) AddStartingWeapon();
  ApplyGear();
  ApplyTalents();
}

void ApplyEquipmentOnPlayerStats::AddStartingWeapon() {
  if (!skillManager->ControlsOf(Skill::SkillType::WEAPON).empty()) return;
  const WeaponSkill* weapon =
      WornWeapon() ? skillManager->skillLibrary->GetWeaponSO(WornWeapon()->eItemName) : nullptr;
  // The library may have no skill for the worn item; then, as with an empty slot, defaultWeapon
  // steps in at COMMON rarity. With neither, no weapon is added.
  if (weapon) return skillManager->AddWeaponSkill(*weapon, WornRarityOf(*weapon), 1);
  if (defaultWeapon) skillManager->AddWeaponSkill(*defaultWeapon, WeaponRarity::COMMON, 1);
}

void ApplyEquipmentOnPlayerStats::ApplyGear() {
  using enum BuffModifierType;
  BuffStat(StatAndBuffType::InitHP, ORIGIN, "Default", defaultHP);
  BuffStat(StatAndBuffType::BaseDamage, ORIGIN, "Default", defaultDamage);
  BuffStat(StatAndBuffType::CritRate, ADD_ORIGIN, "Init", initCritRate);
  BuffStat(StatAndBuffType::CritDamageMul, MUL, "Init", initCritDamageMul);
  BuffStat(StatAndBuffType::BoosterSuperDuration, ORIGIN, "Init", initSuperDuration);
  // The defaults and the crit and duration values above are registered in either case; this leaves
  // out only the gear's own health and damage.
  if (isForceUseDefaultHPAndDamage) return;
  BuffStat(StatAndBuffType::InitHP, ORIGIN, "Equipments", EquipmentManager::Instance()->GetHPEquiped());
  BuffStat(StatAndBuffType::BaseDamage, ORIGIN, "Equipments",
           EquipmentManager::Instance()->GetDamageEquiped());
}

void ApplyEquipmentOnPlayerStats::ApplyTalents() {
  for (const TalentBuff& buff : kTalentBuffs) {
    const int amount = chapter::TalentManager::Instance()->GetTalentAmount(buff.talent);
    // A talent with amount 0 registers nothing. CriticalRate with amount 3 gives CritRate a buff
    // of 3 * 0.01 = 0.03.
    if (amount >= 1)
      BuffStat(buff.stat, buff.how, engine::Format("Talent {0}", buff.talent),
               static_cast<float>(amount) * buff.factor);
  }
}

}  // namespace game
