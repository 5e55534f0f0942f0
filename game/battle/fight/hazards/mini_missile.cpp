/*
 * Flies one missile from launch to the end of its dash as a single routine: a move to a waiting
 * place, a pause under the warning line, then a straight run, after which its object is switched
 * off. Both StartShoot forms only settle what to aim at and leave the rest to Launch. Step turns
 * the object for as long as the routine keeps isAutoRotate on, and both take their direction from
 * Aim.
 */
#include "game/battle/fight/hazards/mini_missile.h"

#include "engine/object/math_values.h"
#include "game/battle/fight/motion/owned_tween.h"
#include "game/core/util/effects.h"

namespace game::fight {

using namespace engine;

DESCRIBE(MiniBoss005BulletMiniMissile, collider, trail, lineNotify, durationMoveToIdlePosition,
         delayBeforeShoot, durationShootStraight, easeMoveToIdlePosition, easeShootStraight, lerpRotation,
         easeRotationLerp, shootStraightDistance, effectStartShootStraight, sfxStartShoot, sfxStartDash);

void MiniBoss005BulletMiniMissile::StartShoot(Vec2 idlePosition, SceneObject& aimedAt, float speed) {
  target = &aimedAt;
  Launch(idlePosition, speed);
}

void MiniBoss005BulletMiniMissile::StartShoot(Vec2 idlePosition, Vec2 direction, float speed) {
  // A target left from an earlier launch would win over the direction in Aim, so it is cleared.
  target = nullptr;
  shootDirection = direction;
  Launch(idlePosition, speed);
}

void MiniBoss005BulletMiniMissile::Launch(Vec2 idlePosition, float speed) {
  // An earlier flight ends first, or two routines would move the same object.
  StopRoutines();
  Run(Fly(idlePosition, speed));
}

Routine MiniBoss005BulletMiniMissile::Fly(Vec2 idlePosition, float speed) {
  isAutoRotate = true;
  sfxStartShoot.PlaySound();
  ShowLine(false);
  const float seconds = durationMoveToIdlePosition / speed;
  // This is not awaited: it runs beside the move below, which takes equally long. With a duration
  // of 1 and a speed of 2 both last 0.5 seconds.
  const Owned turnsFaster(
      Tween(this).To(&MiniBoss005BulletMiniMissile::lerpRotation, 1, seconds).Ease(easeRotationLerp));
  co_await Owned(Tween(object).InWorld().MoveTo(Vec3(idlePosition), seconds).Ease(easeMoveToIdlePosition));
  ShowLine(true);
  co_await Seconds(delayBeforeShoot / speed);

  isAutoRotate = false;
  ParticleSystemExtension::PlayIfExisted(effectStartShootStraight.Get());
  sfxStartDash.PlaySound();
  // The aim is read once, so the dash does not follow a target that moves on. Speed shortens its
  // time, not its distance.
  const Vec2 way = Normalized(Aim()) * shootStraightDistance;
  co_await Owned(Tween(object).InWorld().MoveBy(way, durationShootStraight / speed).Ease(easeShootStraight));
  object->SetActive(false);
}

void MiniBoss005BulletMiniMissile::Step() {
  // The upper side points at the aim, hence the 90: an aim straight up gives angle 0. With
  // lerpRotation at 0.1 and 50 degrees to go, this step turns by 5.
  if (isAutoRotate) object->SetWorldAngle(LerpAngle(object->WorldAngle(), AngleOf(Aim()) - 90, lerpRotation));
}

void MiniBoss005BulletMiniMissile::Disabled() {
  // A flight that is cut short may leave the turning and the line on.
  isAutoRotate = false;
  ShowLine(false);
}

Vec2 MiniBoss005BulletMiniMissile::Aim() const {
  return target ? (target->WorldPosition() - object->WorldPosition()).XY() : shootDirection;
}

void MiniBoss005BulletMiniMissile::ShowLine(bool on) {
  if (lineNotify) lineNotify->SetEnabled(on);
}

}  // namespace game::fight
