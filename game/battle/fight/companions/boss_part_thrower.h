// Flings a destroyed part of a boss away: it tumbles, falls and shrinks, and then both it and the thrower's
// own object are destroyed.
#pragma once

#include "engine/object/math_values.h"
#include "engine/skeleton/skeleton.h"

namespace game::fight {

class BossPartThrower : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> target;         // default: its own object
  engine::Ref<engine::BoneFollower> overrideBone;  // its bone vanishes from the skeleton
  bool cloneAndResetBone = false;                  // also releases what code had set on that bone
  engine::FloatRange expTorque{2, 3};              // radians a second, to either side
  float expForce = 6;
  engine::FloatRange expForceRange;  // unless it is zero, `expForce` is drawn from it
  float expGrav = 1;
  bool throwOnEnable = false;
  bool use3d = false;  // may fly downwards too
  float scaleDelay = 0, scaleDuration = 4;

  void ThrowPart(engine::Vec2 direction);
  void Enabled() override;

 private:
  void HideBone();
};

}  // namespace game::fight
