// Shows a warp: a veil of light over the screen, a camera shake, and the WarpBegan and WarpEnded events.
#pragma once

#include "engine/ui/fade_group.h"
#include "game/battle/field/warp.h"
#include "game/core/singletons.h"
#include "game/fx/sound_fx.h"

namespace game {

class TransitionEffectUI : public Singleton<TransitionEffectUI> {
 public:
  engine::Ref<engine::FadeGroup> rend;  // the veil
  float enterTransition = 0.5f, timeTransition = 1.2f, exitTransition = 0.6f;
  float opacity = 1;  // of the veil while it lasts
  SoundFxToPlay transitionClip;

  void ShowEffect();  // restarts a running one; clears enemy bullets
  bool IsShowing() const { return running.Running(); }

 private:
  engine::Routine Show();
  void ClearBullets();
  engine::RunningRoutine running;
};

}  // namespace game
