// Pattern shooters: each StartShoot plays the next of a list of patterns through groups of guns. Bosses,
// traps and drones drive them. The seven kinds (shooter_kinds.cpp) differ in their guns and in what a shot
// sets.
//
//   "MiniBossShooterSpreadNwayShot": { "isShootAtTarget": true,
//     "gunGroupConfigs": [{ "guns": ["Left", "Right"], "gunLayout": "MIRROR" }],
//     "shootPatternConfigs": [{ "repeatTimes": 3, "delayBetweenShoot": 0.6,
//                               "shootPatternConfigs": [{ "wayNum": 5, "numOfBulletsEachWay": 2 }] }] }
//
//   shooter->SetUp(body, target);   shooter->SetUpDamage(12);   co_await shooter->StartShoot();
#pragma once

#include "game/battle/bullets/shooter/gun_group.h"
#include "game/fx/sound_fx.h"

namespace game {

// One shot of one gun group.
struct GunGroupShootConfigBase {
  float bulletSpeed = 5, accelerateSpeed = 0;
  int accelerationTurn = 0;               // degrees a second
  bool autoCalculateReleaseTime = false;  // bullets that brake live until they are back at the muzzle
  float releaseTime = 3;

  // What is known when a gun is about to fire it.
  struct Volley {
    const GunGroupConfig& group;
    float speed, difficulty;
    float side;   // -1 for a mirrored gun
    float angle;  // where it aims
  };
  virtual ~GunGroupShootConfigBase() = default;
  virtual int GetNumOfBullets(float difficulty) const = 0;
  void SetupGun(ZedoBaseShot& gun, const Volley& volley) const;

 protected:
  virtual void SetupKind(ZedoBaseShot& gun, const Volley& volley) const = 0;
};

struct ShootPatternConfigBase {
  int repeatTimes = 0;                  // cycles
  float delayBetweenShoot = 0;          // between two cycles
  float delayBetweenGunGroupCycle = 0;  // whenever the shots come back to the first group
  float shootingDuration = 0;           // after the last shot of a cycle

  virtual ~ShootPatternConfigBase() = default;
  virtual size_t ShotCount() const = 0;
  virtual const GunGroupShootConfigBase& ShotAt(size_t index) const = 0;
};

class MiniBossShooterBase : public Component {
 public:
  std::vector<GunGroupConfig> gunGroupConfigs;
  bool isUseSpeedAndDifficultyScale = false;
  bool isShufflePatternsAfterCycle = true, isShufflePatternsFirstTime = false;
  bool isShootAtTarget = false;
  Ref<SceneObject> shootDirectionRefer;  // else this one gives the angle, see AimAngle
  Ref<MGRecoilController> recoilController;
  SoundFxToPlay sfxShoot;
  float delayAfterShoot = 0;

  void SetUp(SceneObject* mainTransform, SceneObject* target);
  void SetUpDamage(float damage) { baseDamage = damage; }
  void SetUpMetric(float damage, float speed, float difficulty);
  // Patterns that still run go on beside the new one.
  engine::RunningRoutine StartShoot(engine::Callback<> onFinished = {});
  void StopShoot();  // all that run, and their volleys; nobody is called back

 protected:
  virtual int PatternCount() const = 0;
  virtual const ShootPatternConfigBase& PatternAt(int index) const = 0;

 private:
  const ShootPatternConfigBase& NextPattern();
  engine::Routine Shoot(engine::Callback<> onFinished);
  engine::Routine Play(const ShootPatternConfigBase& pattern);
  void Fire(const GunGroupConfig& group, const GunGroupShootConfigBase& shot);
  float SpeedScale() const { return isUseSpeedAndDifficultyScale ? speed : 1; }

  Ref<SceneObject> mainTransform, shootTarget;
  float baseDamage = 1, speed = 1, difficulty = 1;
  int currentShootPatternIndex = -1;
  std::vector<int> playOrder;  // empty: as they are listed
};

}  // namespace game
