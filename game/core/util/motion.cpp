/*
 * Hands small requests to the engine's tweens and device, keeping no state but the vibration
 * switch, which AllowVibrate() returns by reference and Vibrate() reads on each call.
 */
#include "game/core/util/motion.h"

#include "engine/platform/device.h"

namespace game {

RunningTween BrinUtil::TweenInt(Referable& owner, int start, int end, std::function<void(int)> onUpdate,
                                float duration) {
  return engine::Tween(owner).Roll(start, end, duration, std::move(onUpdate)).Start();
}
void MathExtension::RotateTo2D(SceneObject& object, engine::Vec2 direction, float time,
                               std::function<void()> onComplete) {
  // An unturned object's down side points to -90 degrees, so the turn is measured from there.
  const float angle = engine::AngleBetween(-90, engine::AngleOf(direction));
  if (time > 0) {
    engine::Tween(object).TurnTo(angle, time).OnEnd(&object, [onComplete] {
      // Calling an empty std::function would throw, and the default for onComplete is empty.
      if (onComplete) onComplete();
    });
    return;
  }
  object.SetAngle(angle);
  if (onComplete) onComplete();
}

bool& VibrateManager::AllowVibrate() {
  struct Allowed {
    bool on = true;
  };
  static engine::Scoped<Allowed> allowed(engine::Scope::App);
  return allowed->on;
}

void VibrateManager::Vibrate(int strength) {
  using enum engine::Vibration;
  static constexpr engine::Vibration kPatterns[] = {Light, Medium, Success, Heavy};
  // Strengths outside 0 to 3 do nothing, which keeps the index inside kPatterns.
  if (AllowVibrate() && strength >= 0 && strength < 4) engine::Device::Get().Vibrate(kPatterns[strength]);
}

void ClipboardExtension::CopyToClipboard(const std::string& text) {
  engine::Device::Get().SetClipboard(text);
}

}  // namespace game
