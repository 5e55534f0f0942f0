/*
 * Turns a bullet's place in the volley into an angle that moves on step by step.
 * ZedoSpiralMultiShot and BrinBhFourLeef work it out from way, line or index, while the others
 * start from actualStartAngle, which has to be set at the first bullet. Several of them also
 * change that angle, the step or the shot itself as they go, so their Lay has to run once per
 * bullet and in order.
 */
#include "game/battle/bullets/patterns/spiral_shots.h"

#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(ZedoTurningShot, startAngle, shiftAngle, betweenDelay);
DESCRIBE(ZedoSpiralShot, useLocalAngle, angleOffset);
DESCRIBE(ZedoSpiralMultiShot, spiralWayNum, randomStartAngle);
DESCRIBE(BrinBhFourLeef, spiralWayNum, loopInterLeaved, timeInterLeaved);
DESCRIBE(BrinBhSpiralDelayBreak, loop, num, pieces, delay);
DESCRIBE(BrinBhSpiralHeartLoopYoyo);
DESCRIBE(BrinBhSpiralLockOn, defaultAxis);
DESCRIBE(BrinBhSpiralQuaterLoopYoyo, degreeToChangeLoop);
DESCRIBE(BrinBhThreeSpiral, distanceBetweenBulletThree, timeBetweenEachThree, loopThree);

bool ZedoSpiralMultiShot::Lay(const Place& at, Laid& bullet) {
  if (randomStartAngle) startAngle = static_cast<float>(Rules().Below(360));
  bullet.angle = startAngle + Share(360, spiralWayNum) * at.way + shiftAngle * at.line;
  return true;
}

ZedoPatternShot::Volley BrinBhFourLeef::Begin() {
  return {.bullets = bulletNum,
          .ways = spiralWayNum,
          .pause = betweenDelay,
          .passes = loopInterLeaved,
          .rest = timeInterLeaved,
          .linesGoOn = true};
}
bool BrinBhFourLeef::Lay(const Place& at, Laid& bullet) {
  // Whole-number division: four ways are 90 apart and give 45, so the second pass runs midway
  // between the arms of the first.
  const int halfStep = 360 / spiralWayNum / 2;
  bullet.angle = startAngle + static_cast<float>(at.pass * halfStep) + Share(360, spiralWayNum) * at.way +
                 shiftAngle * (at.index / spiralWayNum);
  return true;
}

// Overwrites bulletNum and shiftAngle. The defaults give slices of 45 degrees, 2 * 5 * 4 = 40
// bullets and a step of 45 / 5 = 9.
void BrinBhSpiralDelayBreak::Start() {
  shiftBigAngle = static_cast<float>(WholeShare(360, pieces));
  bulletNum = loop * num * (pieces / 2);
  shiftAngle = Share(shiftBigAngle, num);
}
ZedoPatternShot::Volley BrinBhSpiralDelayBreak::Begin() {
  return {.bullets = WholeShare(bulletNum, loop), .pause = betweenDelay, .passes = loop, .rest = delay};
}
bool BrinBhSpiralDelayBreak::Lay(const Place& at, Laid& bullet) {
  // The pass before has moved this angle on, so a later pass starts afresh, by default at 180 +
  // 4.5.
  if (at.pass > 0 && at.index == 0) actualStartAngle = startAngle + shiftAngle / 2;
  // Skips one slice after each arc. By default the first arc covers 180 to 216, and bullet 5 flies
  // at 225 + 45 = 270.
  if (at.index > 0 && num > 0 && at.index % num == 0) actualStartAngle += shiftBigAngle;
  return ZedoSpiralShot::Lay(at, bullet);
}

bool BrinBhSpiralHeartLoopYoyo::Lay(const Place& at, Laid& bullet) {
  // The base sets this too, but only after the comparison below needs it.
  if (at.First()) actualStartAngle = FirstAngle();
  // The start stays the same during a volley, so the sign flips at every bullet or at none. From
  // 180 with a step of 5 the angles are 180, 185, 170, 195.
  if (actualStartAngle == std::trunc(startAngle)) shiftAngle = -shiftAngle;
  return ZedoSpiralShot::Lay(at, bullet);
}

float BrinBhSpiralLockOn::FirstAngle() {
  // ZedoSpiralShot asks for this once per volley, so later bullets don't follow a moving target.
  return ZedoUtil::GetAngleFromTwoPosition(object, Target(), ShotCtrl() ? Axis() : defaultAxis) + angleOffset;
}

bool BrinBhSpiralQuaterLoopYoyo::Lay(const Place& at, Laid& bullet) {
  // The turns change `step` and leave shiftAngle alone, so each volley sets out in the same
  // direction.
  if (at.First()) actualStartAngle = FirstAngle(), step = shiftAngle;
  actualStartAngle += step;
  // From 180 by 5 the first bullet flies at 185 and the 18th at 270. Then the sweep goes back down
  // to 180 and turns again.
  if (actualStartAngle >= static_cast<float>(degreeToChangeLoop) ||
      (actualStartAngle <= startAngle && !at.First()))
    step = -step;
  bullet.angle = actualStartAngle;
  return true;
}

ZedoPatternShot::Volley BrinBhThreeSpiral::Begin() {
  // Rounded down to whole triples: 8 bullets become 6, and 2 become none.
  return {.bullets = bulletNum / 3 * 3,
          .ways = 3,
          .pause = betweenDelay,
          .passes = loopThree,
          .rest = timeBetweenEachThree};
}
bool BrinBhThreeSpiral::Lay(const Place& at, Laid& bullet) {
  static constexpr float kSides[] = {0, 1, -1};
  if (at.First()) actualStartAngle = (useLocalAngle ? ZAngle() : 0) + angleOffset;
  bullet.offset = object->Right() * (kSides[at.way] * distanceBetweenBulletThree);
  if (!odd) bullet.speed -= 1;
  bullet.angle = actualStartAngle;
  // Only the third bullet moves things on, so all three share one angle, one speed and one
  // sideways direction.
  if (at.way == 2) {
    odd = !odd;
    actualStartAngle += shiftAngle;
    object->SetAngle(object->Angle() + shiftAngle);
  }
  return true;
}

}  // namespace game
