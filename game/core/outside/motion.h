// More tweens, and helpers for skeletons: for code outside this repository. The game calls none of it.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/core/util/motion.h"

namespace game {

namespace BrinUtil {
RunningTween TweenFloat(Referable& owner, float start, float end, std::function<void(float)> onUpdate,
                        float duration = 0.25f, Ease ease = Ease::Linear);
// Spins the object about its y axis.
RunningTween SpinSelfY(SceneObject& object, float numberOfRound, float time, bool isSpinLeft,
                       Ease ease = Ease::OutQuad);
}  // namespace BrinUtil

namespace SkeletonUtil {
inline void ChangeSkeletonSkin(engine::Skeleton& view, engine::SkeletonRef data) { view.SetSkeleton(data); }
inline float GetAnimationTime(const engine::Skeleton& skeleton, engine::Name animation) {
  return skeleton.Length(animation);
}
}  // namespace SkeletonUtil

}  // namespace game
