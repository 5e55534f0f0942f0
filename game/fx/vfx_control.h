// Effects under battle code's control: a veil over the screen, recolored effects, and the frequent small
// ones that come out of one shared object.
//
//   KtVfxRuntime::ShowShipBulletHit(at);       nothing happens where the scene has none
#pragma once

#include "engine/draw/sprite.h"
#include "engine/object/template.h"
#include "engine/particles/effect.h"
#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "game/core/singletons.h"

namespace game {

using engine::Color;
using engine::Effect;
using engine::Vec3;

// The scene's choice of the effects that code shows without a template of its own, by ShowShared.
class KtVfxRuntime : public OSingeton<KtVfxRuntime> {
 public:
  engine::TemplateRef enemyDie, enemyEplosion, shipBulletHit, ship7BulletHit, miniExplosionBoss, showEnemyEff,
      hitBulletEnemy;

  static void ShowShipBulletHit(Vec3 at) { Emitter(&KtVfxRuntime::shipBulletHit, at); }
  static void ShowShip7BulletHit(Vec3 at) { Emitter(&KtVfxRuntime::ship7BulletHit, at); }
  static void ShowEnemyDieFX(Vec3 at) { Emitter(&KtVfxRuntime::enemyDie, at); }
  static void ShowEnemyExplosionFX(Vec3 at) { Emitter(&KtVfxRuntime::enemyEplosion, at); }
  static void ShowEnemyEff(Vec3 at) { Emitter(&KtVfxRuntime::showEnemyEff, at); }
  static void ShowHitBulletEnemyEff(Vec3 at) { Emitter(&KtVfxRuntime::hitBulletEnemy, at); }
  static void ShowMiniExpBoss(Vec3 at, float scale) { Emitter(&KtVfxRuntime::miniExplosionBoss, at, scale); }
  static void Emitter(engine::TemplateRef KtVfxRuntime::*effect, Vec3 at, float scale = 1);
};

// A veil over the whole screen: oil, blindness.
class EffectOverlayFade : public engine::Component {
 public:
  engine::Ref<engine::FadeGroup> canvasGroup;
  float minOpacity = 0, maxOpacity = 1;
  float durationFade = 0.5f, durationHold = 0.5f;
  engine::Easing easeFade = engine::Ease::InOutSine;

  void SetUpMetric(float speed, float difficulty);  // fade speed and opacity factor
  void Activate();                                  // active, but transparent
  void Deactivate();
  void FadeIn(engine::Callback<> onFinished = {}) { Fade(maxOpacity * difficulty, std::move(onFinished)); }
  void FadeOut(engine::Callback<> onFinished = {}) { Fade(minOpacity * difficulty, std::move(onFinished)); }
  void FadeInOut(float hold = -1, engine::Callback<> onFinished = {});  // below 0: durationHold
  void HideOnPause();
  void ShowOnResume();

 private:
  engine::Tween To(float opacity);
  void Fade(float opacity, engine::Callback<> onFinished);
  void Hide() { object->SetActive(false); }
  engine::RunningTween tween;
  float speed = 1, difficulty = 1;
};

// Several effects as one, in another hue.
class TessarVfxControl : public engine::Component {
 public:
  // What plays and stops, and what changes its speed and color. None: all below.
  std::vector<engine::Ref<Effect>> mainParticles, allParticles;
  void Play();
  void Stop();
  void SetPlaySpeed(float speed);
  void SetColor(Color color);  // sets the hue; each emitter keeps its saturation and brightness

 private:
  std::vector<Effect*> Listed(const std::vector<engine::Ref<Effect>>& effects) const;
};

// One value drives how large and how many the particles are.
class ParticleIntensityControl : public engine::Component {
 public:
  bool isChangeInitSize = false, isChangeEmissionRateOverTime = false;
  engine::Curve initSizeCurve = 1, emissionRateOverTimeCurve = 1;
  void SetIntensity(float to);
  float Intensity() const { return intensity; }

 private:
  float intensity = 1;
};

}  // namespace game
