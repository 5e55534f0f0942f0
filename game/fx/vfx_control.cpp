/*
 * Shows shared effects, fades a veil, and steers groups of effects or a single emitter. The veil
 * keeps one running tween, which a new fade ends and replaces, while a pause only halts it. Groups
 * go through one lookup that gives either the listed effects or all below the object. Recoloring
 * passes through hue, saturation and value, so that the hue alone is replaced.
 */
#include "game/fx/vfx_control.h"

#include "game/fx/looks/shared_effects.h"

namespace game {

using engine::ParticleEmitter;
using engine::Tween;

DESCRIBE(KtVfxRuntime, enemyDie, enemyEplosion, shipBulletHit, ship7BulletHit, miniExplosionBoss,
         showEnemyEff, hitBulletEnemy);
DESCRIBE(EffectOverlayFade, canvasGroup, minOpacity, maxOpacity, durationFade, durationHold, easeFade,
         Activate, Deactivate, HideOnPause, ShowOnResume);
DESCRIBE(TessarVfxControl, mainParticles, allParticles, Play, Stop);
DESCRIBE(ParticleIntensityControl, isChangeInitSize, isChangeEmissionRateOverTime, initSizeCurve,
         emissionRateOverTimeCurve, SetIntensity);

// The member pointer picks the field from the scene's instance; without an instance, or with an
// empty field, nothing is shown.
void KtVfxRuntime::Emitter(engine::TemplateRef KtVfxRuntime::*effect, Vec3 at, float scale) {
  if (!Exists()) return;
  if (const engine::TemplateRef& shown = (*Instance()).*effect) ShowShared(shown, at, scale);
}

void EffectOverlayFade::SetUpMetric(float to, float dense) { speed = to, difficulty = dense; }

void EffectOverlayFade::Activate() {
  tween.End();
  canvasGroup->SetAlpha(0);
  object->SetActive(true);
}

// Speed divides the time: a fade of 0.5 s at speed 2 takes 0.25 s. The floor of 0.01 keeps a speed
// of 0 from dividing by zero.
Tween EffectOverlayFade::To(float opacity) {
  return Tween(canvasGroup)
      .To(&engine::FadeGroup::alpha, opacity, durationFade / std::max(speed, 0.01f))
      .Ease(easeFade);
}

void EffectOverlayFade::Fade(float opacity, engine::Callback<> onFinished) {
  tween.End();
  tween = To(opacity).OnEnd(this, [onFinished] { onFinished(); });
}

void EffectOverlayFade::Deactivate() { Fade(0, {this, &EffectOverlayFade::Hide}); }

// Ends at the minimum opacity with the object still active; Deactivate is what hides it.
void EffectOverlayFade::FadeInOut(float hold, engine::Callback<> onFinished) {
  tween.End();
  tween = engine::Sequence()
              .Append(To(maxOpacity * difficulty))
              .Wait(hold < 0 ? durationHold : hold)
              .Append(To(minOpacity * difficulty))
              .OnEnd(this, [onFinished] { onFinished(); });
}

void EffectOverlayFade::HideOnPause() {
  tween.Pause();
  object->SetActive(false);
}

void EffectOverlayFade::ShowOnResume() {
  object->SetActive(true);
  tween.Resume();
}

std::vector<Effect*> TessarVfxControl::Listed(const std::vector<engine::Ref<Effect>>& effects) const {
  // Only a list without entries means all below; one whose entries are all empty gives nothing.
  if (effects.empty()) return object->AllBelow<Effect>();
  std::vector<Effect*> listed;
  for (const engine::Ref<Effect>& effect : effects) {
    if (effect) listed.push_back(effect.Get());
  }
  return listed;
}

void TessarVfxControl::Play() {
  for (Effect* effect : Listed(mainParticles)) effect->Play();
}
void TessarVfxControl::Stop() {
  for (Effect* effect : Listed(mainParticles)) effect->Stop();
}
void TessarVfxControl::SetPlaySpeed(float speed) {
  for (Effect* effect : Listed(allParticles)) effect->SetPace(speed);
}

namespace {

struct Hsv {
  float hue = 0, saturation = 0, value = 0;  // hue in sixths of the circle
};

Hsv ToHsv(Color c) {
  const float high = std::max({c.r, c.g, c.b}), low = std::min({c.r, c.g, c.b}), range = high - low;
  if (range <= 0) return {0, 0, high};
  const float hue = high == c.r   ? (c.g - c.b) / range
                    : high == c.g ? 2 + (c.b - c.r) / range
                                  : 4 + (c.r - c.g) / range;
  // Reds that lean to blue come out negative: (1, 0, 0.5) gives -0.5, wrapped to 5.5.
  return {engine::Repeat(hue, 6), range / high, high};
}

Color FromHsv(Hsv from, float alpha) {
  // The offsets 5, 3 and 1 turn the circle so that one formula serves red, green and blue. Hue 5.5
  // at full saturation and value gives k = 4.5, 2.5 and 0.5, hence 1, 0 and 0.5.
  const auto part = [&](float offset) {
    const float k = engine::Repeat(offset + from.hue, 6);
    return from.value * (1 - from.saturation * engine::Clamp01(std::min(k, 4 - k)));
  };
  return {part(5), part(3), part(1), alpha};
}

}  // namespace

void TessarVfxControl::SetColor(Color color) {
  // Gray or white counts as hue 0 and so turns colored keys red. Gray keys stay gray, as their
  // saturation is 0.
  const float hue = ToHsv(color).hue;
  const auto recolour = [hue](engine::Gradient& gradient, bool opaque) {
    std::vector<engine::Gradient::Key> keys = gradient.Keys();
    for (engine::Gradient::Key& key : keys) {
      const Hsv own = ToHsv(key.color);
      key.color = FromHsv({hue, own.saturation, own.value}, opaque ? 1 : key.color.a);
    }
    gradient = engine::Gradient(std::move(keys));
  };
  for (Effect* effect : Listed(allParticles)) {
    for (ParticleEmitter* emitter : effect->Emitters()) {
      recolour(emitter->color, true);
      recolour(emitter->colorOverLife, false);
    }
  }
}

void ParticleIntensityControl::SetIntensity(float to) {
  intensity = to;
  ParticleEmitter& emitter = *Get<ParticleEmitter>();
  if (isChangeInitSize) emitter.size = initSizeCurve.At(to);
  if (isChangeEmissionRateOverTime) emitter.rateOverWay = emissionRateOverTimeCurve.At(to);
}

}  // namespace game
