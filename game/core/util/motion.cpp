#include "game/core/util/motion.h"

#include <chrono>

#include "engine/platform/device.h"
#include "engine/value/format.h"
#include "engine/value/log.h"

namespace game {

RunningTween BrinUtil::TweenInt(Referable& owner, int start, int end, std::function<void(int)> onUpdate,
                                float duration) {
  return engine::Tween(owner).Roll(start, end, duration, std::move(onUpdate)).Start();
}
RunningTween BrinUtil::TweenFloat(Referable& owner, float start, float end,
                                  std::function<void(float)> onUpdate, float duration, Ease ease) {
  return engine::Tween(owner).Roll(start, end, duration, std::move(onUpdate)).Ease(ease).Start();
}
RunningTween BrinUtil::SpinSelfY(SceneObject& object, float rounds, float time, bool isSpinLeft, Ease ease) {
  const auto turn = [&object](float angle) {
    object.SetWorldRotation(engine::Quat::Around({0, 1, 0}, angle));
  };
  return TweenFloat(object, 0, rounds * 360 * (isSpinLeft ? 1.f : -1.f), turn, time, ease);
}

void MathExtension::RotateTo2D(SceneObject& object, engine::Vec2 direction, float time,
                               std::function<void()> onComplete) {
  const float angle = engine::AngleBetween(-90, engine::AngleOf(direction));
  if (time > 0) {
    engine::Tween(object).TurnTo(angle, time).OnEnd(&object, [onComplete] {
      if (onComplete) onComplete();
    });
    return;
  }
  object.SetAngle(angle);
  if (onComplete) onComplete();
}

engine::Quat MGUtils::GetGyro() {
  engine::Quat attitude = engine::Device::Get().attitude;
  attitude.z = -attitude.z;
  attitude.w = -attitude.w;
  return attitude;
}

engine::Routine MGUtils::InvokeOnAchievedDeltaTime(float desired, std::function<void()> onAchieved,
                                                   int continuousFrames, int maxCheckFrames) {
  using Watch = std::chrono::steady_clock;
  co_await engine::NextTick();  // the present frame may have loaded something
  engine::LogInfo(
      engine::Format("Start testing for achieving deltaTime of {0:F5} in continuously {1} frames.", desired,
                     continuousFrames));
  int inARow = 0;
  for (int frame = 1; frame <= maxCheckFrames; ++frame) {
    const Watch::time_point before = Watch::now();
    co_await engine::NextTick();
    const float took = std::chrono::duration<float>(Watch::now() - before).count();
    inARow = took <= desired ? inARow + 1 : 0;
    if (inARow < continuousFrames) continue;
    engine::LogInfo(
        engine::Format("Achieved deltaTime of {0} in continuously {1} frames, tested in totally {2} frames.",
                       desired, continuousFrames, frame));
    if (onAchieved) onAchieved();
    co_return;
  }
  engine::LogInfo(engine::Format(
      "Failed to achieve deltaTime of {0} in continuously {1} frames, tested in totally {2} frames.", desired,
      continuousFrames, maxCheckFrames));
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
  if (AllowVibrate() && strength >= 0 && strength < 4) engine::Device::Get().Vibrate(kPatterns[strength]);
}

void ClipboardExtension::CopyToClipboard(const std::string& text) {
  engine::Device::Get().SetClipboard(text);
}

}  // namespace game
