// The run's drone 007, Ronin: fireworks of bullets, and a sword that slows time and dashes through the
// enemies.
#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "game/battle/drones/moves/drone_sword.h"
#include "game/battle/skills/drones/job_bullet_attack.h"
#include "game/battle/skills/drones/survivor_pattern_attack.h"

namespace game::skills {
namespace {

// The shooter brings its own pattern of bullets; this attack only scales it and starts it once for
// each wave.
class SurvivorDrone007AttackNormalFirework : public SurvivorNormalPatternAttack {
 public:
  Ref<MiniBossShooterBase> shooter;
  Curve amountBulletScalePerLevel = 1, bulletSpeedScalePerLevel = 1;

 private:
  Routine OnStartAttack() override { return AimAndFireWaves(); }
  // StartShoot is not waited for, so a shooter may still be firing when the cancel comes.
  void OnCanceledAttack() override { shooter->StopShoot(); }
  // Keeps the bullets at their own size, whatever the inherited scale curve says.
  float BulletScale() const override { return 1; }
  // The metrics are set before the start and anew for each wave. Speed and amount are factors on
  // the shooter's own values, and the damage is passed whole.
  void Shoot() override {
    shooter->SetUpMetric(Damage(), At(bulletSpeedScalePerLevel), At(amountBulletScalePerLevel));
    shooter->StartShoot();
  }
};
DESCRIBE(SurvivorDrone007AttackNormalFirework, shooter, amountBulletScalePerLevel, bulletSpeedScalePerLevel);

class SurvivorDrone007AttackNormalFireworkV2 : public SurvivorJobBulletAttack {
 public:
  Curve critRatioPerLevel = OverLevel(0, 0.5f);
  // The ways and the bullets in each way multiply: 3 ways of 4 bullets make 12 in a wave.
  Curve numWavePerLevel = 1, numWaysPerLevel = 1, numBulletsEachWayPerLevel = 1;
  Curve bulletSpeedPerLevel = 1, bulletTurnAnglePerLevel = 1;

  float ModifiedBulletSpeed() const { return Speed(At(bulletSpeedPerLevel)); }
  // Goes through Speed like the flight speed, so the run's speed buffs act on the turning as well
  // and not on the flight alone.
  float ModifiedBulletTurnAngle() const { return Speed(At(bulletTurnAnglePerLevel)); }

 private:
  // The config, damage and critical ratio are set once for all waves; FireAtTarget then looks up
  // the target before each of them.
  Routine OnStartAttack() override {
    bullet_hell::ShootConfig& config = shooter->shootConfig;
    config.numWays = Count(numWaysPerLevel);
    config.numBulletsInPack = Count(numBulletsEachWayPerLevel);
    // Both ends of a range are equal, here and for the turn, so all bullets fly alike.
    config.speedRange = {ModifiedBulletSpeed(), ModifiedBulletSpeed()};
    config.turnAngleRange = {ModifiedBulletTurnAngle(), ModifiedBulletTurnAngle()};
    shooter->damage = Damage();
    shooter->critRatio = At(critRatioPerLevel);

    FaceTarget();
    co_await ShootAtEvents({this, [this](int) { FireAtTarget(); }}, Count(numWavePerLevel));
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
};
DESCRIBE(SurvivorDrone007AttackNormalFireworkV2, critRatioPerLevel, numWavePerLevel, numWaysPerLevel,
         numBulletsEachWayPerLevel, bulletSpeedPerLevel, bulletTurnAnglePerLevel);

// Each slash counts as a hit, and all are critical. A cancel drops what they have added up.
class SurvivorDrone007AttackSpecialFlashSamurai : public SurvivorDroneAttackSpecialBase {
 public:
  // Carries out the float, the slashes and the return. This class supplies the numbers and the
  // callbacks.
  Ref<drones::FlurrySword> sword;
  Curve numSlashesPerLevel = OverLevel(20, 30), maxHitEachEnemyPerLevel = OverLevel(3, 5);
  int numInflictTotalDamageEachFrame = 5;  // has no effect: all the damage lands in one tick

  // Longer durations turn into more slashes. The count is made a float for Duration and then
  // rounded back: 20 slashes that Duration makes 25 give 25.
  int ModifiedNumSlashes() const { return Rounded(Duration(static_cast<float>(Count(numSlashesPerLevel)))); }

 private:
  // The sword works around the ship, so the whole attack is cancelled once the ship is gone.
  void OnSetUp() override {
    sword->onShipGone.Add(this, [this] { CancelAttack(); });
  }
  // The drone's usual movement is turned off before the sword floats and comes back on in
  // onReturned, once the sword has returned.
  Routine OnPerformSpecialAttack() override {
    droneMoveControl->isEnableMoveLerp = false;
    co_await sword->Float();
    // The state may have changed during the float; if the sword is no longer slashing, the attack
    // ends without a slash.
    if (!sword->IsSlashing()) co_return;
    co_await engine::Seconds(sword->DelayBeforeSlash());
    // Hits are counted as slashes are made, while the damage is dealt later through deal, which
    // must not count them again. The damage is captured once, so every slash adds the same: at 10
    // a slash and a cap of 3 hits, one enemy takes at most 30 before criticals.
    const drones::FlurrySword::Flurry flurry{
        .slashes = ModifiedNumSlashes(),
        .maxHitEachEnemy = Count(maxHitEachEnemyPerLevel),
        .slash =
            [this, damage = Damage()] {
              CountHit();
              return damage;
            },
        .deal =
            [this](SceneObject& target, float damage) {
              Strike(target, {.damage = damage, .critRatio = 1, .countsAsHit = false});
            },
        .onReturned = [this] { droneMoveControl->isEnableMoveLerp = true; }};
    // The flurry is a local of this routine and is awaited here, so its callbacks last until the
    // sword is done.
    co_await sword->Perform(flurry);
  }
  // The sword has its own movement and sums to drop, so it is cancelled before the base.
  void OnCanceledAttack() override {
    sword->Cancel();
    SurvivorDroneAttackSpecialBase::OnCanceledAttack();
  }
};
DESCRIBE(SurvivorDrone007AttackSpecialFlashSamurai, sword, numSlashesPerLevel, maxHitEachEnemyPerLevel,
         numInflictTotalDamageEachFrame);

}  // namespace
}  // namespace game::skills
