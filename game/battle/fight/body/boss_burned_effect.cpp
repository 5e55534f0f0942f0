/*
 * Drives a boss's fire and smoke from its health. ApplyPhaseEffect shows the first step of a phase
 * and subscribes to the health, OnHealthChanged moves on through the steps, and ClearPhaseEffect
 * undoes it all.
 */
#include "game/battle/fight/body/boss_burned_effect.h"

#include "engine/draw/properties.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/core/util/effects.h"

namespace game::fight {

DESCRIBE(BossBurnedEffect::EffectConfig, healthPercentageTrigger, burnLevel, vfxEmissionRates, vfxTriggered,
         sfxTriggered);
DESCRIBE(BossBurnedEffect::PhaseEffectConfig, effectConfigs);
DESCRIBE(BossBurnedEffect, mainMaterial, vfxs, health, phaseEffectConfigs, durationChangeBurnLevel,
         onExplodeBurned, ApplyPhaseEffect, ClearPhaseEffect);

namespace {
constexpr char kBurnLevel[] = "_Level";
}

void BossBurnedEffect::ApplyPhaseEffect(int phase) {
  // Points into phaseEffectConfigs, so that list must not change while a phase runs. An unknown
  // phase throws.
  currentPhaseConfig = &phaseEffectConfigs.at(phase);
  currentEffectIndex = 0;
  Apply(currentPhaseConfig->effectConfigs.at(0));
  // Removed first, so that starting a phase without clearing the last one does not subscribe
  // twice.
  health->onChangeHealthAction.RemoveOwner(this);
  health->onChangeHealthAction.Add(this, &BossBurnedEffect::OnHealthChanged);
}

void BossBurnedEffect::OnHealthChanged(float ratio) {
  const std::vector<EffectConfig>& steps = currentPhaseConfig->effectConfigs;
  const size_t next = currentEffectIndex + 1;
  // With triggers 1, 0.6 and 0.3, a fall from 0.7 to 0.2 enters only the second step; the third
  // waits for the next health change.
  if (next >= steps.size() || ratio >= steps[next].healthPercentageTrigger) return;
  currentEffectIndex = next;
  Apply(steps[next]);
  if (GameplayEnvironmentEffect::IsExistInstance()) GameplayEnvironmentEffect::Instance()->TriggerKillCount();
}

void BossBurnedEffect::Apply(const EffectConfig& step) {
  // A step without this effect also plays no sound and raises no event.
  if (step.vfxTriggered) {
    ParticleSystemExtension::PlayIfExisted(step.vfxTriggered.Get());
    step.sfxTriggered.PlaySound();
    onExplodeBurned.Raise();
  }
  if (mainMaterial) {
    burning = engine::Tween(mainMaterial)
                  .To(engine::MaterialFloat(kBurnLevel), step.burnLevel, durationChangeBurnLevel)
                  .Ease(engine::Ease::InOutQuad);
  }
  for (size_t i = 0; i < vfxs.size(); ++i) {
    // An emitter without a rate in this step is stopped, so lists may be shorter than `vfxs`.
    if (i < step.vfxEmissionRates.size() && step.vfxEmissionRates[i] > 0) {
      vfxs[i]->rate = step.vfxEmissionRates[i];
      if (!vfxs[i]->Emitting()) vfxs[i]->Play();
    } else {
      vfxs[i]->Stop();
    }
  }
}

void BossBurnedEffect::ClearPhaseEffect() {
  for (const Ref<engine::ParticleEmitter>& vfx : vfxs) vfx->Stop(), vfx->Clear();
  // Ended before the level is reset, or the tween could write over it.
  burning.End();
  if (mainMaterial) mainMaterial->own.Set(kBurnLevel, -0.1f);
  health->onChangeHealthAction.RemoveOwner(this);
  currentPhaseConfig = nullptr;
}

}  // namespace game::fight
