// Ship 5's laser: a beam up to the first enemy, which hurts it at a fixed rate, and volleys from side
// barrels.
#pragma once

#include "engine/draw/line.h"
#include "engine/particles/effect.h"
#include "engine/sound/sound_source.h"
#include "game/battle/player/weapons/ship_gun_barrel.h"
#include "game/battle/player/weapons/ship_weapon.h"

namespace game {

class Ship5Attack : public ShipWeapon {
 public:
  float critRatio = 5;    // percent
  float laserSpeed = 30;  // how quickly the beam's end follows
  float timeDmgCD = 0.2f;
  engine::Ref<SceneObject> laserTrans;  // the beam's points are in its space
  std::vector<engine::Ref<engine::Line>> lines;
  engine::Ref<engine::Effect> startEffs, endEffs;  // at the muzzle, and where the beam hits
  float xRangeOrigin = 0.1f;                       // half the width that hits, at scale 1
  std::array<int, 17> subBulletNums{};             // pairs of side barrels, by power
  std::vector<ShipGunBarrel> leftGuns, rightGuns;
  float subBulletSpeed = 15, subBulletTimeCD = 2;
  engine::Ref<engine::SoundSource> audioSource;
  Name laserClip, laserSuperClip;
  float volume = 1, volumeSuper = 1;

  // Between these two the beam burns, except under a fire block, in a warp, and for a moment when super mode
  // starts or ends.
  void Fire() override { started = true; }
  void DisableLaser();

  void RefreshBulletByLevel(int level) override;
  void RefreshWhenSuper() override { BeginRearm(); }
  void RefreshWhenEndSuper() override { BeginRearm(); }
  void DisableFire() override;

  void OpenPause() { audioSource->Stop(); }  // silences its loop
  void ClosePause();

  void Created() override;
  void Enabled() override;
  void Update() override;
  void LateUpdate() override;

 private:
  float DamageTick() const { return IsOwnSuper() ? timeDmgCD / 1.5f : timeDmgCD; }
  float LoopVolume() const { return IsOwnSuper() ? volumeSuper : volume; }
  void LightBeam();
  void PutOutBeam();
  void BeginRearm();
  Routine Rearm();
  void Scan();
  void Burn(SceneObject& touched, Vec3 at);
  void FireSideVolley();
  void SetEnd(Vec3 to);
  void ResetEnd() { SetEnd({}); }
  void WidenTo(float factor, float seconds);
  void FadeLoop(float to, float seconds);

  bool started = false, inWarp = false, isFire = false;
  engine::RunningRoutine rearm;
  float timeDmgCDRuntime = 0, subLaserTimeCDRuntime = 0;
  float mainDamage = 0;  // of one tick
  float beamScale = 1, muzzleSize = 1, impactSize = 1;
  Vec3 targetHitPos, currentHitPos;
};

}  // namespace game
