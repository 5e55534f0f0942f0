/*
 * Runs the shooting loop as nested coroutines: Attack counts the waves and asks the subclass for a
 * pattern, Wave repeats its cycles, Cycle steps through the shots, and Fire sets up one gun group
 * and triggers it. Aim, movement, recoil and animation are switched around a cycle and put back
 * after it. CleanUp sets these switches without asking how far the loop has come.
 */
#include "game/battle/miniboss/shooting/shooting_state.h"

#include "game/battle/bullets/shots/recoil.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(MiniBossStateAttackShoot, gunConfigs, numOfShootWaves, delayBetweenWave, sfxShoot, animShoot,
         animWaitBetweenShoot, minibossMoveWhileShooting);

void MiniBossStateAttackShoot::SetUp(MiniBossStateMachine& boss) {
  MiniBossStateAttack::SetUp(boss);
  if (minibossMoveWhileShooting) minibossMoveWhileShooting->SetUp(boss);
}

Routine MiniBossStateAttackShoot::Attack() {
  SetMove(true);
  if (delayFirstShoot > 0) co_await Seconds(delayFirstShoot);
  for (int wave = 0; wave < numOfShootWaves; ++wave) {
    // Waits between waves, not before the first: three waves have two gaps.
    if (wave > 0 && delayBetweenWave > 0) co_await Seconds(delayBetweenWave);
    co_await Wave(NextPattern());
  }
  if (delayAfterShoot > 0) co_await Seconds(delayAfterShoot);
  if (performsPostStates) {
    ClearLoops(animWaitBetweenShoot);
    co_await Perform(miniBossPostStates);
  }
}

Routine MiniBossStateAttackShoot::Wave(const Pattern& pattern) {
  startShootCycle.Raise();
  // Cycle leaves aim off at its end when this is set, so the end of the wave turns it on again.
  if (freezeRotationOnShootingWave) SetAim(false);
  if (!resetShootAnimOnStartCycle) PlayAnim(animShoot);
  for (int cycle = 0; cycle < pattern.repeatTimes; ++cycle) {
    if (cycle > 0) co_await Seconds(pattern.delayBetweenShoot);
    co_await Cycle(pattern);
  }
  if (!resetShootAnimOnStartCycle) Rest();
  SetAim(true);
}

Routine MiniBossStateAttackShoot::Cycle(const Pattern& pattern) {
  SetAim(false);
  SetRecoil(true);
  if (disableMoveWhenShoot) SetMove(false);
  if (resetShootAnimOnStartCycle) PlayAnim(animShoot);
  // The check for guns also protects Fire, which takes the shot's index modulo the number of
  // groups.
  for (size_t shot = 0; shot < pattern.ShotCount() && !gunConfigs.empty(); ++shot) {
    const float pause = PauseBeforeShot(gunConfigs, shot, pattern.delayBetweenGunGroupCycle);
    if (pause > 0) co_await Seconds(pause);
    Fire(pattern, shot);
  }
  // Tests whether a delay was given, not whether it is above zero, so a delay of 0 is still
  // awaited.
  if (pattern.delayAfterShoot) co_await Seconds(*pattern.delayAfterShoot);
  if (resetShootAnimOnStartCycle) Rest();
  if (!freezeRotationOnShootingWave) SetAim(true);
  SetMove(true);
  SetRecoil(false);
}

void MiniBossStateAttackShoot::Fire(const Pattern& pattern, size_t shot) {
  // Two groups and five shots give the groups 0, 1, 0, 1, 0.
  const GunGroupConfig& group = gunConfigs[shot % gunConfigs.size()];
  for (size_t i = 0; i < group.guns.size(); ++i) {
    ZedoBaseShot& gun = *group.guns[i];
    gun.SetDamage(Damage(damageScale * group.damageScale));
    if (setsBulletScale) gun.bulletScale = bulletScale * group.bulletScale;
    const float angle =
        isShootAtTarget ? AimAngle(gun, TargetPosition()) : AimAngle(shootDirectionRefer.Get());
    // Every gun of the group is set up before the group shoots, so none fires with the values of
    // an earlier shot.
    pattern.SetupGun(shot, gun, {pattern, group.Side(i), angle});
  }
  group.Shoot();
  sfxShoot.PlaySound();
}

// Volleys that the guns have begun run on.
void MiniBossStateAttackShoot::CleanUp() {
  SetAim(true);
  ClearLoops(animShoot);
  SetMove(false);
  SetRecoil(false);
}

void MiniBossStateAttackShoot::Rest() {
  ClearLoops(animShoot);
  PlayAnim(animWaitBetweenShoot);
}

void MiniBossStateAttackShoot::SetAim(bool on) {
  if (!disableAimWhenShoot || !context->aimToPlayer) return;
  if (switchesAimComponent) {
    context->aimToPlayer->SetEnabled(on);
  } else {
    context->aimToPlayer->isAim = on;
  }
}

void MiniBossStateAttackShoot::SetMove(bool on) {
  if (minibossMoveWhileShooting)
    on ? minibossMoveWhileShooting->EnableMove() : minibossMoveWhileShooting->DisableMove();
}

void MiniBossStateAttackShoot::SetRecoil(bool on) {
  if (!recoilController) return;
  recoilController->SetEnabled(on);
  // Taken afresh whenever recoil starts, as the boss may have moved since the last cycle.
  if (on) recoilController->oriPos = ShipTransform().WorldPosition();
}

}  // namespace game::miniboss
