/*
 * Runs a fleet drone through a battle: it appears, waits for the ship's intro, attacks as its
 * cooldowns allow and finally flies off. SetupSpawn resets the drone and starts
 * EnableDroneBehaviour, which sets canAttack as its last step. From then on Update starts one
 * attack at a time and keeps it in currentAttack, until the attack's callback clears that and
 * restarts the cooldown. Leaving cancels the attack before the drone is switched off.
 */
#include "game/battle/drones/body/drone_entity.h"

#include "engine/object/pool.h"
#include "game/battle/player/player.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::drones {

using engine::Time;

DESCRIBE(PlayerDroneEntity, droneIndex, animManager, moveControl, isLookToTarget, isTargetingSingleEnemy,
         attackNormal, attackSpecial, prefabVfxAppear, prefabVfxVanish, vfxOutOfEnergy,
         cooldownNormalOverLevel, cooldownSpecialOverLevel, cooldownNormalMultiplierPerPowerLevel,
         cooldownSpecialMultiplierPerPowerLevel);

// --- Stats ---

void PlayerDroneEntity::UpdateStats(int level, int powerLevel) {
  droneLevel = level, shipPowerLevel = powerLevel;
  for (const auto& attack : {attackNormal, attackSpecial}) {
    if (attack) attack->UpdateStats(level, powerLevel);
  }
}

void PlayerDroneEntity::ChangedShipPowerLevel(int powerLevel) {
  shipPowerLevel = powerLevel;
  for (const auto& attack : {attackNormal, attackSpecial}) {
    if (attack) attack->UpdateStatsOnChangedShipPowerLevel(powerLevel);
  }
}

float PlayerDroneEntity::CooldownNormal(float level) const {
  return cooldownNormalOverLevel(level) * cooldownNormalMultiplierPerPowerLevel(shipPowerLevel);
}
float PlayerDroneEntity::CooldownSpecial(float level) const {
  return cooldownSpecialOverLevel(level) * cooldownSpecialMultiplierPerPowerLevel(shipPowerLevel);
}

float PlayerDroneEntity::SpecialCooldownProgress() const {
  // With 2.5 seconds left of 10 this gives 0.75. It isn't clamped, so it goes above 1 when the
  // special is overdue.
  return 1 - static_cast<float>(nextTimeCanAttackSpecial - Time().time) / CooldownSpecial(droneLevel);
}

std::string PlayerDroneEntity::FormulaOf(const Ref<PlayerDroneAttackBase>& attack) {
  return attack ? attack->FormulaEstimateDamagePerShoot() : "";
}
float PlayerDroneEntity::TotalOf(const Ref<PlayerDroneAttackBase>& attack, const Estimate& of) {
  return attack ? attack->EstimateDamagePerShoot(of) : 0;
}
float PlayerDroneEntity::EstimateNormalDPS(const Estimate& of) const {
  return EstimateNormalTotalDamage(of) / CooldownNormal(of.droneLevel);
}
float PlayerDroneEntity::EstimateSpecialDPS(const Estimate& of) const {
  return EstimateSpecialTotalDamage(of) / CooldownSpecial(of.droneLevel);
}

// --- Appearing ---

void PlayerDroneEntity::SetupSpawn(PlayerDroneTargetScanner& targets) {
  // An EnableDroneBehaviour still waiting from an earlier spawn would otherwise run on beside the
  // new one.
  StopRoutines();
  CancelAttack();
  canAttack = false;
  scanner = &targets;
  object->SetActive(true);
  moveControl->ResetMove();
  for (const auto& attack : {attackNormal, attackSpecial}) {
    if (attack) attack->SetUp(targets);
  }
  ParticleSystemExtension::StopIfExisted(vfxOutOfEnergy.Get());
  animManager->DoIdle();
  if (prefabVfxAppear) engine::Spawn(*prefabVfxAppear, {.inWorld = object->WorldPosition()});
  Run(EnableDroneBehaviour());
}

Routine PlayerDroneEntity::EnableDroneBehaviour() {
  while (!Player::Instance() || !Player::Instance()->playerController->isDoneIntroShip)
    co_await engine::NextTick();
  moveControl->scanner = scanner;
  TakeOwnTurning();
  // Both cooldowns count from the end of the intro, so the first attack comes a full cooldown
  // after it.
  nextTimeCanAttackNormal = Time().time + CooldownNormal(droneLevel);
  nextTimeCanAttackSpecial = Time().time + CooldownSpecial(droneLevel);
  OnStartBehaviour();
  canAttack = true;
}

void PlayerDroneEntity::TakeOwnTurning() {
  moveControl->isEnableMoveLerp = true;
  moveControl->isLookToTarget = isLookToTarget;
  moveControl->isTargetingSingleEnemy = isTargetingSingleEnemy;
}

// --- Attacking ---

void PlayerDroneEntity::Update() {
  if (!canAttack || currentAttack || !scanner || !scanner->isAnyEnemyInScreen) return;
  // The special goes first when both attacks are ready.
  const bool isSpecial = attackSpecial && Time().time > nextTimeCanAttackSpecial;
  if (!isSpecial && !(attackNormal && Time().time > nextTimeCanAttackNormal)) return;
  // Both ends share one callback, so a canceled attack costs the full cooldown too.
  const engine::Callback<> ended(
      this, isSpecial ? &PlayerDroneEntity::OnSpecialEnded : &PlayerDroneEntity::OnNormalEnded);
  // Set before StartAttack, because an attack that ended within that call would clear it too
  // early, and a later assignment would then block Update for good.
  currentAttack = isSpecial ? attackSpecial : attackNormal;
  currentAttack->StartAttack(ended, ended);
}

void PlayerDroneEntity::OnNormalEnded() {
  currentAttack = nullptr;
  animManager->DoIdle();
  TakeOwnTurning();
  nextTimeCanAttackNormal = Time().time + CooldownNormal(droneLevel);
}

void PlayerDroneEntity::OnSpecialEnded() {
  // The normal cooldown restarts as well, so a normal attack doesn't follow a special at once.
  OnNormalEnded();
  nextTimeCanAttackSpecial = Time().time + CooldownSpecial(droneLevel);
}

void PlayerDroneEntity::CancelAttack() {
  if (currentAttack) currentAttack->CancelAttack();
}

void PlayerDroneEntity::ForceAttackSpecial() {
  CancelAttack();
  // Has to come after CancelAttack, whose callback may push this time a whole cooldown ahead. One
  // tick is taken off because Update asks for a time strictly past it.
  nextTimeCanAttackSpecial = Time().time - engine::Clock::kTick;
}

// --- Leaving ---

void PlayerDroneEntity::FlyAwayOnOutOfEnergy() {
  ParticleSystemExtension::PlayIfExisted(vfxOutOfEnergy.Get());
  FlyAwayOnPlayerDie();
}

void PlayerDroneEntity::FlyAwayOnPlayerDie() {
  StopRoutines();
  CancelAttack();
  canAttack = false;
  moveControl->FlyLeaveBehind({this, &PlayerDroneEntity::DisableDrone});
  OnEndBehaviour();
}

void PlayerDroneEntity::DisableDrone() {
  if (prefabVfxVanish) engine::Spawn(*prefabVfxVanish, {.inWorld = object->WorldPosition()});
  CancelAttack();
  object->SetActive(false);
  // The way out after the player's death also ends here, and a dead ship must not raise the
  // healing skill.
  if (Ship() && !Ship()->IsDead())
    ships::ItemEquippedDataManager::RaiseSkill(ships::ItemSkill::RestoreHPWhenDroneOff);
}

}  // namespace game::drones
