// An action made of animation steps, each with calls of its own. Steps repeat, and may jump back.
#include "engine/clip/clip_player.h"
#include "game/battle/fight/machine/bound_calls.h"
#include "game/battle/fight/machine/mini_boss_state.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

struct MGAnimEventTrigger {
  Name eventId;  // of the skeleton
  BoundCalls handler;
};
DESCRIBE(MGAnimEventTrigger, eventId, handler);

class MiniBossPlayAnimation : public MiniBossActionSequence {
 public:
  struct SingleAnimationConfig {
    float delay = 0;
    int wholeLoops = 1;
    float duration = 2;  // of one loop; 0: as long as the animator's state, or the stack's longest animation
    TessarSkeletalAnimStack skeletalAnim;
    int skeletalLoops = 0;  // so many times that length
    bool addEmpty = true;
    std::string animationName;  // a state of the animator
    float animationTimeScale = 1;
    bool useRootMotion = false;  // the state moves the animator's object on from where it is
    SoundFxToPlay sfxOnStartAnim;
    BoundCalls startAnim, endAnim;  // of each loop
    float startInvokeDelay = 0;
    std::vector<MGAnimEventTrigger> animEventTriggers;
    int loopbackIndex = -1, loopbackTimes = 0;  // the step to jump back to, and how often
  };

  std::vector<SingleAnimationConfig> animationSequence;
  bool clearLoopAnims = true;  // at the end of each step
  Ref<ClipPlayer> animator;
  bool useAnimatorDur = false;
  float animatorTimeScale = 1;  // between steps
  float scaleOnEnd = -1;        // of the boss's body; below 0 it stays
  Event<> onFinishedAllAnimation;

  void Disabled() override {
    if (context && context->skeletonAnimation) SkeletonAnimation().happened.RemoveOwner(this);
  }

 protected:
  Routine Act() override {
    SkeletonAnimation().happened.Add(this, &MiniBossPlayAnimation::Happened);
    std::vector<int> loopedBack(animationSequence.size());
    for (size_t index = 0; index < animationSequence.size();) {
      current = &animationSequence[index];
      co_await Play(*current);
      const bool jumps = current->loopbackIndex >= 0 && loopedBack[index]++ < current->loopbackTimes;
      index = jumps ? current->loopbackIndex : index + 1;
    }
    current = nullptr;
    if (scaleOnEnd >= 0) ShipTransform().SetScale(scaleOnEnd);
    onFinishedAllAnimation.Raise();
  }

  void CleanUp() override {
    SkeletonAnimation().happened.RemoveOwner(this);
    const SingleAnimationConfig* cutShort = std::exchange(current, nullptr);
    if (cutShort && clearLoopAnims) ClearLoops(cutShort->skeletalAnim);
    if (!animator) return;
    animator->SetEnabled(false);
    animator->speed = animatorTimeScale;
  }

 private:
  Routine Play(const SingleAnimationConfig& step) {
    const bool hasStack = !step.skeletalAnim.animStack.empty();
    if (step.delay > 0) co_await Seconds(step.delay);
    for (int loop = 0; loop < std::max(step.wholeLoops, 1); ++loop) {
      if (hasStack)
        SkeletonAnimationExtension::PlayAnimStack(SkeletonAnimation(), step.skeletalAnim, step.addEmpty);
      step.sfxOnStartAnim.PlaySound();
      if (animator && !step.animationName.empty()) {
        animator->rootMotion = step.useRootMotion;
        animator->SetEnabled(true);
        animator->speed = step.animationTimeScale;
        animator->Play(step.animationName);
      }
      Run(RaiseStart(step));
      if (step.duration > 0) {
        co_await Seconds(step.duration);
      } else if (animator && useAnimatorDur) {
        co_await Until([&] { return animator->Current() != step.animationName || animator->Share() >= 1; });
      } else if (hasStack) {
        co_await Seconds(Longest(step.skeletalAnim) * static_cast<float>(std::max(step.skeletalLoops, 1)));
      }
      if (animator) animator->speed = animatorTimeScale;
      step.endAnim.Raise();
    }
    if (clearLoopAnims && hasStack) ClearLoops(step.skeletalAnim);
  }

  static Routine RaiseStart(const SingleAnimationConfig& step) {
    if (step.startInvokeDelay > 0) co_await Seconds(step.startInvokeDelay);
    step.startAnim.Raise();
  }

  float Longest(const TessarSkeletalAnimStack& stack) const {
    float longest = 0;
    for (const SingleSkeletalAnimConfig& one : stack.animStack) {
      if (!one.anim.Empty()) longest = std::max(longest, SkeletonAnimation().Length(one.anim));
    }
    return stack.timeScale != 0 ? longest / stack.timeScale : longest;
  }

  void Happened(const SkeletonEvent& event) {
    if (!current) return;
    for (const MGAnimEventTrigger& trigger : current->animEventTriggers) {
      if (trigger.eventId == event.name) trigger.handler.Raise();
    }
  }

  const SingleAnimationConfig* current = nullptr;
};
DESCRIBE(MiniBossPlayAnimation::SingleAnimationConfig, delay, wholeLoops, duration, skeletalAnim,
         skeletalLoops, addEmpty, animationName, animationTimeScale, useRootMotion, sfxOnStartAnim, startAnim,
         endAnim, startInvokeDelay, animEventTriggers, loopbackIndex, loopbackTimes);
DESCRIBE(MiniBossPlayAnimation, animationSequence, clearLoopAnims, animator, useAnimatorDur,
         animatorTimeScale, scaleOnEnd, onFinishedAllAnimation);

}  // namespace
}  // namespace game::miniboss
