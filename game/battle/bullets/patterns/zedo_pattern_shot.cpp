/*
 * Runs one volley of bullets per shot, as a routine that spreads over several ticks. ActualShot
 * asks the subclass for a Volley, refuses it or starts it, and Fire walks through its passes and
 * lines, letting Lay fill in each bullet before GetBullet supplies the object to launch. The flag
 * `shooting` links the two: ActualShot sets it, and a volley that does not overlap stops early
 * when somebody clears it.
 */
#include "game/battle/bullets/patterns/zedo_pattern_shot.h"

#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(ZedoPatternShot, setTargetFromTag, targetTagName, targetTransform);

SceneObject* ZedoPatternShot::Target() {
  if (!targetTransform && setTargetFromTag)
    targetTransform = ZedoUtil::GetTransformFromTagName(targetTagName);
  return targetTransform.Get();
}
float ZedoPatternShot::AngleToTarget() { return ZedoUtil::GetAngleFromTwoPosition(object, Target(), Axis()); }

float ZedoPatternShot::DrawnSpeed() {
  if (bulletSpeed == 10) bulletSpeed = Rules().Range(6.f, 10.f);
  return bulletSpeed;
}

const char* ZedoPatternShot::Missing(const Volley& volley) const {
  return volley.bullets < 1 || bulletSpeed <= 0 ? "BulletNum or BulletSpeed" : nullptr;
}

void ZedoPatternShot::ActualShot() {
  if (!object->Awake()) return;  // no volley could run, nor ever end
  ZedoBaseShot::ActualShot();
  const Volley volley = Begin();
  if (const char* missing = Missing(volley)) {
    engine::LogWarning(Describe() + ": Cannot shot because " + missing + " is not set.");
    return;
  }
  if (shooting && !volley.overlaps) return;
  if (!volley.overlaps) shooting = true;
  Run(Fire(volley));
}

engine::Routine ZedoPatternShot::Fire(Volley volley) {
  Place at;
  for (at.pass = 0; at.pass < volley.passes; ++at.pass) {
    if (!volley.linesGoOn) at.way = 0;
    at.line = 0;
    at.ways = Ways(0, volley);
    for (at.index = 0; at.index < volley.bullets; ++at.index, ++at.way) {
      // The line is full. With 7 bullets and 3 ways the lines hold 3, 3 and 1, with pauses before
      // bullets 3 and 6 and none after the last one.
      if (at.way >= at.ways) {
        at.way = 0;
        at.ways = Ways(++at.line, volley);
        co_await ZedoUtil::WaitForSeconds(Pause(volley) * betweenDelayMult);
      }
      Laid bullet;
      bullet.speed = bulletSpeed;
      // A gap still uses up its index and its way, so the other bullets keep their places.
      if (!Lay(at, bullet)) continue;
      const Vec3 from = shotOrigin ? shotOrigin->WorldPosition() : object->WorldPosition() + bullet.offset;
      ZedoBullet* const flying = GetBullet(from, object->WorldRotation());
      if (!flying) co_return FinishedShot();
      if (bullet.carrier) flying->object->SetParent(bullet.carrier);
      ShotBullet(flying, bullet);
      AutoReleaseBullet(*flying->object);
      if (!On() || (!volley.overlaps && !shooting)) co_return;  // somebody who heard of it called it off
    }
    co_await ZedoUtil::WaitForSeconds(volley.rest);
    PassEnded();
  }
  FinishedShot();
}

}  // namespace game
