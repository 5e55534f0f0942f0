// Cosmic Rider shoots as it rides: after the ship, or about the field.
#include "game/battle/bosses/boss13/fly.h"
#include "game/battle/bosses/framework/enemy_attack_base.h"

namespace game::bosses {
namespace {

// The riding half of an attack, mixed into the two below so they share its settings. It starts the
// mover but doesn't stop it: each attack does that in its CleanUp.
struct DriveBy {
  Ref<Boss13MoveFly> bossMove;
  bool isMoveToPlayer = false, isLookTargetWhileShooting = true;
  float offsetAbovePlayer = 5;

  void Ride(SceneObject& ship) const {
    if (isLookTargetWhileShooting) bossMove->SetTarget(&ship);
    // Both flags are set on each ride, as they stay on the mover and another attack may have left
    // them otherwise. With looking off, the body turns upright instead.
    bossMove->isEnableRotate = true, bossMove->isLookTarget = isLookTargetWhileShooting;
    if (isMoveToPlayer) {
      // By default it makes for a point 5 above the ship.
      bossMove->StartAutoMoveToTarget(ship, {0, offsetAbovePlayer});
    } else {
      bossMove->StartMoveAround();
    }
  }
};

// Rides through the whole attack while it fires in waves, each wave ending after a set number of
// animation events.
class Boss13Attack3MiniGuns : public EnemyAttackBase, public DriveBy {
 public:
  AnimAssetGroupConfig animShoot;
  Ref<MiniBossShooterBase> shooter;
  std::vector<Ref<Effect>> vfxAttackings;
  int numOfWaves = 5;
  float delayBeforeShoot = 0, delayBetweenWave = 0, delayAfterAllWaves = 0;  // at any speed
  Name nameEventShot;
  int numEventsUsed = 1;  // in a wave

  void SetUp() override {
    EnemyAttackBase::SetUp();
    SetUpShooter(*shooter);
  }

 protected:
  Routine StartAttack() override {
    Ride(*target);
    PlayParticlesGroup(vfxAttackings);
    const std::vector<Name> events{nameEventShot};
    // A setting of 0 still plays one wave.
    for (int wave = 0; wave < std::max(numOfWaves, 1); ++wave) {
      // The first wave has its own delay, and the later ones share the other.
      co_await Seconds(wave == 0 ? delayBeforeShoot : delayBetweenWave);
      PlayAtSpeed(animShoot);
      co_await CountShots(events, numEventsUsed, {this, &Boss13Attack3MiniGuns::Fire});
      animManager->DoIdle();
    }
    StopParticlesGroup(vfxAttackings);
    co_await Seconds(delayAfterAllWaves);
  }
  // Does what the end of StartAttack would have done, since a cancelled routine doesn't get there,
  // and also stops a shooter in mid-fire.
  void OnCanceledAction() override {
    animManager->DoIdle();
    StopParticlesGroup(vfxAttackings);
    shooter->StopShoot();
  }
  void CleanUp() override { bossMove->StopMove(); }

 private:
  void Fire(int) { Shoot(*shooter); }
};
DESCRIBE(Boss13Attack3MiniGuns, bossMove, isMoveToPlayer, isLookTargetWhileShooting, offsetAbovePlayer,
         animShoot, shooter, vfxAttackings, numOfWaves, delayBeforeShoot, delayBetweenWave,
         delayAfterAllWaves, nameEventShot, numEventsUsed);

class Boss13AttackBulletHell : public BossAttackBulletHell, public DriveBy {
 protected:
  // The ride starts first, because the base's wave is awaited to its end and the shooting should
  // happen on the move.
  Routine StartWave() override {
    Ride(*target);
    co_await BossAttackBulletHell::StartWave();
  }
  void CleanUp() override {
    // The base cleans up its own attack, and the mover, which it knows nothing of, is stopped
    // after it.
    BossAttackBulletHell::CleanUp();
    bossMove->StopMove();
  }
};
DESCRIBE(Boss13AttackBulletHell, bossMove, isMoveToPlayer, isLookTargetWhileShooting, offsetAbovePlayer);

}  // namespace
}  // namespace game::bosses
