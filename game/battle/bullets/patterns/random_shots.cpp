/*
 * Lays bullets with random speeds, either anywhere in a range around a center angle or around the
 * turning base angle of a spiral. Each Lay calls DrawFlight for the speed and then picks the
 * angle, while Pause draws the wait separately. ZedoRandomShot also keeps state over a volley: the
 * numbers still in `left` decide which quarter of the range a bullet goes to, so the list has to
 * be filled at the first bullet.
 */
#include "game/battle/bullets/patterns/random_shots.h"

#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(ZedoChanceShot, randomAccelTurn, useLocalAngle, randomRangeSize, randomSpeedMin, randomSpeedMax,
         randomDelayMin, randomDelayMax);
DESCRIBE(ZedoRandomShot, angleOffset, randomCenterAngle, evenlyDistribute);
DESCRIBE(ZedoRandomSpiralShot, startAngle, shiftAngle);
DESCRIBE(ZedoRandomSpiralMultiShot, spiralWayNum);
DESCRIBE(BrinBhRandomShot, isOverrideMove);

const char* ZedoChanceShot::Missing(const Volley& volley) const {
  return volley.bullets < 1 || randomSpeedMin <= 0 || randomSpeedMax <= 0
             ? "BulletNum or RandomSpeedMin or RandomSpeedMax"
             : nullptr;
}
float ZedoChanceShot::Pause(const Volley&) {
  // A minimum of 0 is allowed, but a negative minimum or a maximum of 0 or less means no pause at
  // all.
  return randomDelayMin >= 0 && randomDelayMax > 0 ? Rules().Range(randomDelayMin, randomDelayMax) : 0;
}
void ZedoChanceShot::DrawFlight(Laid& bullet) {
  // A list without exactly two entries leaves the turn rate as it was.
  if (randomAccelTurn.size() == 2) accelerationTurn = Rules().Range(randomAccelTurn[0], randomAccelTurn[1]);
  bullet.speed = Rules().Range(randomSpeedMin, randomSpeedMax);
}

// --- Anywhere in a range ---

bool ZedoRandomShot::Lay(const Place& at, Laid& bullet) {
  if (at.First()) {
    left.resize(bulletNum);
    for (int i = 0; i < bulletNum; ++i) left[i] = i;
    if (useLocalAngle) randomCenterAngle = angleOffset + ZAngle() + 180;
  }
  // Without bullets there is no number to draw, and the code below would index an empty list.
  if (left.empty()) return false;
  const int drawn = Rules().Below(static_cast<int>(left.size()));
  const int number = left[drawn];
  // Each number is drawn once, so the quarters get their shares although the order is random.
  left.erase(left.begin() + drawn);

  DrawFlight(bullet);
  const float low = randomCenterAngle - randomRangeSize / 2;
  if (!evenlyDistribute) {
    bullet.angle = Rules().Range(low, low + randomRangeSize);
  } else if (const int inQuarter = bulletNum / 4; inQuarter > 0) {
    // With 8 bullets, a center of 180 and a range of 360, `low` is 0 and each quarter takes two
    // numbers. Number 5 gives 5 / 2 = 2, so its angle lies between 180 and 270.
    const float quarter = std::abs(randomRangeSize) / 4, from = low + quarter * (number / inQuarter);
    bullet.angle = Rules().Range(from, from + quarter);
  } else {
    bullet.angle = InNoQuarter();
  }
  return true;
}

bool BrinBhRandomShot::Lay(const Place& at, Laid& bullet) {
  bullet.mutates = true;
  bullet.isOverrideMove = isOverrideMove;
  return ZedoRandomShot::Lay(at, bullet);
}
// With fewer than four bullets the whole range is used, as when evenlyDistribute is off.
float BrinBhRandomShot::InNoQuarter() {
  return randomCenterAngle + Rules().Range(-randomRangeSize / 2, randomRangeSize / 2);
}

// --- Around a spiral ---

const char* ZedoRandomSpiralMultiShot::Missing(const Volley& volley) const {
  // Base divides the circle among spiralWayNum, so at least one way is required.
  return spiralWayNum < 1 || ZedoRandomSpiralShot::Missing(volley)
             ? "BulletNum or RandomSpeedMin or RandomSpeedMax or SpiralWayNum"
             : nullptr;
}
float ZedoRandomSpiralShot::Base(const Place& at) {
  // Read again for each bullet, so a shot that turns during the volley takes its spiral along.
  if (useLocalAngle) startAngle = ZAngle() + 180;
  return startAngle + shiftAngle * at.index;
}
bool ZedoRandomSpiralShot::Lay(const Place& at, Laid& bullet) {
  DrawFlight(bullet);
  // By default the bullet with index 3 has a base of 180 + 3 * 5 = 195 and flies between 180 and
  // 210.
  bullet.angle = Base(at) + Rules().Range(-randomRangeSize / 2, randomRangeSize / 2);
  return true;
}

}  // namespace game
