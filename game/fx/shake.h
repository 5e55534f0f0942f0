// Shakes of the battle's camera. They are an offset on its rest position while the frame is drawn:
// code that reads the camera's position never sees them. A new preset replaces the last one. Other
// shakes lie on top of it, one at a time; a weaker one does not cut a stronger one short.
//
//   "shake": { "strength": 0.2, "duration": 0.4 }        shake.StartShake();
//   DoShakeCamera(1);                                    one of three presets
#pragma once

#include "engine/draw/camera.h"
#include "engine/tween/tween.h"

namespace game {

struct TessarShakingTweenConfig {
  float delay = 0, duration = 0.25f;
  float strength = 0.1f;  // world units
  int vibrato = 5;        // swings a second
  static const TessarShakingTweenConfig SmallShake;
};

// How a shake swings.
struct ShakeSwing {
  float randomness = 90;  // degrees by which a swing may miss the last one's opposite
  bool fadeOut = true;
  engine::Ease ease = engine::Ease::Linear;  // over all swings; each one eases in and out by itself
  bool cutsShort = false;                    // also ends a stronger shake that still runs
};

namespace TessarCameraExtension {
// A null camera means the main one.
void ShakePosition(engine::Camera* camera, const TessarShakingTweenConfig& config,
                   const ShakeSwing& swing = {});
}  // namespace TessarCameraExtension

void DoShakeCamera(int preset);  // 0 to 2: small, medium, large. Others only end the last one
void ShakeCameraCustom(float strength, float duration);  // in place of a preset

// A camera shake as a field of an attack's data.
struct ShakingConfig {
  bool isEnableShake = true;
  int shakeCameraPreset = -1;  // in place of the values below; the next small explosion cuts it short
  float delay = 0, duration = 0.25f, strength = 0.1f;
  int vibrato = 5;
  void StartShake() const;
};

// Shakes the main camera, and perhaps once more, whenever its object is switched on.
class KtShakeCamera : public engine::Component {
 public:
  bool stopsOtherTweens = true;  // it also cuts a stronger shake short
  bool isAutoShake = true;
  float delay = 0, duration = 0.25f, strength = 0.1f;
  int vibrato = 20;
  float randomness = 90;  // degrees
  bool fadeOut = false;
  engine::Ease shakeEase = engine::Ease::Linear;
  bool isBigShakeAfter = false;
  float bigDelay = 0, bigDuration = 0, bigStrength = 0;
  int bigVibrato = 0;
  float bigRandomness = 0;
  bool bigFadeOut = false;

  void Enabled() override {
    if (isAutoShake) ShakeAction();
  }
  void ShakeAction() { Run(Shake()); }

 private:
  engine::Routine Shake();
};

// For animation events.
class ShakeScreenTrigger : public engine::Component {
 public:
  void Shake(int shakeStrength) { DoShakeCamera(shakeStrength); }
};

}  // namespace game
