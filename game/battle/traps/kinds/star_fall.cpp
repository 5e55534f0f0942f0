/*
 * Drops a meteor on a marked spot, blasts the ship there and launches a shower of stars. StartMove
 * works out the landing and runs Fly, whose end calls Explosion; the base lets that through once
 * and calls OnExplosion, which starts ScatterStars. The trap leaves when the last star is launched
 * and doesn't wait for the stars to fall.
 */
#include "game/battle/traps/kinds/star_fall.h"

#include "game/battle/fight/hazards/meteor.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/fight/motion/owned_tween.h"
#include "game/battle/traps/trap_effects.h"
#include "game/core/pools/tessar_object_pool.h"
#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"

namespace game::traps {

DESCRIBE(TrapBossStarFall, spriteRenderer, delayFly, flyDistance, flySpeed, vfxMeteorFly, explodeRadius,
         vfxNotify, prefabVfxExplode, explodeDamageScale, shakeOnExplode, prefabStar, isUseRectangleStarArea,
         circleStarAreaRadius, rectangleStarAreaSize, starDistributedDivision, starPositionRandomness,
         timeFallStart, timeFallStep, numStarFallSteps, numStarsFallEachStep);

void TrapBossStarFall::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  if (HasBlock(data, INT_NUM_PARAMS, FLOAT_NUM_PARAMS)) ReadBlock(data);
  // Place and angle must be set before StartMove, which reckons the landing from both.
  Place(data);
  if (start) StartMove();
}

void TrapBossStarFall::ReadBlock(const TrapData& data) {
  const auto& ints = data.paramsInt;
  const auto& floats = data.paramsFloat;
  delayFly = floats[FLOAT_DELAY_FLY];
  flyDistance = floats[FLOAT_FLY_DISTANCE];
  flySpeed = floats[FLOAT_FLY_SPEED];
  explodeRadius = floats[FLOAT_EXPLODE_RADIUS];
  explodeDamageScale = floats[FLOAT_EXPLODE_DAMAGE_SCALE];
  isUseRectangleStarArea = ints[INT_IS_US_RECT_AREA] > 0;
  circleStarAreaRadius = floats[FLOAT_CIRCLE_RADIUS];
  rectangleStarAreaSize = {floats[FLOAT_RECT_SIZE_X], floats[FLOAT_RECT_SIZE_Y]};
  starDistributedDivision = {ints[INT_DIVISION_X], ints[INT_DIVISION_Y]};
  starPositionRandomness = floats[FLOAT_RANDOMNESS];
  timeFallStart = floats[FLOAT_TIME_START_FALL];
  timeFallStep = floats[FLOAT_TIME_STEP];
  numStarFallSteps = ints[INT_NUM_STEPS];
  numStarsFallEachStep = ints[INT_NUM_STAR_EACH_STEP];
}

void TrapBossStarFall::StartMove() {
  if (flySpeed <= 0) return Reject("its speed is not above 0");
  isAlive = true;
  ParticleSystemExtension::PlayIfExisted(vfxMeteorFly.Get());
  const Vec3 landing = object->WorldPosition() - object->Up() * flyDistance;
  const float seconds = flyDistance / flySpeed;
  // Taken out of the trap so that the mark stays at the landing while the meteor moves. In a later
  // life it may have no parent any more, and then this is skipped.
  if (vfxNotify->object->Parent()) fight::Detach(*vfxNotify->object, *object);
  vfxNotify->object->SetWorldPosition(landing);
  vfxNotify->object->SetAngle(0);
  // The warning covers the wait and the flight together: with the defaults 3 + 5 / 7, about 3.7
  // seconds.
  ShowWarningZone(vfxNotify.Get(), explodeRadius, delayFly + seconds);
  Run(Fly(landing, seconds));
  TessarObjectPool::Instance()->PrePoolingMax(&*prefabStar, numStarFallSteps * numStarsFallEachStep, 1);
}

Routine TrapBossStarFall::Fly(Vec3 landing, float seconds) {
  co_await fight::Owned(
      engine::Tween(object).InWorld().MoveTo(landing, seconds).Delay(delayFly).Ease(engine::Ease::Linear));
  Explosion();
}

void TrapBossStarFall::OnExplosion() {
  const Vec3 at = object->WorldPosition();
  PlayOnce(prefabVfxExplode, at, explodeRadius);
  shakeOnExplode.StartShake();
  // The scale applies to the blast alone: with damage 20 and scale 1.5 the blast deals 30, while
  // each star carries 20.
  BlastShip(at.XY(), explodeRadius, explodeDamageScale * static_cast<float>(damage));
  Run(ScatterStars());
}

Routine TrapBossStarFall::ScatterStars() {
  co_await engine::NextTick();
  const Vec3 point = object->WorldPosition();
  const int columns = std::max(1, starDistributedDivision[0]), rows = std::max(1, starDistributedDivision[1]);
  const std::vector<int> cells = RandomUtility::GetShuffledIndexArray(columns * rows);
  size_t launched = 0;
  for (int step = 0; step < numStarFallSteps; ++step) {
    for (int i = 0; i < numStarsFallEachStep; ++i) {
      // The count runs on over the steps and wraps: with 3 by 2 cells the first six stars get a
      // cell each, and the seventh shares the first one's.
      const Vec2 destination = point.XY() + StarOffset(cells[launched++ % cells.size()], columns, rows);
      auto& star = *engine::Spawn(*prefabStar, {.inWorld = point}).Get<fight::Boss10MeteorBullet>();
      star.SetupMetric(static_cast<float>(damage), 1);
      // The steps are launched a tick apart, so it is this growing time that separates their
      // falls: with the defaults step 0 gets 1 and step 9 gets 10.
      star.StartFly(object->WorldPosition(), destination,
                    timeFallStart + timeFallStep * static_cast<float>(step), nullptr);
    }
    co_await engine::NextTick();
  }
  Leave();
}

// Turns a cell into two shares of the area. Column 1 of 4 without jitter is 1.5 / 4 = 0.375, which
// gives x = -1 in a rectangle 8 wide, or 135 degrees in the circle. A randomness from 0 to 1 keeps
// each star within its own cell. In the circle the distance grows evenly with the ring, so stars
// lie denser near the middle.
Vec2 TrapBossStarFall::StarOffset(int cell, int columns, int rows) const {
  const auto share = [this](int index, int count) {
    const float jitter = Rules().Range(-0.5f, 0.5f) * starPositionRandomness;
    return (static_cast<float>(index) + 0.5f + jitter) / static_cast<float>(count);
  };
  const float across = share(cell % columns, columns), along = share(cell / columns, rows);
  if (isUseRectangleStarArea)
    return {rectangleStarAreaSize.x * (across - 0.5f), rectangleStarAreaSize.y * (along - 0.5f)};
  return engine::Direction(360 * across) * (circleStarAreaRadius * along);
}

void TrapBossStarFall::Disabled() {
  // The mark was detached from the trap, so it has to be switched off by itself.
  SwitchOff({vfxMeteorFly.Get(), vfxNotify.Get()});
  TrapGeneralBase::Disabled();
}

}  // namespace game::traps
