// What a volley of job bullets looks like: waves of ways, and a pack of bullets on each way.
//
// A "range" runs from the first wave to the last, a "variance" across a pack. Each item lies in the middle of
// its equal share of that; a "randomness" of up to 1 moves it about within the share. Angles are degrees from
// the x axis.
#pragma once

#include "engine/object/math_values.h"
#include "engine/object/template.h"
#include "game/battle/bullets/jobs/job_bullets.h"

namespace game::bullet_hell {

struct ShootConfig {
  engine::Ref<SceneObject> shootTarget;   // if set, every wave aims at it
  bool isUseLocalShootDirection = false;  // off: along the shooter's up axis
  Vec2 shootDirection{0, 1};              // else this way
  engine::TemplateRef bulletTemplate;
  int bulletLimitAmount = -1;  // in flight at once; below 0: all of the volley

  int numWaves = 1;
  float delayBetweenWaves = 0;
  Vec2 speedRange{5, 5}, accelerateRange, turnAngleRange;
  float speedRandomness = 0, accelerateRandomness = 0, turnAngleRandomness = 0;

  int numWays = 1;
  float delayBetweenWays = 0;  // 0 is a tick, below 0 none
  bool isShuffleWayIndex = false;
  float angleOffset = 0, angleRange = 360, angleRandomness = 0;
  bool isFlipTurnSpeedByOddWay = false, isFlipTurnSpeedByLeftRight = false;

  int numBulletsInPack = 1;
  bool isShuffleBulletIndex = false;
  float packSpacingVariance = 0, packSpacingRandomness = 0;
  float packSpreadAngleVariance = 0, packSpreadAngleRandomness = 0;
  float packSpeedVariance = 0, packSpeedRandomness = 0;
  float packAccelerateVariance = 0, packAccelerateRandomness = 0;
  float packTurnAngleSpeedVariance = 0, packTurnAngleSpeedRandomness = 0;

  float autoReleaseTime = 5;
  int maxNumBulletShootPerFrame = 10;  // below 1: no limit
  Vec3 initScale{1, 1, 1}, scaleSpeed;
  Vec2 localDirectionalForce;

  virtual ~ShootConfig() = default;
  int Limit() const {
    return bulletLimitAmount >= 0 ? bulletLimitAmount : numWaves * numWays * numBulletsInPack;
  }
  virtual std::unique_ptr<ShootConfig> Clone() const = 0;
  virtual std::unique_ptr<AbstractBulletController> MakeController() const = 0;
  virtual Bounces BouncesOf(int /*wave*/) const { return {}; }
};

struct GeneralShootConfig : ShootConfig {
  MoveAroundAnchorMode moveAroundAnchorMode = MoveAroundAnchorMode::CONST;
  Vec2 moveAroundRadius, moveAroundRadiusSpeed;
  float moveAroundFreqency = 1, moveAroundArcRadian = 0, moveAroundArcRadianSpeed = 0;

  std::unique_ptr<ShootConfig> Clone() const override { return std::make_unique<GeneralShootConfig>(*this); }
  std::unique_ptr<AbstractBulletController> MakeController() const override;
};

struct BouncingShootConfig : ShootConfig {
  engine::IntRange numBounceHorizontalRange = -1, numBounceVerticalRange = -1, numBounceBothRange = 1;
  float speedMulOnCollidedWall = 1;
  bool isUseWorldRectBoundary = true;  // the walls are the play area's
  engine::Rect customBoundary;

  std::unique_ptr<ShootConfig> Clone() const override { return std::make_unique<BouncingShootConfig>(*this); }
  std::unique_ptr<AbstractBulletController> MakeController() const override;
  Bounces BouncesOf(int wave) const override;
};

}  // namespace game::bullet_hell
