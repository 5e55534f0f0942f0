/*
 * Moves the aiming bone a step towards its target in each update. AimPoint turns the target's
 * world position into the skeleton's space, applying the chosen limits, and Update sets the bone
 * there at once or by a share of the way.
 */
#include "game/battle/enemies/attack/aim_to_player.h"

#include "engine/math/range.h"
#include "engine/time/clock.h"

namespace game {

DESCRIBE(AimToPlayer, isAim, offset, isLerp, lerpSpeed, lerpSpeedMult, isMultiply, xMultiplyVal, yMultiplyVal,
         isOpposite, isXClaim, isYClaim, xMinClaim, xMaxClaim, yMinClaim, yMaxClaim, isClaimByDistance,
         minDistanceClaim, maxDistanceClaim, skeletonAnimation, boneName, rootBoneName, SetActiveAim,
         DecreaseLerpSpeed, SetLerpSpeedMult);
DESCRIBE(VelmAimToPlayExt, isFollow, isAutoShoot, DeActiveAim);

void AimToPlayer::Created() {
  if (!skeletonAnimation) skeletonAnimation = object->GetBelow<engine::Skeleton>(true);
}

Vec2 AimToPlayer::SkeletonSpacePoint() const { return Bone() ? Bone()->Position() : Vec2(); }

void AimToPlayer::SetSkeletonSpacePoint(Vec2 to) {
  if (Bone()) Bone()->SetPosition(to);
}

void AimToPlayer::Update() {
  if (!isAim || !target || !Bone()) return;
  // A speed of 5 and a tick of 0.02 seconds cover a tenth of the remaining way; the clamp prevents
  // overshooting on long ticks.
  const float share = isLerp ? engine::Clamp01(engine::Time().delta * lerpSpeed * lerpSpeedMult) : 1;
  SetSkeletonSpacePoint(Lerp(SkeletonSpacePoint(), AimPoint(), share));
}

Vec2 AimToPlayer::AimPoint() const {
  using engine::FloatRange;
  const SceneObject& skeleton = *skeletonAnimation->object;
  Vec3 at = Aimed();
  if (isMultiply) at = {at.x * xMultiplyVal, at.y * yMultiplyVal, at.z};
  // This limit returns early, so the mirroring and the x and y limits don't apply with it. With
  // limits 1 and 3, a target 5 away puts the bone 3 away in its direction, before the offset.
  if (isClaimByDistance) {
    const Vec3 own = object->WorldPosition(), way = at - own;
    const float length = FloatRange(minDistanceClaim, maxDistanceClaim).Clamp(Length(way));
    return skeleton.ToLocal(own + Normalized(way) * length + offset).XY();
  }
  Vec2 aim = skeleton.ToLocal(at + offset).XY();
  if (isOpposite) aim = -aim;
  if (isXClaim) aim.x = FloatRange(xMinClaim, xMaxClaim).Clamp(aim.x);
  if (isYClaim) aim.y = FloatRange(yMinClaim, yMaxClaim).Clamp(aim.y);
  return aim;
}

}  // namespace game
