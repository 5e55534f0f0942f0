/*
 * Supplies the aiming steps of the lock-on shots that need more than a new center angle. LockOn
 * runs AimTarget before a volley and, while `aiming` holds, again on each tick of it, so every
 * version here can be repeated. False means there is no target, and then no volley starts.
 */
#include "game/battle/bullets/patterns/lock_on.h"

namespace game {

DESCRIBE(ZedoNwayLockOnShot, aiming, syncWeaponAim);
DESCRIBE(ZedoLinearLockOnShot, aiming, rotateOnAim, defaultAxis);
DESCRIBE(BrinBhLinearLockOn, aiming, rotateOnAim, defaultAxis);
DESCRIBE(ZedoSpreadNwayLockOnShot, aiming);
DESCRIBE(ZedoOverTakeNwayLockOnShot);
DESCRIBE(ZedoWavingNwayLockOnShot, aiming);
DESCRIBE(ZedoSinWaveBulletNwayLockOnShot, aiming);
DESCRIBE(ZedoRandomLockOnShot, aiming);
DESCRIBE(ZedoPaintLockOnShot);
DESCRIBE(ZedoHoleCircleLockOnShot);
DESCRIBE(BrinBhCosLockOn, aiming);

bool ZedoNwayLockOnShot::AimTarget() {
  if (!LockOn::AimTarget()) return false;
  // Has to follow the base call, which has just written the angle to the target into centerAngle.
  if (syncWeaponAim) object->SetWorldAngle(centerAngle);
  return true;
}

namespace {
// The upper side of such shots points away from where they fire.
template <class LinearShot>
bool AimStream(LinearShot& shot) {
  const SceneObject* target = shot.Target();
  if (!target) return false;
  const ZedoUtil::AXIS axis = shot.ShotCtrl() ? shot.Axis() : shot.defaultAxis;
  shot.angle = ZedoUtil::GetAngleFromTwoPosition(shot.object, target, axis);
  // With useLocalAngle, Lay reads the direction back as ZAngle() + 180, which undoes this half
  // turn.
  if (shot.rotateOnAim) shot.object->SetWorldAngle(shot.angle + 180);
  return true;
}
}  // namespace

bool BrinBhLinearLockOn::AimTarget() { return AimStream(*this); }

bool ZedoLinearLockOnShot::AimTarget() {
  if (!is3D) return AimStream(*this);
  const SceneObject* target = Target();
  if (!target) return false;
  const Vec3 angles =
      Quat::Looking(target->WorldPosition() - object->WorldPosition()).ToEuler() + angleOffset3D;
  object->SetWorldRotation(Quat::Euler(angles));
  // Read only after the rotation is set, so that ZAngle() already gives the new direction.
  angle = angleOffset + ZAngle() + 180;
  return true;
}

}  // namespace game
