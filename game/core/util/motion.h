// Numbers that run, objects that turn, vibration and the clipboard.
#pragma once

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
}  // namespace BrinUtil

namespace MathExtension {
// Turns an object until its down side points along the direction.
void RotateTo2D(SceneObject& object, engine::Vec2 direction, float time,
                std::function<void()> onComplete = {});
}  // namespace MathExtension

namespace VibrateManager {
bool& AllowVibrate();
void Vibrate(int strength);  // 0 light, 1 medium, 2 success, 3 heavy
}  // namespace VibrateManager

namespace ClipboardExtension {
void CopyToClipboard(const std::string& text);
}

}  // namespace game
