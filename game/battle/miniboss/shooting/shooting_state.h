// Attacks that only shoot. All share one loop:
//
//   waves > cycles > shots          each wave takes the next pattern; its shots take the gun groups in turn
//
// A subclass (shooting_kinds.cpp) says what a shot sets on
// a gun, and which of these fields its templates may set.
#pragma once

#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/miniboss/movement/movers.h"

namespace game::miniboss {

class MiniBossStateAttackShoot : public fight::MiniBossStateAttack {
 public:
  struct Pattern;
  // What is known when a gun is about to fire.
  struct Volley {
    const Pattern& pattern;
    float side;   // -1 for a mirrored gun
    float angle;  // where it aims, for kinds that do
  };
  struct Pattern {
    int repeatTimes = 0;                  // cycles
    float delayBetweenShoot = 0;          // between two cycles
    float delayBetweenGunGroupCycle = 0;  // whenever the shots come back to the first group
    float bulletSpeed = 0, accelerateSpeed = 0, homingAngleSpeed = 0;
    std::optional<float> delayAfterShoot;  // at the end of each cycle

    virtual ~Pattern() = default;
    virtual size_t ShotCount() const = 0;
    virtual void SetupGun(size_t shot, ZedoBaseShot& gun, const Volley& volley) const = 0;
  };

  std::vector<GunGroupConfig> gunConfigs;
  int numOfShootWaves = 1;
  float delayFirstShoot = -1, delayBetweenWave = 1, delayAfterShoot = 0;
  Event<> startShootCycle;  // of each wave
  float damageScale = 1;
  Vec3 bulletScale{1, 1, 1};
  bool setsBulletScale = true;  // off: the guns keep their own
  SoundFxToPlay sfxShoot;

  TessarSkeletalAnimStack animShoot, animWaitBetweenShoot;
  bool resetShootAnimOnStartCycle = true;  // off: it plays once for a wave
  bool performsPostStates = false;         // after its wait animation has ended

  bool isShootAtTarget = false;
  Ref<SceneObject> shootDirectionRefer;       // else this one gives the angle, see AimAngle
  bool disableAimWhenShoot = true;            // the boss's aim stands during a cycle
  bool freezeRotationOnShootingWave = false;  // on: it also stands between the cycles of a wave
  bool switchesAimComponent = false;          // in place of its `isAim`
  Ref<MinibossMoveWhileShooting> minibossMoveWhileShooting;
  bool disableMoveWhenShoot = true;
  Ref<MGRecoilController> recoilController;

  void SetUp(fight::MiniBossStateMachine& boss) override;

 protected:
  virtual const Pattern& NextPattern() = 0;
  engine::Routine Attack() override;
  void CleanUp() override;

 private:
  engine::Routine Wave(const Pattern& pattern);
  engine::Routine Cycle(const Pattern& pattern);
  void Fire(const Pattern& pattern, size_t shot);
  void Rest();
  void SetAim(bool on);
  void SetMove(bool on);
  void SetRecoil(bool on);
};

}  // namespace game::miniboss
