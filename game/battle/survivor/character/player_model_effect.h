// The character's motion that no animation has: it floats, leans into its way, tilts its board, and moves the
// point that it aims at.
#pragma once

#include "engine/object/math_values.h"
#include "game/battle/survivor/skills/battle_analyzer.h"

namespace game {

// Ratios and speeds are for each tick; angles are degrees about x, y and z.
class PlayerModelEffect : public Component {
 public:
  engine::Ref<SceneObject> aimTargetTransform;
  engine::Ref<BattleAnalyzer> battleAnalyzer;  // none: it aims straight up
  float targetRotateSpeed = 360;
  bool isUseFixedRelativeAimTargetPosition = false;
  Vec3 fixedRelativeAimTargetPosition;

  engine::Ref<SceneObject> floatingTransform;
  float floatingStrength = 1, floatingFrequency = 1;
  engine::Curve floatingCurve = 0;
  Vec3 floatingDirectionNorm{0, 0, 1};

  engine::Ref<SceneObject> strafeTransform;
  Vec3 strafeRotateEulerLeft, strafeRotateEulerRight;
  float strafeDiffPosXDeadzone = 0.1f, strafeLerpRatio = 0.5f;

  engine::Ref<SceneObject> rotateSkateboardTransform;
  float skateboardRotationLerpRatio = 0.5f;
  Vec3 skateboardRotationLimit;  // with the target straight behind

  void Created() override;
  void LateUpdate() override;

 private:
  Vec3 floatingAnchor;
  float previousX = 0, currentTargetAngle = 90;
};

}  // namespace game
