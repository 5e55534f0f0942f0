/*
 * Lays bullets one after another along a common direction, and adds what makes each kind special:
 * homing, a wave, an offset or an object to move with. With useLocalAngle the direction is read
 * from the shot again for each bullet, so a shot that turns during a volley bends its stream.
 * Apart from ZedoHomingShot, these then overwrite `angle`, and a value set there before is lost.
 */
#include "game/battle/bullets/patterns/stream_shots.h"

#include "game/core/util/effects.h"

namespace game {

DESCRIBE(ZedoStreamShot, betweenDelay, useLocalAngle, angleOffset);
DESCRIBE(ZedoLinearShot, angle, is3D, angleOffset3D);
DESCRIBE(ZedoHomingShot, homingAngleSpeed);
DESCRIBE(BrinBhLinear, angle, isOverrideMove, setParent);
DESCRIBE(BrinBhCircleLinear, angle, parent);
DESCRIBE(BrinBhCircleNoWaving, angle, objectParent);
DESCRIBE(BrinBhPaintLinear, angle);

bool ZedoLinearShot::Lay(const Place&, Laid& bullet) {
  if (useLocalAngle) angle = ZAngle() + 180;
  bullet.speed = DrawnSpeed();
  bullet.angle = angle + angleOffset;
  return true;
}

bool ZedoHomingShot::Lay(const Place&, Laid& bullet) {
  bullet.homing = true;
  bullet.homingTarget = Target();
  bullet.homingAngleSpeed = homingAngleSpeed * homingMult;
  // Without useLocalAngle each bullet starts out toward where the target is at that moment, and
  // homing takes over from there.
  bullet.angle = (useLocalAngle ? ZAngle() : AngleToTarget()) + angleOffset;
  return true;
}

bool BrinBhLinear::Lay(const Place&, Laid& bullet) {
  if (useLocalAngle) angle = angleOffset + ZAngle() + 180;
  bullet.speed = DrawnSpeed();
  bullet.angle = angle;
  bullet.mutates = true;
  bullet.isOverrideMove = isOverrideMove;
  return true;
}

bool BrinBhCircleLinear::Lay(const Place&, Laid& bullet) {
  // With 24 bullets the step is 15 degrees, so one volley goes once around.
  const float step = static_cast<float>(WholeShare(360, bulletNum));
  if (useLocalAngle) {
    angle = ZAngle() + 180;
    // Turned after its angle was read, so this bullet keeps the old direction and the next one is
    // a step further.
    object->SetAngle(object->Angle() + step);
  } else {
    // Here the step comes first, so the first bullet is already one step past `angle`. The sum is
    // kept, and the next volley goes on from it.
    angle += step;
  }
  bullet.speed = DrawnSpeed();
  bullet.angle = angle;
  bullet.mutates = true;
  bullet.carrier = object->Parent();
  bullet.parent = parent.Get();
  return true;
}

bool BrinBhCircleNoWaving::Lay(const Place& at, Laid& bullet) {
  // Once per volley, so that its bullets share one carrier and earlier carriers keep the bullets
  // they still have.
  if (at.First() && objectParent) NewCarrier();
  if (useLocalAngle) angle = ZAngle() + 180;
  bullet.speed = DrawnSpeed();
  bullet.angle = angle;
  bullet.wave = BulletWave::Sine;
  bullet.waveSpeed = 2;
  bullet.waveRangeSize = 180;
  bullet.carrier = carriers.empty() ? nullptr : carriers.back().Get();
  return true;
}
// One that has no bullets left goes back to its pool.
void BrinBhCircleNoWaving::NewCarrier() {
  // Runs before the new carrier is added, which has no bullets yet and could be taken for a used
  // one. Entries whose object is gone are dropped as well.
  std::erase_if(carriers, [](const Ref<SceneObject>& old) {
    if (old && KtGlobalExtendsionMethod::GetActiveChildCount(*old) > 0) return false;
    if (old) old->SetActive(false);
    return true;
  });
  SceneObject& made = engine::Spawn(*objectParent, {.parent = object, .position = Vec3()});
  made.SetWorldRotation({});
  // Added at the end, because Lay takes the last entry as the carrier of the running volley.
  carriers.push_back(&made);
}

bool BrinBhPaintLinear::Lay(const Place& at, Laid& bullet) {
  // Indexed by way, so a line can have four ways at most. They form a diamond 0.5 wide and 0.5
  // high that starts at the muzzle and is not turned with `angle`.
  static constexpr Vec2 kDiamond[] = {{0, 0}, {-0.25f, 0.25f}, {0.25f, 0.25f}, {0, 0.5f}};
  if (useLocalAngle) angle = angleOffset + ZAngle() + 180;
  bullet.speed = DrawnSpeed();
  bullet.angle = angle;
  bullet.offset = kDiamond[at.way];
  return true;
}

}  // namespace game
