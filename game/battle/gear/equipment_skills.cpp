/*
 * Links the events of a battle to the skills of the worn equipment. The handlers set up in Start
 * raise skills through the loadout, whose OnSkillRaised leads back to RunConditional, where the
 * effect is applied. Timed skills run from Update and instant kills from LateUpdate, while hits
 * ask for the passive modifiers. Armor, damage and kill counts gained on the way are kept in the
 * loadout's shared record, not here, until Destroyed ends them.
 */
#include "game/battle/gear/equipment_skills.h"

#include "engine/object/pool.h"
#include "engine/object/world.h"
#include "engine/value/log.h"
#include "game/battle/drops/box_drop_by_item_modifier.h"
#include "game/battle/drops/clear_object_gameplay_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/field/constants.h"
#include "game/battle/field/kills.h"
#include "game/battle/gear/rocket.h"
#include "game/battle/player/ship_data_runtime_provider.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::gear {

using ships::ItemSkill;
namespace worn = ships::ItemEquippedDataManager;

DESCRIBE(EquipmentSkillProvider, crate, rocket, rocketDamageRatio, healFX, armorFX);

namespace {

constexpr int kKillsForReward = 50;

// The value of a skill that is given in percent, as a share.
float SkillShare(ItemSkill skill) { return worn::GetSkillValue(skill) / 100; }

// Empty for a skill that drops no crate, which RunTimed uses to tell the two kinds apart.
std::optional<DropBoosterType> CrateContent(ItemSkill skill) {
  static constexpr std::pair<ItemSkill, DropBoosterType> kCrates[] = {
      {ItemSkill::DropHPBoosterAfterTime, DropBoosterType::Healing},
      {ItemSkill::DropPowerAfterTime, DropBoosterType::Power},
      {ItemSkill::DropSuperAfterTime, DropBoosterType::Super},
      {ItemSkill::DropRandomBoosterAfterTime, DropBoosterType::Random},
      {ItemSkill::DropRandomShipAfterTime, DropBoosterType::Ship}};
  for (const auto& [sender, content] : kCrates) {
    if (sender == skill) return content;
  }
  return {};
}

}  // namespace

void EquipmentSkillProvider::Start() {
  Player& ship = *Player::Instance();
  HitModifiers().Add(this);
  worn::OnSkillRaised().Add(this, &EquipmentSkillProvider::RunConditional);
  EnemyKilled().Add(this, &EquipmentSkillProvider::CountKill);
  BossMet().Add({this, [] {
                   worn::RaiseSkill(ItemSkill::RestoreHPWhenMeetBoss);
                   worn::RaiseSkill(ItemSkill::IncreaseArmorWhenMeetBoss);
                 }});
  ship.ReviveAction.Add({this, [] { worn::RaiseSkill(ItemSkill::IncreaseArmorWhenRevive); }});
  // Raised at every hurt, whatever health is left; MakeEmergencyShield decides whether it is low
  // enough.
  ship.Health->Hurt.Add({this, [] { worn::RaiseSkill(ItemSkill::MakeShieldWhenHPLow); }});
  ship.playerController->ChangeShipAction.Add(this, &EquipmentSkillProvider::ChangeShip);
}

void EquipmentSkillProvider::Destroyed() { worn::EndBattleGains(); }

// --- Passive skills ---

float EquipmentSkillProvider::CritRateModifier(float critRate) const {
  // A skill value of 20 turns a rate of 0.05 into 0.25.
  return critRate + SkillShare(ItemSkill::IncreaseCritRate);
}

float EquipmentSkillProvider::CritDamageModifier(float damage) const {
  // The skill adds to the default factor and does not multiply it: a value of 50 adds half of the
  // plain damage.
  return damage * (KtCommonDatas::CRIT_DMG_DEFAULT + SkillShare(ItemSkill::IncreaseCritDmg));
}

float EquipmentSkillProvider::ShieldBreakChance() const { return SkillShare(ItemSkill::BreakShield); }

// On top of the ship's own armor: that of its items, and what its skills have gained in this battle.
void EquipmentSkillProvider::ApplyArmor() {
  const ships::ItemEquippedOnShipList& loadout = worn::Current();
  // The sum is assigned, not added, so this can be called after any change without counting armor
  // twice.
  Player::Instance()->Health->armorGained = loadout.totals.armor + loadout.skillActiveByRequire.armorIncrease;
}

void EquipmentSkillProvider::ChangeShip(ShipIndex) {
  ApplyArmor();
  if (auto* drops = engine::Objects().FindFirst<DropBonusManager>()) {
    // These are also set outright from the loadout, so changing ships back and forth does not pile
    // them up. A value of 25 gives 1.25, and 0 leaves the rate as it was.
    drops->AllBoosterDropRateMultiplier = 1 + SkillShare(ItemSkill::IncreaseBoosterDrop);
    drops->DroneDropRateMultiplier = 1 + SkillShare(ItemSkill::IncreaseDroneDrop);
    drops->HealMultiplier = 1 + SkillShare(ItemSkill::IncreaseEffectivenessHPBooster);
  }
  if (auto* bombs = engine::Objects().FindFirst<ClearObjectGameplayManager>())
    bombs->boosterDamage = 1 + SkillShare(ItemSkill::IncreaseDmgBoosterBomb);
}

// --- Conditional skills ---

void EquipmentSkillProvider::CountKill(IEnemy*, Vec3) {
  // The counter must go up before the skills are raised, since RunConditional reads it: the 50th
  // kill has to be seen as 50.
  ++worn::GetSkillActiveByRequire()->enemyKillCounter;
  worn::RaiseSkill(ItemSkill::IncreaseArmorWhenKillEnemy);
  worn::RaiseSkill(ItemSkill::IncreaseDmgWhenKillEnemy);
  worn::RaiseSkill(ItemSkill::KillEnemyRestoreHP);
}

void EquipmentSkillProvider::RunConditional(const ships::SkillDataRuntimeCommon& skill) {
  ships::SkillActiveByRequireDict& gains = *worn::GetSkillActiveByRequire();
  const float value = gains.Value(skill.itemSkill, 0);
  const float healthMax = Player::Instance()->HealthMax();
  // True at 50, 100 and so on, but also at 0, before any kill.
  const bool killsDue = gains.enemyKillCounter % kKillsForReward == 0;
  switch (skill.itemSkill) {
    case ItemSkill::IncreaseArmorWhenRevive:
    case ItemSkill::IncreaseArmorWhenMeetBoss:
      return GainArmor(value);
    case ItemSkill::IncreaseArmorWhenKillEnemy:
      if (killsDue && gains.enemyKillCounter > 0) GainArmor(value);
      return;
    case ItemSkill::IncreaseDmgWhenKillEnemy:
      // Worked out anew from the whole count, with the division rounding down: 49 kills give
      // nothing, 120 give twice the value. Raising it again therefore does not stack, unlike
      // GainArmor, which adds.
      gains.damageIncrease = value * static_cast<float>(gains.enemyKillCounter / kKillsForReward);
      return;
    case ItemSkill::KillEnemyRestoreHP:
      if (killsDue) Heal(value);
      return;
    case ItemSkill::RestoreHPWhenDroneOff:
      return Heal(std::trunc(healthMax * value));
    case ItemSkill::RestoreHPWhenPickedPower:
      return Heal(value);
    case ItemSkill::RestoreHPWhenMeetBoss:
      // The value is a percentage of full health, cut to whole points: 5 percent of 250 gives 12.
      return Heal(std::trunc(healthMax * (value / 100)));
    case ItemSkill::MakeShieldWhenHPLow:
      return MakeEmergencyShield(value);
    case ItemSkill::IncreaseArmorWhenHPLow:
      return engine::LogInfo("Show IncreaseArmorWhenHPLow effects!!!!!!!!!!");
    case ItemSkill::KillSpecialRestoreHP:
    case ItemSkill::KillBossRestoreHP:
    case ItemSkill::KillEnemySpawnAOE:
    case ItemSkill::KillImmediatelyBossWhenHPLow:
    case ItemSkill::KillImmediatelyNonBossWhenHPLow:
      return engine::LogError("Error call ItemSkill! " +
                              engine::NameOf(skill.itemSkill));  // no event is meant to raise these
    default:
      return;
  }
}

void EquipmentSkillProvider::Heal(float points) {
  Player& ship = *Player::Instance();
  // Asked before healing, because the heal may fill the health up and the effect should still show
  // then.
  const bool isSeen = !ship.IsDead() && ship.Health->Ratio() < 1;
  ship.ChangeHealthCurrent(points);
  if (isSeen) Spawn(*healFX, {.parent = object, .position = Vec3{}}).SetScale(0.5f);
}

void EquipmentSkillProvider::GainArmor(float points) {
  // The record has to grow first, as ApplyArmor reads the total from it.
  worn::GetSkillActiveByRequire()->armorIncrease += points;
  ApplyArmor();
  Spawn(*armorFX, {.parent = object, .position = Vec3{}});
}

// It runs before the ship's death is decided, so it also saves the ship from a lethal hit.
void EquipmentSkillProvider::MakeEmergencyShield(float seconds) {
  constexpr float kCooldown = 90, kLowHealth = 0.15f;
  Player& ship = *Player::Instance();
  // A reference into the shared record, so the assignment below starts the cooldown there.
  float& lastTime = worn::GetSkillActiveByRequire()->lastTimeMakeShieldHPLow;
  const auto now = static_cast<float>(engine::Time().realTime);
  // Both limits are strict: after exactly 90 seconds it still waits, and a ratio of exactly 0.15
  // is not low.
  if (now - lastTime <= kCooldown || ship.Health->Ratio() >= kLowHealth) return;
  // A ship at zero gets a hundredth of its full health, but at least 1 point: 250 gives 2.5, and
  // 80 gives 1.
  if (ship.HealthCurrent() <= 0) ship.Health->SetHealthCurrent(std::max(1.f, ship.HealthMax() / 100));
  lastTime = now;
  ship.EnableShield(seconds);
}

// For ordinary enemies the comparison is strict, so a share of 0 kills nothing. For bosses it
// includes equality, and so needs the separate test that the skill has a value at all.
bool EquipmentSkillProvider::KillsAtOnce(const IEnemy& enemy) const {
  if (!IsBoss(enemy.Type()))
    return enemy.HealthRatio() < SkillShare(ItemSkill::KillImmediatelyNonBossWhenHPLow);
  const float share = SkillShare(ItemSkill::KillImmediatelyBossWhenHPLow);
  return share > 0 && enemy.HealthRatio() <= share;
}

// Instant kills. Looking after all of a tick's hits covers every way in which an enemy can be hurt.
void EquipmentSkillProvider::LateUpdate() {
  // Spares the search through all enemies in each frame when neither skill has a value.
  if (SkillShare(ItemSkill::KillImmediatelyBossWhenHPLow) <= 0 &&
      SkillShare(ItemSkill::KillImmediatelyNonBossWhenHPLow) <= 0)
    return;
  for (IEnemy* enemy : engine::Objects().FindAll<IEnemy>()) {
    // One death may have switched others off. What can't be hurt, like a boss between two phases, is spared.
    const auto* body = dynamic_cast<ITakeDamage*>(enemy);
    // The Component cast is used unchecked, so whatever implements IEnemy must be a Component as
    // well. ITakeDamage is optional; an enemy without it counts as not blocked.
    if (enemy->IsDead() || !dynamic_cast<Component*>(enemy)->On() || (body && body->IsBlockDamage()))
      continue;
    if (KillsAtOnce(*enemy)) enemy->Die();
  }
}

// --- Timed skills: their time runs while the ship may fire ---

void EquipmentSkillProvider::Update() {
  // Blocked fire pauses the timers and keeps the time they have gathered.
  if (ShipDataRuntimeProvider::Gun().BlockFireCounter() > 0) return;
  for (const ships::SkillDataByTime& skill : worn::Current().skillActiveByTime.SkillDataList()) {
    // For a timed skill this value is its period in seconds.
    const float period = worn::GetSkillValue(skill.itemSkill);
    // A skill seen for the first time starts at 0, so it first runs after a full period. The time
    // is kept by skill, not by ship, and a change of ship does not reset it.
    float& waited = sinceLastRun[skill.itemSkill] += engine::Time().delta;
    if (period <= 0 || waited < period) continue;
    // Time beyond the period is dropped, so a long frame runs a skill once at most.
    waited = 0;
    RunTimed(skill);
  }
}

void EquipmentSkillProvider::RunTimed(const ships::SkillDataByTime& skill) {
  if (const auto content = CrateContent(skill.itemSkill)) {
    Spawn(*crate).Get<BoxDropByItemModifier>()->Setup(*content);
  } else if (skill.itemSkill == ItemSkill::RestoreHPByTime) {
    // The plain value is already taken as the period, so the points to heal come from index 1.
    Heal(worn::GetSkillValue(skill.itemSkill, 1));
  } else if (skill.itemSkill == ItemSkill::SpawnRocket) {
    Spawn(*rocket, {.angle = 0, .inWorld = object->WorldPosition()})
        .Get<Rocket>()
        ->Setup(rocketDamageRatio * ShipDataRuntimeProvider::DmgCurrent());
  }
}

}  // namespace game::gear
