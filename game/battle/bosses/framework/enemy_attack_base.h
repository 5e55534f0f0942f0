// The base of every attack of a boss. A subclass writes its attack as one routine, from top to bottom:
//
//   Routine Sting::StartAttack() {
//     co_await PlayAnimAndWait(animPrepare, 0.8f, &sfxPrepare);
//     co_await move->MoveTo(TargetPosition());
//     co_await Shoot(*shooter);
//     co_await Scaled(rest);
//   }
//   void Sting::CleanUp() { shooter->StopShoot(); }
//
// The end of a phase cancels it at any wait. Its routines end there.
#pragma once

#include "game/battle/bosses/framework/enemy_action.h"
#include "game/battle/bullets/shooter/mini_boss_shooter.h"

namespace game::bosses {

class EnemyAttackBase : public EnemyActionBase {
 public:
  std::string attackName;
  EnemyActionSequence preActions, postActions;
  float damage = 1, speed = 1, difficulty = 1;  // its manager sets them before each start

  void SetUp() override;
  void SetUpMetric(float newDamage, float newSpeed, float newDifficulty);
  virtual void OnEndPhase() {}  // these two reach every registered attack, running or not
  virtual void OnDie() {}
  virtual float CalculateDamageTaken(float hit) { return hit; }  // by the boss, while this attack runs

 protected:
  virtual Routine StartAttack() = 0;  // between the two sequences
  virtual void OnSetUpMetric() {}

  Vec2 TargetPosition() const;
  Seconds Scaled(float seconds) const { return Seconds(seconds / speed); }
  // Plays the group at the attack's speed. `duration` is its length at speed 1.
  RunningRoutine PlayAnimAndWait(AnimAssetGroupConfig& anim, float duration,
                                 const SoundFxToPlay* sfx = nullptr);
  void PlayAtSpeed(AnimAssetGroupConfig& anim) const;
  void SetUpShooter(MiniBossShooterBase& shooter) const { shooter.SetUp(mainTransform.Get(), target.Get()); }
  RunningRoutine Shoot(MiniBossShooterBase& shooter) const;  // with the attack's metrics
  // Calls onShot(0), onShot(1) ... at those events of the skeleton; the wait ends after `count` of them, one
  // at least. The count ends with the attack.
  Outcome CountShots(const std::vector<Name>& events, int count, engine::Callback<int> onShot);

  Ref<SceneObject> target;  // the ship

 private:
  Routine OnStartAction() final;
  void EndSteps() final;
  SkeletalEventsSequenceListener shots;
};

// Opens, shoots, closes. Its post-actions are not played.
class BossAttackGeneral : public EnemyAttackBase {
 public:
  AnimAssetGroupConfig animOpen, animClose;
  float durationAnimOpen = 1, durationAnimClose = 1;
  SoundFxToPlay sfxOpen, sfxClose;

 protected:
  virtual Routine StartShoot() = 0;
  Routine StartAttack() override;
  void CleanUp() override { animManager->DoIdle(); }
};

// Waves of shots from pattern shooters.
class BossAttackBulletHell : public EnemyAttackBase {
 public:
  AnimAssetGroupConfig animOpen, animHold, animShoot, animClose;
  float durationAnimOpen = 1, durationAnimClose = 1;
  bool isOpenCloseGunEachWave = true;  // else once, around all waves
  SoundFxToPlay sfxOpen, sfxClose;
  std::vector<Ref<MiniBossShooterBase>> shooters;
  std::vector<Ref<Effect>> vfxAttackings;
  int numOfWaves = 5;
  float delayBeforeShoot = 0, delayBetweenWave = 0, delayAfterAllWaves = 0;
  // On: at each shot event the next shooter fires. Off: all fire at once, and the wave waits for them.
  bool isUseShootEvents = true;
  std::vector<Name> nameEventShots;
  int numEventsUsed = 1;  // in a wave

  void SetUp() override;

 protected:
  Routine StartAttack() override;
  virtual Routine StartWave();   // opens, holds and shoots
  virtual Routine StartShoot();  // the shots of one wave
  virtual Routine OnFinishWave(bool isLast);
  void OnCanceledAction() override;
  void CleanUp() override;

 private:
  RunningRoutine Open() { return PlayAnimAndWait(animOpen, durationAnimOpen, &sfxOpen); }
  RunningRoutine Close() { return PlayAnimAndWait(animClose, durationAnimClose, &sfxClose); }
};

}  // namespace game::bosses
