/*
 * Plays shoot patterns as routines. StartShoot runs Shoot, which picks a pattern with NextPattern,
 * hands it to Play and calls back at the end. Play goes through the pattern's cycles and shots,
 * and Fire sets up the guns of one group before they shoot. Guns keep what was last written into
 * them, so patterns running side by side through the same groups overwrite each other's settings.
 */
#include "game/battle/bullets/shooter/mini_boss_shooter.h"

#include "game/battle/bullets/shots/recoil.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::Seconds;

DESCRIBE(MiniBossShooterBase, gunGroupConfigs, isUseSpeedAndDifficultyScale, isShufflePatternsAfterCycle,
         isShufflePatternsFirstTime, isShootAtTarget, shootDirectionRefer, recoilController, sfxShoot,
         delayAfterShoot);

void GunGroupShootConfigBase::SetupGun(ZedoBaseShot& gun, const Volley& volley) const {
  gun.bulletNum = GetNumOfBullets(volley.difficulty);
  gun.bulletSpeed = bulletSpeed * volley.speed;
  gun.accelerationSpeed = accelerateSpeed * volley.speed;
  gun.accelerationTurn = static_cast<float>(accelerationTurn) * volley.speed * volley.side;
  gun.useAutoRelease = true;
  // Unscaled values will do, as the scale cancels out: 5 and -2 return after 5 s, and so do 10 and
  // -4 at double speed.
  gun.autoReleaseTime =
      autoCalculateReleaseTime ? TimeToReturn(bulletSpeed, accelerateSpeed, releaseTime) : releaseTime;
  // Comes last, so a kind can replace the common values set above.
  SetupKind(gun, volley);
}

void MiniBossShooterBase::SetUp(SceneObject* main, SceneObject* target) {
  mainTransform = main, shootTarget = target;
  // Puts the index past the end, so the first NextPattern wraps and shuffles at once, provided
  // isShufflePatternsAfterCycle is set too. Once a pattern has been played the index is no longer
  // negative, and another SetUp leaves the order alone.
  if (currentShootPatternIndex < 0 && isShufflePatternsFirstTime) currentShootPatternIndex = PatternCount();
}

void MiniBossShooterBase::SetUpMetric(float damage, float newSpeed, float newDifficulty) {
  baseDamage = damage, speed = newSpeed, difficulty = newDifficulty;
}

engine::RunningRoutine MiniBossShooterBase::StartShoot(engine::Callback<> onFinished) {
  return Run(Shoot(std::move(onFinished)));
}

void MiniBossShooterBase::StopShoot() {
  StopRoutines();
  for (const GunGroupConfig& group : gunGroupConfigs) group.StopShooting();
  if (recoilController) recoilController->SetEnabled(false);
}

const ShootPatternConfigBase& MiniBossShooterBase::NextPattern() {
  // With three patterns the index runs 0, 1, 2 and then wraps to 0, where a new order is drawn. A
  // single pattern is never shuffled.
  if (++currentShootPatternIndex >= PatternCount()) {
    currentShootPatternIndex = 0;
    if (isShufflePatternsAfterCycle && PatternCount() >= 2)
      playOrder = RandomUtility::GetShuffledIndexArray(PatternCount());
  }
  return PatternAt(playOrder.empty() ? currentShootPatternIndex : playOrder[currentShootPatternIndex]);
}

engine::Routine MiniBossShooterBase::Shoot(engine::Callback<> onFinished) {
  // With no patterns or groups nothing is fired, but the delay and the callback still follow, so a
  // waiting caller goes on. The check also protects the division by the number of groups in Play.
  if (PatternCount() > 0 && !gunGroupConfigs.empty()) co_await Play(NextPattern());
  // Divided by speed itself and not by SpeedScale, so it shrinks even with scaling off: 1 s at
  // speed 2 lasts 0.5 s.
  if (delayAfterShoot > 0) co_await Seconds(delayAfterShoot / speed);
  onFinished();
}

engine::Routine MiniBossShooterBase::Play(const ShootPatternConfigBase& pattern) {
  // Done once per pattern, so damage changed while it plays counts from the next one.
  for (const GunGroupConfig& group : gunGroupConfigs) group.SetupGeneral(baseDamage);
  for (int cycle = 0; cycle < pattern.repeatTimes; ++cycle) {
    if (cycle > 0) co_await Seconds(pattern.delayBetweenShoot / SpeedScale());
    if (recoilController) {
      recoilController->SetEnabled(true);
      // Taken anew for each cycle, since the body may have moved since the last.
      if (mainTransform) recoilController->oriPos = mainTransform->WorldPosition();
    }
    for (size_t shot = 0; shot < pattern.ShotCount(); ++shot) {
      const float pause = PauseBeforeShot(gunGroupConfigs, shot, pattern.delayBetweenGunGroupCycle);
      if (pause > 0) co_await Seconds(pause / SpeedScale());
      // Shots wrap round the groups: with two groups, shots 0, 1 and 2 go to groups 0, 1 and 0.
      Fire(gunGroupConfigs[shot % gunGroupConfigs.size()], pattern.ShotAt(shot));
    }
    if (pattern.shootingDuration > 0) co_await Seconds(pattern.shootingDuration / speed);
    if (recoilController) recoilController->SetEnabled(false);
  }
}

void MiniBossShooterBase::Fire(const GunGroupConfig& group, const GunGroupShootConfigBase& shot) {
  // Without a living target the guns fall back to the reference object's direction.
  const bool aims = isShootAtTarget && shootTarget;
  for (size_t i = 0; i < group.guns.size(); ++i) {
    ZedoBaseShot& gun = *group.guns[i];
    shot.SetupGun(gun, {.group = group,
                        .speed = SpeedScale(),
                        .difficulty = isUseSpeedAndDifficultyScale ? difficulty : 1,
                        .side = group.Side(i),
                        .angle = aims ? AimAngle(gun, shootTarget->WorldPosition().XY())
                                      : AimAngle(shootDirectionRefer.Get())});
  }
  // Fired after the loop, so every gun is set up before the first one shoots.
  group.Shoot();
  sfxShoot.PlaySound();
}

}  // namespace game
