// The bullets of the shark and the bat, and the missiles and the gatling of the merged boss.
#include "game/battle/bosses/boss11/body_movement.h"
#include "game/battle/bosses/framework/enemy_attack_base.h"

namespace game::bosses {
namespace {

// Waves of shots at the cues of the animation. Each wave begins again with the first shooter.
class Boss11BodyShootBullet : public EnemyAttackBase {
 public:
  float offsetToTarget = 5;  // the bat's height above the ship
  AnimAssetGroupConfig animIdle, animOpen, animShoot, animClose;
  float durationAnimOpen = 1, durationAnimClose = 1;
  SoundFxToPlay sfxOpen, sfxClose;
  Name nameEventShot;
  int numWaves = 3, numShootsEachWave = 2;
  float delayBetweenWave = 1;
  std::vector<Ref<MiniBossShooterBase>> shooters;

  void SetUp() override {
    EnemyAttackBase::SetUp();
    for (const Ref<MiniBossShooterBase>& shooter : shooters) SetUpShooter(*shooter);
  }

 protected:
  virtual Routine Wave() = 0;

  Routine StartAttack() override {
    // A count of zero or less still gives one wave. The pause falls only between waves, so three
    // waves have two pauses.
    for (int wave = 0; wave < std::max(numWaves, 1); ++wave) {
      if (wave > 0) co_await Scaled(delayBetweenWave);
      co_await Wave();
    }
  }

  Routine ShootAndClose() {
    // Shots take the shooters in turn: with two shooters, shots 0, 1, 2 go to shooters 0, 1, 0.
    // The list needs at least one entry.
    const engine::Callback<int> fire(this, [this](int shot) { Shoot(*shooters[shot % shooters.size()]); });
    // Counting is set up before the animation starts, so that a cue early in it is not missed.
    const Outcome shots = CountShots({nameEventShot}, numShootsEachWave, fire);
    PlayAtSpeed(animShoot);
    co_await shots;
    co_await PlayAnimAndWait(animClose, durationAnimClose, &sfxClose);
  }
};
DESCRIBE(Boss11BodyShootBullet, offsetToTarget, animIdle, animOpen, animShoot, animClose, durationAnimOpen,
         durationAnimClose, sfxOpen, sfxClose, nameEventShot, numWaves, numShootsEachWave, delayBetweenWave,
         shooters);

// It swims towards the ship before each wave, and holds its aim while it shoots.
class Boss11SharkAttackShootBullet : public Boss11BodyShootBullet {
 public:
  Ref<Boss11SharkMovement> bossMove;
  AnimAssetGroupConfig animHold;
  bool isShootWhenNearDestination = true;
  float delayShootAfterMove = 1;

 protected:
  Routine Wave() override {
    PlayAtSpeed(animOpen);
    // The opening is not awaited. The hold pose is queued behind it, and the shark opens while it
    // already swims.
    animManager->AppendAnim(animHold);
    sfxOpen.PlaySound();
    // The ship's place is read once here, so the swim does not follow a ship that moves on
    // meanwhile.
    co_await bossMove->SwimTowards(TargetPosition(), isShootWhenNearDestination);
    co_await Scaled(delayShootAfterMove);
    bossMove->isEnableRotate = false;
    co_await ShootAndClose();
    bossMove->isEnableRotate = true;
  }

  void CleanUp() override {
    PlayAtSpeed(animIdle);
    bossMove->StopMove();
    // A wave that is cut short while shooting never reaches its own reset, and the shark would
    // stay unable to turn.
    bossMove->isEnableRotate = true;
  }
};
DESCRIBE(Boss11SharkAttackShootBullet, bossMove, animHold, isShootWhenNearDestination, delayShootAfterMove);

// It hovers above the ship.
class Boss11BatAttackShootBullet : public Boss11BodyShootBullet {
 public:
  Ref<Boss11BatMovement> bossMove;

 protected:
  Routine Wave() override {
    // The bat goes on following through the shots and the pauses between waves, until CleanUp
    // stops it. Without a target it keeps its present movement and still shoots.
    if (target) bossMove->StartAutoMoveToTarget(*target, {0, offsetToTarget});
    co_await PlayAnimAndWait(animOpen, durationAnimOpen, &sfxOpen);
    co_await ShootAndClose();
  }

  void CleanUp() override {
    PlayAtSpeed(animIdle);
    bossMove->StopMove();
  }
};
DESCRIBE(Boss11BatAttackShootBullet, bossMove);

// It lines up above the ship, draws back, swoops down, and fires from there while it climbs again.
class Boss11Attack1WingMissile : public BossAttackBulletHell {
 public:
  Rect prepareArea{-1, 2, 0.5f, 0.01f};  // relative
  float durationFollowTarget = 1;        // stored only
  float moveSpeed = 3;
  float moveBackDistance = 1, moveBackDuration = 0.5f;
  float moveDownLimitRelativeY = -1, moveDownDuration = 3;
  Easing easeMoveDown = Ease::InOutQuad;
  float delayMoveUp = 1, moveUpDuration = 3;
  Easing easeMoveUp = Ease::Linear;

 protected:
  Routine StartWave() override {
    // The wait ends at the bottom of the swoop, not at the end of the sequence. The bullets
    // therefore start while the rest of the sequence, the pause and the climb, is still to run.
    co_await CalledBack(*this, [this](engine::Callback<> atBottom) { Swoop(atBottom); });
    co_await BossAttackBulletHell::StartWave();
  }

  void CleanUp() override {
    BossAttackBulletHell::CleanUp();
    // The climb is not awaited by the wave, so it may still be moving the body when the attack
    // ends.
    sequenceMove.End();
  }

 private:
  void Swoop(const engine::Callback<>& atBottom) {
    // Both ends of the swoop are fixed here from one reading of the ship's position. They share
    // the same x, so the dive is vertical and does not follow the ship.
    const Vec2 top = ClampToScreenArea(prepareArea, TargetPosition());
    const Vec2 bottom(top.x, ScreenPlace({0, moveDownLimitRelativeY}).y);
    // Only this leg depends on distance: 6 units at a moveSpeed of 3 take 2 seconds. The other
    // legs have set durations.
    const float approach = Distance(BodyPosition(), top) / moveSpeed;
    const auto move = [this](Vec2 to, float seconds) -> Tween {
      return Tween(mainTransform).InWorld().MoveTo(to, seconds);
    };
    // A climb left over from the wave before would pull the same transform against the new
    // sequence.
    sequenceMove.End();
    // The turn upright runs alongside the approach. With the default durations and an approach of
    // 2 seconds, the body has drawn back at 2.5, reaches the bottom and calls atBottom at 5.5,
    // starts to climb at 6.5 and is back at the top at 9.5.
    sequenceMove = Sequence()
                       .Append(move(top, approach).Ease(Ease::InOutSine))
                       .Join(Tween(mainTransform).TurnTo(0, approach))
                       .Append(move(top + Vec2(0, moveBackDistance), moveBackDuration))
                       .Append(move(bottom, moveDownDuration).Ease(easeMoveDown))
                       .Call(this, [atBottom] { atBottom(); })
                       .Wait(delayMoveUp)
                       .Append(move(top, moveUpDuration).Ease(easeMoveUp));
  }

  RunningTween sequenceMove;
};
DESCRIBE(Boss11Attack1WingMissile, prepareArea, durationFollowTarget, moveSpeed, moveBackDistance,
         moveBackDuration, moveDownLimitRelativeY, moveDownDuration, easeMoveDown, delayMoveUp,
         moveUpDuration, easeMoveUp);

// It flies about, upright, and fires.
class Boss11Attack2Gatling : public BossAttackBulletHell {
 public:
  Ref<Boss11BatMovement> bossMove;
  float delayShoot = 3;

 protected:
  Routine StartWave() override {
    bossMove->StartMoveAround();
    // The turn takes half the delay, 1.5 of the default 3 seconds, so the body is upright well
    // before it fires. The flight begun above goes on during the shooting until CleanUp.
    Tween(mainTransform).TurnTo(0, delayShoot / 2);
    co_await Seconds(delayShoot);
    co_await BossAttackBulletHell::StartWave();
  }

  void CleanUp() override {
    BossAttackBulletHell::CleanUp();
    bossMove->StopMove();
  }
};
DESCRIBE(Boss11Attack2Gatling, bossMove, delayShoot);

}  // namespace
}  // namespace game::bosses
