/*
 * Backs the helpers that states, actions and movers share. They reach the boss through context, so
 * SetUp must come before their use; SetUpOnce skips the search when that has already been done.
 */
#include "game/battle/fight/machine/mini_boss_component.h"

namespace game::fight {

void MiniBossComponent::SetUpOnce() {
  if (!IsSetUp()) SetUp(*object->GetAbove<MiniBossStateMachine>());
}

void MiniBossComponent::TurnUpright() const { engine::Tween(ShipTransform()).InWorld().TurnTo(0, 0.25f); }

Vec2 MiniBossComponent::TargetPosition() const {
  // A null target, possible after SetAimTarget, gives way to the ship's position.
  return (context->target ? context->target->WorldPosition() : ShipPosition()).XY();
}

void MiniBossComponent::PlayAnim(const TessarSkeletalAnimStack& stack) const {
  if (!stack.animStack.empty()) SkeletonAnimationExtension::PlayAnimStack(SkeletonAnimation(), stack, true);
}

void MiniBossComponent::ClearLoops(const TessarSkeletalAnimStack& stack) const {
  SkeletonAnimationExtension::ClearLoopAnimations(SkeletonAnimation(), stack);
}

void MiniBossComponent::PlayLoop(Name animation, int track) const {
  if (!animation.Empty()) SkeletonAnimation().Play(animation, {.track = track, .loop = true});
}

}  // namespace game::fight
