// Telegraphs of attacks: a bone that aims, a sign that blinks.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/skeleton/skeleton.h"
#include "engine/tween/tweens.h"
#include "game/battle/field/ship_facts.h"

namespace game {

using engine::Ref;

// Bends one bone of a skeleton towards the ship.
class AimToPlayerBrin : public Component {
 public:
  bool isAim = false;
  Vec3 offset;  // from the ship
  bool isMultiply = false;
  float xMultiplyVal = 1, yMultiplyVal = 1;  // of the ship's place
  bool isOpposite = false;
  bool isXClaim = false, isYClaim = false, isClaimByDistance = false;  // clamp to the limits below
  float xMinClaim = 0, xMaxClaim = 0, yMinClaim = 0, yMaxClaim = 0;
  float minDistanceClaim = 0, maxDistanceClaim = 0;  // from the root bone
  Ref<engine::Skeleton> animatedSkeleton;
  engine::Name boneName, rootBoneName;

  void SetActiveAim() { isAim = true; }
  void SetDeactiveAim() { isAim = false; }
  void ResetAim();
  void Created() override;
  void Update() override;
};

// Blinks a few times when it is shown, then hides.
class DangerSign : public Component {
 public:
  void Enabled() override;
  void Disabled() override;

 private:
  engine::RunningTween blink;
};

}  // namespace game
