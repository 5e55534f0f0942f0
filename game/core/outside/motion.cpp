/*
 * Starts engine tweens that feed a changing number to a callback; the spin is one of them, over an
 * angle.
 */
#include "game/core/outside/motion.h"

namespace game {

RunningTween BrinUtil::TweenFloat(Referable& owner, float start, float end,
                                  std::function<void(float)> onUpdate, float duration, Ease ease) {
  return engine::Tween(owner).Roll(start, end, duration, std::move(onUpdate)).Ease(ease).Start();
}
RunningTween BrinUtil::SpinSelfY(SceneObject& object, float rounds, float time, bool isSpinLeft, Ease ease) {
  const auto turn = [&object](float angle) {
    object.SetWorldRotation(engine::Quat::Around({0, 1, 0}, angle));
  };
  // Two rounds run from angle 0 to 720 when spinning left and to -720 otherwise, whatever the
  // rotation was before.
  return TweenFloat(object, 0, rounds * 360 * (isSpinLeft ? 1.f : -1.f), turn, time, ease);
}

}  // namespace game
