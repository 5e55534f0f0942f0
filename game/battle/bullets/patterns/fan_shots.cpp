/*
 * Gives the fan patterns their shapes. Begin sets how many bullets and ways a volley has; Middle
 * returns the angle a fan is centred on, and Lay sets a bullet's own angle, both adding speed,
 * wave or carrier where the pattern needs them. Some patterns keep state between bullets, such as
 * the speed of the current line, so bullets have to be laid in order.
 */
#include "game/battle/bullets/patterns/fan_shots.h"

#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(ZedoFanShot, wayNum, betweenAngle, nextLineDelay);
DESCRIBE(ZedoNwayShot, centerAngle, angleOffset, useLocalAngle);
DESCRIBE(ZedoSpreadNwayShot, centerAngle, diffSpeed, useLocalAngle);
DESCRIBE(ZedoOverTakeNwayShot, centerAngle, diffSpeed, shiftAngle);
DESCRIBE(ZedoWavingNwayShot, waveCenterAngle, waveRangeSize, waveSpeed, useLocalAngle);
DESCRIBE(ZedoSinWaveBulletNwayShot, centerAngle, angleOffset, waveRangeSize, waveSpeed, useLocalAngle,
         flipAll, flipHalf, numRandomOffset);
DESCRIBE(ZedoSpiralNwayShot, startAngle, shiftAngle);
DESCRIBE(ZedoSpiralMultiNwayShot, spiralWayNum, startAngle, shiftAngle);
DESCRIBE(BrinBhNWayShot, isOverrideMove, setParent);
DESCRIBE(BrinBhNWayShowInterLeaved);
DESCRIBE(BrinBhSpecialDelivery);
DESCRIBE(BrinBhWavingShot);
DESCRIBE(BrinBhCosWave);

// A line that would stand still or fly backwards starts again from the fast end.
float ZedoSpreadNwayShot::Middle(const Place& at, Laid& bullet) {
  if (at.First()) lineSpeed = bulletSpeed;
  if (at.BeginsLine()) {
    lineSpeed -= diffSpeed;
    // Adds whole steps until the speed is above 0 and at most one step: -5 with a diffSpeed of 2
    // becomes 1, and 0 becomes 2.
    if (lineSpeed <= 0) lineSpeed += std::abs(diffSpeed) * (std::floor(-lineSpeed / std::abs(diffSpeed)) + 1);
  }
  bullet.speed = lineSpeed;
  return useLocalAngle ? ZAngle() + 180 : FanBase(centerAngle, betweenAngle, at.ways);
}

float ZedoWavingNwayShot::Middle(const Place& at, Laid&) {
  if (useLocalAngle) waveCenterAngle = ZAngle();
  // Swings by half the range to either side. At a waveSpeed of 5 a full swing takes about 126
  // frames. The shared frame count keeps shots of equal waveSpeed in step, whenever they began.
  const float swing = waveRangeSize / 2 * std::sin(ZedoTimer::Instance()->FrameCount() * waveSpeed / 100);
  return FanBase(waveCenterAngle + swing, betweenAngle, at.ways);
}

ZedoPatternShot::Volley ZedoSinWaveBulletNwayShot::Begin() {
  Volley volley = ZedoFanShot::Begin();
  if (numRandomOffset.size() == 2) {
    // One draw changes both counts: 10 bullets in 5 ways with -6 become 4 in 1.
    const int more = Rules().Within(numRandomOffset[0], numRandomOffset[1]);
    volley.bullets = std::max(1, bulletNum + more);
    volley.ways = std::max(1, wayNum + more);
  }
  // A call during a running shot leaves the dividing line where it was.
  if (!shooting) half = volley.bullets / 2;
  return volley;
}
float ZedoSinWaveBulletNwayShot::Middle(const Place& at, Laid& bullet) {
  if (useLocalAngle) centerAngle = ZAngle() + angleOffset;
  // With 11 bullets `half` is 5, so flipHalf mirrors those from index 5 on.
  const bool mirrored = flipAll || (flipHalf && at.index >= half);
  bullet.wave = BulletWave::Sine;
  bullet.waveSpeed = mirrored ? -waveSpeed : waveSpeed;
  bullet.waveRangeSize = waveRangeSize;
  return FanBase(centerAngle, betweenAngle, at.ways);
}
// A cosine is mirrored by its range: run backwards it is the same.
float BrinBhCosWave::Middle(const Place& at, Laid& bullet) {
  const float middle = ZedoSinWaveBulletNwayShot::Middle(at, bullet);
  bullet.wave = BulletWave::Cosine;
  // Relies on the call above, which has negated the speed of mirrored bullets.
  if (bullet.waveSpeed != waveSpeed) bullet.waveRangeSize = -waveRangeSize;
  bullet.mutates = true;
  return middle;
}

ZedoPatternShot::Volley ZedoSpiralMultiNwayShot::Begin() {
  return {.bullets = bulletNum, .ways = wayNum * spiralWayNum, .pause = nextLineDelay};
}
const char* ZedoSpiralMultiNwayShot::Missing(const Volley& volley) const {
  // Checked one by one, as two negative counts would multiply to a valid number of ways.
  return wayNum < 1 || spiralWayNum < 1 || ZedoFanShot::Missing(volley)
             ? "BulletNum or BulletSpeed or WayNum or SpiralWayNum"
             : nullptr;
}
bool ZedoSpiralMultiNwayShot::Lay(const Place& at, Laid& bullet) {
  // With 3 ways on each of 4 arms, way 7 is the middle bullet of arm 2, half a circle on from arm
  // 0. Index 7 adds two shiftAngles.
  const int arm = at.way / wayNum;
  const float middle = FanBase(startAngle, betweenAngle, wayNum) + Share(360, spiralWayNum) * arm +
                       shiftAngle * (at.index / wayNum);
  bullet.angle = ZedoUtil::GetShiftedAngle(at.way % wayNum, middle, betweenAngle);
  return true;
}

bool BrinBhNWayShot::Lay(const Place& at, Laid& bullet) {
  bullet.mutates = true;
  bullet.isOverrideMove = isOverrideMove;
  if (setParent) {
    SceneObject* above = object;
    // Climbs three levels up; a shorter chain of parents gives a null carrier.
    for (int level = 0; level < 3 && above; ++level) above = above->Parent();
    bullet.carrier = above;
  }
  return ZedoNwayShot::Lay(at, bullet);
}

}  // namespace game
