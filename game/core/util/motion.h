// Helpers for tweens, rotation, frame rate, the gyroscope and vibration.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"

namespace game {

using engine::Ease;
using engine::Referable;
using engine::RunningTween;
using engine::SceneObject;

namespace BrinUtil {
// `onUpdate` gets every value on the way. The tween ends with its owner.
RunningTween TweenInt(Referable& owner, int start, int end, std::function<void(int)> onUpdate,
                      float duration = 0.25f);
RunningTween TweenFloat(Referable& owner, float start, float end, std::function<void(float)> onUpdate,
                        float duration = 0.25f, Ease ease = Ease::Linear);
// Spins the object about its y axis.
RunningTween SpinSelfY(SceneObject& object, float numberOfRound, float time, bool isSpinLeft,
                       Ease ease = Ease::OutQuad);
}  // namespace BrinUtil

namespace MathExtension {
// Turns an object until its down side points along the direction.
void RotateTo2D(SceneObject& object, engine::Vec2 direction, float time,
                std::function<void()> onComplete = {});
}  // namespace MathExtension

namespace MGUtils {
inline void KillTween(RunningTween& tween) { tween.End(); }
// Calls back once the frame time has met the target for `continuousFrames` frames in a row. Gives up after
// `maxCheckFrames`.
engine::Routine InvokeOnAchievedDeltaTime(float desiredDeltaTime, std::function<void()> onAchieved,
                                          int continuousFrames, int maxCheckFrames = 200);
inline engine::Routine InvokeOnAchievedFrameRate(float desiredFrameRate, std::function<void()> onAchieved,
                                                 int continuousFrames, int maxCheckFrames = 200) {
  return InvokeOnAchievedDeltaTime(1 / desiredFrameRate, std::move(onAchieved), continuousFrames,
                                   maxCheckFrames);
}
engine::Quat GetGyro();  // the device's attitude, in the world's axes
}  // namespace MGUtils

namespace SkeletonUtil {
inline void ChangeSkeletonSkin(engine::Skeleton& view, engine::SkeletonRef data) { view.SetSkeleton(data); }
inline float GetAnimationTime(const engine::Skeleton& skeleton, engine::Name animation) {
  return skeleton.Length(animation);
}
}  // namespace SkeletonUtil

namespace VibrateManager {
bool& AllowVibrate();
void Vibrate(int strength);  // 0 light, 1 medium, 2 success, 3 heavy
}  // namespace VibrateManager

namespace ClipboardExtension {
void CopyToClipboard(const std::string& text);
}

}  // namespace game
