// A meteor that marks where it will land, flies there along its down axis and explodes. Then stars spread
// over a circle or a rectangle around that place, and fall step by step.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/traps/trap_base.h"
#include "game/fx/shake.h"

namespace game::traps {

class TrapBossStarFall : public TrapGeneralBase {
 public:
  enum : size_t {
    INT_IS_US_RECT_AREA,
    INT_DIVISION_X,
    INT_DIVISION_Y,
    INT_NUM_STEPS,
    INT_NUM_STAR_EACH_STEP,
    INT_NUM_PARAMS
  };
  enum : size_t {
    FLOAT_DELAY_FLY,
    FLOAT_FLY_DISTANCE,
    FLOAT_FLY_SPEED,
    FLOAT_EXPLODE_RADIUS,
    FLOAT_EXPLODE_DAMAGE_SCALE,
    FLOAT_CIRCLE_RADIUS,
    FLOAT_RECT_SIZE_X,
    FLOAT_RECT_SIZE_Y,
    FLOAT_RANDOMNESS,
    FLOAT_TIME_START_FALL,
    FLOAT_TIME_STEP,
    FLOAT_NUM_PARAMS
  };

  Ref<engine::Sprite> spriteRenderer;  // a marker for editing; optional
  float delayFly = 3, flyDistance = 5, flySpeed = 7;
  Ref<Effect> vfxMeteorFly;
  float explodeRadius = 3;
  Ref<Effect> vfxNotify;
  TemplateRef prefabVfxExplode;
  float explodeDamageScale = 1;
  ShakingConfig shakeOnExplode;
  TemplateRef prefabStar;
  bool isUseRectangleStarArea = false;
  float circleStarAreaRadius = 1;
  Vec2 rectangleStarAreaSize{1, 1};
  std::array<int, 2> starDistributedDivision{1, 1};  // columns and rows, or sectors and rings
  float starPositionRandomness = 0.5f;               // in cells
  float timeFallStart = 1, timeFallStep = 1;         // how long the first stars hover, and each step longer
  int numStarFallSteps = 10, numStarsFallEachStep = 1;

  TrapType Type() const override { return TrapType::StarFall; }
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  void Disabled() override;

 private:
  void OnExplosion() override;
  void ReadBlock(const TrapData& data);
  Routine Fly(Vec3 landing, float seconds);
  Routine ScatterStars();
  Vec2 StarOffset(int cell, int columns, int rows) const;
};

}  // namespace game::traps
