// Keeps one bone of a skeleton on a target, at first the ship. Parts that aim turn towards that bone.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/battle/field/ship_facts.h"

namespace game {

class AimToPlayer : public Component {
 public:
  bool isAim = false;  // off: the bone stays where it is
  Vec3 offset;         // from the target
  bool isLerp = false;
  float lerpSpeed = 0, lerpSpeedMult = 1;
  bool isMultiply = false;
  float xMultiplyVal = 1, yMultiplyVal = 1;  // what the target's x and y are multiplied by
  bool isOpposite = false;
  bool isXClaim = false, isYClaim = false;  // on: the bone's place in the skeleton stays between these:
  float xMinClaim = 0, xMaxClaim = 0, yMinClaim = 0, yMaxClaim = 0;
  bool isClaimByDistance = false;  // on: the bone's distance from this object stays between these:
  float minDistanceClaim = 0, maxDistanceClaim = 0;
  engine::Ref<engine::Skeleton> skeletonAnimation;  // default: the first one below
  engine::Name boneName{"aim"}, rootBoneName;

  engine::Ref<SceneObject> target;

  virtual void SetActiveAim() { isAim = true; }
  void DecreaseLerpSpeed() { lerpSpeed /= 5; }
  void SetLerpSpeedMult(float to) { lerpSpeedMult = to; }
  // The bone's place in the skeleton. Without the bone it is zero and can't be set.
  Vec2 SkeletonSpacePoint() const;
  void SetSkeletonSpacePoint(Vec2 to);

  void Created() override;
  void Enabled() override { target = Ship() ? &Ship()->Object() : nullptr; }
  void Update() override;

 protected:
  virtual Vec3 Aimed() const { return target->WorldPosition(); }

 private:
  engine::Bone* Bone() const { return skeletonAnimation ? skeletonAnimation->FindBone(boneName) : nullptr; }
  Vec2 AimPoint() const;
};

// Can look away: while it does not follow, it aims at a fixed place.
class VelmAimToPlayExt : public AimToPlayer {
 public:
  bool isFollow = false;
  bool isAutoShoot = false;  // stored only

  void SetActiveAim() override { isAim = isFollow = true; }
  void DeActiveAim() { isFollow = false; }

 protected:
  Vec3 Aimed() const override { return isFollow ? AimToPlayer::Aimed() : Vec3{-2, -1}; }
};

}  // namespace game
