// An action made of animation steps, each with calls of its own. Steps repeat, and may jump back.
#include "game/battle/fight/machine/animation_step.h"
#include "game/battle/fight/machine/mini_boss_state.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

class MiniBossPlayAnimation : public MiniBossActionSequence {
 public:
  struct SingleAnimationConfig : AnimationStep {
    SingleAnimationConfig() { duration = 2; }
    TessarSkeletalAnimStack skeletalAnim;
    int skeletalLoops = 0;  // without a duration a loop lasts so many times the stack's longest animation
    bool addEmpty = true;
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
      co_await current->Play(*this, Animator(), [this] { return Pose(*current); });
      if (clearLoopAnims) ClearLoops(current->skeletalAnim);
      index = current->Next(index, loopedBack[index]);
    }
    current = nullptr;
    if (scaleOnEnd >= 0) ShipTransform().SetScale(scaleOnEnd);
    onFinishedAllAnimation.Raise();
  }

  void CleanUp() override {
    SkeletonAnimation().happened.RemoveOwner(this);
    const SingleAnimationConfig* cutShort = std::exchange(current, nullptr);
    if (cutShort && clearLoopAnims) ClearLoops(cutShort->skeletalAnim);
    Animator().Rest();
  }

 private:
  StepAnimator Animator() const { return {animator, useAnimatorDur, animatorTimeScale}; }

  std::optional<float> Pose(const SingleAnimationConfig& step) const {
    if (step.skeletalAnim.animStack.empty()) return {};
    SkeletonAnimationExtension::PlayAnimStack(SkeletonAnimation(), step.skeletalAnim, step.addEmpty);
    return Longest(step.skeletalAnim) * static_cast<float>(std::max(step.skeletalLoops, 1));
  }

  float Longest(const TessarSkeletalAnimStack& stack) const {
    float longest = 0;
    for (const SingleSkeletalAnimConfig& one : stack.animStack) {
      if (!one.anim.Empty()) longest = std::max(longest, SkeletonAnimation().Length(one.anim));
    }
    return stack.timeScale != 0 ? longest / stack.timeScale : longest;
  }

  void Happened(const SkeletonEvent& event) {
    if (current) current->Hear(event);
  }

  const SingleAnimationConfig* current = nullptr;
};
DESCRIBE_ANIMATION_STEP(MiniBossPlayAnimation::SingleAnimationConfig, skeletalAnim, skeletalLoops, addEmpty);
DESCRIBE(MiniBossPlayAnimation, animationSequence, clearLoopAnims, animator, useAnimatorDur,
         animatorTimeScale, scaleOnEnd, onFinishedAllAnimation);

}  // namespace
}  // namespace game::miniboss
