/*
 * Shakes cameras through a CameraShake component, added to the camera's object on first use. It
 * holds two tweens: one for presets and ShakeCameraCustom, where the newest replaces the last, and
 * one for all other requests, where a weaker shake must give way. ShakingConfig and KtShakeCamera
 * turn their settings into such requests. Without a main camera, requests meant for it do nothing.
 */
#include "game/fx/shake.h"

namespace game {

using engine::Camera;
using engine::Tween;

DESCRIBE(TessarShakingTweenConfig, delay, duration, strength, vibrato);
DESCRIBE(ShakingConfig, isEnableShake, shakeCameraPreset, delay, duration, strength, vibrato);
DESCRIBE(KtShakeCamera, stopsOtherTweens, isAutoShake, delay, duration, strength, vibrato, randomness,
         fadeOut, shakeEase, isBigShakeAfter, bigDelay, bigDuration, bigStrength, bigVibrato, bigRandomness,
         bigFadeOut, ShakeAction);
DESCRIBE(ShakeScreenTrigger, Shake);

const TessarShakingTweenConfig TessarShakingTweenConfig::SmallShake;

namespace {

// Each row holds delay, duration, strength and vibrato. DoShakeCamera checks the index against a
// literal 3, so a new row needs that bound raised.
constexpr TessarShakingTweenConfig kPresets[] = {
    {0, 0.25f, 0.1f, 7}, {0, 0.5f, 0.15f, 10}, {0, 0.75f, 0.2f, 13}};

// The shakes that a camera shows: a preset's, and on top of it one of all others.
class CameraShake : public engine::Component {
 public:
  void ShakeByPreset(const TessarShakingTweenConfig& how) {
    EndPreset();
    preset = Tween(object)
                 .ShakePosition(how.strength, how.duration, {.vibrato = static_cast<float>(how.vibrato)})
                 .Ease(engine::Ease::Linear)
                 .Added();  // else it would end the other one
  }
  void EndPreset() { preset.End(); }

  void Shake(const TessarShakingTweenConfig& how, ShakeSwing swing) {
    if (how.delay > 0) {
      // Comes back to Shake when the delay is over, so it is weighed against what runs then, not
      // now.
      Keep(Later(how, swing));
      return;
    }
    // A shake of strength 0.4 over 1 second has 0.3 left after 0.25 seconds, so a new one of 0.2
    // is dropped; after 0.75 seconds only 0.1 is left and the new one takes over.
    if (!swing.cutsShort && running.Running() && Left() > how.strength) return;
    running.End();
    strength = how.strength;
    ends = engine::Time().time + how.duration;
    seconds = how.duration;
    const engine::ShakeStyle style{static_cast<float>(how.vibrato), swing.randomness, swing.fadeOut};
    running = Tween(object).ShakePosition(how.strength, how.duration, style).Ease(swing.ease);
  }

 private:
  float Left() const {
    // Falls evenly from the full strength to 0 at the end. The times are subtracted as doubles
    // before the cast, which keeps small differences exact late in a long session; the lower bound
    // avoids a division by zero.
    return strength * static_cast<float>(ends - engine::Time().time) / std::max(seconds, 0.01f);
  }
  // Both parameters are copies, because the routine outlives the call that passed them.
  engine::Routine Later(TessarShakingTweenConfig how, ShakeSwing swing) {
    co_await engine::Seconds(how.delay);
    // Otherwise Shake would put the request off again, without end.
    how.delay = 0;
    Shake(how, swing);
  }

  engine::RunningTween preset, running;
  double ends = 0;
  float strength = 0, seconds = 0;
};

CameraShake* MainShake() {
  Camera* camera = Camera::Main();
  return camera ? &camera->object->GetOrAdd<CameraShake>() : nullptr;
}

}  // namespace

void TessarCameraExtension::ShakePosition(Camera* camera, const TessarShakingTweenConfig& config,
                                          const ShakeSwing& swing) {
  if (!camera) camera = Camera::Main();
  if (camera) camera->object->GetOrAdd<CameraShake>().Shake(config, swing);
}

void DoShakeCamera(int preset) {
  CameraShake* camera = MainShake();
  if (!camera) return;
  // Any number outside 0 to 2 stops the preset shake and leaves the other tween running.
  preset >= 0 && preset < 3 ? camera->ShakeByPreset(kPresets[preset]) : camera->EndPreset();
}

void ShakeCameraCustom(float strength, float duration) {
  if (CameraShake* camera = MainShake()) camera->ShakeByPreset({0, duration, strength, 7});
}

void ShakingConfig::StartShake() const {
  if (!isEnableShake) return;
  // A preset brings its own values, so the four fields count only when this is negative.
  if (shakeCameraPreset >= 0) {
    DoShakeCamera(shakeCameraPreset);
  } else {
    TessarCameraExtension::ShakePosition(nullptr, {delay, duration, strength, vibrato});
  }
}

engine::Routine KtShakeCamera::Shake() {
  using TessarCameraExtension::ShakePosition;
  if (delay > 0) co_await engine::Seconds(delay);
  ShakePosition(nullptr, {0, duration, strength, vibrato},
                {randomness, fadeOut, shakeEase, stopsOtherTweens});
  if (!isBigShakeAfter) co_return;
  // ShakePosition doesn't wait, so the first shake's length is added: 0.5 seconds and a bigDelay
  // of 0.2 put the big one 0.7 seconds after the first began.
  co_await engine::Seconds(duration + bigDelay);
  ShakePosition(nullptr, {0, bigDuration, bigStrength, bigVibrato},
                {bigRandomness, bigFadeOut, engine::Ease::Linear, stopsOtherTweens});
}

}  // namespace game
