/*
 * Runs a boss's attack in three steps: pre-actions, the attack proper and post-actions.
 * OnStartAction waits for them in turn, and the StartAttack of a derived type fills in the middle,
 * either as open, shoot and close or as waves from several shooters. Damage, speed and difficulty
 * arrive through SetUpMetric and are passed on in Shoot, so new numbers take effect with the next
 * shot or pattern started there.
 */
#include "game/battle/bosses/framework/enemy_attack_base.h"

#include "game/battle/field/ship_facts.h"
#include "game/fx/play_anim.h"

namespace game::bosses {

DESCRIBE(EnemyAttackBase, attackName, preActions, postActions, damage, speed, difficulty);
DESCRIBE(BossAttackGeneral, animOpen, animClose, durationAnimOpen, durationAnimClose, sfxOpen, sfxClose);
DESCRIBE(BossAttackBulletHell, animOpen, animHold, animShoot, animClose, durationAnimOpen, durationAnimClose,
         isOpenCloseGunEachWave, sfxOpen, sfxClose, shooters, vfxAttackings, numOfWaves, delayBeforeShoot,
         delayBetweenWave, delayAfterAllWaves, isUseShootEvents, nameEventShots, numEventsUsed);

void EnemyAttackBase::SetUp() {
  EnemyActionBase::SetUp();
  // Looked up once, at setup. TargetPosition falls back to ShipPosition while there is no target.
  target = Ship() ? &Ship()->Object() : Objects().FindByTag("Player");
  preActions.SetUp();
  postActions.SetUp();
}

void EnemyAttackBase::SetUpMetric(float newDamage, float newSpeed, float newDifficulty) {
  damage = newDamage, speed = newSpeed, difficulty = newDifficulty;
  // Called after the fields are stored, so an override reads the new numbers.
  OnSetUpMetric();
}

Routine EnemyAttackBase::OnStartAction() {
  LogInfo("Start Attack: " + attackName + " of " + object->Root().Describe());
  co_await preActions.Play(*this);
  co_await StartAttack();
  // StartAttack may have finished the action itself, as BossAttackGeneral does; the post-actions
  // are then skipped.
  if (!IsDoing()) co_return;
  LogInfo("Finish Attack: " + attackName + " of " + object->Root().Describe());
  co_await postActions.Play(*this);
}

void EnemyAttackBase::EndSteps() {
  // The sequences advance by callbacks, apart from the routine that waits for them, so they have
  // to be canceled here. One that is not running ignores the call.
  preActions.CancelSequence();
  postActions.CancelSequence();
  shots.Stop();
}

Vec2 EnemyAttackBase::TargetPosition() const {
  return (target ? target->WorldPosition() : ShipPosition()).XY();
}

RunningRoutine EnemyAttackBase::PlayAnimAndWait(AnimAssetGroupConfig& anim, float duration,
                                                const SoundFxToPlay* sfx) {
  return ComponentExtension::PlayAnimAndWait(
      *this, *animManager, anim, duration, speed, [] {}, sfx);
}

void EnemyAttackBase::PlayAtSpeed(AnimAssetGroupConfig& anim) const {
  // Overwrites the time scale in the config itself, so a value given there in a template has no
  // effect.
  anim.timeScale = speed;
  animManager->PlayAnimGroup(anim);
}

RunningRoutine EnemyAttackBase::Shoot(MiniBossShooterBase& shooter) const {
  shooter.SetUpMetric(damage, speed, difficulty);
  return shooter.StartShoot();
}

Outcome EnemyAttackBase::CountShots(const std::vector<Name>& events, int count,
                                    engine::Callback<int> onShot) {
  shots.skeletonAnimation = &SkeletonAnimation();
  shots.nameEventShots = events;
  // Waits for at least one event: a count of 0 becomes 1.
  return CalledBack(*this, [&](engine::Callback<> done) { shots.Start(onShot, done, std::max(count, 1)); });
}

// --- Open, shoot, close ---

Routine BossAttackGeneral::StartAttack() {
  co_await PlayAnimAndWait(animOpen, durationAnimOpen, &sfxOpen);
  co_await StartShoot();
  co_await PlayAnimAndWait(animClose, durationAnimClose, &sfxClose);
  FinishAction();
}

// --- Waves of shots ---

void BossAttackBulletHell::SetUp() {
  EnemyAttackBase::SetUp();
  for (const Ref<MiniBossShooterBase>& shooter : shooters) SetUpShooter(*shooter);
}

Routine BossAttackBulletHell::StartAttack() {
  if (!isOpenCloseGunEachWave) co_await Open();
  // A numOfWaves of 0 still runs wave 1, which counts as the last because 1 >= 0. With 3, the
  // delay between waves follows waves 1 and 2 but not the third, after which delayAfterAllWaves
  // applies.
  for (int wave = 1; wave <= std::max(numOfWaves, 1); ++wave) {
    co_await StartWave();
    co_await OnFinishWave(wave >= numOfWaves);
  }
  StopParticlesGroup(vfxAttackings);
  co_await Seconds(delayAfterAllWaves);
}

Routine BossAttackBulletHell::StartWave() {
  if (isOpenCloseGunEachWave) co_await Open();
  animManager->PlayAnimGroup(animHold);
  PlayParticlesGroup(vfxAttackings);
  co_await Scaled(delayBeforeShoot);
  co_await StartShoot();
}

Routine BossAttackBulletHell::StartShoot() {
  PlayAtSpeed(animShoot);
  if (isUseShootEvents) {
    // Shots go round the shooters by remainder: with three of them, shot 4 uses index 1. The list
    // must not be empty here, as the remainder needs a divisor. The wait below ends with the
    // counted events, not with the patterns they started.
    const engine::Callback<int> fire(this, [this](int shot) { Shoot(*shooters[shot % shooters.size()]); });
    co_await CountShots(nameEventShots, numEventsUsed, fire);
    co_return;
  }
  // The patterns are started together and then awaited one by one, so the shooting lasts as long
  // as the longest of them.
  std::vector<RunningRoutine> patterns;
  for (const Ref<MiniBossShooterBase>& shooter : shooters) patterns.push_back(Shoot(*shooter));
  for (const RunningRoutine& pattern : patterns) co_await pattern;
}

Routine BossAttackBulletHell::OnFinishWave(bool isLast) {
  if (isOpenCloseGunEachWave || isLast) {
    // Matches the Open in StartWave or, for a gun that stays open between waves, the single one in
    // StartAttack.
    co_await Close();
  } else {
    animManager->PlayAnimGroup(animHold);
  }
  if (!isLast) co_await Seconds(delayBetweenWave);
}

void BossAttackBulletHell::OnCanceledAction() {
  for (const Ref<MiniBossShooterBase>& shooter : shooters) shooter->StopShoot();
}

void BossAttackBulletHell::CleanUp() {
  animManager->DoIdle();
  // StartAttack stops these effects too, but only if it gets past its last wave.
  StopParticlesGroup(vfxAttackings);
}

}  // namespace game::bosses
