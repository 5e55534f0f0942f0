/*
 * Moves a skeleton's bone after the ship and blinks a warning sprite. The aim is recomputed in
 * every Update while isAim is set, through a fixed chain: scale, offset, conversion to the
 * skeleton's space, mirroring, then limits.
 */
#include "game/battle/bullets/plain/signs.h"

#include "engine/draw/properties.h"
#include "engine/math/range.h"

namespace game {

DESCRIBE(AimToPlayerBrin, isAim, offset, isMultiply, xMultiplyVal, yMultiplyVal, isOpposite, isXClaim,
         isYClaim, isClaimByDistance, xMinClaim, xMaxClaim, yMinClaim, yMaxClaim, minDistanceClaim,
         maxDistanceClaim, animatedSkeleton, boneName, rootBoneName, SetActiveAim, SetDeactiveAim, ResetAim);
DESCRIBE(DangerSign);

void AimToPlayerBrin::Created() {
  if (!animatedSkeleton) animatedSkeleton = Get<engine::Skeleton>();
}

void AimToPlayerBrin::Update() {
  if (!isAim) return;
  engine::Bone* const bone = animatedSkeleton->FindBone(boneName);
  if (!bone) return;
  Vec3 ship = ShipPosition();
  if (isMultiply) ship = {ship.x * xMultiplyVal, ship.y * yMultiplyVal, ship.z};
  // From here on the numbers are in the skeleton's own space, so the mirroring and the limits are
  // too.
  Vec2 aim = animatedSkeleton->object->ToLocal(ship + offset).XY();
  if (isOpposite) aim = -aim;
  if (isXClaim) aim.x = engine::FloatRange(xMinClaim, xMaxClaim).Clamp(aim.x);
  if (isYClaim) aim.y = engine::FloatRange(yMinClaim, yMaxClaim).Clamp(aim.y);
  const engine::Bone* const root = isClaimByDistance ? animatedSkeleton->FindBone(rootBoneName) : nullptr;
  // Keeps the direction from the root and limits the length: 5 away with limits 1 and 3 becomes 3.
  // It runs after the x and y limits, so it can move the aim outside them again.
  if (root) {
    const Vec2 way = aim - root->Position();
    aim = root->Position() +
          Normalized(way) * engine::FloatRange(minDistanceClaim, maxDistanceClaim).Clamp(Length(way));
  }
  bone->SetPosition(aim);
}

void AimToPlayerBrin::ResetAim() {
  if (engine::Bone* bone = animatedSkeleton->FindBone(boneName)) bone->SetPosition({});
}

void DangerSign::Enabled() {
  blink = engine::Tween(Get<engine::Sprite>())
              .To(engine::kSpriteAlpha, 0, 0.25f)
              .Ease(engine::Ease::Linear)
              .BackAndForth(5)
              .OnEnd(this, [this] { object->SetActive(false); });
}
void DangerSign::Disabled() {
  blink.End();
  // The blink may be cut off half faded, so the colour is restored for the next showing.
  Get<engine::Sprite>()->color = engine::Color();
}

}  // namespace game
