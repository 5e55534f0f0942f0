// An action made of animation steps, each with calls of its own. Steps repeat, and may jump back.
#include "game/battle/fight/machine/general_actions.h"
#include "game/battle/fight/machine/mini_boss_state.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

struct SingleAnimationConfig : AnimationStep {
  SingleAnimationConfig() { duration = 2; }
  TessarSkeletalAnimStack skeletalAnim;
  int skeletalLoops = 0;  // without a duration a loop lasts so many times the stack's longest animation
  bool addEmpty = true;
};
DESCRIBE_ANIMATION_STEP(SingleAnimationConfig, skeletalAnim, skeletalLoops, addEmpty);

class MiniBossPlayAnimation : public PlayAnimation<MiniBossActionSequence, SingleAnimationConfig> {
 public:
  bool clearLoopAnims = true;  // at the end of each step

 private:
  Routine Act() override { return PlaySteps(ShipTransform()); }

  std::optional<float> Pose(const SingleAnimationConfig& step) override {
    if (step.skeletalAnim.animStack.empty()) return {};
    SkeletonAnimationExtension::PlayAnimStack(SkeletonAnimation(), step.skeletalAnim, step.addEmpty);
    return Longest(step.skeletalAnim) * static_cast<float>(std::max(step.skeletalLoops, 1));
  }
  void EndPose(const SingleAnimationConfig& step) override {
    if (clearLoopAnims) ClearLoops(step.skeletalAnim);
  }

  float Longest(const TessarSkeletalAnimStack& stack) const {
    float longest = 0;
    for (const SingleSkeletalAnimConfig& one : stack.animStack) {
      if (!one.anim.Empty()) longest = std::max(longest, SkeletonAnimation().Length(one.anim));
    }
    return stack.timeScale != 0 ? longest / stack.timeScale : longest;
  }
};
DESCRIBE(MiniBossPlayAnimation, animationSequence, clearLoopAnims, animator, useAnimatorDur,
         animatorTimeScale, scaleOnEnd, onFinishedAllAnimation);

}  // namespace
}  // namespace game::miniboss
