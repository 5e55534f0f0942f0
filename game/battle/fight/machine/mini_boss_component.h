// The base of what acts for a mini-boss: its states, actions and movers. It knows the boss once that has been
// created, and has short ways to its body, skeleton and target.
#pragma once

#include "game/battle/bullets/shooter/gun_group.h"
#include "game/battle/fight/machine/mini_boss_state_machine.h"
#include "game/battle/fight/motion/owned_tween.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"
#include "game/fx/shake.h"
#include "game/fx/skeletal_anim_manager.h"

namespace game::fight {

using engine::Routine;
using ParticleSystemExtension::PlayIfExisted;
using ParticleSystemExtension::StopIfExisted;

class MiniBossComponent : public Component {
 public:
  // Called once, while the boss is created: other components of its tree may not be created yet.
  virtual void SetUp(MiniBossStateMachine& boss) { context = &boss; }
  bool IsSetUp() const { return static_cast<bool>(context); }
  void SetUpOnce();  // finds the boss above it, unless a state has set it up

 protected:
  SceneObject& ShipTransform() const { return *context->shipTransform; }  // the boss's body
  Vec2 BodyPosition() const { return ShipTransform().WorldPosition().XY(); }
  void PlaceBody(Vec2 at) const { ShipTransform().SetWorldPosition({at, ShipTransform().WorldPosition().z}); }
  void PlaceBodyOutOfSight() const { ShipTransform().SetWorldPosition({0, 999, 0}); }
  void TurnUpright() const;  // in a quarter of a second
  Vec2 TargetPosition() const;
  engine::Skeleton& SkeletonAnimation() const { return *context->skeletonAnimation; }

  void PlayAnim(const TessarSkeletalAnimStack& stack) const;  // what does not loop fades out at its end
  void ClearLoops(const TessarSkeletalAnimStack& stack) const;
  void PlayLoop(Name animation, int track = 0) const;  // does nothing without a name

  Ref<MiniBossStateMachine> context;
};

}  // namespace game::fight
