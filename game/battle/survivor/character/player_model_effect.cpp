/*
 * Adds the motion that depends on time, movement and target. Each tick it sets the floating
 * offset, leans by the sideways distance moved since the last tick, tilts the board by the
 * target's direction and places the aim point. It runs in LateUpdate, ahead of the body model,
 * whose limbs then reach for the moved board and aim.
 */
#include "game/battle/survivor/character/player_model_effect.h"

#include "engine/time/clock.h"

namespace game {

DESCRIBE(PlayerModelEffect, aimTargetTransform, battleAnalyzer, targetRotateSpeed,
         isUseFixedRelativeAimTargetPosition, fixedRelativeAimTargetPosition, floatingTransform,
         floatingStrength, floatingFrequency, floatingCurve, floatingDirectionNorm, strafeTransform,
         strafeRotateEulerLeft, strafeRotateEulerRight, strafeDiffPosXDeadzone, strafeLerpRatio,
         rotateSkateboardTransform, skateboardRotationLerpRatio, skateboardRotationLimit);

namespace {
constexpr float kAimDistance = 50;

void TurnSoftly(SceneObject& part, Vec3 angles, float ratio) {
  part.SetRotation(Slerp(part.Rotation(), engine::Quat::Euler(angles), ratio));
}
}  // namespace

void PlayerModelEffect::Created() {
  // Floating is an offset from this place, so it cannot drift.
  floatingAnchor = floatingTransform->Position();
  floatingDirectionNorm = Normalized(floatingDirectionNorm);
  previousX = object->WorldPosition().x;
}

void PlayerModelEffect::LateUpdate() {
  const Vec3 at = object->WorldPosition();
  // Runs from 0 to 1 and starts over: at 2.5 seconds and a frequency of 0.5, 1.25 becomes 0.25.
  const auto phase = static_cast<float>(std::fmod(engine::Time().time * floatingFrequency, 1));
  floatingTransform->SetPosition(floatingAnchor +
                                 floatingDirectionNorm * (floatingStrength * floatingCurve(phase)));

  const float moved = at.x - std::exchange(previousX, at.x);
  const Vec3 lean = moved < 0 ? strafeRotateEulerLeft : strafeRotateEulerRight;
  // Within the deadzone it turns back upright, so tiny shifts cause no lean.
  TurnSoftly(*strafeTransform, std::abs(moved) > strafeDiffPosXDeadzone ? lean : Vec3(), strafeLerpRatio);

  const SceneObject* target = battleAnalyzer ? battleAnalyzer->TargetEnemy() : nullptr;
  const float angle = target ? engine::AngleOf((target->WorldPosition() - at).XY()) : 90;
  // A target straight ahead gives no tilt; one directly to the side, 90 of 180 degrees away, gives
  // half the limit.
  TurnSoftly(*rotateSkateboardTransform, skateboardRotationLimit * (engine::AngleBetween(90, angle) / 180),
             skateboardRotationLerpRatio);

  // Limits the turn in one tick, so with a small speed the aim sweeps over to a new target.
  currentTargetAngle = engine::TurnTowards(currentTargetAngle, angle, targetRotateSpeed);
  aimTargetTransform->SetWorldPosition(at +
                                       (isUseFixedRelativeAimTargetPosition
                                            ? fixedRelativeAimTargetPosition
                                            : Vec3(engine::Direction(currentTargetAngle) * kAimDistance)));
}

}  // namespace game
