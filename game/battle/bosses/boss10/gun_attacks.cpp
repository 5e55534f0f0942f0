// Vanta Squid's meteors, its gatling and its twin gun.
#include "engine/object/pool.h"
#include "game/battle/bosses/boss10/squid_attack.h"
#include "game/battle/fight/hazards/meteor.h"

namespace game::bosses {

DESCRIBE(Boss10AttackBase, animIdle, animOpen, animShoot, animClose, durationAnimOpen, durationAnimClose,
         sfxOpen, sfxClose, bossMove);

namespace {

// Both guns throw meteors, which hover over the screen and then dash at the ship.
class Boss10Attack1MeteorFall : public Boss10AttackBase {
 public:
  Ref<SceneObject> leftGun, rightGun;
  Boss10MeteorSpawnZone leftSpawnZones, rightSpawnZones;
  TemplateRef prefabMeteor;
  float bulletDamageScale = 0.5f;
  Curve speedScalePerBullets = 1;  // the curves run over the share of the pairs that are thrown
  int baseNumBullets = 10;         // pairs
  float delayBetweenBulletShoot = 0.1f;
  float minMeteorIdleDuration = 1, maxMeteorIdleDuration = 1;
  Curve meteorIdleDurationPerBullets{{0, 0}, {1, 1}};
  TemplateRef prefabMuzzle;
  SoundFxToPlay sfxShoot;
  float waitAfterShoot = 0;  // the closing included

 protected:
  Routine StartAttack() override {
    const RunningRoutine opening = Open();
    animShoot.timeScale = speed;
    // Queued while the opening still plays, so that shooting follows it without a gap. The time
    // scale has to be set on the animation before it is handed over.
    animManager->AppendAnim(animShoot);
    co_await opening;

    // These are pairs: a base of 10 at difficulty 1.5 makes 15 pairs, thus 30 meteors.
    const int pairs = TimesDifficulty(baseNumBullets);
    for (int pair = 0; pair < pairs; ++pair) {
      // Runs from 0 to just below 1: with 10 pairs the last share is 0.9, so the very end of the
      // curves is not reached. With no pairs the loop is skipped and nothing is divided by zero.
      const float share = static_cast<float>(pair) / static_cast<float>(pairs);
      Throw(*leftGun, leftSpawnZones, share);
      Throw(*rightGun, rightSpawnZones, share);
      sfxShoot.PlaySound();
      co_await Scaled(delayBetweenBulletShoot);
    }
    // The closing counts towards the wait: 3 with a closing of 1 leaves 2 for swimming, before
    // scaling. If the closing alone fills the wait, the boss doesn't swim at all.
    if (waitAfterShoot > durationAnimClose) {
      bossMove->StartAutoMove();
      co_await Scaled(waitAfterShoot - durationAnimClose);
      bossMove->StopMove();
    }
    // Runs on its own, so StartAttack ends here while the arms still close. The handle lets
    // CleanUp stop it.
    closing = Run(CloseAndFinish());
  }

  void CleanUp() override {
    // Otherwise a closing still under way would call FinishAction after the attack has been
    // cleaned up.
    closing.Stop();
    animManager->PlayAnimGroup(animIdle);
  }

 private:
  void Throw(const SceneObject& gun, Boss10MeteorSpawnZone& zones, float share) {
    const Vec3 from(gun.WorldPosition().XY());
    // Blends between the two limits: with 1 and 3, a curve value of 0.5 gives a hover of 2.
    const float hover = minMeteorIdleDuration +
                        (maxMeteorIdleDuration - minMeteorIdleDuration) * meteorIdleDurationPerBullets(share);
    auto& meteor = *Spawn(*prefabMeteor, {.inWorld = from}).Get<Boss10MeteorBullet>();
    meteor.SetupMetric(bulletDamageScale * damage, speedScalePerBullets(share) * speed);
    meteor.StartFly(from, Vec3(zones.GetRandomPoint()), hover, target.Get());
    if (prefabMuzzle) Spawn(*prefabMuzzle, {.inWorld = from});
  }

  // The post-actions play meanwhile, and whichever is through first ends the attack.
  Routine CloseAndFinish() {
    co_await Close();
    FinishAction();
  }

  RunningRoutine closing;
};
DESCRIBE(Boss10Attack1MeteorFall, leftGun, rightGun, leftSpawnZones, rightSpawnZones, prefabMeteor,
         bulletDamageScale, speedScalePerBullets, baseNumBullets, delayBetweenBulletShoot,
         minMeteorIdleDuration, maxMeteorIdleDuration, meteorIdleDurationPerBullets, prefabMuzzle, sfxShoot,
         waitAfterShoot);

// It hovers above the ship and fires its shooters one after the other.
class Boss10Attack2Gatling : public Boss10AttackBase {
 public:
  float offsetToTarget = 5;
  AnimAssetGroupConfig animHold;
  std::vector<Ref<MiniBossShooterBase>> shootersSequence;
  float delayBetweenWave = 1;

  void SetUp() override {
    Boss10AttackBase::SetUp();
    for (const Ref<MiniBossShooterBase>& shooter : shootersSequence) SetUpShooter(*shooter);
  }

 protected:
  Routine StartAttack() override {
    // It keeps following the ship through all the waves, until the StopMove below. Without a
    // target it fires from where it is.
    if (target) bossMove->StartAutoMoveToTarget(*target, {0, offsetToTarget});
    co_await Open();
    for (size_t wave = 0; wave < shootersSequence.size(); ++wave) {
      // The hold comes only between waves, so three shooters have two pauses.
      if (wave > 0) {
        PlayAtSpeed(animHold);
        co_await Scaled(delayBetweenWave);
      }
      PlayAtSpeed(animShoot);
      // Waits for the shooter to finish, so the waves don't overlap.
      co_await Shoot(*shootersSequence[wave]);
    }
    bossMove->StopMove();
    co_await Close();
  }

  void OnCanceledAction() override {
    // Which shooter is firing isn't recorded, so each one is told to stop.
    for (const Ref<MiniBossShooterBase>& shooter : shootersSequence) shooter->StopShoot();
  }
  void CleanUp() override {
    PlayAtSpeed(animIdle);
    // An attack that is cut short doesn't reach the StopMove in StartAttack.
    bossMove->StopMove();
  }
};
DESCRIBE(Boss10Attack2Gatling, offsetToTarget, animHold, shootersSequence, delayBetweenWave);

// For each wave it swims above the ship, and fires at the cues of its animation.
class Boss10Attack3TwinGun : public Boss10AttackBase {
 public:
  Ref<MiniBossShooterBase> shooter;
  int numOfShootsEachWave = 3, numOfWaves = 5;
  float distanceMoveAboveTarget = 2;
  Rect moveableArea{-1, -1, 2, 2};  // stored only
  Name nameEventShot;

  void SetUp() override {
    Boss10AttackBase::SetUp();
    SetUpShooter(*shooter);
  }

 protected:
  Routine StartAttack() override {
    // The routine that Shoot returns is not awaited: a wave is over when its cues are counted, not
    // when the patterns end.
    const engine::Callback<int> fire(this, [this](int) { Shoot(*shooter); });
    // At least one wave is run, even with a count of zero.
    for (int wave = 0; wave < std::max(numOfWaves, 1); ++wave) {
      // The ship's place is read once per wave, and the swim isn't waited for: the arms open on
      // the way.
      bossMove->MoveToPosition(TargetPosition() + Vec2(0, distanceMoveAboveTarget), {});
      co_await Open();
      // Counting begins before the animation is played, so that an early cue isn't missed.
      const Outcome shots = CountShots({nameEventShot}, numOfShootsEachWave, fire);
      PlayAtSpeed(animShoot);
      co_await shots;
      co_await Close();
    }
  }

  void OnCanceledAction() override { shooter->StopShoot(); }
  void CleanUp() override { PlayAtSpeed(animIdle); }
};
DESCRIBE(Boss10Attack3TwinGun, shooter, numOfShootsEachWave, numOfWaves, distanceMoveAboveTarget,
         moveableArea, nameEventShot);

}  // namespace
}  // namespace game::bosses
