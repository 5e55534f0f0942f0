// Aiming variants of the patterns: ZedoNwayLockOnShot is a ZedoNwayShot whose middle points at its target,
// by default the ship.
#pragma once

#include "game/battle/bullets/patterns/fan_shots.h"
#include "game/battle/bullets/patterns/random_shots.h"
#include "game/battle/bullets/patterns/ring_shots.h"
#include "game/battle/bullets/patterns/stream_shots.h"

namespace game {

template <class Kind>
class LockOn : public Kind {
 public:
  bool aiming = false;  // follows the target as long as the volley lasts

  void ActualShot() override {
    if (this->shooting && !aimsAnew) return;
    if (!AimTarget()) {
      engine::LogWarning(this->Describe() + ": Cannot shot because TargetTransform is not set.");
      return;
    }
    Kind::ActualShot();
    if (aiming && this->shooting) this->Run(KeepAiming());
  }
  // False without a target.
  virtual bool AimTarget() {
    if (!this->Target()) return false;
    *this->Center() = this->AngleToTarget();
    return true;
  }

 protected:
  bool aimsAnew = false;  // a shot during a volley turns the rest of it to the target

 private:
  engine::Routine KeepAiming() {
    while (aiming && this->shooting) {
      AimTarget();
      co_await engine::NextTick();
    }
  }
};

class ZedoNwayLockOnShot : public LockOn<ZedoNwayShot> {
 public:
  bool syncWeaponAim = false;  // the shot turns to the target
  bool AimTarget() override;
};

class ZedoLinearLockOnShot : public LockOn<ZedoLinearShot> {
 public:
  bool rotateOnAim = false;
  ZedoUtil::AXIS defaultAxis = ZedoUtil::AXIS::X_AND_Y;  // for a shot without a controller
  bool AimTarget() override;
};
class BrinBhLinearLockOn : public LockOn<BrinBhLinear> {
 public:
  bool rotateOnAim = false;
  ZedoUtil::AXIS defaultAxis = ZedoUtil::AXIS::X_AND_Y;
  bool AimTarget() override;
};

class ZedoSpreadNwayLockOnShot : public LockOn<ZedoSpreadNwayShot> {};
class ZedoOverTakeNwayLockOnShot : public LockOn<ZedoOverTakeNwayShot> {
 public:
  ZedoOverTakeNwayLockOnShot() { aimsAnew = true; }
};
class ZedoWavingNwayLockOnShot : public LockOn<ZedoWavingNwayShot> {};
class ZedoSinWaveBulletNwayLockOnShot : public LockOn<ZedoSinWaveBulletNwayShot> {};
class ZedoRandomLockOnShot : public LockOn<ZedoRandomShot> {};
class ZedoPaintLockOnShot : public LockOn<ZedoPaintShot> {};
class ZedoHoleCircleLockOnShot : public LockOn<ZedoHoleCircleShot> {};
class BrinBhCosLockOn : public LockOn<BrinBhCosWave> {};

}  // namespace game
