/*
 * Turns the settings of a volley into the controller that will fly it, and gives bouncing bullets
 * their bounce counts wave by wave. The controllers leave here with a limit of 0, which counts as
 * full; JobShooter::StartShoot sets the limit and the local force before it fires.
 */
#include "game/battle/bullets/jobs/shoot_configs.h"

#include "game/core/play_area.h"
#include "game/core/util/numbers.h"

namespace game::bullet_hell {

// Records take over no fields from their bases, so each lists the common ones.
#define DESCRIBE_SHOOT_CONFIG(Config, ...)                                                                   \
  DESCRIBE(Config, shootTarget, isUseLocalShootDirection, shootDirection, bulletTemplate, bulletLimitAmount, \
           numWaves, delayBetweenWaves, speedRange, speedRandomness, accelerateRange, accelerateRandomness,  \
           turnAngleRange, turnAngleRandomness, numWays, delayBetweenWays, isShuffleWayIndex, angleOffset,   \
           angleRange, angleRandomness, isFlipTurnSpeedByOddWay, isFlipTurnSpeedByLeftRight,                 \
           numBulletsInPack, isShuffleBulletIndex, packSpacingVariance, packSpacingRandomness,               \
           packSpreadAngleVariance, packSpreadAngleRandomness, packSpeedVariance, packSpeedRandomness,       \
           packAccelerateVariance, packAccelerateRandomness, packTurnAngleSpeedVariance,                     \
           packTurnAngleSpeedRandomness, autoReleaseTime, maxNumBulletShootPerFrame, initScale, scaleSpeed,  \
           localDirectionalForce, __VA_ARGS__)
// A new field of ShootConfig goes into the macro's list, one of a single config into its own line
// here.
DESCRIBE_SHOOT_CONFIG(GeneralShootConfig, moveAroundAnchorMode, moveAroundRadius, moveAroundRadiusSpeed,
                      moveAroundFreqency, moveAroundArcRadian, moveAroundArcRadianSpeed);
DESCRIBE_SHOOT_CONFIG(BouncingShootConfig, numBounceHorizontalRange, numBounceVerticalRange,
                      numBounceBothRange, speedMulOnCollidedWall, isUseWorldRectBoundary, customBoundary);
#undef DESCRIBE_SHOOT_CONFIG

std::unique_ptr<AbstractBulletController> GeneralShootConfig::MakeController() const {
  auto controller = std::make_unique<GeneralBulletsController>();
  // Filled by position, so the order has to match the members of Orbit; two swapped floats would
  // still compile.
  controller->orbit = {moveAroundAnchorMode, moveAroundRadius,    moveAroundRadiusSpeed,
                       moveAroundFreqency,   moveAroundArcRadian, moveAroundArcRadianSpeed};
  controller->autoReleaseTime = autoReleaseTime;
  return controller;
}

std::unique_ptr<AbstractBulletController> BouncingShootConfig::MakeController() const {
  auto controller = std::make_unique<BouncingBulletController>();
  // The walls are read once, when the volley starts.
  controller->SetBoundary(isUseWorldRectBoundary ? UIPosToWorld::Get().worldRect : customBoundary,
                          speedMulOnCollidedWall);
  return controller;
}

Bounces BouncingShootConfig::BouncesOf(int wave) const {
  // Divides by numWaves - 1, so the first and last waves get the exact ends: 1 to 5 over three
  // waves gives 1, 3, 5. A single wave takes `from`. A range from -1 to 1 passes through 0, and a
  // wave with 0 loses its bullets at the next check.
  const float share = numWaves > 1 ? static_cast<float>(wave) / static_cast<float>(numWaves - 1) : 0;
  const auto count = [share](engine::IntRange range) {
    return Rounded(engine::Lerp(static_cast<float>(range.from), static_cast<float>(range.to), share));
  };
  return {count(numBounceHorizontalRange), count(numBounceVerticalRange), count(numBounceBothRange)};
}

}  // namespace game::bullet_hell
