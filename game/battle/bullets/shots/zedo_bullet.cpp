/*
 * Takes a pooled bullet through one life. Shot() marks it as shooting and hands it to
 * BulletFlight, and TimeIsOver() gives it back to its shot, or just deactivates it if it has none.
 * Disabled() then undoes what the flight left behind, ready for the next launch.
 */
#include "game/battle/bullets/shots/zedo_bullet.h"

#include "game/battle/bullets/shots/zedo_base_shot.h"

namespace game {

DESCRIBE(ZedoBullet, visualContainer, visualTurnSpin, extSpeedAdd, isResetScale, Halt);
DESCRIBE(ZedoBullExtMoveWithCondition, isMove, StopMove);

void ZedoBullet::Shot(const BulletLaunch& how) {
  if (shooting) return;
  shooting = true;
  pauseAndResumeTime = {how.pauseTime, how.resumeTime};
  oriSpeed = how.speed;
  if (visualContainer) visualContainer->SetRotation({});
  BulletFlight::Made().Launch(*this, how);
}

void ZedoBullet::Halt() { BulletFlight::Made().Stop(*this); }

void ZedoBullet::TimeIsOver() {
  if (owner) {
    owner->Release(*this);
  } else {
    object->SetActive(false);
  }
}

void ZedoBullet::Created() {
  ownScale = object->Scale();
  ownSpeedAdd = extSpeedAdd;
}

void ZedoBullet::Disabled() {
  // Read before Leave(), since the last check still needs to know whether it was flying.
  const bool flew = inFlight >= 0;
  if (flew) BulletFlight::Get().Leave(*this);
  object->SetRotation({});
  if (isResetScale) object->SetScale(ownScale);
  shooting = false;
  extSpeedAdd = ownSpeedAdd;
  onDisable.Raise(this);
  onDisable.Clear();
  // One that went to sleep with what carries it has nobody left who would release it.
  if (flew && object->IsActive() && !object->Awake()) object->SetActive(false);
}

void ZedoBullExtMoveWithCondition::Shot(const BulletLaunch& how) {
  // A launch that the base ignores must not set isMove again on a bullet already stopped.
  if (!Shooting()) isMove = true;
  ZedoBullet::Shot(how);
}

}  // namespace game
