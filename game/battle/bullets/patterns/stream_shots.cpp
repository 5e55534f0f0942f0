#include "game/battle/bullets/patterns/stream_shots.h"

#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(ZedoStreamShot, betweenDelay, useLocalAngle, angleOffset);
DESCRIBE(ZedoLinearShot, angle, is3D, angleOffset3D);
DESCRIBE(ZedoHomingShot, homingAngleSpeed);
DESCRIBE(ZedoRandomShot, randomAccelTurn, useLocalAngle, angleOffset, randomCenterAngle, randomRangeSize,
         randomSpeedMin, randomSpeedMax, randomDelayMin, randomDelayMax, evenlyDistribute);
DESCRIBE(BrinBhLinear, angle, isOverrideMove, setParent);
DESCRIBE(BrinBhCircleLinear, angle, parent);
DESCRIBE(BrinBhCircleNoWaving, angle, objectParent);
DESCRIBE(BrinBhPaintLinear, angle);
DESCRIBE(BrinBhRandomShot, isOverrideMove);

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
  bullet.angle = (useLocalAngle ? ZAngle() : AngleToTarget()) + angleOffset;
  return true;
}

float ZedoRandomShot::Pause(const Volley&) {
  return randomDelayMin >= 0 && randomDelayMax > 0 ? Rules().Range(randomDelayMin, randomDelayMax) : 0;
}
bool ZedoRandomShot::Lay(const Place& at, Laid& bullet) {
  if (at.First()) {
    left.resize(bulletNum);
    for (int i = 0; i < bulletNum; ++i) left[i] = i;
    if (useLocalAngle) randomCenterAngle = angleOffset + ZAngle() + 180;
  }
  if (left.empty()) return false;
  const int drawn = Rules().Below(static_cast<int>(left.size()));
  const int number = left[drawn];
  left.erase(left.begin() + drawn);

  if (randomAccelTurn.size() == 2) accelerationTurn = Rules().Range(randomAccelTurn[0], randomAccelTurn[1]);
  bullet.speed = Rules().Range(randomSpeedMin, randomSpeedMax);
  const float low = randomCenterAngle - randomRangeSize / 2;
  if (!evenlyDistribute) {
    bullet.angle = Rules().Range(low, low + randomRangeSize);
  } else if (const int inQuarter = bulletNum / 4; inQuarter > 0) {
    const float quarter = std::abs(randomRangeSize) / 4, from = low + quarter * (number / inQuarter);
    bullet.angle = Rules().Range(from, from + quarter);
  } else {
    bullet.angle = InNoQuarter();
  }
  return true;
}

const char* BrinBhRandomShot::Missing(const Volley&) const {
  return bulletNum < 1 || randomSpeedMin <= 0 || randomSpeedMax <= 0
             ? "BulletNum or RandomSpeedMin or RandomSpeedMax"
             : nullptr;
}
bool BrinBhRandomShot::Lay(const Place& at, Laid& bullet) {
  bullet.mutates = true;
  bullet.isOverrideMove = isOverrideMove;
  return ZedoRandomShot::Lay(at, bullet);
}
float BrinBhRandomShot::InNoQuarter() {
  return randomCenterAngle + Rules().Range(-randomRangeSize / 2, randomRangeSize / 2);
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
  const float step = static_cast<float>(WholeShare(360, bulletNum));
  if (useLocalAngle) {
    angle = ZAngle() + 180;
    object->SetAngle(object->Angle() + step);
  } else {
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
  std::erase_if(carriers, [](const Ref<SceneObject>& old) {
    if (old && KtGlobalExtendsionMethod::GetActiveChildCount(*old) > 0) return false;
    if (old) old->SetActive(false);
    return true;
  });
  SceneObject& made = engine::Spawn(*objectParent, {.parent = object, .position = Vec3()});
  made.SetWorldRotation({});
  carriers.push_back(&made);
}

bool BrinBhPaintLinear::Lay(const Place& at, Laid& bullet) {
  static constexpr Vec2 kDiamond[] = {{0, 0}, {-0.25f, 0.25f}, {0.25f, 0.25f}, {0, 0.5f}};
  if (useLocalAngle) angle = angleOffset + ZAngle() + 180;
  bullet.speed = DrawnSpeed();
  bullet.angle = angle;
  bullet.offset = kDiamond[at.way];
  return true;
}

}  // namespace game
