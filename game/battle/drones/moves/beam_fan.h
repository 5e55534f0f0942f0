// A drone's fan of beams, whose damage charges a volley. It stands beside the attack, which awaits Fire and
// then shoots the volley.
#pragma once

#include "game/battle/drones/shots/drone_laser.h"
#include "game/fx/shake.h"
#include "game/fx/skeletal_anim_manager.h"
#include "game/fx/sound_fx.h"

namespace game::drones {

class BeamFan : public Component {
 public:
  // --- A second wind-up ---
  AnimAssetGroupConfig animPreAttack;
  engine::Ref<Effect> vfxPreAttack;
  float preAttackDuration = 1;
  // --- The beams ---
  AnimAssetGroupConfig animAttacking;
  engine::Ref<Effect> vfxStartAttack, vfxlAttacking;
  SoundFxToPlay sfxStartAttack;
  engine::Ref<SceneObject> laserContainer;
  engine::Ref<PlayerDroneLaser> mainLasers;  // the middle one; the others are its copies
  // --- The charge, and the warning before it is spent ---
  engine::Ref<Effect> vfxlCharging;
  float vfxlChargingEmissionRatePerBulletNum = 1, vfxlChargingEmissionRateLimit = 50;
  engine::Ref<Effect> vfxNotifyBlastShoot;
  SoundFxToPlay sfxNotifyBlast;
  ShakingConfig shakeOnBlast;
  float durationNotifyBlastShoot = 1;
  // --- The volley ---
  engine::Ref<Effect> vfxStartBlastShoot;
  SoundFxToPlay sfxStartBlast;
  float delayAfterShoot = 1;

  struct Burst {
    float laserScale, seconds;
    float baseBullets, bulletsPerDamage;
  };
  void Spread(int sideLasers, float betweenAngle);  // so many on each side
  void SetDamagePerSecond(float damage);
  engine::Routine WindUp();
  engine::Routine Fire(Burst burst);  // returns when the volley is due
  void Cancel();                      // after the attack's routines were stopped

  // What the last burst has earned.
  float BulletsEarned() const { return bulletsEarned; }  // beyond its base
  const std::vector<engine::Ref<PlayerDroneLaser>>& Lasers() const { return spawnedLasers; }

 private:
  SkeletalAnimManager& Animation() const { return *object->Parent()->GetBelow<SkeletalAnimManager>(); }
  void Charge(const Burst& burst, float offered);
  void EndBeams();

  std::vector<engine::Ref<PlayerDroneLaser>> spawnedLasers;
  float bulletsEarned = 0;
};

}  // namespace game::drones
