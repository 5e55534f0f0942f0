// Plays an animation of known length and calls back when it ends.
#pragma once

#include "game/core/time/wait_for_second_cache.h"
#include "game/fx/skeletal_anim_manager.h"
#include "game/fx/sound_fx.h"

namespace game::ComponentExtension {

// Plays the group at another speed, which the group keeps, and calls back when it is over. `baseDuration` is
// its length at speed 1.
inline RunningRoutine PlayAnimAndWait(Component& on, SkeletalAnimManager& animManager,
                                      AnimAssetGroupConfig& anim, float baseDuration, float speedScale,
                                      Action onFinished, const SoundFxToPlay* sfx = nullptr) {
  anim.timeScale = speedScale;
  animManager.PlayAnimGroup(anim);
  if (sfx) sfx->PlaySound();
  const float seconds = speedScale > 0 ? baseDuration / speedScale : baseDuration;
  return on.Run(CoroutineUtils::DelaySeconds(std::move(onFinished), seconds));
}

}  // namespace game::ComponentExtension
