/*
 * Plays one step of an animation: after its delay, each loop poses the skeleton, starts the
 * animator's state if there is one, waits and raises the end calls. Hear passes events of the
 * skeleton to the triggers with the same name.
 */
#include "game/battle/fight/machine/animation_step.h"

namespace game::fight {

using namespace engine;

DESCRIBE(MGAnimEventTrigger, eventId, handler);

void StepAnimator::Rest() const {
  if (!animator) return;
  animator->SetEnabled(false);
  animator->speed = animatorTimeScale;
}

Routine AnimationStep::Play(Component& owner, const StepAnimator& beside, Pose pose) const {
  if (!isEnabled) co_return;
  const Ref<ClipPlayer>& player = beside.animator;
  if (delay > 0) co_await Seconds(delay);
  // A count of 0 or less still plays once.
  for (int loop = 0; loop < std::max(wholeLoops, 1); ++loop) {
    const std::optional<float> poseLength = pose();
    sfxOnStartAnim.PlaySound();
    if (player && !animationName.empty()) {
      player->rootMotion = useRootMotion;
      player->SetEnabled(true);
      player->speed = animationTimeScale;
      player->Play(animationName);
    }
    // The start calls run in a routine of their own, so their delay does not lengthen the loop.
    owner.Run(RaiseStart());
    // The first length that is known counts: the step's own, then the animator's, then the pose's.
    // With none of them the loop ends without waiting.
    if (duration > 0) {
      co_await Seconds(duration);
    } else if (player && beside.useAnimatorDur) {
      co_await Until([&] { return player->Current() != animationName || player->Share() >= 1; });
    } else if (poseLength) {
      co_await Seconds(*poseLength);
    }
    if (player) player->speed = beside.animatorTimeScale;
    endAnim.Raise();
  }
}

Routine AnimationStep::RaiseStart() const {
  if (startInvokeDelay > 0) co_await Seconds(startInvokeDelay);
  startAnim.Raise();
}

void AnimationStep::Hear(const SkeletonEvent& event) const {
  for (const MGAnimEventTrigger& trigger : animEventTriggers) {
    if (trigger.eventId == event.name) trigger.handler.Raise();
  }
}

}  // namespace game::fight
