// A boss burns and smokes more and more as the health of a phase falls.
#pragma once

#include "engine/particles/effect.h"
#include "engine/tween/tweens.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/fx/sound_fx.h"

namespace game::fight {

class BossBurnedEffect : public Component {
 public:
  struct EffectConfig {
    float healthPercentageTrigger = 1;    // the step begins below this share of the health
    float burnLevel = 0;                  // "_Level" of the body's material
    std::vector<float> vfxEmissionRates;  // one for each of `vfxs`
    Ref<engine::Effect> vfxTriggered;     // once, as it begins
    SoundFxToPlay sfxTriggered;
  };
  struct PhaseEffectConfig {
    std::vector<EffectConfig> effectConfigs;
  };

  Ref<engine::Drawer> mainMaterial;  // whose own "_Level" is driven, so that twins burn apart
  std::vector<Ref<engine::ParticleEmitter>> vfxs;
  Ref<EnemyHealth> health;
  std::vector<PhaseEffectConfig> phaseEffectConfigs;
  float durationChangeBurnLevel = 0.25f;
  Event<> onExplodeBurned;

  void ApplyPhaseEffect(int phase);
  void ClearPhaseEffect();

 private:
  void OnHealthChanged(float ratio);  // one step at most
  void Apply(const EffectConfig& step);

  const PhaseEffectConfig* currentPhaseConfig = nullptr;
  size_t currentEffectIndex = 0;
  engine::RunningTween burning;
};

}  // namespace game::fight
