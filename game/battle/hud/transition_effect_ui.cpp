/*
 * Plays a warp as one coroutine: the veil comes on, fades up, holds and fades out, with an event
 * raised at either end. ShowEffect() replaces whatever run is under way.
 */
#include "game/battle/hud/transition_effect_ui.h"

#include "engine/tween/tween.h"
#include "game/battle/field/enemy_bullets.h"
#include "game/fx/shake.h"

namespace game {

using engine::Tween;

DESCRIBE(TransitionEffectUI, rend, enterTransition, timeTransition, exitTransition, opacity, transitionClip,
         ShowEffect);

void TransitionEffectUI::ShowEffect() {
  // Stopped first, so that two runs do not fade the same veil against each other.
  running.Stop();
  running = Run(Show());
}

engine::Routine TransitionEffectUI::Show() {
  const Warp warp{enterTransition, timeTransition, exitTransition};
  rend->object->SetActive(true);
  transitionClip.PlaySound();
  WarpBegan().Raise(warp);
  // A fixed half second, whatever enterTransition says; by default both are 0.5, so the bullets go
  // as the veil reaches its full opacity.
  After(0.5f, &TransitionEffectUI::ClearBullets);
  TessarCameraExtension::ShakePosition(nullptr, {0, warp.Length(), 0.05f, 25},
                                       {.randomness = 180, .fadeOut = false, .ease = engine::Ease::OutCubic});
  // Not awaited: the fade-in runs inside the wait below.
  Tween(rend).To(&engine::FadeGroup::alpha, opacity, warp.enter).From(0.f).Ease(engine::Ease::Linear);
  co_await engine::Seconds(warp.enter + warp.hold);
  co_await Tween(rend).To(&engine::FadeGroup::alpha, 0, warp.exit).Ease(engine::Ease::Linear);
  rend->object->SetActive(false);
  WarpEnded().Raise();
}

void TransitionEffectUI::ClearBullets() { ClearEnemyBullets(); }

}  // namespace game
