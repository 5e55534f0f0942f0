#include "game/battle/drones/body/drone_attack.h"

#include "game/battle/field/constants.h"
#include "game/battle/field/run_stats.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::drones {

DESCRIBE(PlayerDroneAttackBase, damageOverUpgrade, damageMultiplierPerShipPowerLevel, animManager, shootEvent,
         delayAfterFinishedShoot, droneMoveControl, isLookToTarget, isTargetingSingleEnemy);
DESCRIBE(PlayerDroneAttackSpecialGeneral, animPrepare, vfxPrepare, sfxStartPrepare, prepareDuration);

void PlayerDroneAttackBase::SetUp(PlayerDroneTargetScanner& targets) {
  scanner = &targets;
  if (!droneMoveControl) droneMoveControl = object->GetAbove<PlayerDroneMoveControl>();
}

// --- Damage ---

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
  const float multiplier = 1 + (static_cast<float>(talent) + equipment) / 100;
  damage = At(damageOverUpgrade) * AtPower(damageMultiplierPerShipPowerLevel) * multiplier * BattleScale();
  OnChangedStats();
}

float PlayerDroneAttackBase::BattleScale() { return RunStats() && RunStats()->BaseDamage() > 0 ? 10 : 1; }

float PlayerDroneAttackBase::AverageCritMultiplier(float critRatio) {
  return engine::Lerp(1.f, KtCommonDatas::CRIT_DMG_DEFAULT, critRatio);
}

// --- From start to end ---

void PlayerDroneAttackBase::StartAttack(engine::Callback<> onFinished, engine::Callback<> onCanceled) {
  callbackOnFinished = std::move(onFinished), callbackOnCanceled = std::move(onCanceled);
  isAttacking = true;
  performing = Run(Perform());
}

Routine PlayerDroneAttackBase::Perform() {
  co_await OnStartAttack();
  FinishAttack();
}

void PlayerDroneAttackBase::FinishAttack() {
  if (!isAttacking) return;
  performing.Stop();
  OnFinishedAttack();
  End(callbackOnFinished);
}

void PlayerDroneAttackBase::CancelAttack() {
  if (!isAttacking) return;
  StopRoutines();
  OnCanceledAttack();
  End(callbackOnCanceled);
}

void PlayerDroneAttackBase::End(engine::Callback<> report) {
  shootEvent.Stop();
  isAttacking = false;
  callbackOnFinished = callbackOnCanceled = {};
  report();
}

void PlayerDroneAttackBase::FaceTarget() {
  droneMoveControl->isLookToTarget = isLookToTarget;
  droneMoveControl->isTargetingSingleEnemy = isTargetingSingleEnemy;
}

Routine PlayerDroneAttackBase::ShootAtEvents(engine::Callback<int> shoot, int events) {
  isShooting = true;
  shootEvent.Start(shoot, {this, [this] { isShooting = false; }}, events);
  while (isShooting) co_await engine::NextTick();
  animManager->DoIdle();
}

// --- Special attacks ---

Routine PlayerDroneAttackSpecialGeneral::OnStartAttack() {
  animManager->PlayAnimGroup(animPrepare);
  FaceTarget();
  ParticleSystemExtension::PlayIfExisted(vfxPrepare.Get());
  sfxStartPrepare.PlaySound();
  if (prepareDuration > 0) co_await engine::Seconds(prepareDuration);
  ParticleSystemExtension::StopIfExisted(vfxPrepare.Get());
  co_await OnPerformSpecialAttack();
}

void PlayerDroneAttackSpecialGeneral::OnCanceledAttack() {
  ParticleSystemExtension::StopIfExisted(vfxPrepare.Get());
}

void PlayerDroneAttackSpecialGeneral::Lend(const Ref<Effect>& effect, SceneObject* parent) {
  if (!effect || !effect->object->IsBelow(*object)) return;
  effect->object->SetParent(parent, engine::KeepPlace::Local);
  effect->object->SetPosition({});
  lent.push_back(effect);
}

void PlayerDroneAttackSpecialGeneral::Destroyed() {
  for (const Ref<Effect>& effect : lent) {
    if (effect) engine::Destroy(*effect->object);
  }
}

}  // namespace game::drones
